import type { SmokeEntries } from "../support/smoke";

export default {
  "corpPages/newAgentOptions?type=customerId": {},
  "corpPages/NewActivityOptions?type=brandId": {},
  "corpPages/newAgentGoodOptions?type=knowstore": {},
  "pages/goodsListquery": { query: { type: "goods" } },
  "pages/selectGoods": { query: { itemId: "series1" } },
  "pages/selectGoodsInSinglePage": { query: { type: "goods" } },
} satisfies SmokeEntries;
