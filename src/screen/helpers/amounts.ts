/** Amounts and shares. */
import { FloatCalc, type Numeric, toFixed } from "#core/numbers";
import { asText } from "#core/texts";

export type Amount = Numeric | null | undefined;

/** Applies a formatter to a numeric value. */
export const ofNumber = (rule: (value: number) => string) => (value: Amount) => {
  const number = asText(value).trim() === "" ? Number.NaN : Number(value);
  return Number.isNaN(number) ? "" : rule(number);
};

/** 1234567.5 as "1,234,567.5". */
export const groupDigits = (value: Numeric): string =>
  String(value).replace(/\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ","));

/** Whole percent: the fraction is rounded, not the percentage. */
export const percent = ofNumber((fraction) => `${FloatCalc.mult(toFixed(fraction, 2), 100)}%`);
