/** Dates as the phone's local time: reading, writing, and the periods that reports cover. */

import { getUrlParam, getUrlParamObj } from "#core/urlParams";

/** In milliseconds. */
export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** Time values are milliseconds since the epoch. */
export type DateInput = Date | number | string;

/** The patterns in use; any other text with the fields of `format` works too. */
export type DatePattern =
  | "yyyy-MM-dd"
  | "yyyy-MM-dd HH:mm"
  | "yyyy-MM-dd HH:mm:ss"
  | "yyyy/MM/dd"
  | "yyyy/MM/dd HH:mm"
  | "yy-MM-dd"
  | "yy/MM/dd"
  | "MM-dd HH:mm"
  | "MM/dd HH:mm"
  | "MM月dd日"
  | "HH:mm"
  | "HH:mm:ss"
  | "yyyy年MM月dd hh时mm分"
  | (string & Record<never, never>);

/**
 * Parses a date as the services send it: milliseconds, or local time as "yyyy-MM-dd HH:mm:ss" with "-" or "/", which
 * some web views can't parse natively. A date without a time means midnight.
 */
export function toDate(value: DateInput): Date {
  if (typeof value !== "string") return new Date(value);
  const text = value.trim();
  const fields =
    /^(\d{4})([-/])(\d{1,2})\2(\d{1,2})(?: +(\d{1,2}):(\d{1,2})(?::(\d{1,2})(?:\.\d+)?)?)?$/.exec(text);
  if (!fields) return new Date(/^\d+$/.test(text) ? Number(text) : text);
  const [, year, , month, day, hour = 0, minute = 0, second = 0] = fields;
  return new Date(Number(year), Number(month) - 1, Number(day), Number(hour), Number(minute), Number(second));
}

/**
 * A chosen day as some services store and compare it: at 00:00 UTC, which in China is 08:00. West of UTC that time
 * belongs to the day before, so there it is sent as 08:00 local time.
 */
export function eightOnDay(day: string): number {
  const time = toDate(day);
  const start = Date.UTC(time.getFullYear(), time.getMonth(), time.getDate());
  return new Date(start).getDate() === time.getDate() ? start : time.setHours(8, 0, 0, 0);
}

/**
 * Formats a date with the tokens y, M, d, H (0 to 23), m, s, q (quarter) and S (milliseconds). One letter gives the
 * bare number, two or more give two digits; "yy" is the short year. Only the first run of each letter is replaced. An
 * invalid date gives "".
 */
export function format(date: DateInput, pattern: DatePattern): string {
  const time = toDate(date);
  if (Number.isNaN(time.getTime())) return "";
  const fields: [RegExp, number][] = [
    [/M+/, time.getMonth() + 1],
    [/d+/, time.getDate()],
    [/H+/, time.getHours()],
    [/m+/, time.getMinutes()],
    [/s+/, time.getSeconds()],
    [/q+/, Math.floor(time.getMonth() / 3) + 1],
    [/S/, time.getMilliseconds()],
  ];
  const year = String(time.getFullYear()).padStart(4, "0");
  let text = pattern.replace(/y+/, (run) => year.slice(-run.length));
  for (const [field, value] of fields)
    text = text.replace(field, (run) => String(value).padStart(Math.min(run.length, 2), "0"));
  return text;
}

/** `format` for record fields: a non-date is returned unchanged, and "hh" also means the 24-hour clock. */
export function zkFormatDate<T extends DateInput | null | undefined>(
  date: T,
  pattern: DatePattern,
): string | Extract<T, null | undefined> {
  if (date === null || date === undefined || date === "") return date as Extract<T, null | undefined>;
  return format(date, pattern.replace("hh", "HH"));
}

export const zkTool = { zkFormatDate, getUrlParam, getUrlParamObj };

/** The days of a month, 1 to 12. */
export const getDaysInMonth = (year: number | string, month: number | string): number =>
  new Date(Number(year), Number(month), 0).getDate();

/** The seven days of a date's week from Sunday on, as time values with the date's own time of day. */
export function getWeek(date: Date | number): number[] {
  const sunday = Number(date) - new Date(date).getDay() * DAY;
  return [0, 1, 2, 3, 4, 5, 6].map((day) => sunday + day * DAY);
}

export interface DateRange {
  startDate: number;
  endDate: number;
}

/** Midnight of the day `offset` days away from the date's. */
const midnight = (date: Date, offset = 0): number =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + offset).getTime();

/** 23:59:59 of that day. */
const dayEnd = (date: Date, offset: number): number => midnight(date, offset + 1) - 1000;

/** Weeks begin on Monday. */
const daysSinceMonday = (date: Date): number => (date.getDay() + 6) % 7;

/** Periods up to the reference date, which is now unless given. */
export const dateUtil = {
  getDayDateRange: (now = new Date()): DateRange => ({ startDate: midnight(now), endDate: now.getTime() }),

  getWeekDateRange: (now = new Date()): DateRange => ({
    startDate: midnight(now, -daysSinceMonday(now)),
    endDate: now.getTime(),
  }),

  getMonthDateRange: (now = new Date()): DateRange => ({
    startDate: new Date(now.getFullYear(), now.getMonth()).getTime(),
    endDate: now.getTime(),
  }),

  getYearDateRange: (now = new Date()): DateRange => ({
    startDate: new Date(now.getFullYear(), 0).getTime(),
    endDate: now.getTime(),
  }),

  getYesterdayDateRange: (now = new Date()): DateRange => ({
    startDate: midnight(now, -1),
    endDate: dayEnd(now, -1),
  }),

  getLastWeekDateRange(now = new Date()): DateRange {
    const monday = -daysSinceMonday(now);
    return { startDate: midnight(now, monday - 7), endDate: dayEnd(now, monday - 1) };
  },

  /** "day", "week" or "month"; anything else means the year. */
  getDateRange(type: "day" | "week" | "month" | "year" | (string & Record<never, never>)): DateRange {
    if (type === "day") return dateUtil.getDayDateRange();
    if (type === "week") return dateUtil.getWeekDateRange();
    if (type === "month") return dateUtil.getMonthDateRange();
    return dateUtil.getYearDateRange();
  },
};

export const weekdayOf = (day: DateInput): string => `星期${"日一二三四五六"[toDate(day).getDay()]}`;
