/** How the ERP system writes dates, numbers and missing values. */
import { format } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { FloatCalc, isDecimal, type Numeric } from "#core/numbers";
import { dotted, isBlank } from "#core/texts";
import { fieldsOf } from "#core/utils";

export const erpTime = (date = new Date()): string => format(date, "yyyy-MM-dd HH:mm:ss");

/** The day of an ERP date-time. */
export const dayOf = (time: Maybe<string>): string => textOf(time).split(" ")[0]!;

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
