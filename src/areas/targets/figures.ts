/** Target values: services send numbers or texts, and an edited value is the text that was typed. */
import type { Maybe } from "#core/nullable";
import { isDecimal, sum } from "#core/numbers";
import { grouped } from "#screen/helpers/amounts";

export type Figure = Maybe<number | string>;

/** The services send no units, and that of the sales targets isn't known. */
export const SALES_UNIT = "";
export const PAYBACK_UNIT = "万元";

/** "目标（万元）" */
export const inUnit = (name: string, unit: string): string => (unit ? `${name}（${unit}）` : name);

/** Stands for a month without a target. */
export const NO_VALUE = "--";

/** Undefined unless the whole text is a decimal number. */
export const numberOf = (value: Figure): number | undefined => (isDecimal(value) ? Number(value) : undefined);

/** The exact sum. What is no number counts as 0. */
export const total = (values: readonly Figure[]): number => sum(values.map(numberOf));

export const cellText = (value: Figure): string => grouped(numberOf(value)) || NO_VALUE;

/** The colour of a reported value: red below the issued one, green above it, blue when they are equal. */
export function textColor(reported: Figure, issued: Figure): string {
  const [actual, wanted] = [numberOf(reported), numberOf(issued) ?? 0];
  if (actual === undefined || actual > wanted) return "color-text-green";
  return actual < wanted ? "color-text-red" : "color-text-blue";
}
