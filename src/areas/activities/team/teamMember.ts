/** The promotion team: who teaches at an activity, for how many hours and at what price. */
import { getRows, rowsOf } from "#blocks/list/source";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import type { Nullable } from "#core/nullable";
import { FloatCalc, type Numeric } from "#core/numbers";
import { get, getRecord, post, put, WHOLE_LIST } from "#core/service";
import { filledWith } from "#core/utils";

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
  const query = { ...WHOLE_LIST, "search_EQ_policyBase.id": policyBaseId };
  return getRows("HTTP_ACT_TEAMS", query);
}

export function saveMember(member: PromoteTeamMember, inApplication: boolean) {
  const endpoint = inApplication ? "HTTP_ACT_TEAMEDIT" : "HTTP_ACT_SUMTEAMADD";
  return member.id
    ? put<PromoteTeamMember>(endpoint, member)
    : post<PromoteTeamMember>(endpoint, member, { adds: true });
}

export async function deleteMember({ id }: PromoteTeamMember, inApplication: boolean): Promise<void> {
  const endpoint = inApplication ? "HTTP_ACT_TEAMEDITDELETE" : "HTTP_ACT_SUMTEAMLISTDELETE";
  await post(endpoint, { ids: id }, { form: true });
}
