/** Reading the replies of the analysis services. */
import type { Maybe, Nullable } from "#core/nullable";
import { FloatCalc, isNumeric } from "#core/numbers";

export type Figure = number | string;
export type Indicator = Nullable<{ name: string; value: Figure }>;

/** A fraction in percent, exactly: 0.8567 gives 85.67. An empty text counts as 0; an absent figure stays absent. */
export function inPercent(ratio: Maybe<Figure>): number | undefined {
  if (ratio === "") return 0;
  return isNumeric(ratio) ? FloatCalc.mult(ratio, 100) : undefined;
}
