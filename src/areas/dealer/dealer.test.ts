import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { balanceText, inPairs } from "#areas/dealer/dealer";

test("products fill two columns, but one alone is shown", () => {
  const shown = [0, 1, 2, 3, 5, 7, 8].map((count) => inPairs(Array(count).fill("product")).length);
  assert.deepEqual(shown, [0, 1, 2, 2, 4, 6, 8]);
});

test("a balance is summed exactly, and shown unchanged if it isn't numeric", () => {
  assert.equal(balanceText({ iPayNotUsedAmount: 10.005, iRebateNotUsedAmount: 0 }), "余额：￥10.01");
  assert.equal(balanceText({ iPayNotUsedAmount: "0.1", iRebateNotUsedAmount: 0.2 }), "余额：￥0.30");
  assert.equal(balanceText({ iPayNotUsedAmount: -5, iRebateNotUsedAmount: 0 }), "余额：￥-5.00");
  assert.equal(balanceText({ iPayNotUsedAmount: 12.5 }), "余额：￥12.5");
});
