import type { SaveEntries } from "../support/saves";

export default {
  "a refund": {
    open: ["pages/indentRefundList", "自由", "更多操作", "编辑"],
    change: { 申请原因: "规格不符" },
    button: "提交",
    asks: true,
    sends: ["PUT HTTP_INDENT_REFUNDAPPLY", "POST HTTP_APPROVE_TASKSTART"],
    table: "refunds",
    stores: { reason: "规格不符", stateCode: 1 },
    broken: "reads before the write",
  },
} satisfies SaveEntries;
