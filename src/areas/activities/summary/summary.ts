/** The summary of an activity that has been held. An application has one at most, which is found by the application's id. */
import {
  type Activity,
  BASIC_INFO_FIELDS,
  isFreeBill,
  isLocked,
  withDayTexts,
} from "#areas/activities/activity";
import { getApplication, hasSummary } from "#areas/activities/application/application";
import type { AttachGroup } from "#areas/activities/hub/attachmentGroups";
import { refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { refuseIfRecordChanged, sendChange } from "#blocks/changedRecord";
import { rowsOf } from "#blocks/list/source";
import type { DateInput } from "#core/dates";
import type { LostSaves } from "#core/lostSaves";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { checkSavedId } from "#core/saveReply";
import { get, getRecord, post, ServiceError } from "#core/service";
import { fieldsOf } from "#core/utils";
import { refreshPage } from "#screen/stack";

export type Summary = Activity &
  Nullable<{
    applyBaseId: string;
    /** The application's policy, whose standards hold whatever `merPolicyId` says. */
    policyBaseId: string;
    /** When the form was opened. */
    plannedTime: number;
    sumStaffId: string;
    sumTime: DateInput;
    /** The service spells it so. */
    sumBilleStatusId: string;
    sumBillStatusCode: string;
    sumBillStatusName: string;
  }>;

type Total =
  | "actualPerson"
  | "actualAmount"
  | "actualTotalFee"
  | "orderSum"
  | "attendrNumber"
  | `${"catering" | "accom" | "confer"}${"ProvisionNum" | "TotalFee"}`
  | `promEstimate${"Amount" | "TotalFee"}`;

export type SummaryTotals = Nullable<Record<Total, Numeric>>;

const DETAIL = "reze-act/mer/sum-applys/get-detail";

export const getSummary = (applyBaseId: string) => get<Summary>(DETAIL, { applyBaseId });

/** For an application that is known to have one. */
export const requireSummary = (applyBaseId: Maybe<string>) =>
  getRecord<Summary>(DETAIL, { applyBaseId }, { showPreloader: true });

export async function getSummaryId(applyBaseId: Maybe<string>): Promise<string> {
  const reply = await get<{ id: string }>("HTTP_ACT_GETSUMAPPLYID", { applyBaseId }, { showPreloader: true });
  return checkSavedId(reply, "未找到活动总结").id;
}

const send = (summary: Summary): Promise<unknown> => post("reze-act/mer/sum-applys", summary);

const OWN_FIELDS = ["applyStaffId", "estimateAttendCount", "placeTypeId", "place", "beginDate", "endDate"];

/** What the service keeps, and a new summary sends empty. */
const KEPT_FIELDS = `id billCode dr persistStatus approveStaffId approveTime ts creator creationTime modifier
  modifiedTime applyTypeCode`.split(/\s+/);

/** Somebody may have summarised the activity since the form was opened. */
export async function isSummarised(applyId: string): Promise<boolean> {
  const application = await getApplication(applyId);
  return Boolean(application && hasSummary(application));
}

/**
 * If a lost save has created the summary already, it takes the changes made since. `opened` is a stored summary as the
 * form got it.
 */
export async function saveSummary(
  lost: LostSaves<Summary>,
  summary: Summary,
  opened?: Summary,
): Promise<void> {
  const applyId = summary.applyBaseId ?? "";
  const mayExist = summary.id || lost.any || (await isSummarised(applyId));
  const latest = mayExist && withDayTexts(await getSummary(applyId));
  refuseIfSubmitted(Boolean(summary.id && latest && isLocked(latest)));
  if (summary.id && latest && opened)
    refuseIfRecordChanged(lost, opened, latest, { fields: [...BASIC_INFO_FIELDS, "actualCost"] });
  const stored = !summary.id && latest;
  if (!stored) return void (await sendChange(lost, summary, send));
  if (!lost.find([stored], { fields: OWN_FIELDS }) || !isFreeBill(stored)) {
    refreshPage("pages/mkma/activityApplyDetail");
    throw new ServiceError("business", { message: "该活动已有总结，请返回活动查看" });
  }
  await lost.send({ ...stored, ...summary, ...fieldsOf(stored, KEPT_FIELDS) }, send);
}

export const deleteSummary = ({ id }: Summary): Promise<unknown> =>
  post("HTTP_ACT_SUMDEIETE", { ids: id }, { form: true });

export const getSummaryTotals = async ({ id, applyBaseId, sumTypeId }: Summary): Promise<SummaryTotals> =>
  (await get<SummaryTotals>("HTTP_ACT_GETRELEVANTINFO", { sumApplyId: id, applyBaseId, sumTypeId })) ?? {};

export async function listSummaryComponents({ sumTypeId }: Summary): Promise<Maybe<string>[]> {
  type Reply = { compTemplateList: { sumComponentCode: string }[] };
  const reply = await get<Reply>("reze-act/mer/sum-types/get-detail", { sumTypeId });
  return rowsOf(reply?.compTemplateList).map((component) => component.sumComponentCode);
}

export const listSummaryAttachments = ({ id, sumTypeId }: Summary): Promise<AttachGroup[]> =>
  get<AttachGroup[]>("HTTP_ACT_SUMMARY_GETATTACH", { sumApplyId: id, sumTypeId }).then(rowsOf);

/** What every page below a summary is opened with. */
export const summaryQuery = (summary: Summary) => ({
  applyId: summary.applyBaseId ?? undefined,
  sumApplyId: summary.id ?? undefined,
  policyBaseId: summary.policyBaseId,
  approveStatus: summary.approveStatus,
});
