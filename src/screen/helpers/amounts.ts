/** Amounts, shares and distances. A non-number is shown as empty, or unchanged where noted. */
import { FloatCalc, type Numeric, toFixed } from "#core/numbers";

export type Amount = Numeric | null | undefined;

const MYRIAD = 10_000;

const asText = (value: Amount): string => (value === null || value === undefined ? "" : String(value));
const inMyriads = (value: Numeric): string => `${toFixed(FloatCalc.divide(value, MYRIAD), 2)}万`;

/** Applies a formatter to a numeric value. */
const ofNumber = (rule: (value: number) => string) => (value: Amount) => {
  const number = asText(value).trim() === "" ? Number.NaN : Number(value);
  return Number.isNaN(number) ? "" : rule(number);
};

/** 1234567.5 as "1,234,567.5". */
export const groupDigits = (value: Numeric): string =>
  String(value).replace(/\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ","));

/** 125000 as "12.50万"; smaller amounts without trailing zeros. */
export function myriadConversion(value: Amount): string {
  const number = Number(value);
  if (!number) return asText(value);
  return number >= MYRIAD ? inMyriads(number) : String(number);
}

/** 125000 as "12.50万"; smaller amounts unchanged. */
export const formatAmount = (value: Amount): string =>
  Number(value) >= MYRIAD ? inMyriads(Number(value)) : asText(value);

/** For amounts that are in units of ten thousand already. */
export const hundredThousandAmount = ofNumber((value) =>
  value >= 10 ? String(Math.trunc(value)) : toFixed(value, 2),
);

/** Whole percent: the fraction is rounded, not the percentage. */
export const percent = ofNumber((fraction) => `${FloatCalc.mult(toFixed(fraction, 2), 100)}%`);

/** Metres as kilometres. */
export const poiDistance = ofNumber((metres) => toFixed(FloatCalc.divide(metres, 1000), 2));
export const QuickLengthConverte = poiDistance;
