/** Date and time formatting. */
import { type DateInput, format, toDate } from "#core/dates";

/** Milliseconds or a date text in local time; 0, like no value, stands for no date. */
export type Instant = DateInput | null | undefined;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const written = (pattern: string) => (instant: Instant) => (instant ? format(instant, pattern) : "");

export const standdatefmt = written("yyyy-MM-dd");
export const datetimefmt = written("yyyy-MM-dd HH:mm:ss");
export const siginDate = written("MM-dd HH:mm");

const startOfToday = () => new Date().setHours(0, 0, 0, 0);

/** "今天", "昨天", or the date with a short year. */
export function datefmt(instant: Instant): string {
  if (!instant) return "";
  const today = startOfToday();
  const time = toDate(instant).getTime();
  if (time >= today) return "今天";
  return time >= today - DAY ? "昨天" : format(time, "yy-MM-dd");
}

/** The age of a message, by clock hours: at 11:01, 09:59 is two hours ago. */
export function datefmtime(instant: Instant): string {
  if (!instant) return "";
  const today = startOfToday();
  const then = toDate(instant);
  if (!(then.getTime() >= today)) return then.getTime() >= today - DAY ? "昨天" : format(then, "yyyy-MM-dd");

  const now = new Date();
  const hours = now.getHours() - then.getHours();
  const minutes = now.getMinutes() - then.getMinutes();
  if (hours === 0) return `${minutes || 1}分钟前`;
  return hours === 1 ? `${60 + minutes}分钟前` : `${hours}小时前`;
}

/** The time since a date in days, hours and minutes, such as "1天2小时 3分". */
export function dateDistanceFmt(instant: Instant): string {
  if (!instant) return "";
  const passed = Date.now() - toDate(instant).getTime();
  if (Number.isNaN(passed)) return "";
  const days = Math.floor(passed / DAY);
  const hours = Math.floor((passed % DAY) / HOUR);
  const minutes = Math.floor((passed % HOUR) / MINUTE);
  return `${days}天${hours}小时 ${minutes}分`;
}
