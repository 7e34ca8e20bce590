/** Quantities and prices may have only so many decimals. Here they are checked and brought to that precision. */
import { type Numeric, toFixed } from "#core/numbers";

/** A precision or round type as records and data attributes hold it. */
export type PrecisionSetting = Numeric | null | undefined;

/** 0 rounds half up, 1 cuts, 2 rounds any rest up. */
const NEAREST = 0;
const DOWN = 1;
const UP = 2;

/** An empty data attribute counts as none. */
function wholeNumber(setting: PrecisionSetting): number | undefined {
  const number = Number.parseInt(String(setting), 10);
  return Number.isNaN(number) ? undefined : number;
}

/**
 * The value brought to the precision, as text. A value that has no more decimals than allowed gets none added.
 * Without a precision, a round type or a number the value comes back unchanged.
 */
export function unitPreciseCalc<V extends Numeric | null | undefined>(
  value: V,
  precision: PrecisionSetting,
  type: PrecisionSetting,
): V | string {
  const places = wholeNumber(precision);
  const roundType = wholeNumber(type);
  const number = Number.parseFloat(String(value));
  if (places === undefined || roundType === undefined || Number.isNaN(number)) return value;
  return places === 0 ? wholeText(number, roundType) : decimalText(String(number), places, roundType);
}

function wholeText(number: number, roundType: number): string {
  if (roundType === NEAREST) return String(Math.round(number));
  if (roundType === DOWN) return String(Math.floor(number));
  if (roundType === UP) return String(Math.ceil(number));
  return String(number);
}

function decimalText(text: string, places: number, roundType: number): string {
  const [, whole, fraction = ""] = /^(\d+)\.(\d+)$/.exec(text) ?? [];
  if (fraction.length <= places) return text;
  const cut = `${whole}.${fraction.slice(0, places)}`;
  if (roundType === NEAREST) return toFixed(text, places);
  if (roundType === DOWN) return cut;
  // Appending a 5 makes the last kept digit round up.
  if (roundType === UP) return toFixed(`${cut}5`, places);
  return text;
}

/**
 * True when the value has no more decimals than the precision allows, and when there is nothing to check. A
 * whole number may not even end in a point: "5." fails.
 */
export function checkPrecise(
  value: Numeric | null | undefined,
  precision: PrecisionSetting,
  type: PrecisionSetting,
): boolean {
  const places = wholeNumber(precision);
  if (value === null || value === undefined || places === undefined || wholeNumber(type) === undefined)
    return true;
  const text = String(value);
  if (places === 0) return !text.includes(".");
  return (/^\d+\.(\d+)/.exec(text)?.[1]?.length ?? 0) <= places;
}
