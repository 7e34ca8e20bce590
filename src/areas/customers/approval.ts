/** The approval settings of customer applications and transfers. */
import { type ApprovalSettings, wholeBill } from "#blocks/approval/settings";

export const customerApplicationApproval = {
  process: "customer_form_6",
  startComment: "客户申请单发起",
  strangerMay: "nothing",
  dictates: true,
  tracesAtOnce: true,
  whileFree: "untraced",
  withdrawnTo: "pages/clienteleApply",
  takeBack: wholeBill,
  refusal: "always",
} satisfies ApprovalSettings;

export const transferApproval = {
  process: "cust_transfer",
  startComment: "客户移交申请单发起",
  submits: true,
  strangerMay: "notWithdraw",
  takeBack: wholeBill,
  refusal: "inbox",
} satisfies ApprovalSettings;
