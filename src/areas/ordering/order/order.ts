/** The order that the service has generated. Fields that aren't named here go back to it untouched. */
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";

export type OrderDetailLine = Nullable<{
  iProductId: number;
  iSKUId: number;
  oSKU: { id: number; iMinOrderQuantity: number };
  /** Set when the order is sent, so a saved one may have it here. */
  iMinOrderQuantity: number;
  cProductName: string;
  cProductCode: string;
  cProductImgUrl: string;
  /** "度数:52度;容量:500ml" */
  cSpecDescription: string;
  cProductUnitName: string;
  cProductAuxUnitName: string;
  iQuantity: Numeric;
  iAuxUnitQuantity: Numeric;
  /** "GIFT" marks a gift. */
  cOrderProductType: string;
  /** The dealer has chosen this gift. */
  bSelectedGiveaway: boolean;
  fSalePrice: Numeric;
  fSalePayMoney: Numeric;
  fPromotionMoney: Numeric;
  /** The line's shares of discounts on the whole order. */
  oOrderProductApportions: { fApportionMoney: Numeric }[];
  lsPromotionFlags: number[];
  iComPreGroupId: number;
  iGroupIndex: number;
  cMemo: string;
}>;

export type OrderDetailGroup = Nullable<{
  index: number;
  iComPromotionGroupId: number;
  iPreType: number;
  bCanChangeGiveaway: boolean;
  bMultiGiveaways: boolean;
}>;

export type OrderAttachment = Nullable<
  Record<"cFileName" | "cUrl" | "cExtName" | "cOriginalName" | "cFolder", string> & { cFileSize: Numeric }
>;

/** Further fields of the rebate go to the service with it. */
export type RebateUse = Nullable<{ id: number; fOrderRebateMoney: Numeric; cUseWayCode: string }>;

export type NewOrder = Nullable<{
  cOrderNo: string;
  oAgent: { id: number; cName: string; iCusCreLine: Numeric; iCreditValue: Numeric };
  iAgentId: number;
  cReceiver: string;
  cReceiveMobile: string;
  cReceiveAddress: string;
  dConfirmDate: string;
  dSendDate: string;
  cInvoiceName: string;
  oDefaultInvoiceType: { cName: string };
  isEditInvoice: boolean;
  oPayWayCode: { cCode: string; cName: string };
  oShippingChoice: object;
  oSettlementWay: object;
  cOrderPayType: string;
  cShippingChoiceCode: string;
  iSettlementId: number;
  fTotalMoney: Numeric;
  fPromotionMoney: Numeric;
  fPayMoney: Numeric;
  isCanUsedRebate: boolean;
  fMaxRebateMoney: Numeric;
  fMaxRebateRuleMoney: Numeric;
  fMiniRebateRuleMoney: Numeric;
  oRebates: RebateUse[];
  oOrderDetails: OrderDetailLine[];
  oOrderDetailGroups: OrderDetailGroup[];
}>;

/** The order to show, and the one to send: they differ while prices are hidden. */
export interface LoadedOrder<Order extends NewOrder = NewOrder> {
  order: Order;
  cloneOrder: Order;
}

export const linesOf = (order: NewOrder): OrderDetailLine[] => rowsOf(order.oOrderDetails);
export const isGift = (line: OrderDetailLine): boolean => line.cOrderProductType === "GIFT";

export type Fields = Record<string, unknown>;
