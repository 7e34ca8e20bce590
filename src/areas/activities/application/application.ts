/** The application for a marketing activity, and the types of activity that can be applied for. */
import {
  type Activity,
  BASIC_INFO_FIELDS,
  isFreeBill,
  isLocked,
  type TypeQuery,
  typeQuery,
  withDayTexts,
} from "#areas/activities/activity";
import type { AttachGroup } from "#areas/activities/hub/attachmentGroups";
import { refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { refuseIfRecordChanged, sendChange } from "#blocks/changedRecord";
import { allRows, listService, rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import { DAY, type DateInput } from "#core/dates";
import type { LostSaves } from "#core/lostSaves";
import type { Maybe, Nullable } from "#core/nullable";
import { get, getRecord, type ListQuery, type Paged, post, put, ServiceError } from "#core/service";
import { setValueToLocalStorage } from "#core/storage";
import { fieldsOf } from "#core/utils";

export type Application = Activity &
  Nullable<{
    applyBillStatusId: string;
    /** `ACTIVITYSTATUS`; meaningful once the application is approved. */
    applyBillStatusCode: string;
    applyBillStatusName: string;
    applyTime: DateInput;
    /** The server expects the flag of the application's type. */
    isSecondConference: boolean;
    isThirdConference: boolean;
    isFourConference: boolean;
  }>;

export const hasSummary = (application: Application): boolean =>
  application.applyBillStatusCode === constant.ACTIVITYSTATUS.SUMMARY;

export const listApplications = listService<Application, ListQuery & { channelTypeIds?: string }>(
  "HTTP_ACT_GETAPPLY",
);

export const getApplication = (id: string) => get<Application>("HTTP_ACT_GETAPPLYDETAIL", { id });

/** `opened` is the application as the form got it. */
export async function updateApplication(
  lost: LostSaves<Application>,
  application: Application,
  opened?: Application,
): Promise<Maybe<Application>> {
  const stored = application.id && (await getApplication(application.id));
  refuseIfSubmitted(Boolean(stored && isLocked(stored)));
  const latest = withDayTexts(stored || {}) ?? {};
  if (opened) refuseIfRecordChanged(lost, opened, latest, { fields: BASIC_INFO_FIELDS });
  // The form's copy is older: the totals, for one, change with the application's components.
  const kept = stored ? fieldsOf(stored, KEPT_FIELDS) : {};
  const changed: Application = { ...application, ...kept, persistStatus: "upd" };
  return sendChange(lost, changed, (sent) => put<Application>("HTTP_ACT_APPLY", sent));
}

/** The applications of a type that were created since yesterday. */
export const listNewApplications = (applyTypeId: Maybe<string>): Promise<Application[]> =>
  allRows(
    listApplications({
      "search_EQ_applyType.id": applyTypeId,
      search_GTE_creationTime_date: Date.now() - DAY,
    }),
  );

const OWN_FIELDS =
  `applyStaffId merPolicyId masterCustomerId placeTypeId place beginDate endDate estimateAttendCount
  estimateCost remark`.split(/\s+/);

/** What the service keeps, and the form doesn't edit. */
const KEPT_FIELDS =
  `id billCode merPolicyTopic applyTime approveStaffId approveTime approveStatus applyBillStatusId
  applyBillStatusCode applyBillStatusName isSum totalEstimateSaleTarget totalEstimateTotalFee
  totalPersonNum`.split(/\s+/);

/**
 * Creates an application once: if a lost save has created it, that one takes the changes made since. `before` are the
 * new ones when the form was opened; if they are unknown, it is created again.
 */
export async function createApplication(
  lost: LostSaves<Application>,
  application: Application,
  before?: readonly Application[],
): Promise<Maybe<Application>> {
  const find = async () =>
    lost.find(await listNewApplications(application.applyTypeId), { fields: OWN_FIELDS, before });
  const own = lost.any && before && (await find());
  if (!own) return lost.send(application, (sent) => post<Application>("HTTP_ACT_APPLY", sent));
  const stored = await getRecord<Application>("HTTP_ACT_GETAPPLYDETAIL", { id: own.id });
  if (!isFreeBill(stored))
    throw new ServiceError("business", { message: "该申请已保存并提交，请在活动列表中查看" });
  return updateApplication(lost, { ...stored, ...application, id: stored.id });
}

/** Policies are deleted through this service too. */
export const deleteApplication = ({ id }: Activity): Promise<unknown> =>
  post("HTTP_ACT_DELETEAPPLY", { ids: id }, { form: true });

export async function listApplicationComponents({ applyTypeId }: Application): Promise<Maybe<string>[]> {
  const components = await get<{ applyComponentCode: string }[]>("HTTP_ACT_GETAPPLYCOMPONENT", {
    applyTypeId,
  });
  return rowsOf(components).map((component) => component.applyComponentCode);
}

export async function listApplicationAttachments({ applyTypeId, id }: Application): Promise<AttachGroup[]> {
  const reply = await get<{ attachGroups: AttachGroup[] }>("HTTP_ACT_GETAPPLYATTACH", {
    applyTypeId,
    applyId: id,
  });
  return rowsOf(reply?.attachGroups);
}

/** How pictures are added to and deleted from applications and policies. */
export const applicationPictures = {
  add: "HTTP_ACT_ADDAPPLYATTACH",
  remove: "HTTP_ACT_DELETEAPPLYATTACH",
  owner: ({ id }: Activity, policyAttachGroupId: Maybe<string>) => ({ applyId: id, policyAttachGroupId }),
} as const;

/** The activity filter opens with this customer. */
export function rememberHostCustomer(record: Activity): void {
  for (const key of ["masterCustomerId", "masterCustomerName", "masterCustomerCode"] as const)
    setValueToLocalStorage(key, record[key] ?? "");
}

type ActivityType = Nullable<
  Record<"id" | "code" | "name" | "policyTypeId" | "policyTypeCode" | "policyTypeName", string>
>;

export async function listActivityTypes(): Promise<TypeQuery[]> {
  const reply = await post<Paged<ActivityType>>("HTTP_ACT_ACTTYPE", { page: 0, size: 100 });
  return rowsOf(reply?.content).map(({ id, code, name, ...policy }) =>
    typeQuery({ applyTypeId: id, applyTypeCode: code, applyTypeName: name, ...policy }),
  );
}
