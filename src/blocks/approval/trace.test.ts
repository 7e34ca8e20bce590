import assert from "node:assert/strict";
import { test } from "node:test";
import type { ApprovalTraceRow } from "#blocks/approval/workflow";

Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { prepareTrace } = await import("#blocks/approval/trace");

const startTime = new Date(2024, 4, 6, 7, 8, 9).getTime();
const row = (finish: string | number | boolean, deleteReason: string | null | undefined, oper = "") =>
  ({ startTime, finish, deleteReason, oper }) as ApprovalTraceRow;

test("open steps come first, the start last, and every step says what was done", () => {
  const rows: [ApprovalTraceRow, oper: string][] = [
    [row(false, undefined), "4"],
    [row(0, null, "1"), "4"],
    [row("0", "deleted"), ""],
    [row("1", "completed", "2"), "1"],
    [row("1", "rejectall"), "5"],
    [row("1", "rejectall", "2"), "2"],
    [row("1", "deleted"), "5"],
    [row("1", null, "3"), "3"],
    [row("1", "completed", "0"), "0"],
  ];
  const [first, second, third, ...finished] = rows.map(([one]) => one);
  const steps = prepareTrace([...finished.slice(0, -1), first!, second!, third!, finished.at(-1)!]);
  assert.deepEqual(
    steps.map(({ oper }) => oper),
    rows.map(([, oper]) => oper),
  );
  assert.equal(steps.at(-1)!.finish, "-1");
  assert.equal(steps[0]!.startTime, "2024-05-06 07:08:09");
});

test("a trace of one row is the start, with the bill's own comment where it has one", () => {
  const start = { ...row("0", null, "0"), comment: "发起" };
  assert.deepEqual(prepareTrace([start])[0]!.oper, "0");
  assert.deepEqual(prepareTrace([start])[0]!.comment, "发起");
  assert.deepEqual(prepareTrace([start], "退票申请单发起")[0]!.comment, "退票申请单发起");
});
