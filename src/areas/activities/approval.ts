/** The approval settings of activity applications, policies and summaries. Each record names its own process. */
import { type ApprovalSettings, type TakeBack, wholeBill } from "#blocks/approval/settings";
import { takeBackTask, withdrawBill } from "#blocks/approval/workflow";

const TAKEN_BACK = { comment: "收回" };

/** For a pending submission, the link's `taskId` holds the id of the process instance. */
const takeBackStep =
  (more = {}) =>
  ({ mode, dealType, bill, taskId, recordId }: TakeBack) => {
    if (mode === "owner") return withdrawBill(bill);
    return mode === "submitter" && dealType === "on"
      ? withdrawBill(bill, { processInstanceId: taskId, ...more })
      : takeBackTask(bill, taskId, { ...TAKEN_BACK, id: recordId });
  };

const withoutBlanks = (recordKey: string): string => recordKey.replace(/\s/g, "");

const common = {
  submits: true,
  submitsFromInbox: true,
  strangerMay: "everything",
  refusal: "always",
} as const;

export const applicationApproval = {
  ...common,
  process: withoutBlanks,
  startComment: "活动申请单发起",
  menuOnceApproved: true,
  takeBack: wholeBill,
} satisfies ApprovalSettings;

export const policyApproval = {
  ...common,
  process: (recordKey) => recordKey,
  startComment: "活动申请单发起",
  startsUnasked: true,
  takeBack: takeBackStep(TAKEN_BACK),
} satisfies ApprovalSettings;

export const summaryApproval = {
  ...common,
  process: withoutBlanks,
  startComment: "活动总结发起",
  menuOnceApproved: true,
  takeBack: takeBackStep(),
} satisfies ApprovalSettings;
