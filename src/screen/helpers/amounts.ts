/**
 * How counts, amounts and shares are shown. Only for display: input fields and requests keep the bare number.
 * Nothing is rounded unless it says so, so the screen shows what is saved.
 */
import { FloatCalc, isNumeric, type Numeric, toFixed } from "#core/numbers";
import { DASH, isMissing } from "#core/texts";

export type Amount = Numeric | null | undefined;

/** Applies a formatter to a numeric value. */
export const ofNumber = (rule: (value: number) => string) => (value: Amount) =>
  isNumeric(value) ? rule(Number(value)) : "";

/**
 * Services that add up binary fractions send 0.30000000000000004, or 9.99999999999998 for a hundred times 0.1, and
 * 5.551115123125783e-17 for what is left of nothing.
 */
export const withoutStrayDigits = (value: Numeric): number =>
  Math.abs(Number(value)) < 1e-6 ? 0 : Number(Number(value).toPrecision(13));

const groupDigits = (value: Numeric): string =>
  String(value).replace(/\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ","));

/** A count or quantity: "1,234.5". Other text, such as "85%", stays as it is; a missing value gives "". */
export function grouped(value: Amount): string {
  if (isNumeric(value)) return groupDigits(withoutStrayDigits(value));
  return isMissing(value) ? "" : String(value);
}

/** `grouped` with its unit, or the dash alone for a missing value. */
export const figure = (value: Amount, unit = ""): string => (isMissing(value) ? DASH : grouped(value) + unit);

/** "1,234.50": at least two decimals. Otherwise like `grouped`. */
export function amountText(value: Amount): string {
  if (!isNumeric(value)) return grouped(value);
  const number = withoutStrayDigits(value);
  return groupDigits(/\.\d{3}/.test(String(number)) ? number : toFixed(number, 2));
}

/** "￥1,234.50", "-￥5.00"; "" for a missing value. */
export const yuan = (value: Amount): string =>
  isMissing(value) ? "" : `￥${amountText(value)}`.replace(/^￥-(?=\d)/, "-￥");

/** "￥1234.5", for the few forms that show an amount digit for digit as they send it. */
export const plainYuan = (value: Amount): string => (isMissing(value) ? "" : `￥${value}`);

/** Whole percent: the fraction is rounded, not the percentage. */
export const percent = ofNumber(
  (fraction) => `${FloatCalc.mult(toFixed(withoutStrayDigits(fraction), 2), 100)}%`,
);
