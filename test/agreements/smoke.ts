import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/posadjustlist": { query: { selfPid: "202" }, shows: "渠道协议列表" },
  "pages/posadjustdetail": { query: (db) => ({ posId: db.agreements[2]!["id"] }), shows: "提前终止" },
  "pages/posadjustgrade": { query: (db) => ({ posDTO: db.outlets[0] }), shows: "申请等级" },
  "pages/posdisplayadjustdetail": {
    query: (db) => ({ storeAdjustId: db.displayAgreements[0]!["id"] }),
    shows: "陈列面",
  },
  "pages/posterminaldisplayadjust": {
    query: (db) => ({ storeEditDTO: db.displayAgreements[0], formPageUrl: "pages/posdisplayadjustdetail" }),
  },
} satisfies SmokeEntries;
