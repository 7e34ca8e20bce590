/** Prices and amounts as the ordering pages compute and show them. */
import type { SkuRecord } from "#areas/ordering/product";
import type { Maybe } from "#core/nullable";
import { FloatCalc, type Numeric, sum, toFixed } from "#core/numbers";
import { isHidePrice, isMasked, money } from "#core/shop";
import { DASH, isMissing, orDash } from "#core/texts";
import { yuan } from "#screen/helpers/amounts";

/** An amount to the cent, or the mask while prices are hidden. */
export const shopYuan = (amount: Maybe<Numeric>): string => yuan(money(amount));

/** What an order comes to, as its service says. A missing amount must not read as free. */
export const orderAmount = (amount: Maybe<Numeric>, unit = ""): string =>
  isHidePrice() || !isMissing(amount) ? shopYuan(amount) + unit : DASH;

/** A unit price keeps the decimals it has beyond the second. A missing one must not read as free. */
export const unitPrice = (price: Maybe<Numeric>): string =>
  isHidePrice() ? shopYuan(price) : orDash(yuan(price));

/** What a SKU costs: the price that was looked up for the quantity, else its list price. A hidden one stays hidden. */
export function priceOf(sku: Maybe<SkuRecord>, lookedUp: Maybe<Numeric>): Maybe<Numeric> {
  return isMasked(sku?.fSalePrice) ? sku.fSalePrice : (lookedUp ?? sku?.fSalePrice);
}

/** With two decimals; a hidden price's text stands for the amount too. Nothing if the price is missing. */
export function amountOf(price: Maybe<Numeric>, quantity: Numeric): string | undefined {
  if (isMasked(price)) return price;
  return isMissing(price) ? undefined : toFixed(FloatCalc.mult(price ?? 0, Number(quantity) || 0), 2);
}

export const sumAmounts = (amounts: readonly Maybe<string>[]): Maybe<Numeric> =>
  amounts.find(isMasked) ?? (amounts.some(isMissing) ? undefined : sum(amounts));
