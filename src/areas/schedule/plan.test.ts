import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { findSamePlan, newPlan, savePlan, withSubject } from "#areas/schedule/plan";
import { firstDay, purposeOf, terminalOf } from "#areas/schedule/planQuery";
import { DAY, format } from "#core/dates";
import { fakeService } from "#core/fakeService";

test("a plan exists already when the service answers with its id, in whatever form", async () => {
  const plan = newPlan({ id: "outlet1" }, {});
  const cases: [body: unknown, id: string | undefined][] = [
    ["", undefined],
    [{}, undefined],
    [{ status: 1 }, undefined],
    [{ status: 1, data: "" }, undefined],
    [{ status: 1, data: "visit7" }, "visit7"],
    ['"visit7"', "visit7"],
    ['"1234567890123456789"', "1234567890123456789"],
  ];
  for (const [body, id] of cases) {
    fakeService.answer = { body };
    assert.equal(await findSamePlan(plan), id, JSON.stringify(body));
  }
});

test("a new plan's visit is known by its record or by the bare id, but not by a message", async () => {
  const id = "1873649201849058931";
  for (const [data, known] of [
    [{ id }, id],
    [id, id],
    ["保存成功", undefined],
    [null, undefined],
  ] as const) {
    fakeService.answer = { body: { status: 1, data } };
    assert.equal((await savePlan({})).id, known);
  }
});

test("another subject takes along what belongs to it and leaves the terminal's own fields", () => {
  const visit = { id: "1", region: "north", terminalGradeId: "A", organizationId: "unit" };
  const changed = withSubject(visit, { id: "s2", code: "CL", name: "陈列检查", agency: "agency2" });
  assert.deepEqual(changed, {
    ...{
      id: "1",
      subjectId: "s2",
      subjectCode: "CL",
      subjectName: "陈列检查",
      region: null,
      agency: "agency2",
      cityUnitId: null,
    },
    ...{ terminalGradeId: "A", organizationId: "unit" },
  });
});

test("nobody plans for the past", () => {
  const today = format(Date.now(), "yyyy-MM-dd");
  const tomorrow = format(Date.now() + DAY, "yyyy-MM-dd");
  for (const [wanted, day] of [
    [undefined, today],
    [null, today],
    [Date.now() - DAY, today],
    [Date.now() + DAY, tomorrow],
    [tomorrow, tomorrow],
  ] as const)
    assert.equal(firstDay(wanted), day, String(wanted));
});

test("the opener says which terminal is planned for, and what may be changed", () => {
  const given = { terminalId: "outlet1", terminalName: "老字号" };
  assert.deepEqual(terminalOf(given), { id: "outlet1", name: "老字号", code: undefined, address: undefined });
  const mapCustDetail = JSON.stringify({ id: "outlet2", code: "ZD2", name: "新店", addr: "泺源大街" });
  const onMap = { ...given, fromPageUrl: "pages/customerMap", mapCustDetail };
  assert.deepEqual(terminalOf(onMap), { id: "outlet2", code: "ZD2", name: "新店", address: "泺源大街" });
  assert.equal(terminalOf({ plannedTime: 1 }), undefined);
  assert.equal(terminalOf({ fromPageUrl: "pages/customerMap", mapCustDetail: "{" }), undefined);

  const openers = {
    "pages/scheduleVisitMessageDetail": "visit",
    "pages/activityVisitInspectionAdd": "order",
    "pages/activityVisitInspectionDetail": "order",
    "pages/referVisitCustomer": "any",
  };
  for (const [pagefromurl, purpose] of Object.entries(openers))
    assert.equal(purposeOf({ pagefromurl }), purpose);
});
