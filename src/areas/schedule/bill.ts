/**
 * The bills of marketing activities that stand on a day's schedule: orders to execute one at a terminal, and the
 * patrol's bills. Both have the same fields.
 */

import { getRows, listService } from "#blocks/list/source";
import { asReply } from "#core/envelope";
import { type Maybe, type Nullable, withoutNulls } from "#core/nullable";
import { savedFields, savedRecord } from "#core/saveReply";
import { getRecord, post } from "#core/service";
import { asText } from "#core/texts";

/** Fields not named here are carried along. */
export type ActivityBill = Nullable<{
  id: string;
  /** "01" to do, "02" done, "03" void, "04" saved for the time being. */
  billStatus: string | number;
  /** "1": nothing can be changed any more. */
  isClosed: string | number;
  /** "03": the activity itself has ended. */
  applyBaseStatus: string | number;
  applyBaseId: string;
  applyBaseName: string; // ours
  /** The kind of activity and its name, "终端活动" perhaps. */
  applySeniorTypeCode: string;
  applySeniorTypeName: string;
  /** The type of the activity; the schedule spells it in lower case. */
  applyTypeId: string;
  applytypeid: string;
  /** Who takes part. */
  applyObject: string;
  /** The sign-up. */
  applyAttendrId: string;
  sumInspectBaseId: string;
  sumInspectMarrkDate: number | string;
  sumPotrolTypeId: string;
  /** Of a daily patrol: "private" or "public", as of a visit. */
  type: string; // ours
  marrkDate: number | string;
  /** The same day, as the lists of own records call it. */
  visitDate: number | string;
  terminalStoreId: string;
  terminalStoreCode: string;
  terminalStoreName: string;
  terminalStoreAddress: string;
  /** What the bill's form depends on. */
  chanalType: string;
  seniorTerminalType: string;
  terminalGradeId: string;
  organizationId: string;
  personName: string;
  [field: string]: unknown;
}>;

type Names = Pick<ActivityBill, "terminalStoreName" | "applyObject">;

/** The terminal's name or the participant's, whichever isn't the row's title. Two banquets at one restaurant share one. */
export const otherName = (title: Maybe<string>, { terminalStoreName, applyObject }: Names): Maybe<string> =>
  [terminalStoreName, applyObject].find((name) => name !== title);

export const dayOfBill = ({ marrkDate, visitDate }: ActivityBill) => marrkDate ?? visitDate;

export const listOrders = (date: string): Promise<ActivityBill[]> =>
  getRows("HTTP_ACTIVITY_VISIT_GETFORINSPECT", { date, page: 0, size: 100 });

export const getOrder = (id: string) =>
  getRecord<ActivityBill>("HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL", { id });

export const getPatrol = (id: string) => getRecord<ActivityBill>("HTTP_ACTIVITY_XUNCHA_GET_DETAIL", { id });

export const listPatrols = (date: string): Promise<ActivityBill[]> =>
  getRows("HTTP_ACTIVITY_SUM_POTROL_BASES_FIND_ALL_NEW", { search_EQ_date: date, page: 0, size: 100 });

/* ---------- Planning an order ---------- */

/** An activity that a terminal can take part in. */
export type Scheme = Nullable<{
  id: string;
  name: string;
  billCode: string;
  merTopic: string;
  merTarget: string;
  applySeniorTypeId: string;
  applySeniorTypeCode: string;
  applySeniorTypeName: string;
}>;

export const listSchemes = listService<Scheme, { terminalStoreId: string | undefined; date: string }>(
  "HTTP_ACTIVITY_VISIT_PROGRAMME",
  { size: 999 },
);

export type SavedOrder = Nullable<{
  id: string;
  canalTypeId: string;
  terminalTypeId: string;
  terminalGradeId: string;
  applyTypeId: string;
}>;

/** Stores a new order, or a changed one that has its id. */
export async function saveOrder(order: ActivityBill): Promise<SavedOrder> {
  const waiting = { showPreloader: true };
  if (order.id) {
    const reply = await post("HTTP_ACTIVITY_VISIT_SUMINSPECTBASESUPD", order, waiting);
    return { ...order, ...withoutNulls(asReply(reply)) };
  }
  const reply = await post("HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD", order, { ...waiting, adds: true });
  const saved = savedFields(reply);
  // The order is stored, even if it can't be read now.
  return saved["id"] ? savedRecord(saved, getOrder).catch(() => ({})) : {};
}

/** Of a day's bills, the one for the same activity and participant, as long as nobody has filled it in. */
export function findNewBill(wanted: ActivityBill, bills: readonly ActivityBill[]): ActivityBill | undefined {
  const fields = ["applyBaseId", wanted.terminalStoreId ? "terminalStoreId" : "applyObject"];
  const isWanted = (bill: ActivityBill) =>
    fields.every((field) => asText(bill[field]) === asText(wanted[field]));
  // A terminal may have signed up twice, such as for two banquets. Not every list names the sign-up.
  const isOfOtherSignUp = ({ applyAttendrId }: ActivityBill) =>
    applyAttendrId && wanted.applyAttendrId && asText(applyAttendrId) !== asText(wanted.applyAttendrId);
  const isUntouched = ({ billStatus }: ActivityBill) => !billStatus || Number(billStatus) === 1;
  return bills.find((bill) => isUntouched(bill) && isWanted(bill) && !isOfOtherSignUp(bill));
}
