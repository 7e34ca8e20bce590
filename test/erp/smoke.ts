import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";

/** A bill of `sales` that has passed its first approver. */
const running = (type: string) => (db: Tables) => ({
  billId: db.erpBills.find(({ billType, steps }) => billType === type && steps.length === 2)?.["id"],
});
const goods = (kind: number) => (db: Tables) => ({
  pk_materials: db.goods
    .filter(({ ispromotion }) => ispromotion === kind)
    .map(({ code }) => code)
    .join(),
});

export default {
  "pages/indentCredit": { shows: "审批中" },
  "pages/indentPrice": { shows: "审批中" },
  "pages/indentPromotionApply": { shows: "审批中" },
  "pages/indentCreditMessage": { query: running("4320"), shows: "信用申请单发起" },
  "pages/indentPriceMessage": { query: running("4313"), shows: "价格申请单发起" },
  "pages/indentPromotionMessage": { query: running("4642"), shows: "助促销申请单发起" },
  "pages/indentCreditAdded": { query: { isNew: "true" }, shows: "累计额度" },
  "pages/indentPriceAdded": { query: { isNew: "true" }, shows: "普通调价" },
  "pages/indentPromotionAdded": { query: { isNew: "true" }, shows: "物料明细 1" },
  "pages/indentSearch": { query: { listType: "creditApply" } },
  "pages/goodstrade": { query: goods(0), shows: "济南中心仓" },
  "pages/proinventory": { query: goods(1), shows: "可用量" },
  "pages/zoneprice": { shows: "出厂价" },
} satisfies SmokeEntries;
