import assert from "node:assert/strict";
import { test } from "node:test";
import { type AdjustmentLine, problemOf, totalsOf, withTargets } from "#areas/targets/adjustment/bill";
import { returnmoyApply, saleApply } from "#areas/targets/adjustment/kinds";

const line = (updateRangeValue: string, updateAgreeValue: string): AdjustmentLine => ({
  saleRangeValue: 12.5,
  agreeValue: 12,
  updateRangeValue,
  updateAgreeValue,
});

test("a sales bill needs lines, each complete, numeric and changed", () => {
  const cases: [AdjustmentLine[], string][] = [
    [[], "请选择调整目标"],
    [[line("12.5", "13")], ""],
    [[line("", "12")], "请完整填写信息"],
    [
      [line("12.50", "12"), line("1", "1"), line("1x", "y")],
      "第1条目标:考核目标及协议目标都未变化\n第3条目标:考核目标不是数值,协议目标不是数值",
    ],
  ];
  for (const [lines, problem] of cases) assert.equal(problemOf(saleApply, lines), problem);
});

test("a payback line without an agreement target is checked on its amount alone, which may be empty", () => {
  const problem = (updateRangeValue: string) =>
    problemOf(returnmoyApply, [{ returnmoyRangeValue: 5, updateRangeValue }]);
  assert.deepEqual(["6", "", "5.0"].map(problem), ["", "", "第1条目标:考核目标及协议目标都未变化"]);
});

test("a target joins a bill once, and only numbers are totalled", () => {
  const targets = [
    { id: "a", saleRangeValue: 0.1 },
    { id: "b", saleRangeValue: 0.2 },
  ];
  const lines = withTargets(saleApply, withTargets(saleApply, [], targets.slice(1)), targets);
  assert.deepEqual(
    lines.map((one) => [one.id, one.saleStandardContentId]),
    [
      ["", "b"],
      ["", "a"],
    ],
  );
  lines[0]!.updateRangeValue = "7件";
  assert.deepEqual(totalsOf(saleApply, lines), { before: 0.3, after: 0.1 });
});
