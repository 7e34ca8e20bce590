/** Building and merging plain records. */

export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);

// biome-ignore lint/complexity/noBannedTypes: any function will do
export const isFunction = (value: unknown): value is Function => typeof value === "function";

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null;

/** A record made as a literal or read from JSON: no list, date or instance of a class. */
export function isPlainObject(value: unknown): value is Record<string, unknown> {
  if (!isRecord(value)) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === null || prototype === Object.prototype;
}

type Source = object | null | undefined;
/** The fields that a source adds; they are optional if the source may be missing. */
type Given<S> = [S] extends [object]
  ? S
  : [NonNullable<S>] extends [never]
    ? unknown
    : Partial<NonNullable<S>>;
type Merged<T, S extends readonly unknown[]> = S extends readonly [infer First, ...infer Rest]
  ? Merged<T & Given<First>, Rest>
  : T;

/**
 * Copies the sources' fields onto the target and returns it. Missing (undefined) values are skipped, so
 * they never wipe what the target holds; null is copied. With `true` in front, plain records and lists are
 * merged into the target's own, element by element: `extend(true, {}, record)` is a deep copy.
 */
export function extend<T extends object, S extends Source[]>(
  deep: boolean,
  target: T | null | undefined,
  ...sources: S
): Merged<T, S>;
export function extend<T extends object, S extends Source[]>(
  target: T | null | undefined,
  ...sources: S
): Merged<T, S>;
export function extend(...args: unknown[]): unknown {
  const deep = typeof args[0] === "boolean" ? args.shift() === true : false;
  const [first, ...sources] = args;
  const target = (isRecord(first) || isFunction(first) ? first : {}) as Record<string, unknown>;
  for (const source of sources) merge(target, source, deep);
  return target;
}

function merge(target: Record<string, unknown>, source: unknown, deep: boolean): void {
  for (const key in source as object) {
    // A key of this name in a server's JSON would reach the prototype that all records share.
    if (key === "__proto__") continue;
    const value = (source as Record<string, unknown>)[key];
    if (value === undefined || value === target) continue;
    target[key] = deep ? deepMerged(target[key], value) : value;
  }
}

function deepMerged(current: unknown, value: unknown): unknown {
  if (isArray(value)) return extend(true, isArray(current) ? current : [], value);
  if (isPlainObject(value)) return extend(true, isPlainObject(current) ? current : {}, value);
  return value;
}

/** These fields of a record, missing ones as undefined. */
export const fieldsOf = (record: object, names: readonly string[]): Record<string, unknown> =>
  Object.fromEntries(names.map((name) => [name, (record as Record<string, unknown>)[name]]));

/** A record with these fields, all with one value: many services expect every field, set or not. */
export const filledWith = <Value>(value: Value, names: readonly string[]): Record<string, Value> =>
  Object.fromEntries(names.map((name) => [name, value]));
