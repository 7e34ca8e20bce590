/** Sign-ups: terminals, or named objects, that are enrolled in an activity. */

import { html } from "lit-html";
import { type ActivityBill, findNewBill, getPatrol, listPatrols } from "#areas/schedule/bill";
import type { TerminalContext } from "#blocks/form/terminalContext";
import { listService } from "#blocks/list/source";
import { format } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { checkSavedId, savedRecord } from "#core/saveReply";
import { Saving } from "#core/saving";
import { get, post } from "#core/service";
import { ask, toast } from "#screen/dialogs";
import { type Part, type Tone, tag } from "#screen/views";

export type SignUp = Nullable<{
  id: string;
  /** The activity, with its kind, type and topic. */
  applyBaseId: string;
  applySeniorTypeCode: string;
  actTypeId: string;
  merTopic: string;

  applyObject: string;
  address: string;
  terminalStoreId: string;
  terminalStoreName: string;
  terminalStoreAddress: string;
  chanalType: string;
  seniorTerminalType: string;
  terminalGradeId: string;

  /** The execution bill, with its state and day. */
  sumInspectBaseId: string;
  billStatus: string;
  marrkDate: number | string;
  /** The patrol bill and its type, once there is one. */
  sumPotrolBaseId: string;
  sumPotrolTypeId: string;
}>;

/** What the sign-up's form and the list of one activity's sign-ups hold beside it. */
export type ActivitySignUp = SignUp &
  Nullable<{
    applyPerson: string;
    phone: string;
    canalTypeId: string;
    terminalTypeId: string;
    applyTypeId: string;
    /** Milliseconds in replies, "yyyy-MM-dd" in the form and in saves. */
    startDate: number | string;
    endDate: number | string;
  }>;

export const listActivitySignUps = listService<ActivitySignUp, object>("HTTP_ACTIVITY_GETAPPLY_LIST", {
  size: 25,
});

/** The kind of activity that enrols named objects. */
const SPECIAL = "03";

export const EXECUTION_STATES: readonly { name: string; value: string; tone: Tone }[] = [
  { name: "未拜访", value: "01", tone: "grey" },
  { name: "已完成", value: "02", tone: "green" },
  { name: "已作废", value: "03", tone: "red" },
  { name: "暂存", value: "04", tone: "blue" },
];

export function stateTag({ billStatus }: SignUp): Part {
  const state = EXECUTION_STATES.find(({ value }) => value === billStatus);
  return state && tag(state.name, state.tone);
}

export const nameOf = ({ applySeniorTypeCode, applyObject, terminalStoreName }: SignUp): Maybe<string> =>
  applySeniorTypeCode === SPECIAL ? applyObject || terminalStoreName : terminalStoreName || applyObject;

export const addressOf = ({ address, terminalStoreAddress }: SignUp): Maybe<string> =>
  address || terminalStoreAddress;

/** A terminal may have signed up for several days. */
export const executionDay = ({ marrkDate }: SignUp): string =>
  marrkDate ? `执行时间 ${format(marrkDate, "yyyy-MM-dd")}` : "";

export const contextOf = ({
  chanalType,
  seniorTerminalType,
  terminalGradeId,
  actTypeId,
}: SignUp): TerminalContext => ({
  chanalType,
  seniorTerminalType,
  terminalGradeId,
  actScheme: actTypeId,
});

export const listSignUps = listService<SignUp, object>("HTTP_ACTIVITY_POTROL_ATTENDERFINDALL");

export interface Enrolled {
  terminalId?: Maybe<string>;
  applyObject?: Maybe<string>;
  applySeniorType?: Maybe<string>;
}

/** Undefined without a terminal or an object: with no condition the service would list all sign-ups. */
export function conditionFor({ terminalId, applyObject, applySeniorType }: Enrolled): object | undefined {
  const byTerminal = terminalId ? { search_EQ_terminalId: terminalId } : undefined;
  const byObject = applyObject ? { search_EQ_applyObject: applyObject } : undefined;
  return applySeniorType === SPECIAL ? (byObject ?? byTerminal) : (byTerminal ?? byObject);
}

/** Asks first, and shows the service's answer. */
export async function cancelSignUp({ id }: SignUp, reload: () => unknown): Promise<void> {
  if (!(await ask("是否取消?", "温馨提示"))) return;
  const message = await get<string>("HTTP_ACTIVITY_CANCEL_SIGN", { ids: id });
  if (typeof message === "string") void toast(message, html``);
  void reload();
}

/** Creates the patrol bill of a sign-up. One that an unanswered try has created is found among the day's. */
export function patrolBillOf(signUp: SignUp): () => Promise<ActivityBill> {
  const { id, applyBaseId, applySeniorTypeCode, terminalStoreId, applyObject } = signUp;
  const body: ActivityBill = {
    applyBaseId,
    applySeniorTypeCode,
    terminalStoreId,
    applyObject,
    applyAttendrId: id,
    address: addressOf(signUp),
  };
  const find = async () => findNewBill(body, await listPatrols(format(Date.now(), "yyyy-MM-dd")));
  const saving = new Saving<ActivityBill>({ find });
  return async () => {
    const saved = await saving.send(body, async ({ id }) =>
      id ? { id } : checkSavedId(await post<ActivityBill>("HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD", body)),
    );
    // Read only now: if that fails, the next try has to know the bill.
    return savedRecord(saved, getPatrol);
  };
}
