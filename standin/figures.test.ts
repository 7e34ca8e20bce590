import assert from "node:assert/strict";
import { test } from "node:test";
import {
  customersIn,
  daily,
  daysOf,
  placeOf,
  placesBelow,
  split,
  staffOf,
  total,
} from "#standin/data/figures";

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
