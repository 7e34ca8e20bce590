/** Whose working days a user may look at, and the calendar by which days are counted. */
import { ROLES } from "#standin/data/accounts";
import type { Row } from "#standin/query";

/** "yyyy-MM-dd" by the town's calendar, wherever the stand-in runs. */
export const townDay = (date: number | string = Date.now()): string =>
  new Date(new Date(date).getTime() + 8 * 3_600_000).toISOString().slice(0, 10);

/** A time of day in the town, so many days before (negative) or after today. */
export const townTime = (days: number, hours: number): number =>
  Date.parse(`${townDay()}T00:00+08:00`) + Math.round((days * 24 + hours) * 3_600_000);

/** Everybody else in the offices that the user heads. */
export function subordinates(user: Row, persons: readonly Row[]): Row[] {
  const posts: { role: keyof typeof ROLES; area: string }[] = user["posts"];
  const headed = posts.filter(({ role }) => ["02", "03"].includes(ROLES[role].roleType));
  return persons.filter(
    ({ id, departmentCode }) =>
      id !== user["person"].id && headed.some(({ area }) => departmentCode.startsWith(area)),
  );
}
