/** What the order confirmation works out of an order: its list, its totals, the rebate caps and the credit rule. */
import {
  isGift,
  linesOf,
  type NewOrder,
  type OrderDetailGroup,
  type OrderDetailLine,
  type RebateUse,
} from "#areas/ordering/order/order";
import type { UsableRebate } from "#areas/ordering/order/orderCalls";
import { rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import { isOff, isOn, type Maybe } from "#core/nullable";
import { FloatCalc, type Numeric, sum, toFixed } from "#core/numbers";
import { HIDDEN, isHidePrice, isMasked, money, shop } from "#core/shop";

/** The ordered lines of one product in one package, or a single gift. */
export type DetailProduct = [OrderDetailLine, ...OrderDetailLine[]];

function entriesOf(order: NewOrder): DetailProduct[] {
  const ordered = new Map<string, DetailProduct>();
  for (const line of linesOf(order).filter((one) => !isGift(one))) {
    const key = `${line.iProductId}-${line.iGroupIndex || 0}`;
    if (!ordered.get(key)?.push(line)) ordered.set(key, [line]);
  }
  return [
    ...ordered.values(),
    ...linesOf(order)
      .filter(isGift)
      .map((gift): DetailProduct => [gift]),
  ];
}

/** The entries under their packages, and those outside any. Packages of one promotion are shown as one. */
export function detailList(order: NewOrder) {
  const groups: { group: OrderDetailGroup; products: DetailProduct[] }[] = [];
  const products: DetailProduct[] = [];
  for (const entry of entriesOf(order)) {
    const { iGroupIndex, iComPreGroupId } = entry[0];
    const shown = iGroupIndex && groups.find(({ group }) => group.iComPromotionGroupId === iComPreGroupId);
    const group = rowsOf(order.oOrderDetailGroups).find(({ index }) => index && index === iGroupIndex);
    if (shown) shown.products.push(entry);
    else if (group?.iComPromotionGroupId) groups.push({ group, products: [entry] });
    else products.push(entry);
  }
  return { groups, products };
}

/** The "name:value" pairs of a line's specification text. */
export const splitAttr = (text: Maybe<string>): string[] =>
  (text ?? "").split(";").flatMap((piece) => /^[^:]+:[^:]*/.exec(piece) ?? []);

export function totalsOf(order: NewOrder, rebates: readonly RebateUse[]) {
  const lines = linesOf(order);
  const rebate = (isToCash: boolean) =>
    sum(
      rebates
        .filter((use) => (use.cUseWayCode === "TOCASH") === isToCash)
        .map((use) => use.fOrderRebateMoney),
    );
  const count = (value: number) => (isHidePrice() ? String(value) : toFixed(value, 2));
  const { fTotalMoney, fPromotionMoney } = order;
  const payMoney = isMasked(fTotalMoney)
    ? fTotalMoney
    : FloatCalc.sub(fTotalMoney ?? 0, sum([fPromotionMoney, rebate(false)]));
  return {
    totalPrice: money(fTotalMoney),
    fPromotionMoney: isHidePrice() ? HIDDEN : money(fPromotionMoney),
    payMoney: money(payMoney),
    rebateAmount: money(rebate(false)),
    rebateTocash: money(rebate(true)),
    totalRebate: money(sum([rebate(false), rebate(true)])),
    productType: count(lines.length),
    productCount: count(sum(lines.map((line) => line.iQuantity))),
    auxSum: count(shop.FunctionOptions.OPENAUXUNIT ? sum(lines.map((line) => line.iAuxUnitQuantity)) : 0),
  };
}

/** Neither cap is above what the rebate rule allows for this order. */
export function rebateCaps(usable: UsableRebate, ruleMaximum: Maybe<Numeric>) {
  const cap = (amount: Maybe<Numeric>) =>
    Math.min(Number(amount) || 0, Number(ruleMaximum ?? Number.POSITIVE_INFINITY));
  return {
    orderUsableMoney: cap(usable.orderUsableMoney),
    cashMaxRebateMoney: cap(usable.cashMaxRebateMoney),
  };
}

export function rebateTip({
  orderUsableMoney: usable,
  cashMaxRebateMoney: cash,
}: ReturnType<typeof rebateCaps>): string {
  if (isHidePrice()) return `最多可使用返利金额${HIDDEN}元`;
  return `最多可使用返利金额${usable}元${cash < usable ? `,其中最多可折扣${cash}元` : ""}`;
}

/** What becomes of an unmasked order whose dealer is under credit control. */
export function creditVerdict({ oAgent, fPayMoney }: NewOrder): "pass" | "warn" | "refuse" | "unreadable" {
  const mode = shop.FunctionOptions.CREDITWORTHREMIND;
  const isFree = !mode || isOff(mode) || mode === "DELIVERYCONTROL";
  if (isFree || Number(oAgent?.iCreditValue ?? 0) >= Number(fPayMoney ?? 0)) return "pass";
  if (isOn(mode)) return "warn";
  return mode === "ALLCONTROL" || mode === "ORDERCONTROL" ? "refuse" : "unreadable";
}

export function canChooseGift(order: NewOrder): boolean {
  if (!linesOf(order).some(isGift) || (appContext.corpUser && !appContext.isAgentOrder)) return false;
  const groups = rowsOf(order.oOrderDetailGroups);
  return (
    !groups.length || groups.some((group) => isOn(group.bCanChangeGiveaway) || isOn(group.bMultiGiveaways))
  );
}
