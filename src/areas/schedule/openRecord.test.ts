import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { pageOfRecord, type RecordKind } from "#areas/schedule/openRecord";

test("a record is live until its day is over, unless it is void or closed", (context) => {
  context.mock.timers.enable({ apis: ["Date"], now: new Date(2024, 4, 20, 15) });
  const [yesterday, today, nextMonth] = [19, 20, 34].map((day) => new Date(2024, 4, day).getTime());
  const cases: [RecordKind, Record<string, unknown>, number | string | undefined, string][] = [
    ["terminal", { status: "0" }, nextMonth, "scheduleVisitMessage"],
    ["terminal", { status: 1 }, yesterday, "scheduleVisitMessageDetail"],
    ["terminal", { status: 0 }, today! - 1, "scheduleVisitMessageDetail"],
    ["terminal", { status: 0 }, String(nextMonth), "scheduleVisitMessage"],
    ["terminal", { status: 2 }, nextMonth, "scheduleVisitMessageDetail"],
    ["dealer", { status: "3" }, today, "scheduleVisitClienteleMessage"],
    ["dealer", { status: "2" }, today, "scheduleCustomerVisitMessageDetail"],
    ["order", { billStatus: "02" }, today, "activityVisitInspectionAdd"],
    ["order", { billStatus: "01" }, yesterday, "activityVisitInspectionDetail"],
    ["order", { billStatus: "01" }, undefined, "activityVisitInspectionAdd"],
    ["patrol", { billStatus: "03" }, today, "vhactivitypatroldetail"],
    ["patrol", { billStatus: "04", isClosed: "1" }, nextMonth, "vhactivitypatroldetail"],
  ];
  for (const [kind, record, day, page] of cases)
    assert.equal(pageOfRecord(kind, record, { day }), `pages/${page}`, `${kind} ${JSON.stringify(record)}`);
});
