/** Reading and filling plain records. */
import { isRecord } from "#core/utils";

/** True when there is nothing to enumerate; inherited keys count. */
export function isEmptyObject(value: unknown): boolean {
  for (const _key in Object(value)) return false;
  return true;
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
