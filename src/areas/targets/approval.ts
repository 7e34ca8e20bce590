/** The approval settings of sales and payback target adjustments. */
import { type ApprovalSettings, wholeBill } from "#blocks/approval/settings";

const common = {
  submits: true,
  submitsFromInbox: true,
  strangerMay: "nothing",
  takeBack: wholeBill,
} as const;

export const salesTargetApproval = {
  ...common,
  process: "customer_sale_target",
  startComment: "目标调整单发起",
  showsStartComment: true,
  tracesAtOnce: true,
  submittedTo: "pages/targadjustment",
} satisfies ApprovalSettings;

export const paybackTargetApproval = {
  ...common,
  process: "returnmoy_apply",
  startComment: "回款目标调整单发起",
  submittedTo: "pages/returnTargetAdjustment",
  withdrawnQuietly: true,
} satisfies ApprovalSettings;
