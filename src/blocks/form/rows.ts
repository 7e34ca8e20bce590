/** Marks the rows of a bill for the server: which are new, which changed, which are to be deleted. */

import { valueAt } from "#blocks/form/record";
import type { FormRow } from "#blocks/form/values";
import { commaList } from "#core/texts";
import { extend } from "#core/utils";

type Row = Record<string, unknown>;
type Marked<T> = T & { persistStatus: string };

/**
 * Copies of the rows to submit: new ones, then those missing from `after`, then the rest. Fields are not compared, so
 * an untouched row counts as changed.
 */
export function getPersistStatusDatas<T extends object>(
  before: readonly T[],
  after: readonly T[],
): Marked<T>[] {
  const idOf = (row: T) => (row as Row)["id"] || "";
  const marked = (rows: readonly T[], persistStatus: string) =>
    rows.map((row) => extend(true, {} as T, row, { persistStatus }) as Marked<T>);
  const kept = new Set(after.map((row) => String(idOf(row))).filter(Boolean));
  return [
    ...marked(
      after.filter((row) => !idOf(row)),
      "new",
    ),
    ...marked(
      before.filter((row) => !kept.has(String(idOf(row)))),
      "fdel",
    ),
    ...marked(
      after.filter((row) => idOf(row)),
      "upd",
    ),
  ];
}

/**
 * Merges a form's rows into the loaded list and returns that list. Rows with an empty check key (names joined by ",")
 * are skipped, unless they are to be deleted.
 */
export function getPersistStatusDatasOfTemple<T extends Row>(
  before: T[],
  after: readonly FormRow[],
  checkKeyList = "",
): T[] {
  const keys = commaList(checkKeyList);
  for (const row of after) {
    if (row.persistStatus !== "fdel" && keys.some((key) => valueAt(row, key) === "")) continue;
    if (row.id === "") before.push(row as unknown as T);
    else for (const stored of before) if (String(stored["id"]) === row.id) extend(stored, row);
  }
  return before;
}
