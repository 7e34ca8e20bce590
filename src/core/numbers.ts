/**
 * Decimal arithmetic for money and quantities. It works on the digits as written, because binary
 * fractions round 1.005 down and make 0.1 + 0.2 a little more than 0.3.
 */
export type Numeric = number | string;

/** Whether the whole value is a plain decimal number: not empty, and without an exponent. */
export const isDecimal = (value: Numeric | null | undefined): value is Numeric =>
  /^[+-]?(\d+\.?\d*|\.\d+)$/.test(String(value).trim());

/** Whether the value reads as a finite number, also with an exponent, as services may send one. */
export const isNumeric = (value: Numeric | null | undefined): value is Numeric =>
  String(value ?? "").trim() !== "" && Number.isFinite(Number(value));

/**
 * The value with exactly `digits` decimals, rounding halves away from zero: 1.005 gives "1.01", -2.5 gives "-3". Only
 * the first dropped digit decides. Anything but a plain decimal (NaN, 1e21, "***") is returned unchanged.
 */
export function toFixed(value: Numeric, digits = 0): string {
  const text = String(value);
  const match = /^(-?)(\d+)(?:\.(\d+))?$/.exec(text);
  if (!match) return text;
  const [, sign, whole, fraction = ""] = match;
  const kept = BigInt(whole + fraction.slice(0, digits).padEnd(digits, "0"));
  const roundsUp = (fraction[digits] ?? "0") >= "5";
  return sign + decimalText({ units: roundsUp ? kept + 1n : kept, places: digits });
}

/** units ÷ 10^places */
interface Decimal {
  units: bigint;
  places: number;
}

function decimalText({ units, places }: Decimal): string {
  const digits = String(units < 0n ? -units : units).padStart(places + 1, "0");
  const point = digits.length - places;
  const text = places > 0 ? `${digits.slice(0, point)}.${digits.slice(point)}` : digits;
  return units < 0n ? `-${text}` : text;
}

/** Undefined for non-numbers and exponent notation; an empty string is 0. */
function readDecimal(value: Numeric): Decimal | undefined {
  if (value === undefined || value === null) throw new TypeError("FloatCalc: an operand is missing");
  const text = String(value).trim();
  if (text === "") return { units: 0n, places: 0 };
  if (!isDecimal(text)) return undefined;
  const [whole, fraction = ""] = text.split(".");
  return { units: BigInt(whole + fraction), places: fraction.length };
}

const rescale = ({ units, places }: Decimal, to: number): bigint => units * 10n ** BigInt(to - places);

function exactSum(a: Decimal, b: Decimal): Decimal {
  const places = Math.max(a.places, b.places);
  return { units: rescale(a, places) + rescale(b, places), places };
}

/** Exact on decimals; a text that is no number gives NaN, a missing operand throws. */
export const FloatCalc = {
  add(a: Numeric, b: Numeric): number {
    const x = readDecimal(a);
    const y = readDecimal(b);
    return x && y ? Number(decimalText(exactSum(x, y))) : Number(a) + Number(b);
  },

  /** As text, with as many decimals as the operand that has more: 0.50 for "1.50" less 1. */
  sub(a: Numeric, b: Numeric): string {
    const x = readDecimal(a);
    const y = readDecimal(b);
    return x && y ? decimalText(exactSum(x, { ...y, units: -y.units })) : String(Number(a) - Number(b));
  },

  mult(a: Numeric, b: Numeric): number {
    const x = readDecimal(a);
    const y = readDecimal(b);
    if (!x || !y) return Number(a) * Number(b);
    return Number(decimalText({ units: x.units * y.units, places: x.places + y.places }));
  },

  divide(a: Numeric, b: Numeric): number {
    const x = readDecimal(a);
    const y = readDecimal(b);
    if (!x || !y) return Number(a) / Number(b);
    const quotient = Number(x.units) / Number(y.units);
    return FloatCalc.mult(quotient, Number(`1e${y.places - x.places}`));
  },
};

/** The exact sum. What is no number counts as 0. */
export const sum = (values: readonly (Numeric | null | undefined)[]): number =>
  values.reduce<number>((total, value) => FloatCalc.add(total, Number(value) || 0), 0);
