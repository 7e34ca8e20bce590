import assert from "node:assert/strict";
import { mock, test } from "node:test";
import {
  type DateRange,
  dateUtil,
  eightOnDay,
  format,
  getDaysInMonth,
  getWeek,
  toDate,
  zkFormatDate,
} from "#core/dates";

const at = (text: string) => toDate(text);
const MARCH = new Date(2021, 2, 5, 9, 7, 3, 8);

test("format writes the date's fields", () => {
  for (const [pattern, text] of [
    ["yyyy-MM-dd HH:mm:ss", "2021-03-05 09:07:03"],
    ["M/d H:m:s.S", "3/5 9:7:3.8"],
    ["yy", "21"],
    ["MM月dd日", "03月05日"],
    ["yyyy-MM-dd 00:00:00", "2021-03-05 00:00:00"],
    ["第q季度", "第1季度"],
    ["hh", "hh"],
    ["d-dd", "5-dd"],
  ] as const)
    assert.equal(format(MARCH, pattern), text);
  assert.equal(format(new Date(2021, 11, 31), "q"), "4");
  assert.equal(format("no date", "yyyy-MM-dd"), "");
});

test("toDate reads the services' dates as local time", () => {
  const cases: [string | number, Date][] = [
    ["2021-01-31 10:00:00", new Date(2021, 0, 31, 10)],
    ["2021/3/5 9:07", new Date(2021, 2, 5, 9, 7)],
    ["2021-03-05 09:07:03.0", new Date(2021, 2, 5, 9, 7, 3)],
    ["2021-03-05", new Date(2021, 2, 5)],
    [MARCH.getTime(), MARCH],
    [String(MARCH.getTime()), MARCH],
    ["2021-03-05T00:00:00Z", new Date(Date.UTC(2021, 2, 5))],
  ];
  for (const [value, date] of cases) assert.deepEqual(toDate(value), date, String(value));
});

test("a chosen day is sent as 00:00 UTC from China, and read back as the same day anywhere", (t) => {
  const own = process.env["TZ"];
  t.after(() => Object.assign(process.env, { TZ: own ?? "UTC" }));
  for (const zone of ["Asia/Shanghai", "UTC"]) {
    process.env["TZ"] = zone;
    assert.equal(eightOnDay("2021-03-05"), Date.UTC(2021, 2, 5));
  }
  process.env["TZ"] = "America/New_York";
  assert.equal(format(eightOnDay("2021-03-05"), "yyyy-MM-dd"), "2021-03-05");
});

test("zkFormatDate formats what records hold", () => {
  assert.equal(zkFormatDate("2021-03-05 09:07:03", "yyyy/MM/dd"), "2021/03/05");
  assert.equal(zkFormatDate("2021-01-31 10:00:00", "yyyy-MM-dd"), "2021-01-31");
  assert.equal(zkFormatDate(MARCH.getTime(), "yy-MM-dd"), "21-03-05");
  assert.equal(zkFormatDate(new Date(2021, 2, 5, 14, 5), "yyyy年MM月dd hh时mm分"), "2021年03月05 14时05分");
  for (const none of [undefined, null, ""]) assert.equal(zkFormatDate(none, "yyyy-MM-dd"), none);
});

test("date ranges begin at midnight, weeks on Monday", () => {
  const cases: [(now: Date) => DateRange, now: string, start: string, end: string][] = [
    [dateUtil.getDayDateRange, "2021-03-07 18:30:00", "2021-03-07", "2021-03-07 18:30:00"],
    [dateUtil.getWeekDateRange, "2021-03-07 18:30:00", "2021-03-01", "2021-03-07 18:30:00"],
    [dateUtil.getWeekDateRange, "2021-03-01 00:30:00", "2021-03-01", "2021-03-01 00:30:00"],
    [dateUtil.getWeekDateRange, "2021-01-01 08:00:00", "2020-12-28", "2021-01-01 08:00:00"],
    [dateUtil.getMonthDateRange, "2024-02-29 23:59:59", "2024-02-01", "2024-02-29 23:59:59"],
    [dateUtil.getYearDateRange, "2021-12-31 12:00:00", "2021-01-01", "2021-12-31 12:00:00"],
    [dateUtil.getYesterdayDateRange, "2024-03-01 12:00:00", "2024-02-29", "2024-02-29 23:59:59"],
    [dateUtil.getLastWeekDateRange, "2021-03-07 12:00:00", "2021-02-22", "2021-02-28 23:59:59"],
    [dateUtil.getLastWeekDateRange, "2021-03-08 12:00:00", "2021-03-01", "2021-03-07 23:59:59"],
  ];
  for (const [range, now, start, end] of cases)
    assert.deepEqual(range(at(now)), { startDate: at(start).getTime(), endDate: at(end).getTime() }, now);
});

test("getDateRange ends now and takes an unknown type for the year", (t) => {
  t.after(() => mock.timers.reset());
  const now = at("2021-08-18 10:00:00").getTime();
  mock.timers.enable({ apis: ["Date"], now });
  for (const [type, start] of [
    ["day", "2021-08-18"],
    ["week", "2021-08-16"],
    ["month", "2021-08-01"],
    ["season", "2021-01-01"],
  ] as const)
    assert.deepEqual(dateUtil.getDateRange(type), { startDate: at(start).getTime(), endDate: now });
});

test("getWeek lists Sunday to Saturday at the date's time of day", () => {
  const days = getWeek(new Date(2021, 2, 6, 9, 30).getTime()).map((day) => format(day, "MM-dd HH:mm"));
  assert.deepEqual(
    days,
    ["28", "01", "02", "03", "04", "05", "06"].map((day) => `${day === "28" ? "02" : "03"}-${day} 09:30`),
  );
  assert.equal(getWeek(new Date(2021, 2, 7))[0], new Date(2021, 2, 7).getTime());
});

test("getDaysInMonth knows leap years", () => {
  for (const [year, month, days] of [
    [2024, 2, 29],
    [2023, "02", 28],
    [1900, 2, 28],
    ["2000", 2, 29],
    [2021, 12, 31],
  ] as const)
    assert.equal(getDaysInMonth(year, month), days);
});
