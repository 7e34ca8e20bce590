/** The summary of an activity that has been held. An application has one at most, which is found by the application's id. */
import type { Activity } from "#areas/activities/activity";
import type { AttachGroup } from "#areas/activities/hub/attachmentGroups";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import type { DateInput } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { checkSavedId } from "#core/saveReply";
import { get, getRecord, post } from "#core/service";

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

/** What a new summary holds in the fields that the service fills. */
const UNSAVED = {
  ...{ id: null, billCode: null, dr: 0, persistStatus: "new", approveStaffId: "", approveTime: "" },
  ...{ ts: null, creator: null, creationTime: null, modifier: null, modifiedTime: null },
  // The service expects this code for every type of activity.
  applyTypeCode: constant.KEY_APPLY_MENU_LEVEL_TWO_MEETING,
};

/** Creates the summary, or changes it. A stored one is sent with everything that the service has put into it. */
export const saveSummary = (summary: Summary) =>
  post("reze-act/mer/sum-applys", summary.id ? summary : { ...UNSAVED, ...summary });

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
