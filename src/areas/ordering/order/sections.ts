/** The parts of an order that other pages may change. The order page holds them until the order is sent. */
import type { Fields, NewOrder } from "#areas/ordering/order/order";
import type { ShipToAddress } from "#areas/ordering/order/sectionCalls";
import type { Id } from "#areas/ordering/product";
import type { Maybe, Nullable } from "#core/nullable";
import { shop } from "#core/shop";
import { fieldsOf } from "#core/utils";
import { standdatefmt } from "#screen/helpers";

export type Address = Nullable<
  Record<"cReceiver" | "cReceiveMobile" | "cReceiveAddress" | "cReceiveZipCode", string> & { iReceiveId: Id }
>;

export type BaseInfo = Nullable<
  Record<
    "agentName" | "cReceiveContacter" | "cReceiveContacterPhone" | "dConfirmDate" | "dSendDate",
    string
  > & {
    /** Despite its name: whether the expected receive date is offered. */
    isHideSendData: boolean;
  }
>;

export type Invoice = Nullable<
  Record<
    | "cInvoiceType"
    | "cInvoiceName"
    | "cInvoiceTitle"
    | "cInvoiceContent"
    | "cTaxNum"
    | "cBankName"
    | "cSubBankName"
    | "cBankCode"
    | "cBankAccount",
    string
  >
>;

/** The payment, shipping and settlement way. */
export type Ways = Nullable<
  Record<"isShowPayway" | "isShowShipping" | "isShowSettlement", boolean> &
    Record<"paywayCode" | "paywayName" | "shippingCode" | "shippingName" | "settlementName", string> & {
      settlementuid: Id;
      /** The company maintains the dealer's data, so he can't choose how he pays. */
      AGENTMAINTAIN: boolean;
      /** The dealer's own payment way. */
      clientPaywayCode: string;
    }
>;

export interface Sections {
  address: Address;
  baseInfo: BaseInfo;
  invoice: Invoice;
  paywayandshipping: Ways;
}

export type SectionKey = keyof Sections;

/** The order's own fields that a section shows. */
const FIELDS = {
  address: ["iReceiveId", "cReceiver", "cReceiveMobile", "cReceiveAddress", "cReceiveZipCode"],
  baseInfo: ["cReceiveContacter", "cReceiveContacterPhone", "dSendDate"],
  invoice:
    "cInvoiceType cBankAccount cBankCode cBankName cInvoiceContent cInvoiceTitle cSubBankName cTaxNum".split(
      " ",
    ),
};

/** A way's fields under the names that the section has for them. */
const WAY_FIELDS = {
  payway: { paywayCode: "cCode", paywayName: "cName" },
  shipping: {
    shippingCode: "cCode",
    shippingErpCode: "cErpCode",
    shippingName: "cName",
    shippingCorpId: "iCorpId",
    shippingid: "id",
  },
  settlement: {
    settlementAccountNotBlank: "bAccountNotBlank",
    settlementFinalLevel: "bFinalLevel",
    settlementCode: "cCode",
    settlementErpCode: "cErpCode",
    settlementName: "cName",
    settlementCorpId: "iCorpId",
    settlementDepth: "iDepth",
    settlementOrder: "iOrder",
    settlementParentId: "iParentId",
    settlementuid: "id",
  },
};

export type WayKind = keyof typeof WAY_FIELDS;

export const wayFields = (kind: WayKind, way: object): Ways =>
  Object.fromEntries(
    Object.entries(WAY_FIELDS[kind]).map(([name, field]) => [name, (way as Fields)[field] ?? null]),
  );

const fieldsOfWay = (kind: WayKind, way: Maybe<object>): Ways => (way ? wayFields(kind, way) : {});

export const addressOf = (shipTo: ShipToAddress): Address => ({
  iReceiveId: shipTo.id,
  cReceiver: shipTo.cReceiver,
  cReceiveMobile: shipTo.cMobile,
  cReceiveAddress: [shipTo.cDistrct, shipTo.cAddress].join(""),
  cReceiveZipCode: shipTo.cReceiveZipCode,
});

export const sectionsOf = (order: NewOrder): Sections => ({
  address: fieldsOf(order, FIELDS.address),
  baseInfo: {
    ...fieldsOf(order, FIELDS.baseInfo),
    agentName: order.oAgent?.cName,
    dSendDate: standdatefmt(order.dSendDate),
    dConfirmDate: standdatefmt(order.dConfirmDate),
    isHideSendData: shop.FunctionOptions.SHOWHOPERERECEIVEDATE,
  },
  invoice: {
    ...fieldsOf(order, FIELDS.invoice),
    // An order that was saved earlier names its own kind.
    cInvoiceName: order.cInvoiceName ?? order.oDefaultInvoiceType?.cName ?? "",
  },
  paywayandshipping: {
    isShowPayway: Boolean(order.oPayWayCode),
    ...fieldsOfWay("payway", order.oPayWayCode),
    isShowShipping: Boolean(order.oShippingChoice),
    ...fieldsOfWay("shipping", order.oShippingChoice),
    isShowSettlement: Boolean(order.oSettlementWay),
    ...fieldsOfWay("settlement", order.oSettlementWay),
  },
});

/** The order with the sections as they are shown: a field that was cleared there is cleared here. */
export function withSections(order: NewOrder, sections: Sections): NewOrder {
  const merged: Fields = { ...order };
  for (const key of ["address", "baseInfo", "invoice"] as const) {
    const section: Fields = sections[key];
    for (const name of new Set([...FIELDS[key], ...Object.keys(section)])) {
      if (section[name]) merged[name] = section[name];
      else if (merged[name]) merged[name] = section[name] ?? null;
    }
  }
  const { settlementuid, shippingCode, paywayCode } = sections.paywayandshipping;
  const ways = { iSettlementId: settlementuid, cShippingChoiceCode: shippingCode, cOrderPayType: paywayCode };
  return { ...merged, ...Object.fromEntries(Object.entries(ways).filter(([, value]) => value)) };
}
