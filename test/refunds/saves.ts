import type { SaveEntries } from "../support/saves";

export default {
  "a refund": {
    open: ["pages/indentRefundList", "自由", "更多操作", "编辑"],
    change: { 申请原因: "改订新品" },
    button: ["提交", "确定"],
    sends: ["PUT HTTP_INDENT_REFUNDAPPLY", "POST HTTP_APPROVE_TASKSTART"],
    table: "refunds",
    stores: { reason: "改订新品", stateCode: "1" },
  },
} satisfies SaveEntries;
