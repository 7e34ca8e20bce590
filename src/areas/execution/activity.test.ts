import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { takesSignUps } from "#areas/execution/activity";
import { qualifiedText, summaryRowOf } from "#areas/execution/summary";
import type { Activity } from "#areas/patrols/activity";

const at = (time: string) => new Date(`2026-05-${time}`).getTime();

test("sign-ups are taken from the first day to the end of the last", () => {
  const running = {
    isSing: 1,
    applyBillStatusCode: "01",
    beginDate: at("10T15:00"),
    endDate: at("12T00:00"),
  };
  const cases: [changes: Activity, now: string, isTaken: boolean][] = [
    [{}, "09T23:59:59", false],
    [{}, "10T00:00:00", true],
    [{}, "12T23:59:58", true],
    [{}, "13T00:00:00", false],
    [{ isSing: "1", applyBillStatusCode: "02" }, "11T12:00", true],
    [{ isSing: 0 }, "11T12:00", false],
    [{ applyBillStatusCode: "03" }, "11T12:00", false],
    [{ endDate: null }, "11T12:00", false],
  ];
  for (const [changes, now, isTaken] of cases)
    assert.equal(
      takesSignUps({ ...running, ...changes }, at(now)),
      isTaken,
      `${now} ${JSON.stringify(changes)}`,
    );
});

test("a sign-up finds its result by terminal, or else by name", () => {
  const rows = [
    { id: "0" },
    { id: "1", terminalStoreId: "a", applyObject: "婚宴" },
    { id: "2", applyObject: "寿宴" },
  ];
  assert.equal(summaryRowOf({ terminalStoreId: "a", applyObject: "寿宴" }, rows)?.id, "1");
  assert.equal(summaryRowOf({ applyObject: "寿宴" }, rows)?.id, "2");
  assert.equal(summaryRowOf({ terminalStoreId: "b", applyObject: "婚宴" }, rows), undefined);
  assert.equal(summaryRowOf({}, rows), undefined);
  const twice = [...rows, { id: "3", terminalStoreId: "a", inspectBill: "second" }];
  assert.equal(summaryRowOf({ terminalStoreId: "a", sumInspectBaseId: "second" }, twice)?.id, "3");
});

test("an empty verdict counts as not qualified, a missing one as none", () => {
  const verdicts = [true, "1", false, 0, "", null, "待定"].map((isQualified) =>
    qualifiedText({ isQualified }),
  );
  assert.deepEqual(verdicts, ["是", "是", "否", "否", "否", "", "待定"]);
});
