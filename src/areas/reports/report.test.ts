import assert from "node:assert/strict";
import { test } from "node:test";
import { isCreatedToday, missingText, savedStatistics } from "#areas/reports/report";
import { windowProblem } from "#areas/reports/submitWindow";

test("the window includes both ends, by the server's time on the phone's date", () => {
  const at = (hour: number) => new Date(2024, 4, 6, hour).getTime();
  const problem = (systemTime: number | string, status = "success") =>
    windowProblem({ status, content: { startTime: "08:00", stopTime: "18:00:00", systemTime } }, at(23));
  const closed = "工作日报提交必须在规定时间：08:00到18:00:00,请在规定时间内提交";
  assert.deepEqual(
    [at(8) - 1, at(8), at(18), at(18) + 1].map((time) => problem(time)),
    [closed, "", "", closed],
  );
  assert.equal(problem(at(3), "failed"), "");
  assert.deepEqual([problem("2024-05-06 12:00:00"), problem("2024-05-06 19:00:00")], ["", closed]);
  assert.equal(windowProblem({}), "");
});

test("the first empty text in the fixed order is named", () => {
  const texts = { content: "甲", tomContent: "乙", marketInfo: "丙", marketProblem: "丁", resource: "戊" };
  assert.equal(missingText(texts), undefined);
  assert.equal(missingText({ ...texts, content: "", tomContent: "" }), "今日主要工作不能为空!");
  assert.equal(missingText({ ...texts, marketProblem: null, resource: "" }), "市场问题不能为空!");
});

test("broken statistics and a missing creation time count as none", () => {
  for (const report of [null, "", "{", "{}", "[null]"]) assert.equal(savedStatistics({ report }), undefined);
  assert.deepEqual(savedStatistics({ report: '[{"signNum":2}]' }), { signNum: 2 });
  const times = [Date.now(), Date.now() - 25 * 3_600_000, null];
  assert.deepEqual(
    times.map((creationTime) => isCreatedToday({ creationTime })),
    [true, false, false],
  );
});
