import assert from "node:assert/strict";
import { test } from "node:test";
import { goodsTotal } from "#areas/activities/promotionGoods/promotionGoods";

test("the total is exact, reads texts, and ignores the stored row totals", () => {
  const rows = [
    { price: "20.00", estimateAmount: "5", estimateTotalFee: 1 },
    { price: 0.1, estimateAmount: 3 },
    { price: null, estimateAmount: 4 },
    { price: 7, estimateAmount: "" },
  ];
  assert.equal(goodsTotal(rows), 100.3);
});
