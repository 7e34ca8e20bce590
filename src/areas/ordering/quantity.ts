/** A quantity in a product's main unit (bottles) and its SKU's auxiliary unit (cases), each following the other. */
import type { SkuRecord } from "#areas/ordering/product";
import { type Maybe, withoutNulls } from "#core/nullable";
import { FloatCalc, type Numeric } from "#core/numbers";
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

  /** Both quantities, from one of them. Without an auxiliary unit that quantity is 0. */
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

/** Typed text without leading zeros and brought to the unit's precision; undefined if it is no quantity. */
export function typedQuantity(
  text: string,
  { unitPrecision, unitRoundType }: UnitRecord,
): string | undefined {
  if (!/^\d*\.?\d*$/.test(text)) return undefined;
  const plain = text.replace(/^0+(?=\d)/, "").replace(/^\./, "0.");
  if (checkPrecise(plain, unitPrecision, unitRoundType)) return plain;
  return String(unitPreciseCalc(plain, unitPrecision, unitRoundType));
}

/** A field's text as it is sent: "" and "5." are half typed. */
export const settled = (value: Numeric): string => String(value).replace(/\.$/, "") || "0";
