/** How much of a SKU the dealer wants, as the popup's two fields hold it. */
import type { ProductRecord, SkuRecord } from "#areas/ordering/product";
import { type Quantities, type Side, Units } from "#areas/ordering/quantity";
import type { Numeric } from "#core/numbers";

export class SkuQuantity {
  readonly units: Units;
  readonly minimum: number;
  values: Quantities;

  constructor(
    readonly sku: SkuRecord,
    product: ProductRecord,
    count: Numeric = 0,
  ) {
    this.units = new Units(sku, sku.oProduct?.oUnit ?? product.oUnit);
    this.minimum = Number(sku.iMinOrderQuantity) || 0;
    this.values = this.units.from("main", count);
  }

  type(side: Side, text: string): void {
    this.values = this.units.from(side, text);
  }

  /** Plus jumps to the minimum order; minus ignores it. False if the step would have gone below 0. */
  step(side: Side, by: 1 | -1): boolean {
    const next = this.units.step(side, this.values[side], by);
    const least = by > 0 ? this.units.from("main", this.minimum)[side] : 0;
    this.values = this.units.from(side, Number(next) >= Number(least) ? String(next) : least);
    return next !== undefined;
  }

  get problem(): string | undefined {
    const count = Number(this.values.main);
    if (!(count > 0)) return "请输入订购数量";
    return count < this.minimum ? "订购数量不能小于起订量" : undefined;
  }

  /** Without an auxiliary unit, both quantities are the main one. */
  get item() {
    const { main, aux } = this.values;
    return {
      iSKUId: this.sku.id,
      iQuantity: String(main),
      iAuxUnitQuantity: String(this.units.aux ? aux : main),
    };
  }
}
