/** The parts of an order that other pages may change. They wait in the cache until the order is sent. */
import { type Fields, fieldsOf, type NewOrder, type RebateUse } from "#areas/ordering/order/order";
import { cache } from "#core/cache";
import type { Maybe } from "#core/nullable";
import { shop } from "#core/shop";

export type SectionKey = "address" | "baseInfo" | "invoice" | "paywayandshipping";

export const forgetSections = (): void =>
  cache.del("address,baseInfo,invoice,paywayandshipping,rebateAmount");

export const chosenRebates = (): Maybe<RebateUse[]> =>
  cache.get<{ resultArray?: RebateUse[] }>("rebateAmount")?.resultArray;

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

const FORMATS: Record<SectionKey, (order: NewOrder) => Fields> = {
  address: (order) => fieldsOf(order, FIELDS.address),
  baseInfo: (order) => ({
    ...fieldsOf(order, FIELDS.baseInfo),
    agentName: order.oAgent?.cName,
    dConfirmDate: order.dConfirmDate?.replace(/^(.+?) .*/, "$1") ?? "",
    isHideSendData: shop.FunctionOptions.SHOWHOPERERECEIVEDATE,
  }),
  invoice: (order) => ({
    ...fieldsOf(order, FIELDS.invoice),
    cInvoiceName: order.oDefaultInvoiceType?.cName ?? "",
  }),
  paywayandshipping: (order) => ({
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
  }),
};

export const sectionOf = (order: NewOrder, key: SectionKey): Fields =>
  cache.get<Fields>(key) ?? FORMATS[key](order);

/** Starts from a newly loaded order: nothing of an earlier one may stay. */
export function startSections(order: NewOrder): void {
  forgetSections();
  for (const [key, format] of Object.entries(FORMATS))
    if (key !== "address" || order.cReceiver) cache.set(key, format(order));
}

/** The order with the sections as they are shown: a field that was cleared there is cleared here. */
export function withSections(order: NewOrder): NewOrder {
  const merged: Fields = { ...order };
  for (const key of ["address", "baseInfo", "invoice"] as const) {
    const section = sectionOf(order, key);
    for (const name of new Set([...FIELDS[key], ...Object.keys(section)])) {
      if (section[name]) merged[name] = section[name];
      else if (merged[name]) merged[name] = section[name] ?? null;
    }
  }
  const { settlementuid, shippingCode, paywayCode } = sectionOf(order, "paywayandshipping");
  const ways = { iSettlementId: settlementuid, cShippingChoiceCode: shippingCode, cOrderPayType: paywayCode };
  return { ...merged, ...Object.fromEntries(Object.entries(ways).filter(([, value]) => value)) };
}
