/** What applications, policies and summaries of marketing activities have in common. */
import { constant } from "#core/constant";
import { type DateInput, format } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";

type Reference<Name extends string> = Record<`${Name}${"Id" | "Code" | "Name"}`, string>;

export type Activity = Nullable<
  Reference<"applyType" | "policyType" | "sumType" | "masterCustomer" | "channelType" | "placeType"> &
    Reference<"saleMarket" | "saleOrganization"> &
    Record<DateField, DateInput> &
    Record<VisitOption, string> & {
      id: string;
      billCode: string;
      approveStatus: Numeric;
      processDefinitionKey: string;
      persistStatus: string;
      /** A Base64 PNG that leads guests to the sign-in page. */
      qrCode: string;
      merPolicyId: string;
      merPolicyName: string;
      merPolicyTopic: string;
      merTopic: string;
      merTarget: string;
      place: string;
      /** In a summary, the actual attendance. */
      estimateAttendCount: Numeric;
      feePerPerson: Numeric;
      /** `feePerPerson` × `estimateAttendCount`. */
      sponsorLimit: Numeric;
      estimateCost: Numeric;
      actualCost: Numeric;
      /** Ids and names are joined by ",". */
      brandIds: string;
      brandNames: string;
      productLineIds: string;
      productLineNames: string;
      minority: string;
      trainContent: string;
      photoDemand: Numeric;
      cateringDemand: string;
      accommodationDemand: string;
      conferenceDemand: string;
      applyStaffId: string;
      remark: string;
    }
>;

const DATE_FIELDS = ["beginDate", "endDate", "trackBeginDate", "trackEndDate"] as const;
export type DateField = (typeof DATE_FIELDS)[number];

/** A factory visit's options, each "1" or "0", with their labels. */
export const VISIT_OPTIONS = {
  isAttendFlagRaising: "参加升旗仪式",
  isVisitRdCenter: "参观研发中心",
  isProTrain: "专业培训",
  isNeedProTeacher: "需要专业讲师",
};
export type VisitOption = keyof typeof VISIT_OPTIONS;

type Status = "FREE" | "APPROVING" | "PASS" | "NOPASS";

export const hasStatus = (
  { approveStatus }: Pick<Activity, "approveStatus">,
  ...statuses: Status[]
): boolean => statuses.some((status) => String(approveStatus) === String(constant.APPROVESTATUS[status]));

export const isFreeBill = (record: Pick<Activity, "approveStatus">): boolean => hasStatus(record, "FREE");

/** In approval or approved: its basic information and its fees can't be edited. */
export const isLocked = (record: Pick<Activity, "approveStatus">): boolean =>
  hasStatus(record, "APPROVING", "PASS");

export const isFactoryVisit = (typeCode: Maybe<string>): boolean =>
  String(typeCode) === constant.ACTIVITYTYPE.VISIT_FACTORY;

/** Turns the four dates into "yyyy-MM-dd", the form in which the edit forms send unchanged dates back. */
export function withDayTexts<R extends Activity>(record: Maybe<R>): R | undefined {
  if (!record) return undefined;
  const days = DATE_FIELDS.map((field) => [field, record[field] && format(record[field], "yyyy-MM-dd")]);
  return { ...record, ...Object.fromEntries(days) };
}

/** The activity type and its policy type, as pages hand them on. */
export type TypeQuery = Partial<Reference<"activityType" | "policyType">>;
export type SummaryTypeQuery = Partial<Reference<"sumType">>;

export const typeQuery = (record: Activity = {}): TypeQuery => ({
  activityTypeId: record.applyTypeId ?? undefined,
  activityTypeCode: record.applyTypeCode ?? undefined,
  activityTypeName: record.applyTypeName ?? undefined,
  policyTypeId: record.policyTypeId ?? undefined,
  policyTypeCode: record.policyTypeCode ?? undefined,
  policyTypeName: record.policyTypeName ?? undefined,
});

/** `junpPath` of a flow that began at the home page's tile. */
export const FROM_HOME = "homes";
