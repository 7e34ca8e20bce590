/** What an order comes to: its lines, the gifts that its promotions bring, the rebates used, and the amounts. */
import { priced } from "#standin/areas/ordering/cart";
import { GIFT_RULE, REDUCTION } from "#standin/areas/ordering/products";
import type { Row, Tables } from "#standin/engine";
import { totalOf } from "#standin/totals";

declare module "#standin/engine" {
  interface Tables {
    /** What the dealer has earned and not used yet. */
    shopRebates: Row[];
  }
}

const REBATE_FROM = 1000;
/** The group of the gift promotion; 1 is the combination package. */
const GIFT_GROUP = 2;

export const cents = (amount: number): number => Math.round(amount * 100) / 100;
const total = (rows: Row[], field: string): number => cents(totalOf(rows, field));
export const isGift = (line: Row): boolean => line["cOrderProductType"] === "GIFT";

export function orderLine(item: Row, tables: Tables): Row {
  const { oSKU, id, iGroupQuantity: _, ...line } = priced(item, tables);
  const { oProduct, oProductAuxUnit, lsSkuSpecItems, iMinOrderQuantity } = oSKU;
  return {
    ...line,
    oSKU: { id: oSKU.id, iMinOrderQuantity },
    iShoppingCartId: id,
    iGroupIndex: line["iComPreGroupId"] ? 1 : 0,
    cOrderProductType: "SALE",
    cProductName: oProduct.cName,
    cProductCode: oProduct.cCode,
    cProductImgUrl: oProduct.imgUrl,
    cProductUnitName: oProduct.oUnit?.cName,
    cProductAuxUnitName: oProductAuxUnit?.oUnit.cName,
    iConversionRate: oProductAuxUnit?.iConversionRate,
    cSpecDescription: lsSkuSpecItems
      .map((one: Row) => `${one["oSpec"].cName}:${one["cSpecItemName"]}`)
      .join(";"),
    fTransactionPrice: line["fSalePrice"],
    fSalePayMoney: cents(line["fSalePrice"] * line["iQuantity"]),
  };
}

function giftLine(iSKUId: number, iQuantity: number, bSelectedGiveaway: boolean, tables: Tables): Row {
  const line = orderLine({ iSKUId, iQuantity }, tables);
  return {
    ...line,
    bSelectedGiveaway,
    iGroupIndex: GIFT_GROUP,
    cOrderProductType: "GIFT",
    fPromotionMoney: line["fSalePayMoney"],
    fSalePayMoney: 0,
  };
}

const giftCount = (lines: Row[]): number => {
  const promoted = lines.filter((line) => !isGift(line) && line["iProductId"] === GIFT_RULE.productId);
  return Math.floor(total(promoted, "iQuantity") / GIFT_RULE.per);
};

/** The promotions of an order that let the dealer choose his gifts. */
export function giftOffers(order: Row, tables: Tables): Row[] {
  const iGiveawayNum = giftCount(order["oOrderDetails"]);
  if (!iGiveawayNum) return [];
  const lsGiveaways = GIFT_RULE.giftSkuIds.map((id) => giftLine(id, 1, true, tables));
  return [{ index: GIFT_GROUP, cPreName: `泉城老窖满${GIFT_RULE.per}瓶送1套`, iGiveawayNum, lsGiveaways }];
}

/** The chosen gifts; those of the promotion where the dealer has chosen none. */
function giftsOf(lines: Row[], tables: Tables): Row[] {
  const count = giftCount(lines);
  const chosen = lines.filter((line) => isGift(line) && line["bSelectedGiveaway"]);
  if (!count) return [];
  return chosen.length
    ? chosen.map((line) => giftLine(line["iSKUId"], Number(line["iQuantity"]), true, tables))
    : [giftLine(GIFT_RULE.giftSkuIds[0]!, count, false, tables)];
}

/** Why the order can't be had as it was sent; nothing if it can. */
export function refusalOfChoices(order: Row, tables: Tables): string | undefined {
  const lines: Row[] = order["oOrderDetails"];
  const chosen = lines.filter((line) => isGift(line) && line["bSelectedGiveaway"]);
  if (total(chosen, "iQuantity") > giftCount(lines)) return "赠品数量超过了促销规定";
  const uses: Row[] = order["oRebates"] ?? [];
  const isTooMuch = (use: Row) => {
    const rebate = tables.shopRebates.find(({ id }) => id === use["id"]);
    return !rebate || Number(use["fOrderRebateMoney"]) > rebate["fUsableMoney"];
  };
  if (uses.some(isTooMuch)) return "返利余额不足";
  if (total(uses, "fOrderRebateMoney") > cents(total(lines, "fSalePayMoney") / 10))
    return "返利金额超过了本单上限";
  return undefined;
}

export function computed(order: Row, tables: Tables): Row {
  const lines: Row[] = order["oOrderDetails"];
  const gifts = giftsOf(lines, tables);
  const groups: Row[] = (order["oOrderDetailGroups"] ?? []).filter(({ index }: Row) => index !== GIFT_GROUP);
  const fTotalMoney = total(lines, "fSalePayMoney");
  const fPromotionMoney = fTotalMoney >= REDUCTION.from ? REDUCTION.by : 0;
  const deducted = (order["oRebates"] ?? []).filter((use: Row) => use["cUseWayCode"] !== "TOCASH");
  return {
    ...order,
    oOrderDetails: [...lines.filter((line) => !isGift(line)), ...gifts],
    oOrderDetailGroups: gifts.length
      ? [...groups, { index: GIFT_GROUP, iPreType: 3, bCanChangeGiveaway: true, bMultiGiveaways: true }]
      : groups,
    fTotalMoney,
    fPromotionMoney,
    fPayMoney: cents(fTotalMoney - fPromotionMoney - total(deducted, "fOrderRebateMoney")),
    isCanUsedRebate: fTotalMoney >= REBATE_FROM,
    fMiniRebateRuleMoney: REBATE_FROM,
    fMaxRebateMoney: cents(fTotalMoney / 5),
    fMaxRebateRuleMoney: cents(fTotalMoney / 10),
  };
}
