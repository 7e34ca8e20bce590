/** An activity policy: what the company allows and pays for in one kind of activity. */
import type { Activity } from "#areas/activities/activity";
import type { Fee } from "#areas/activities/fee";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get } from "#core/service";

/** A row of any of a policy's lists; each list fills only its own fields. */
export type PolicyRow = Nullable<{
  name: string;
  marketAreaName: string;
  personName: string; // ours
  identityName: string; // ours
  orgName: string; // ours
  productBrandName: string; // ours
  productLineName: string; // ours
  productCategoryName: string; // ours
  goodsName: string; // ours
  goodAbbrName: string;
  goodsCode: string;
  specification: string;
  goodsSpecification: string;
  placeTypeCode: string;
  placeTypeName: string;
  price: Numeric;
  feePerPerson: Numeric;
  lessionPrice: Numeric; // ours
  /** Attachments: the shown name, the stored path and the group. */
  fileName: string;
  url: string;
  policyAttachGroupId: string;
}>;

/** Rows by the name of their group. */
type Groups = Record<string, PolicyRow[]>;

type ListField =
  | "policyApplyMarkets"
  | "policyPromTeams"
  | "sponsorshipProducts"
  | "policyInvestments"
  | "policyPromItems"
  | "policyPhotos";
type GroupsField = "productRanges" | "caterings" | "accommodations" | "conferences" | "attachments";

export type Policy = Activity &
  Nullable<Record<ListField, PolicyRow[]> & Record<GroupsField, Groups> & { policyFees: Fee[] }>;

export interface PolicyGroup {
  name: string;
  list: PolicyRow[];
}

export const getPolicy = (id: string) => get<Policy>("HTTP_ACT_POLICYDETAIL", { id });

export const groupsOf = (groups: Maybe<Nullable<Groups>>): PolicyGroup[] =>
  Object.entries(groups ?? {}).map(([name, list]) => ({ name, list: rowsOf(list) }));

interface PolicyLayout {
  /** Lists product ranges and arrangements in place of sponsorship standards. */
  isVisit?: true;
  hasAttachmentTab?: true;
  hasUngroupedFees?: true;
}

const LAYOUTS: Partial<Record<string, PolicyLayout>> = {
  mer_policy_secondary_conference: { hasAttachmentTab: true },
  mer_policy_village: { hasUngroupedFees: true },
  mer_policy_visit_factory: { isVisit: true, hasAttachmentTab: true },
  mer_policy_senior_conference: { isVisit: true },
};

/** The policy's process says what kind it is; an unknown one counts as a conference. */
export const layoutOf = ({ processDefinitionKey }: Policy): PolicyLayout =>
  LAYOUTS[processDefinitionKey ?? ""] ?? { hasAttachmentTab: true };

/** Sponsorship standards by where the activity is held; rows of other place types are in neither list. */
export function byPlace(rows: readonly PolicyRow[]): Record<"local" | "scenicSpot", PolicyRow[]> {
  const at = (...codes: string[]) => rows.filter(({ placeTypeCode }) => codes.includes(placeTypeCode ?? ""));
  return { local: at("01", "03"), scenicSpot: at("02", "04") };
}
