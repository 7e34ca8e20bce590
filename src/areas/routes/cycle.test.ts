import assert from "node:assert/strict";
import { test } from "node:test";
import { cycleBody, lastDay } from "#areas/routes/cycle";

const draft = {
  start: "2019-07-01",
  end: "2019-07-31",
  subjectId: "s1",
  subjectCode: "01",
  subjectName: "日常拜访",
};
const ticked = [{ weekDay: "1", routeId: "r2" }];

test("the end goes out as the next day in UTC and is shown as the chosen day", () => {
  const body = cycleBody(draft, ticked);
  assert.deepEqual([body.startTime, body.endTime], ["2019-07-01", Date.UTC(2019, 7, 1)]);
  assert.equal(lastDay(body), "2019-07-31");
  assert.deepEqual([body.subjectId, body.subjectName, body.persistStatus], ["s1", "日常拜访", "new"]);
  const [row] = body.assigns ?? [];
  assert.deepEqual([row?.weekDay, row?.routeId, row?.persistStatus, row?.endTime], ["1", "r2", "new", null]);
});

test("an edit keeps the stored end if the user hasn't changed it, and gives its new rows a changed period", () => {
  const range = {
    startTime: new Date(2019, 6, 1).getTime(),
    endTime: new Date(2019, 6, 31, 23, 59, 59).getTime(),
  };
  const person = { personId: "p1", personName: "小李", personCode: "P1" };
  const stored = {
    id: "c1",
    ...range,
    assigns: [{ weekDay: 1, routeId: "r1", routeName: "东线", periodId: "c1", ...person, ...range }],
  };
  const same = cycleBody(draft, ticked, stored);
  assert.equal(same.endTime, range.endTime);
  const [old, fresh] = same.assigns ?? [];
  assert.equal(old?.persistStatus, "fdel");
  assert.deepEqual(fresh, {
    ...fresh,
    ...range,
    persistStatus: "new",
    periodId: "c1",
    ...person,
    routeId: "r2",
    routeName: null,
  });

  const changed = { ...draft, start: "2019-08-01", end: "2019-08-31", subjectCode: "02" };
  const later = cycleBody(changed, ticked, stored);
  const period = { startTime: "2019-08-01", endTime: Date.UTC(2019, 8, 1) };
  assert.deepEqual(later, { ...later, ...period, subjectCode: "02" });
  assert.deepEqual(later.assigns?.[1], { ...later.assigns?.[1], ...period });
});

test("an edit leaves days alone whose codes it doesn't know", () => {
  const sunday = { id: "a0", weekDay: "0", routeId: "r1" };
  const { assigns } = cycleBody(draft, ticked, { id: "c1", assigns: [sunday, { id: "a1", weekDay: "1" }] });
  assert.deepEqual(
    assigns?.map(({ weekDay, persistStatus }) => [weekDay, persistStatus]),
    [
      ["0", undefined],
      ["1", "fdel"],
      ["1", "new"],
    ],
  );
});
