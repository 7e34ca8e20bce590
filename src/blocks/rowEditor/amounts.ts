/** Quantities and amounts of child rows, which services send as numbers, as texts or not at all. */
import { sum, toFixed } from "#core/numbers";

/** The number that a value starts with ("12abc" is 12), rounded half up if `digits` is given; else null. */
export function leadingNumber(value: unknown, digits?: number): number | null {
  const number = Number.parseFloat(String(value));
  if (!Number.isFinite(number)) return null;
  return digits === undefined ? number : Number(toFixed(number, digits));
}

/** The exact sum of one field. Anything that isn't a number counts as 0. */
export const sumOf = <R>(rows: readonly R[], field: keyof R): number =>
  sum(rows.map((row) => leadingNumber(row[field])));
