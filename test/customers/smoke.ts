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
  "pages/clientTransferApply": { shows: "片区调整" },
  "pages/clientTransferAdd?isNew=true": { shows: "请选择移交客户" },
  "pages/clientTransferAdd": { query: (db) => ({ clientTransferData: db.transfers[0] }), shows: "7 家" },
  "pages/selectCustomer": { shows: "全选" },
} satisfies SmokeEntries;
