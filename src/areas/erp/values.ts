/** How the ERP system writes dates, numbers and missing values. */
import { type DateInput, format } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { FloatCalc, isDecimal, type Numeric } from "#core/numbers";
import { dotted, isBlank } from "#core/texts";
import { fieldsOf } from "#core/utils";

export const erpTime = (date: DateInput = new Date()): string => format(date, "yyyy-MM-dd HH:mm:ss");

/** A received time as the ERP system writes it. The company's own services may send milliseconds. */
export const timeOf = (time: Maybe<Numeric>): string => textOf(time) && erpTime(textOf(time));

/** Its day. */
export const dayOf = (time: Maybe<Numeric>): string => timeOf(time).split(" ")[0]!;

/** The two ends of a range of days; "" without a day. */
export const startOfDay = (day: unknown): string => (day ? `${day} 00:00:00` : "");
export const endOfDay = (day: unknown): string => (day ? `${day} 23:59:59` : "");

/** The ERP system sends some missing values as the text "null". */
export const textOf = (value: Maybe<Numeric>): string => (value === "null" ? "" : String(value ?? ""));

/** The ERP system may keep a bill as the form sent it, with amounts and dates in its row. */
export function withRow<Bill extends object>(
  head: Bill,
  row: Maybe<Bill>,
  fields: readonly (keyof Bill & string)[],
): Bill {
  const given = fields.filter((field) => !isBlank(row?.[field]));
  return row ? { ...head, ...fieldsOf(row, given) } : head;
}

/** Exact; undefined unless both operands are numbers. */
export const sumOf = (a: Maybe<Numeric>, b: Maybe<Numeric>): number | undefined =>
  isDecimal(a) && isDecimal(b) ? FloatCalc.add(a, b) : undefined;

export const productOf = (a: Maybe<Numeric>, b: Maybe<Numeric>): number | undefined =>
  isDecimal(a) && isDecimal(b) ? FloatCalc.mult(a, b) : undefined;

/** The parts that have a value, as one line of a row. */
export const line = (...parts: Maybe<Numeric>[]): string => dotted(...parts.map(textOf));

/** "" for an empty value, which leaves it out of a `line`. */
export const labelled = (label: string, value: Maybe<Numeric>): string =>
  textOf(value) && `${label} ${value}`;
