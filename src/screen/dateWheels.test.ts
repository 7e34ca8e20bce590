import assert from "node:assert/strict";
import { test } from "node:test";
import { type DateLimits, type DateMode, dateOf, lastDay, placesOf, wheelsOf } from "#screen/dateWheels";

test("the wheels cover 1950 to ten years from now, and the whole day", () => {
  const ends = (mode: DateMode) =>
    wheelsOf(mode, new Date(2026, 2, 3)).map(({ displayValues }) => [displayValues[0], displayValues.at(-1)]);
  assert.deepEqual(ends("date"), [
    ["1950年", "2036年"],
    ["1月", "12月"],
    ["1日", "31日"],
  ]);
  assert.deepEqual(ends("time"), [
    ["00", "23"],
    ["00", "59"],
  ]);
  assert.equal(wheelsOf("datetime").length, 6);
});

test("a date converts to wheel positions and back", () => {
  const dates: [DateMode, string][] = [
    ["date", "2026-03-03"],
    ["datetime", "2026-03-03 09:05:07"],
    ["time", "00:35"],
    ["month", "2026-03"],
    ["year", "2026"],
  ];
  for (const [mode, date] of dates) assert.equal(dateOf(mode, placesOf(mode, date)), date);
  const now = new Date(2026, 2, 3);
  assert.deepEqual(placesOf("date", "长期", now), ["2026", "2", "3"]);
  assert.deepEqual(placesOf("date", "2099-12-31", now), ["2036", "11", "31"]);
  assert.equal(dateOf("date", ["2025", "1", "31"]), "2025-02-28");
  assert.equal(lastDay(["2025", "1", "31"]), "28");
  assert.equal(lastDay(["2024", "1", "29"]), undefined);
});

test("the limits are enforced", () => {
  const march = new Date(2026, 2, 15);
  const april = new Date(2026, 3, 15);
  const cases: [places: number[], limits: DateLimits, now: Date, date: string][] = [
    [[2026, 2, 10], { later: true }, march, "2026-03-15"],
    [[2025, 11, 5], { later: true }, march, "2026-12-05"],
    [[2026, 0, 20], { later: true }, march, "2026-03-20"],
    [[2026, 0, 31], { later: true }, april, "2026-04-30"],
  ];
  for (const [places, limits, now, date] of cases)
    assert.equal(dateOf("date", places.map(String), limits, now), date);
});
