/** Prices and amounts as the ordering pages compute and show them. */
import { isPresent, type Maybe } from "#core/nullable";
import { FloatCalc, type Numeric, sum, toFixed } from "#core/numbers";
import { isHidePrice, isMasked, money } from "#core/shop";

export const yuan = (amount: Maybe<Numeric>): string => `￥${money(amount)}`;

/** A unit price keeps the decimals it has beyond the second. A missing one must not read as free. */
export function unitPrice(price: Maybe<Numeric>): string {
  if (isHidePrice()) return yuan(price);
  if (!isPresent(price)) return "￥--";
  return /^\d+\.\d{3,}$/.test(String(price)) ? `￥${price}` : yuan(price);
}

/** With two decimals; a hidden price's text stands for the amount too. */
export const amountOf = (price: Maybe<Numeric>, quantity: Numeric): string =>
  isMasked(price) ? price : toFixed(FloatCalc.mult(price ?? 0, Number(quantity) || 0), 2);

export const sumAmounts = (amounts: readonly string[]): Numeric => amounts.find(isMasked) ?? sum(amounts);
