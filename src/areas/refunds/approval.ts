/** The approval settings of refunds. */
import { type ApprovalSettings, PELLORIN, wholeBill } from "#blocks/approval/settings";

export const refundApproval = {
  process: "refund_apply",
  startComment: "退票申请单发起",
  showsStartComment: true,
  strangerMay: "nothing",
  signature: PELLORIN,
  dictates: true,
  tracesAtOnce: true,
  takeBack: wholeBill,
} satisfies ApprovalSettings;
