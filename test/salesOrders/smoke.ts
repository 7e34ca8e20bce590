import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/indentOrder": { shows: "未出库数量" },
  "pages/indentDetailMessage": { query: { indentOrderId: "order101" }, shows: "价税合计" },
} satisfies SmokeEntries;
