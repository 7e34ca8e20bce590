import type { SmokeEntries } from "../support/smoke";

const customer = { customerId: "customer10001" };

export default {
  "pages/clientele": { query: { type: "22" } },
  "pages/clienteleRetail": { query: { type: "34" } },
  "pages/clienteleHostActivity": { query: customer, shows: "秋季新品品鉴" },
  "pages/clientelePartActivity": { query: customer },
  "pages/clientTransferMessage?customerId=transfer103": { shows: "YJ2024000103" },
  "pages/clientTransferMessage?billId=transfer101&orderTaskType=CHECK&orderDealType=on": {
    account: "branch",
    shows: "同意",
  },
} satisfies SmokeEntries;
