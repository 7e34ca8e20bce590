/** Enrols terminals in an activity, and assigns persons to a sign-up. */
import { html } from "lit-html";
import { type ActivitySignUp, listActivitySignUps } from "#areas/patrols/signUp";
import type { Terminal } from "#areas/terminals/terminal";
import { allRows, type Listing, listService } from "#blocks/list/source";
import type { LostSaves } from "#core/lostSaves";
import type { Maybe, Nullable } from "#core/nullable";
import { type Endpoint, post } from "#core/service";
import { readJSON } from "#core/storage";
import { toast } from "#screen/dialogs";
import { askLayer, type Layer } from "#screen/layer";
import { pickDay } from "#screen/pickers";
import { bottomBar, formRow } from "#screen/views";

export type AssignablePerson = Nullable<{ id: string; code: string; name: string }>;

/** Days as "yyyy-MM-dd". */
export interface Period {
  startDate: string;
  endDate: string;
}

const listPersons = listService<AssignablePerson>("HTTP_ACTIVITY_REFER_PERSON", { size: 0 });

/** The service takes no conditions. */
export const personsNamed = (keyword: string): Listing<AssignablePerson> => ({
  size: 0,
  async fetchPage() {
    const { rows } = await listPersons().fetchPage(0);
    const named = rows?.filter(({ name }) => (name ?? "").includes(keyword)) ?? [];
    return { rows: named, total: named.length };
  },
});

export const personShortName = ({ name }: AssignablePerson): string => [...(name || "无")].slice(-2).join("");

/** Each row carries the items of the last sign-up template, if there was one. */
async function send(endpoint: Endpoint, rows: object[]): Promise<void> {
  const items = readJSON("currentTemplateItems") ?? undefined;
  await post(
    endpoint,
    rows.map((row) => ({ items, ...row })),
  );
}

/** Terminals that a lost save has enrolled aren't enrolled again, but may get another period. */
export async function enrolTerminals(
  lost: LostSaves<{ rows: ActivitySignUp[] }>,
  terminals: readonly Terminal[],
  activity: { activityId?: Maybe<string>; activityTypeCode?: Maybe<string> },
  period: Period,
): Promise<void> {
  const { activityId, activityTypeCode } = activity;
  const stored = lost.any ? await allRows(listActivitySignUps({ search_EQ_applyBaseId: activityId })) : [];
  const enrolled = lost.findAll(stored, {
    fields: ["terminalStoreId", "startDate", "endDate"],
    rows: (sent) => sent.rows,
  });
  const rows = terminals.map(({ id, contictsPerson, contictsPhone, address }) => {
    const own = enrolled.find(({ terminalStoreId }) => terminalStoreId === id);
    return {
      ...own,
      terminalStoreId: id,
      applySeniorTypeCode: activityTypeCode,
      applyBaseId: activityId,
      applyPerson: contictsPerson,
      phone: contictsPhone,
      address,
      persistStatus: own ? "upd" : "new",
      ...period,
    };
  });
  await lost.send({ rows }, () => send("HTTP_VH_ACTIVITY_APPLY", rows));
}

export type SignUpPerson = Nullable<{
  id: string;
  personId: string;
  personCode: string;
  personName: string;
}>;

export const listSignUpPersons = listService<SignUpPerson, object>("HTTP_ACTIVITY_SIGN_PERSONS", { size: 0 });

/** Leaves out those that a lost save has assigned already. */
export async function assignPersons(
  lost: LostSaves<{ rows: SignUpPerson[] }>,
  persons: readonly AssignablePerson[],
  applyAttendrId: Maybe<string>,
): Promise<void> {
  const chosen = persons.map(({ id, code, name }) => ({
    personCode: code,
    personId: id,
    personName: name,
    persistStatus: "new",
    isMarrkPerson: 0,
    applyAttendrId,
  }));
  const stored = lost.any ? await allRows(listSignUpPersons({ attendrId: applyAttendrId ?? "" })) : [];
  const rows = lost.missingRows(chosen, stored, { fields: ["personId"], rows: (sent) => sent.rows });
  if (rows.length > 0) await lost.send({ rows }, () => send("HTTP_ACTIVITY_SPECIAL_GET_PERSON", rows));
}

function isInOrder({ startDate, endDate }: Period): boolean {
  if (startDate > endDate) void toast("开始日期不能大于结束日期", "tips");
  return startDate <= endDate;
}

/** Asks before the enrolment, and lets the user change `period` meanwhile. */
export function confirmEnrolment(count: number, period: Period): Promise<true | undefined> {
  const dayRow = (field: keyof Period, label: string, layer: Layer) =>
    formRow({
      label,
      field: period[field],
      onClick: async () => {
        period[field] = (await pickDay({ title: label, value: period[field] })) ?? period[field];
        layer.render();
      },
    });
  return askLayer<true>({
    kind: "sheet",
    className: "patrol-sheet",
    view: (answer, layer) => html`
      <h2>为 ${count} 家终端报名</h2>
      ${dayRow("startDate", "开始日期", layer)}${dayRow("endDate", "结束日期", layer)}
      ${bottomBar([
        { text: "取消", kind: "plain", onClick: () => layer.close() },
        { text: "确认报名", onClick: () => (isInOrder(period) ? answer(true) : undefined) },
      ])}`,
  });
}
