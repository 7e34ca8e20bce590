/** A quantity in a product's main unit (bottles) and its SKU's auxiliary unit (cases), each following the other. */
import type { SkuRecord } from "#areas/ordering/product";
import { type Maybe, withoutNulls } from "#core/nullable";
import { FloatCalc, isDecimal, type Numeric } from "#core/numbers";
import { shop } from "#core/shop";
import {
  type AuxUnitRecord,
  checkPrecise,
  type DecoratedSku,
  thunks,
  type UnitRecord,
  unitConvert,
  unitPreciseCalc,
} from "#core/units";
import { tidyNumber } from "#screen/numberField";

export type Side = "main" | "aux";
export type Quantities = Readonly<Record<Side, Numeric>>;

export class Units {
  readonly main: UnitRecord;
  readonly aux?: AuxUnitRecord;
  readonly showsAux: boolean;
  /** The unit in which the dealer orders. */
  readonly ordered: Side;

  constructor(sku: Maybe<SkuRecord>, mainUnit = sku?.oProduct?.oUnit) {
    this.main = withoutNulls(mainUnit) ?? {};
    this.aux = withoutNulls(sku?.oProductAuxUnit);
    const oSKU: DecoratedSku = { oProductAuxUnit: this.aux };
    thunks.sku.auxOrder([{ oSKU }], { openAuxUnit: Boolean(shop.FunctionOptions.OPENAUXUNIT) });
    this.showsAux = Boolean(oSKU.__showAuxUnit);
    this.ordered = oSKU.__auxOrder ? "aux" : "main";
  }

  of(side: Side): UnitRecord {
    return side === "main" ? this.main : (this.aux?.oUnit ?? {});
  }

  name(side: Side): string {
    return this.of(side).cName ?? "件";
  }

  /** Both quantities, worked out from one of them. For a SKU without an auxiliary unit, the auxiliary one is 0. */
  from(side: Side, value: Numeric): Quantities {
    return side === "main"
      ? { main: value, aux: unitConvert(1, value || 0, this.main, this.aux) }
      : { main: unitConvert(2, value || 0, this.main, this.aux), aux: value };
  }

  round(side: Side, value: Numeric): string {
    const { unitPrecision, unitRoundType } = this.of(side);
    return String(unitPreciseCalc(value, unitPrecision, unitRoundType));
  }

  /** One more or less, exactly; undefined below 0. */
  step(side: Side, value: Numeric, by: 1 | -1): string | undefined {
    const next = FloatCalc.add(Number(value) || 0, by);
    return next < 0 ? undefined : this.round(side, next);
  }
}

/** A typed text, with no more decimals than the unit allows. */
export function cutToUnit(text: string, { unitPrecision, unitRoundType }: UnitRecord): string {
  if (checkPrecise(text.replace(/^\./, "0."), unitPrecision, unitRoundType)) return text;
  if (text === ".") return "";
  return isDecimal(text) ? String(unitPreciseCalc(text, unitPrecision, unitRoundType)) : text;
}

/** An empty field counts as 0, and so does a decimal point alone. */
export const readQuantity = (text: string): string => (/^\.?$/.test(text) ? "0" : tidyNumber(text));

export const isQuantity = (text: string): boolean => isDecimal(text) && !text.startsWith("-");
