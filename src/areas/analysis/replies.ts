/** Reading the replies of the analysis services. */
import type { Maybe, Nullable } from "#core/nullable";
import { FloatCalc, isNumeric } from "#core/numbers";
import { DASH, isMissing } from "#core/texts";
import { grouped, withoutStrayDigits } from "#screen/helpers/amounts";

export type Figure = number | string;
export type Indicator = Nullable<{ name: string; value: Figure }>;

/** The analysis services format their figures themselves: "85.50" keeps its zero. A missing one is a dash. */
export const asSent = (value: Maybe<Figure>, unit = ""): string =>
  isMissing(value) ? DASH : `${typeof value === "number" ? withoutStrayDigits(value) : value}${unit}`;

/** A service that formats nothing sends a number: "14,881,000". */
export const readable = (value: Maybe<Figure>): string =>
  typeof value === "number" ? grouped(value) : asSent(value);

/** A fraction in percent, exactly: 0.8567 gives 85.67. An empty text counts as 0; an absent figure stays absent. */
export function inPercent(ratio: Maybe<Figure>): number | undefined {
  if (ratio === "") return 0;
  return isNumeric(ratio) ? FloatCalc.mult(ratio, 100) : undefined;
}
