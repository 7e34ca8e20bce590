import { sum } from "#core/numbers";
import type { Row } from "#standin/query";

/** The exact sum of one field. What is no number counts as 0. */
export const totalOf = (rows: readonly Row[] = [], field: string): number =>
  sum(rows.map((row) => row[field]));
