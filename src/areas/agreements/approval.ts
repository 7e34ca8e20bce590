/** The approval settings of terminal agreements and of their early termination. */
import { type ApprovalSettings, ORVESSA } from "#blocks/approval/settings";
import { takeBackAll, takeBackTask, withdrawBill } from "#blocks/approval/workflow";

const common = {
  strangerMay: "nothing",
  signature: ORVESSA,
  tracesAtOnce: true,
  whileFree: "unasked",
  keepsFilter: true,
  taskMayGo: true,
  rejectedText: "驳回成功",
  withdrawQuestion: "确定收回此单据？",
  withdrawnTo: "pages/posadjustlist",
  withdrawFailure: "收回失败:",
} as const;

export const agreementApproval = {
  ...common,
  process: "terminal_degree_apply",
  startComment: "终端协议申请单",
  takeBack: ({ mode, bill, taskId }) =>
    mode === "done" ? takeBackTask(bill, taskId) : withdrawBill(bill, { taskId }),
} satisfies ApprovalSettings;

export const earlyTerminationApproval = {
  ...common,
  process: "terminal_stop_apply",
  startComment: "协议终止申请原因:",
  takeBack: ({ bill, taskId }) => takeBackAll(bill, taskId),
} satisfies ApprovalSettings;
