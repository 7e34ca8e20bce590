import assert from "node:assert/strict";
import { test } from "node:test";
import { type GoodsQuery, listGoods } from "#areas/goods/goods";
import { fakeService } from "#core/fakeService";

const always = {
  search_LIKE_model: "",
  search_LIKE_specification: "",
  search_EQ_ispromotion: "0",
  search_EQ_isEnable: "1",
  page: "0",
  size: "15",
};
const PROCESS = "8cceb3e7-b088-4d8c-ba36-35c53761af3d";
const CONTENT = "7053a93b-ade3-4bf0-ae41-994855a7bb7d";

test("a goods request contains only the given conditions", async () => {
  const cases: [query: Partial<GoodsQuery>, sent: Record<string, string>][] = [
    [{ itemId: "7", brands: "", component: "" }, { "search_EQ_goodsCategory.id": "7" }],
    [
      { isPromotion: true, technology: "固态法", component: "高粱" },
      {
        search_EQ_ispromotion: "1",
        search_EQ_goodsAttrVals: JSON.stringify({ [PROCESS]: "固态法", [CONTENT]: "高粱" }),
      },
    ],
    [
      { keyword: "52%500ml", specifications: "52%250ml" },
      { search_EQ_keyword: "52%500ml", search_LIKE_specification: "52%250ml" },
    ],
    [{ component: "高粱" }, { search_EQ_goodsAttrVals: JSON.stringify({ [CONTENT]: "高粱" }) }],
    [
      {
        keyword: "A&B=#1",
        itemId: "7",
        brands: "1,2",
        productLine: "3",
        models: "52度",
        specifications: "6%",
      },
      {
        search_EQ_keyword: "A&B=#1",
        "search_IN_brand.id": "1,2",
        "search_IN_productLine.id": "3",
        search_LIKE_model: "52度",
        search_LIKE_specification: "6%",
      },
    ],
  ];
  fakeService.answer = { body: { content: [] } };
  for (const [query, sent] of cases) {
    await listGoods({ isPromotion: false, ...query }).fetchPage(0);
    assert.deepEqual(fakeService.last().query, { ...always, ...sent });
  }
});
