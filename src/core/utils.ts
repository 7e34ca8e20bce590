/** General helpers: type tests, merging and reading of plain records, limits on how often a function runs. */
export { dateUtil, getWeek } from "#core/dates";
export { emoji } from "#core/emoji";
export { difference, getObjUniqueStr, intersect, objIndexOfArray, remove, union } from "#core/lists";
export { FloatCalc } from "#core/numbers";
export { FormatHidePrice } from "#core/prices";
export { endsWith, formatFileSize, getByteLength, getSuffix, regs, startWith } from "#core/texts";

export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);

// biome-ignore lint/complexity/noBannedTypes: any function will do
export const isFunction = (value: unknown): value is Function => typeof value === "function";

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null;

/** A record made as a literal or read from JSON: no list, date or instance of a class. */
export function isPlainObject(value: unknown): value is Record<string, unknown> {
  if (!isRecord(value)) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === null || prototype === Object.prototype;
}

/** True when there is nothing to enumerate; inherited keys count. */
export function isEmptyObject(value: unknown): boolean {
  for (const _key in Object(value)) return false;
  return true;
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

const parsed = (value: unknown): unknown => (typeof value === "string" && value ? JSON.parse(value) : value);

/** ",k1,k2,": look for `,${key},` in it. Takes a record or its JSON text; no value gives "". */
export function getObjKeys(value: object | string | null | undefined): string {
  if (!value) return "";
  const keys = Object.keys(parsed(value) ?? {});
  return ["", ...keys, ""].join(",");
}

/** The record's own values; takes a record or its JSON text. */
export function objToArray<T extends object>(value: T | null | undefined): T[keyof T][];
export function objToArray(value: string | null | undefined): unknown[];
export function objToArray(value: unknown): unknown[] {
  return Object.values(parsed(value) || {});
}

/** Sets `value` under `key` at the end of a path ("a,b" or ["a", "b"]) in `obj`; missing steps are made. */
export function createObjByArray(
  obj: object,
  path: string | readonly string[] | null | undefined,
  key: string,
  value: unknown,
): void {
  const steps = typeof path === "string" ? path.split(",") : (path ?? []);
  if (!path?.length || steps.includes("__proto__")) return;
  let record = obj as Record<string, unknown>;
  for (const step of steps) {
    if (!Object.hasOwn(record, step) || !isRecord(record[step])) record[step] = {};
    record = record[step] as Record<string, unknown>;
  }
  record[key] = value;
}

/**
 * Runs `run` at once and drops all calls in the next `limit` ms, with no trailing call. `receiver` replaces the
 * caller's `this`.
 */
export function throttle<This, Args extends unknown[]>(
  run: (this: This, ...args: Args) => unknown,
  limit: number,
  receiver?: This,
): (this: This, ...args: Args) => void {
  // The monotonic clock: a corrected phone clock must not block a button.
  let last = Number.NEGATIVE_INFINITY;
  return function (...args) {
    const now = performance.now();
    if (now - last < limit) return;
    last = now;
    run.apply(receiver ?? this, args);
  };
}

/** Runs `run` once, with the last call's receiver and arguments, when no call has come for `wait` ms. */
export function debounce<This, Args extends unknown[]>(
  run: (this: This, ...args: Args) => unknown,
  wait: number,
): (this: This, ...args: Args) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return function (...args) {
    clearTimeout(timer);
    timer = setTimeout(() => run.apply(this, args), wait);
  };
}
