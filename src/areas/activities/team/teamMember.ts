/** The promotion team: who teaches at an activity, for how many hours and at what price. */
import { sendChange } from "#blocks/changedRecord";
import { rowsOf } from "#blocks/list/source";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import type { LostSaves } from "#core/lostSaves";
import type { Nullable } from "#core/nullable";
import { FloatCalc, type Numeric } from "#core/numbers";
import { get, getRecord, type Paged, post, put } from "#core/service";
import { fieldsOf, filledWith } from "#core/utils";

/** What a member takes from the policy's team. */
export const PERSON_FIELDS = [
  "personId",
  "personCode",
  "personName",
  "personPhone",
  "lessionPrice",
  "identityId",
  "identityCode",
  "identityName",
  "orgId",
  "orgCode",
  "orgName",
  "channelTypeId",
  "channelTypeCode",
  "channelTypeName",
] as const;

export type PolicyTeamPerson = Nullable<
  Record<Exclude<(typeof PERSON_FIELDS)[number], "lessionPrice">, string> & {
    id: string;
    lessionPrice: Numeric;
  }
>;

export type PromoteTeamMember = PolicyTeamPerson &
  Nullable<{
    /** The planned hours in an application, the hours given in a summary. */
    actualClassHour: Numeric;
    /** `lessionPrice` × `actualClassHour`. */
    actualPrice: Numeric;
    remark: string;
    applyId: string;
    sumApplyId: string;
    policyBaseId: string;
    /** Where the member was entered; "APP" for this app. */
    sourcePlat: string;
    persistStatus: string;
  }>;

/** The service expects these as empty texts in a new member. */
const BLANK_FIELDS = [
  ...["id", "creator", "creationTime", "modifier", "modifiedTime", "tel", "actualPrice", "remark"],
  ...PERSON_FIELDS.filter((field) => !field.startsWith("org")),
];

export const newMember = (): PromoteTeamMember => ({
  ...filledWith("", BLANK_FIELDS),
  persistStatus: "new",
  actualClassHour: "1",
});

/** Empty while the lesson price or the hours are unknown. */
export function priceOf({ lessionPrice, actualClassHour }: PromoteTeamMember): string {
  const [price, hours] = [leadingNumber(lessionPrice), leadingNumber(actualClassHour)];
  return price === null || hours === null ? "" : String(FloatCalc.mult(price, hours));
}

export const listApplicationTeam = (applyId?: string): Promise<PromoteTeamMember[]> =>
  get<PromoteTeamMember[]>("HTTP_ACT_TEAMFINDBYAPPLY", { applyId }).then(rowsOf);

export const listSummaryTeam = (applyBaseId?: string, sumApplyId?: string): Promise<PromoteTeamMember[]> =>
  get<PromoteTeamMember[]>("HTTP_ACT_SUMTEAMLIST", { applyBaseId, sumApplyId }).then(rowsOf);

export const getSummaryMember = (id?: string) =>
  getRecord<PromoteTeamMember>("HTTP_ACT_GETAPPDETAIL", { id });

export async function listPolicyTeam(policyBaseId?: string): Promise<PolicyTeamPerson[]> {
  const query = { "search_EQ_policyBase.id": policyBaseId };
  return rowsOf((await get<Paged<PolicyTeamPerson>>("HTTP_ACT_TEAMS", query))?.content);
}

export function saveMember(member: PromoteTeamMember, how: { isNew: boolean; inApplication: boolean }) {
  const send = how.isNew ? post : put;
  return send<PromoteTeamMember>(how.inApplication ? "HTTP_ACT_TEAMEDIT" : "HTTP_ACT_SUMTEAMADD", member);
}

const EDITED_FIELDS = [...PERSON_FIELDS, "actualClassHour", "actualPrice", "remark"];

/**
 * Adds a member once: if a lost save has added it, that one takes the changes made since. `before` is the team when the
 * form was opened; if it is unknown, the member is added again.
 */
export async function addMember(
  lost: LostSaves<PromoteTeamMember>,
  member: PromoteTeamMember,
  inApplication: boolean,
  team: { before?: PromoteTeamMember[]; load: () => Promise<PromoteTeamMember[]> },
) {
  const { before, load } = team;
  const fields = ["personId", "actualClassHour", "actualPrice", "remark"];
  const own = lost.any && before && lost.find(await load(), { fields, before });
  if (!own) return sendChange(lost, member, (sent) => saveMember(sent, { isNew: true, inApplication }));
  const changed: PromoteTeamMember = { ...own, ...fieldsOf(member, EDITED_FIELDS) };
  return sendChange(lost, changed, (sent) => saveMember(sent, { isNew: false, inApplication }));
}

export async function deleteMember({ id }: PromoteTeamMember, inApplication: boolean): Promise<void> {
  const endpoint = inApplication ? "HTTP_ACT_TEAMEDITDELETE" : "HTTP_ACT_SUMTEAMLISTDELETE";
  await post(endpoint, { ids: id }, { form: true });
}
