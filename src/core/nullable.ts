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
  : T extends object
    ? { [Key in keyof T]?: Nullable<T[Key]> | null }
    : T;

/** A single value that may be missing. Shared views and formatters take this, so pages can pass a field as it is. */
export type Maybe<T> = T | null | undefined;

/** For `filter`: drops null and undefined, and tells the compiler so. */
export const isPresent = <T>(value: Maybe<T>): value is T => value !== null && value !== undefined;
