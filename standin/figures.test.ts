import assert from "node:assert/strict";
import { test } from "node:test";
import { buyersIn, periods } from "#standin/areas/analysis/results";
import {
  holders,
  PAYBACK,
  paybackTargets,
  SALES,
  saleTargets,
  THIS_RANGE,
} from "#standin/areas/targets/data";
import { byChannel, countOutlets, newTerminals, terminals, visitedTerminals } from "#standin/data/fieldwork";
import {
  customersIn,
  daily,
  daysOf,
  type Place,
  placeOf,
  placesBelow,
  split,
  staffOf,
  total,
} from "#standin/data/figures";
import { outlets } from "#standin/data/outlets";
import type { Tables } from "#standin/engine";
import { totalOf } from "#standin/totals";

const sum = (values: number[]) => values.reduce((a, b) => a + b, 0);

test("areas, people, customers, kinds and days each add up to the whole", () => {
  const days = daysOf(30);
  const visits = daily("拜访", 0.4, days);
  for (const id of ["org0212", "area021502", "area02160101"]) {
    const place = placeOf(id)!;
    const whole = total(place, visits);
    assert.ok(whole > 0);
    for (const below of [placesBelow, staffOf, customersIn])
      assert.equal(sum(below(place).map((one) => total(one, visits))), whole);
    assert.equal(sum(split(place, visits, ["流通", "餐饮", "商超"]).map(({ value }) => value)), whole);
    const byDay = Array.from({ length: 30 }, (_, n) =>
      total(place, daily("拜访", 0.4, { from: days.from + n, to: days.from + n })),
    );
    assert.equal(sum(byDay), whole);
  }
});

test("figures about outlets and targets agree with the records", () => {
  const branch = placeOf("area02120101")!;
  const open = outlets.filter(({ isEnable }) => isEnable === 1);
  assert.equal(total(branch, terminals), open.length);
  for (const { name, measure } of byChannel(terminals))
    assert.equal(total(branch, measure), open.filter(({ canalTypeName }) => canalTypeName === name).length);
  assert.ok(total(branch, visitedTerminals(daysOf(365))) <= open.length);
  const usual = total(branch, newTerminals(daysOf("day")));
  countOutlets([...outlets, { ...open[0], creationTime: Date.now() + 1 }]);
  assert.equal(total(branch, terminals), open.length + 1);
  assert.equal(total(branch, newTerminals(daysOf("day"))), usual + 1);
  countOutlets(outlets);

  const [, , year] = periods(PAYBACK, { paybackTargets } as unknown as Tables, branch, ["高端酒"]);
  const inBranch = holders.filter(({ marketCode }) => marketCode.startsWith(branch.code)).map(({ id }) => id);
  const entered = paybackTargets.filter(
    ({ saleTargetRangeId, productLineName, customerId }) =>
      saleTargetRangeId === THIS_RANGE && productLineName === "高端酒" && inBranch.includes(customerId),
  );
  assert.equal(year!.target, totalOf(entered, "returnmoyRangeValue"));
});

test("a market's sales and targets are those of its dealers and of its places without one", () => {
  const tables = { saleTargets } as unknown as Tables;
  const yearOf = (place: Place) => periods(SALES, tables, place, ["泉城老窖", "明湖春"])[2]!;
  for (const code of ["0212010101", "0212010104", "0212010201", "0212020102"]) {
    const market = placeOf(`area${code}`)!;
    const rows = buyersIn(market).map(yearOf);
    assert.equal(sum(rows.map(({ target }) => target)), yearOf(market).target, market.name);
    assert.equal(sum(rows.map(({ done }) => done)), yearOf(market).done, market.name);
  }
});
