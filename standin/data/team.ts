/** Whom and what a user may look at, and the calendar by which days are counted. */
import { format, HOUR, toDate } from "#core/dates";
import { type Post, ROLES } from "#standin/data/accounts";
import type { Row } from "#standin/query";

/** "yyyy-MM-dd" by this machine's calendar: in the demo the browser's too, in the tests that of Shanghai. */
export const townDay = (date: number | string = Date.now()): string => format(new Date(date), "yyyy-MM-dd");

/** A time of day in the town, so many days before (negative) or after today. */
export const townTime = (days: number, hours: number): number =>
  toDate(townDay()).setHours(days * 24) + Math.round(hours * HOUR);

/** The post that the user currently works in. */
export function currentPost(user: Row): Post {
  const posts: Post[] = user["posts"];
  const { role, organization = "" } = user["choice"] ?? {};
  return (
    posts.find((one) => ROLES[one.role].roleCode === role && `org${one.area}`.startsWith(organization)) ??
    posts[0]!
  );
}

/** Whether the user heads an office in his current post. */
export const leads = (user: Row): boolean => ["02", "03"].includes(ROLES[currentPost(user).role].roleType);

/** Everybody else in the office that the user heads. */
export function subordinates(user: Row, persons: readonly Row[]): Row[] {
  if (!leads(user)) return [];
  const { area } = currentPost(user);
  return persons.filter(
    ({ id, departmentCode }) => id !== user["person"].id && departmentCode.startsWith(area),
  );
}

/** Whether a record belongs to the business unit that the user works in. */
export function isOfUnit({ organizationId }: Row, { choice, posts }: Row): boolean {
  const unit = choice?.organization ?? (posts && `org${posts[0].area.slice(0, 4)}`);
  return !unit || !organizationId || organizationId === unit;
}

/** What the user may see of outlets or customers: a dealer only his own firm and the outlets that it supplies. */
export function known(records: Row[], user: Row): Row[] {
  const firm = user["person"]?.ownerCustomerId;
  const isHis = (record: Row): boolean =>
    record["id"] === firm || record["terminalSuppliers"]?.some(({ customerId }: Row) => customerId === firm);
  return records.filter(firm ? isHis : (record) => isOfUnit(record, user));
}
