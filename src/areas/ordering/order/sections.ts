/** The parts of an order that other pages may change. The order page holds them until the order is sent. */
import type { Fields, NewOrder } from "#areas/ordering/order/order";
import type { Maybe } from "#core/nullable";
import { shop } from "#core/shop";
import { fieldsOf } from "#core/utils";

export type SectionKey = "address" | "baseInfo" | "invoice" | "paywayandshipping";

export type Sections = Record<SectionKey, Fields>;

/** The order's own fields that a section shows. */
const FIELDS = {
  address: ["iReceiveId", "cReceiver", "cReceiveMobile", "cReceiveAddress"],
  baseInfo: ["cReceiveContacter", "cReceiveContacterPhone", "dSendDate"],
  invoice:
    "cInvoiceType cBankAccount cBankCode cBankName cInvoiceContent cInvoiceTitle cSubBankName cTaxNum".split(
      " ",
    ),
};

/** A payment, shipping or settlement way: whether there is one, and its fields under the section's names. */
const way = (shown: string, record: Maybe<object>, names: Record<string, string>): Fields => ({
  [shown]: Boolean(record),
  ...(record &&
    Object.fromEntries(Object.entries(names).map(([name, field]) => [name, (record as Fields)[field]]))),
});

export const sectionsOf = (order: NewOrder): Sections => ({
  address: fieldsOf(order, FIELDS.address),
  baseInfo: {
    ...fieldsOf(order, FIELDS.baseInfo),
    agentName: order.oAgent?.cName,
    dConfirmDate: order.dConfirmDate?.replace(/^(.+?) .*/, "$1") ?? "",
    isHideSendData: shop.FunctionOptions.SHOWHOPERERECEIVEDATE,
  },
  invoice: {
    ...fieldsOf(order, FIELDS.invoice),
    cInvoiceName: order.oDefaultInvoiceType?.cName ?? "",
  },
  paywayandshipping: {
    ...way("isShowPayway", order.oPayWayCode, { paywayCode: "cCode", paywayName: "cName" }),
    ...way("isShowShipping", order.oShippingChoice, {
      shippingCode: "cCode",
      shippingErpCode: "cErpCode",
      shippingName: "cName",
      shippingCorpId: "iCorpId",
      shippingid: "id",
    }),
    ...way("isShowSettlement", order.oSettlementWay, {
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
    }),
  },
});

/** The order with the sections as they are shown: a field that was cleared there is cleared here. */
export function withSections(order: NewOrder, sections: Sections): NewOrder {
  const merged: Fields = { ...order };
  for (const key of ["address", "baseInfo", "invoice"] as const) {
    const section = sections[key];
    for (const name of new Set([...FIELDS[key], ...Object.keys(section)])) {
      if (section[name]) merged[name] = section[name];
      else if (merged[name]) merged[name] = section[name] ?? null;
    }
  }
  const { settlementuid, shippingCode, paywayCode } = sections.paywayandshipping;
  const ways = { iSettlementId: settlementuid, cShippingChoiceCode: shippingCode, cOrderPayType: paywayCode };
  return { ...merged, ...Object.fromEntries(Object.entries(ways).filter(([, value]) => value)) };
}
