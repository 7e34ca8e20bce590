/** What the forms of applications and summaries look up: the policy of a day and its sponsorship standard. */
import type { Activity } from "#areas/activities/activity";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import type { DateInput } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { FloatCalc, type Numeric } from "#core/numbers";
import { get } from "#core/service";

/** Applications read `policyBaseId` and `merTopic` as the policy's id and name, summaries `id` and `policyTopic`. */
type PolicyOfDay = Nullable<
  Record<"id" | "policyBaseId" | "policyTopic" | "merTopic" | "merTarget", string> &
    Record<"trackBeginDate" | "trackEndDate", DateInput>
>;

/** Empty if no policy covers the day. */
export const getPolicyOfDay = async (
  policyTypeId: Maybe<string>,
  beginDate: Maybe<DateInput>,
): Promise<PolicyOfDay> => (await get<PolicyOfDay>("HTTP_ACT_GETPOLICY", { policyTypeId, beginDate })) ?? {};

export type StandardKey = Record<"policyBaseId" | "marketId" | "placeTypeId", Maybe<string>>;

/** Null if there is no standard. */
export const getFeePerPerson = async (key: StandardKey): Promise<number | null> =>
  leadingNumber(await get<Numeric>("HTTP_ACT_GETFRRPERPERSON", key)) || null;

export function sponsorLimit({ feePerPerson, estimateAttendCount }: Activity): number | null {
  const [fee, count] = [leadingNumber(feePerPerson), leadingNumber(estimateAttendCount)];
  return fee === null || count === null ? null : FloatCalc.mult(fee, count);
}

type Scopes = Record<"brandIds" | "brandNames" | "prodlineIds" | "prodlineNames", string>;

export async function getCustomerBrands(id: Maybe<string>): Promise<Activity> {
  const scopes = await get<Scopes>("HTTP_ACT_CUSTOMER_FINDAREAID", { id });
  return {
    brandIds: scopes?.brandIds,
    brandNames: scopes?.brandNames,
    productLineIds: scopes?.prodlineIds,
    productLineNames: scopes?.prodlineNames,
  };
}
