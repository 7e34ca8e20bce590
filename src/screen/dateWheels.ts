/** The columns of a date picker, and the conversion between their positions and a date. */
import { type DateInput, format, getDaysInMonth, toDate } from "#core/dates";

export type DateMode = "year" | "month" | "date" | "datetime" | "time";

/** The first and the last year on the wheel; 1950 and ten years from now unless given. */
export type Years = readonly [first?: number, last?: number];

export interface DateLimits {
  /** Nothing before today: a past year, month or day is raised to the current one, each separately. */
  later?: boolean;
}

export interface Wheel {
  values: string[];
  displayValues: string[];
}

const FIRST_YEAR = 1950;
const YEARS_AHEAD = 10;
const PATTERNS = {
  year: "yyyy",
  month: "yyyy-MM",
  date: "yyyy-MM-dd",
  datetime: "yyyy-MM-dd HH:mm:ss",
  time: "HH:mm",
};

const wheel = (from: number, to: number, written: (value: number) => string): Wheel => {
  const numbers = Array.from({ length: to - from + 1 }, (_, index) => from + index);
  return { values: numbers.map(String), displayValues: numbers.map(written) };
};
const twoDigits = (value: number): string => String(value).padStart(2, "0");

export function wheelsOf(mode: DateMode, now = new Date(), years: Years = []): Wheel[] {
  const [first = FIRST_YEAR, last = now.getFullYear() + YEARS_AHEAD] = years;
  const day = [
    wheel(first, last, (year) => `${year}年`),
    wheel(0, 11, (month) => `${month + 1}月`),
    wheel(1, 31, (date) => `${date}日`),
  ];
  const time = [wheel(0, 23, twoDigits), wheel(0, 59, twoDigits)];
  if (mode === "year") return day.slice(0, 1);
  if (mode === "month") return day.slice(0, 2);
  if (mode === "date") return day;
  return mode === "time" ? time : [...day, ...time, wheel(0, 59, twoDigits)];
}

/**
 * The wheel positions for a date, or for a time such as "09:30". A text that is no date, such as "长期", means now; a
 * year beyond the range becomes the last one.
 */
export function placesOf(mode: DateMode, value: DateInput, now = new Date(), years: Years = []): string[] {
  const read = toDate(typeof value === "string" ? asWholeDate(value) : value);
  const date = Number.isNaN(read.getTime()) ? now : read;
  const time = [date.getHours(), date.getMinutes()];
  const [first = FIRST_YEAR, last = now.getFullYear() + YEARS_AHEAD] = years;
  const year = Math.min(Math.max(date.getFullYear(), first), last);
  if (mode === "year") return [String(year)];
  const day = [year, date.getMonth(), date.getDate()];
  if (mode === "month") return day.slice(0, 2).map(String);
  const places = mode === "date" ? day : mode === "time" ? time : [...day, ...time, date.getSeconds()];
  return places.map(String);
}

/** Clamps the day to the last one of the chosen month. */
export function lastDay([year, month, day]: string[]): string | undefined {
  const last = getDaysInMonth(Number(year), Number(month) + 1);
  return Number(day) > last ? String(last) : undefined;
}

export function dateOf(mode: DateMode, places: string[], limits: DateLimits = {}, now = new Date()): string {
  const numbers = places.map(Number);
  if (mode === "time") {
    const [hour = 0, minute = 0] = numbers;
    return `${twoDigits(hour)}:${twoDigits(minute)}`;
  }
  const [year = 0, month = 0, day = 1, ...time] = numbers;
  const chosen = limits.later ? raised(year, month, day, now) : withinMonth(year, month, day);
  const [hour = 0, minute = 0, second = 0] = time;
  chosen.setHours(hour, minute, second);
  return format(chosen, PATTERNS[mode]);
}

const withinMonth = (year: number, month: number, day: number): Date =>
  new Date(year, month, Math.min(day, getDaysInMonth(year, month + 1)));

function raised(year: number, month: number, day: number, now: Date): Date {
  const thisYear = Math.max(year, now.getFullYear());
  const isThisYear = thisYear === now.getFullYear();
  const thisMonth = isThisYear ? Math.max(month, now.getMonth()) : month;
  const isThisMonth = isThisYear && thisMonth === now.getMonth();
  const fitting = Math.min(day, getDaysInMonth(year, month + 1));
  return withinMonth(thisYear, thisMonth, isThisMonth ? Math.max(fitting, now.getDate()) : fitting);
}

/** The wheels also answer a bare time, year or month. `toDate` would read a year as milliseconds. */
function asWholeDate(text: string): string {
  if (/^\d{1,2}:\d{2}/.test(text)) return `2000-01-01 ${text}`;
  if (/^\d{4}$/.test(text)) return `${text}-01-01`;
  return /^\d{4}-\d{2}$/.test(text) ? `${text}-01` : text;
}
