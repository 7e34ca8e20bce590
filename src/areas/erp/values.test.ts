import assert from "node:assert/strict";
import { test } from "node:test";
import { differRatio } from "#areas/erp/price/draft";
import { dayOf, productOf, sumOf, timeOf } from "#areas/erp/values";

test("amounts are exact and unrounded, and missing while an operand is no number", () => {
  assert.equal(sumOf(10.8, "2.5"), 13.3);
  assert.equal(sumOf(0, "300"), 300);
  assert.equal(productOf("3", 0.1), 0.3);
  assert.equal(productOf("1.5", 0.333), 0.4995);
  for (const odd of ["", " ", "无", "1e3", "1-2", "null", null]) {
    assert.equal(sumOf(odd, 1), undefined);
    assert.equal(productOf(1, odd), undefined);
  }
});

test("times come as texts or in milliseconds", () => {
  const time = new Date(2024, 4, 10, 8, 30).getTime();
  for (const received of [time, String(time), "2024-05-10 08:30:00"])
    assert.deepEqual([timeOf(received), dayOf(received)], ["2024-05-10 08:30:00", "2024-05-10"]);
  for (const none of [null, "", "null"]) assert.equal(dayOf(none), "");
});

test("an adjustment is compared with the allowed range without its sign", () => {
  assert.equal(differRatio({ npriceadd: "-3.5", differprice: 1.2 }), "2.3");
  assert.equal(differRatio({ npriceadd: "0.1", differprice: 0.3 }), "-0.2");
  assert.equal(differRatio({ npriceadd: "2", differprice: null }), "");
});
