/** Prices and amounts as the ordering pages compute and show them. */
import type { Maybe } from "#core/nullable";
import { FloatCalc, type Numeric, sum, toFixed } from "#core/numbers";
import { isHidePrice, isMasked, money } from "#core/shop";

export const yuan = (amount: Maybe<Numeric>): string => `￥${money(amount)}`;

/** A unit price keeps the decimals it has beyond the second. */
export const unitPrice = (price: Maybe<Numeric>): string =>
  !isHidePrice() && /^\d+\.\d{3,}$/.test(String(price)) ? `￥${price}` : yuan(price);

/** With two decimals; a hidden price's text stands for the amount too. */
export const amountOf = (price: Maybe<Numeric>, quantity: Numeric): string =>
  isMasked(price) ? price : toFixed(FloatCalc.mult(price ?? 0, Number(quantity) || 0), 2);

export const sumAmounts = (amounts: readonly string[]): Numeric => amounts.find(isMasked) ?? sum(amounts);
