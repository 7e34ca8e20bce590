/** Precision helpers for fields that carry their unit's precision themselves. */
import { FloatCalc, type Numeric } from "#core/numbers";
import { checkPrecise, unitPreciseCalc } from "#core/precision";

/** An input that carries its unit's precision as `data-unitprecision` and `data-unitroundtype`. */
export interface QuantityField {
  value: string;
  dataset: DOMStringMap;
}

/** `unitPreciseCalc` by the field's own precision, of its text unless a value is given. Writes nothing. */
export const unitPrecise = (input: QuantityField, value: Numeric = input.value): string =>
  String(unitPreciseCalc(value, input.dataset["unitprecision"], input.dataset["unitroundtype"]));

/** `checkPrecise` by the field's own precision, of its text unless a value is given. */
export const checkUnitPrecise = (input: QuantityField, value: Numeric = input.value): boolean =>
  checkPrecise(value, input.dataset["unitprecision"], input.dataset["unitroundtype"]);

/** The exact sum of two quantities; one that is missing adds nothing. */
export const addByMaxPrecise = (n: Numeric | null | undefined, m?: Numeric | null): number =>
  FloatCalc.add(n ?? 0, m ?? 0);
