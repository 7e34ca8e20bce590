/**
 * Types for what the services send. Any field of a reply may be null or absent, at any depth:
 *
 *     export type Route = Nullable<{ id: string; name: string; person: { name: string } }>;
 *     const owner = route.person?.name ?? "";
 *
 * Use `??`, not a default value: `{ name = "" } = route` lets null through. Don't replace the nulls of a record
 * that is sent back.
 */
export type Nullable<T> = T extends readonly (infer Item)[]
  ? Nullable<Item>[]
  : T extends Scalar
    ? T
    : T extends object
      ? { [Key in keyof T]?: Nullable<T[Key]> | null }
      : T;

type Scalar = string | number | boolean | Date;

/** A single value that may be missing. Shared views and formatters take this, so pages can pass a field as it is. */
export type Maybe<T> = T | null | undefined;

/** For `filter`: drops null and undefined, and tells the compiler so. */
export const isPresent = <T>(value: Maybe<T>): value is T => value !== null && value !== undefined;

/** Services send flags as true, 1 or "1". Don't test one by itself: the text "0" is truthy. */
export const isOn = (flag: unknown): boolean => ["true", "1"].includes(String(flag));
/** False for a flag that is missing. */
export const isOff = (flag: unknown): boolean => ["false", "0"].includes(String(flag));

/** Reads a record whose fields are all flags. */
export const readFlags = (flags: object): Record<string, boolean> =>
  Object.fromEntries(Object.entries(flags).map(([name, flag]) => [name, isOn(flag)]));

/** What a call resolves with: the body may be empty or null, too. */
export type Received<T> = Maybe<Nullable<T>>;

export type NamedRow<Row extends IdAndName> = Row & { id: NonNullable<Row["id"]>; name: string };
type IdAndName = { id?: Maybe<string | number>; name?: Maybe<string> };

/** Rows to offer in a menu, tabs or chips. One without an id can't be chosen and is dropped. */
export const namedRows = <Row extends IdAndName>(rows: Maybe<readonly Row[]>): NamedRow<Row>[] =>
  (rows ?? []).flatMap((row) => (isPresent(row?.id) ? [{ ...row, id: row.id, name: row.name ?? "" }] : []));

type WithoutNulls<T> = T extends readonly (infer Item)[]
  ? WithoutNulls<NonNullable<Item>>[]
  : T extends Scalar
    ? T
    : T extends object
      ? { [Key in keyof T]: WithoutNulls<Exclude<T[Key], null>> }
      : T;

/** A deep copy without null fields and null list items. Not for records that are sent back. */
export function withoutNulls<T>(value: T): WithoutNulls<T extends null ? undefined : T> {
  return stripNulls(value) as WithoutNulls<T extends null ? undefined : T>;
}

function stripNulls(value: unknown): unknown {
  if (Array.isArray(value)) return value.filter(isPresent).map(stripNulls);
  if (typeof value !== "object" || value === null) return value ?? undefined;
  const fields = Object.entries(value).filter(([, field]) => isPresent(field));
  return Object.fromEntries(fields.map(([key, field]) => [key, stripNulls(field)]));
}
