import assert from "node:assert/strict";
import { test } from "node:test";
import { hasSignIn, stepsOf } from "#areas/visits/steps";
import type { VisitCard, VisitDetail } from "#areas/visits/visit";

test("the steps stand in their order, with the records that the visit holds", () => {
  const card = (code: string, sortNum: number | string, more: Partial<VisitCard> = {}): VisitCard => ({
    ...{ code, sortNum, ...more },
  });
  const cards = [
    card("SUMMARY", "10", { cardRecordId: "listed" }),
    card("SIGN", 1, { isEnable: "0" }),
    card("DISPLAY_CHECK", 9),
    card("MONTHLY_CHECK", 2, { cardRecordId: "gone" }),
  ];
  const visit: VisitDetail = {
    record: { id: "v" },
    cards,
    display: { id: "d" },
    monthlyCheck: {},
    summary: null,
  };
  const steps = stepsOf(visit).map(({ name, cardRecordId }) => [name, cardRecordId]);
  assert.deepEqual(steps, [
    ["月度盘点", ""],
    ["陈列检查", "d"],
    ["拜访总结", "listed"],
  ]);
  assert.equal(hasSignIn(cards), false);
  assert.equal(hasSignIn([card("SIGN", 1, { isEnable: 1 })]), true);
  assert.equal(hasSignIn([]), false);
});
