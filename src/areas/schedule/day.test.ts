import assert from "node:assert/strict";
import { test } from "node:test";
import { detachedHost } from "#screen/detachedHost";
import "#core/fakeStorage";
import { billState, count, Day, PATROL, SALES, visitState } from "#areas/schedule/day";
import { fakeService } from "#core/fakeService";

const host = detachedHost;

test("states count by their number, however the service writes them", () => {
  const visits = [0, "0", 1, "2", 3, "3", "7", null, ""].map((status) => ({ id: "", status }));
  assert.deepEqual(count(visits.map(visitState)), {
    total: 9,
    notVisitedNum: 2,
    unfinishedNum: 1,
    completedNum: 2,
    InvalidNum: 1,
  });
  const bills = ["01", 1, null, undefined, "02", "03", "04", "04", "09"].map((billStatus) => ({
    id: "",
    billStatus,
  }));
  assert.deepEqual(count(bills.map(billState)), {
    total: 9,
    notVisitedNum: 4,
    unfinishedNum: 2,
    completedNum: 1,
    InvalidNum: 1,
  });
});

test("only the day chosen last is shown, whichever answers first", async () => {
  const day = new Day(host, SALES);
  let letGo = () => {};
  const until = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  const page = (id: string) => ({ content: [{ id }], numberOfElements: 1 });
  fakeService.answer = { body: page("earlier"), until };
  const earlier = day.load("2024-05-14");
  while (fakeService.seen.length === 0) await new Promise((resolve) => setTimeout(resolve, 5));

  fakeService.answer = { body: page("later") };
  await day.load("2024-05-15");
  const asked = fakeService.seen.length;
  letGo();
  await earlier;
  assert.equal(day.lists.visits?.[0]?.id, "later");
  assert.equal(fakeService.seen.length, asked, "a day that was left asks for nothing more");
});

test("a failure keeps what this day has shown, but nothing of another day", async () => {
  const day = new Day(host, PATROL);
  fakeService.answer = { body: { content: [{ id: "patrol1", billStatus: "01" }] } };
  await day.load("2024-05-14");
  fakeService.answer = { instead: "cut" };
  await day.load("2024-05-14");
  assert.equal(day.counts?.total, 1);
  assert.ok(day.hasFailed && !day.isEmpty);
  await day.load("2024-05-15");
  assert.equal(day.counts, undefined);
  assert.ok(!day.isEmpty, "nobody knows whether there is anything to do");
});
