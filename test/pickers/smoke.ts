import type { SmokeEntries } from "../support/smoke";

export default {
  "corpPages/newAgentOptions?type=customerId": {},
  "corpPages/NewActivityOptions?type=brandId": {},
  "corpPages/newAgentGoodOptions?type=knowstore": {},
  "corpPages/newAgentGoodOptionsPost?type=cmaterialid": {},
  "corpPages/tree": { query: { type: "agentType" }, shows: "零售商" },
  "pages/ShopingAndPlanFilter?type=market_areas": { account: "region" },
  "pages/regionalmarket": { account: "region" },
  "pages/goodsSearch": { query: { type: "goods" } },
  "pages/goodsListquery": { query: { type: "goods" } },
  "pages/selectGoods": { query: { itemId: "series1" } },
  "pages/selectGoodsInSinglePage": { query: { type: "goods" } },
} satisfies SmokeEntries;
