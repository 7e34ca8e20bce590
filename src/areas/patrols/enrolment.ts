/** Enrols terminals in an activity, and assigns persons to a sign-up. */
import { html } from "lit-html";
import type { Terminal } from "#areas/terminals/terminal";
import { allRows, type Listing, listService } from "#blocks/list/source";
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

const listPersons = listService<AssignablePerson>("HTTP_ACTIVITY_REFER_PERSON", { size: 500 });

/** The service takes no conditions, so the keyword is looked for among all persons. */
export const personsNamed = (keyword: string): Listing<AssignablePerson> => ({
  size: 0,
  async fetchPage() {
    const persons = await allRows(listPersons());
    const named = persons.filter(({ name }) => (name ?? "").includes(keyword));
    return { rows: named, total: named.length };
  },
});

export const personShortName = ({ name }: AssignablePerson): string => [...(name || "无")].slice(-2).join("");

/** Each row carries the items of the last sign-up template, if there was one. Up to a thousand rows take their time. */
const add = (endpoint: Endpoint, rows: object[]): Promise<unknown> => {
  const items = readJSON("currentTemplateItems") ?? undefined;
  const body = rows.map((row) => ({ items, ...row, persistStatus: "new" }));
  return post(endpoint, body, { adds: true, timeout: 60_000 });
};

export const enrolTerminals = (
  terminals: readonly Terminal[],
  { activityId, activityTypeCode }: { activityId?: Maybe<string>; activityTypeCode?: Maybe<string> },
  period: Period,
): Promise<unknown> =>
  add(
    "HTTP_VH_ACTIVITY_APPLY",
    terminals.map(({ id, contictsPerson, contictsPhone, address }) => ({
      terminalStoreId: id,
      applySeniorTypeCode: activityTypeCode,
      applyBaseId: activityId,
      applyPerson: contictsPerson,
      phone: contictsPhone,
      address,
      ...period,
    })),
  );

export type SignUpPerson = Nullable<{
  id: string;
  personId: string;
  personCode: string;
  personName: string;
}>;

export const listSignUpPersons = listService<SignUpPerson, object>("HTTP_ACTIVITY_SIGN_PERSONS", { size: 0 });

export const assignPersons = (
  persons: readonly AssignablePerson[],
  applyAttendrId: Maybe<string>,
): Promise<unknown> =>
  add(
    "HTTP_ACTIVITY_SPECIAL_GET_PERSON",
    persons.map(({ id, code, name }) => ({
      personCode: code,
      personId: id,
      personName: name,
      isMarrkPerson: 0,
      applyAttendrId,
    })),
  );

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
