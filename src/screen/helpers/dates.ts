/** Date and time formatting. */
import { DAY, type DateInput, format, toDate } from "#core/dates";

/** Milliseconds or a date text in local time; 0, like no value, stands for no date. */
export type Instant = DateInput | null | undefined;

const written = (pattern: string) => (instant: Instant) => (instant ? format(instant, pattern) : "");

export const standdatefmt = written("yyyy-MM-dd");
export const datetimefmt = written("yyyy-MM-dd HH:mm:ss");
export const minutefmt = written("yyyy-MM-dd HH:mm");
export const clockfmt = written("HH:mm");

/** "2021-03-05 至 2021-03-07"; one day alone where the other is missing or the same. */
export const period = (first: Instant, last: Instant): string =>
  [...new Set([first, last].map(standdatefmt))].filter(Boolean).join(" 至 ");

export const startOfToday = () => new Date().setHours(0, 0, 0, 0);

/** The age of a message, by clock hours: at 11:01, 09:59 is two hours ago. */
export function datefmtime(instant: Instant): string {
  if (!instant) return "";
  const today = startOfToday();
  const now = new Date();
  // The server's clock may be ahead of the phone's.
  const then = new Date(Math.min(Number(toDate(instant)), Number(now)));
  if (!(then.getTime() >= today)) return then.getTime() >= today - DAY ? "昨天" : format(then, "yyyy-MM-dd");

  const hours = now.getHours() - then.getHours();
  const minutes = now.getMinutes() - then.getMinutes();
  if (hours === 0) return `${minutes || 1}分钟前`;
  return hours === 1 ? `${60 + minutes}分钟前` : `${hours}小时前`;
}
