import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/indentRefundList": { shows: "退票数量" },
  "pages/indentRefund": { query: { indentOrderId: "order101" }, shows: "订单余票数量" },
  "pages/indentRefundMessage": { query: { indentItemId: "refund101" }, shows: "收回" },
  "pages/indentRefundMessage?billId=refund101&orderTaskType=CHECK&orderDealType=on": {
    account: "branch",
    shows: "同意",
  },
} satisfies SmokeEntries;
