import assert from "node:assert/strict";
import { test } from "node:test";
import { hasSignIn, stepsOf, withRecords } from "#areas/visits/steps";
import { type VisitCard, type VisitDetail, visitPage } from "#areas/visits/visit";

const DAY = 86_400_000;

test("a visit opens to be worked on until its day is over, a void one to be read", () => {
  const live = "pages/scheduleVisitMessage";
  const read = "pages/scheduleVisitMessageDetail";
  const cases: [status: number | string, day: number | string, page: string][] = [
    [0, Date.now(), live],
    [3, new Date().setHours(0, 0, 0, 0), live],
    ["0", String(Date.now() + 7 * DAY), live],
    [0, new Date().setHours(0, 0, 0, 0) - 1, read],
    ["2", Date.now() + DAY, read],
  ];
  for (const [status, day, page] of cases) assert.equal(visitPage("terminal", { status }, day), page);
  assert.equal(visitPage("dealer", { status: 2 }, Date.now()), "pages/scheduleCustomerVisitMessageDetail");
});

test("the steps stand in their order, with the records that the visit holds", () => {
  const card = (code: string, sortNum: number | string, more: Partial<VisitCard> = {}): VisitCard => ({
    ...{ code, sortNum, name: code, ...more },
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
  const steps = stepsOf(withRecords(cards, visit)).map(({ code, cardRecordId }) => [code, cardRecordId]);
  assert.deepEqual(steps, [
    ["MONTHLY_CHECK", ""],
    ["DISPLAY_CHECK", "d"],
    ["SUMMARY", "listed"],
  ]);
  assert.equal(hasSignIn(cards), false);
  assert.equal(hasSignIn([card("SIGN", 1, { isEnable: 1 })]), true);
  assert.equal(hasSignIn([]), false);
});
