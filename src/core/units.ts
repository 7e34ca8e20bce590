/**
 * Units of measure of the ordering side: a product is counted in its main unit (bottles) and, where a SKU has one, in
 * an auxiliary unit (cases). Also re-exports the precision and hidden-price helpers.
 */
import { appContext } from "#core/config";
import { FloatCalc, type Numeric, toFixed } from "#core/numbers";
import { type PrecisionSetting, unitPreciseCalc } from "#core/precision";

export * from "#core/precision";
export * from "#core/prices";

export interface UnitRecord {
  cName?: string;
  /** How many decimals a quantity in this unit may have. */
  unitPrecision?: PrecisionSetting;
  /** How a quantity is brought to them: 0 rounds half up, 1 cuts, 2 rounds up. */
  unitRoundType?: PrecisionSetting;
}

export interface AuxUnitRecord {
  /** Main units in one auxiliary unit. */
  iConversionRate?: Numeric;
  oUnit?: UnitRecord | null;
}

/**
 * Type 1 converts main units to auxiliary ones, type 2 the reverse. The result has the target unit's precision; it is 0
 * if a unit, its rate or the quantity is missing.
 */
export function unitConvert(
  type: 1 | 2,
  quantity: Numeric | null | undefined,
  unit: UnitRecord | null | undefined,
  auxUnit: AuxUnitRecord | null | undefined,
): string | 0 {
  const rate = Number(auxUnit?.iConversionRate);
  if (!unit || !auxUnit || !rate) return 0;
  if (type === 1) return inUnit(FloatCalc.divide(quantity ?? 0, rate), auxUnit.oUnit);
  if (type === 2) return inUnit(FloatCalc.mult(quantity ?? 0, rate), unit);
  return 0;
}

/** A division may never end, so a unit without these settings gets two decimals, rounded half up. */
const inUnit = (quantity: number, unit: UnitRecord | null | undefined): string | 0 =>
  Number.isNaN(quantity)
    ? 0
    : String(unitPreciseCalc(quantity, unit?.unitPrecision ?? 2, unit?.unitRoundType ?? 0));

/** What the decorators below read and, under two underscores, add for display. */
interface Priced {
  fSalePrice?: Numeric;
  iQuantity?: Numeric;
  __hidePrice?: boolean;
  __renderSalePrice?: Numeric;
  __total?: Numeric;
  __renderTotal?: string;
}

export interface DecoratedSku extends Priced {
  oProduct?: { oUnit?: UnitRecord | null } | null;
  oProductAuxUnit?: AuxUnitRecord | null;
  /** The auxiliary unit is shown. */
  __showAuxUnit?: boolean;
  /** Quantities are entered in the auxiliary unit. */
  __auxOrder?: boolean;
  __unit?: { unit?: UnitRecord | null; auxUnit?: AuxUnitRecord | null };
}

export interface DecoratedLine extends Priced {
  oSKU?: DecoratedSku | null;
  lsPromotionFlags?: number[] | null;
  __promotionFlags?: { id: number; name?: string }[];
}

export interface DecoratedEntry {
  oProduct?: { oUnit?: UnitRecord | null; lsProductSkus?: DecoratedSku[] | null } | null;
}

export interface DecoratorOptions {
  /** The ordering side uses auxiliary units. */
  openAuxUnit?: boolean;
  /** Prices are hidden from the user. */
  hidePrice?: boolean;
}

/** Prepares the records of a list in place and returns the list; a missing list is left alone. */
export type Decorator<Item> = <List extends readonly Item[] | null | undefined>(
  list: List,
  options?: DecoratorOptions,
) => List;

const HIDDEN = "***";
export const SHORT_PROMOTIONS: Partial<Record<number, string>> = { 1: "折", 2: "减", 3: "赠", 4: "一口价" };

function markAuxOrder(sku: DecoratedSku, { openAuxUnit }: DecoratorOptions): void {
  sku.__showAuxUnit = Boolean(openAuxUnit && sku.oProductAuxUnit);
  sku.__auxOrder = Boolean(sku.__showAuxUnit && appContext.auxOrder);
}

function markUnit(sku: DecoratedSku, unit: UnitRecord | null | undefined): void {
  sku.__unit = { unit, auxUnit: sku.oProductAuxUnit };
}

function markPrice(item: Priced, { hidePrice }: DecoratorOptions): void {
  item.__hidePrice = Boolean(hidePrice);
  item.__renderSalePrice = hidePrice ? HIDDEN : item.fSalePrice;
}

function markTotal(item: Priced, { hidePrice }: DecoratorOptions): number {
  const total = FloatCalc.mult(item.fSalePrice ?? 0, item.iQuantity ?? 0);
  item.__total = total;
  // The services may send a placeholder text for a hidden price; it replaces the amount too.
  const shown = Number.isNaN(total) ? String(item.fSalePrice) : toFixed(total, 2);
  item.__renderTotal = hidePrice ? HIDDEN : shown;
  return total;
}

function decorator<Item>(mark: (item: Item, options: DecoratorOptions) => void): Decorator<Item> {
  return (list, options = {}) => {
    for (const item of list ?? []) mark(item, options);
    return list;
  };
}

const lineSkuDecorator = (mark: (sku: DecoratedSku, options: DecoratorOptions) => void) =>
  decorator<DecoratedLine>((line, options) => {
    if (line.oSKU) mark(line.oSKU, options);
  });

const entrySkuDecorator = (
  mark: (sku: DecoratedSku, options: DecoratorOptions, unit: UnitRecord | null | undefined) => void,
) =>
  decorator<DecoratedEntry>(({ oProduct }, options) => {
    for (const sku of oProduct?.lsProductSkus ?? []) mark(sku, options, oProduct?.oUnit);
  });

/** Decorators that prepare cart lines (`sku`) and catalogue entries (`product`) for display. */
export const thunks = {
  /** Composes decorators from right to left. */
  compose:
    <Item>(...decorators: Decorator<Item>[]): Decorator<Item> =>
    (list, options) =>
      decorators.reduceRight((decorated, decorate) => decorate(decorated, options), list),

  sku: {
    auxOrder: lineSkuDecorator(markAuxOrder),
    unit: lineSkuDecorator((sku) => markUnit(sku, sku.oProduct?.oUnit)),
    hidePrice: decorator<DecoratedLine>(markPrice),
    total: decorator<DecoratedLine>((line, options) => {
      line.__total = toFixed(markTotal(line, options), 2);
    }),
    promotionFlags: decorator<DecoratedLine>((line) => {
      if (!line.lsPromotionFlags?.length) return;
      line.__promotionFlags = line.lsPromotionFlags.map((id) => ({ id, name: SHORT_PROMOTIONS[id] }));
    }),
  },

  product: {
    auxOrder: entrySkuDecorator(markAuxOrder),
    unit: entrySkuDecorator((sku, _options, unit) => markUnit(sku, unit)),
    hidePrice: entrySkuDecorator(markPrice),
    total: entrySkuDecorator(markTotal),
  },
};
