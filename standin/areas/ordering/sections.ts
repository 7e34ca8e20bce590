/** What an order is completed with: the dealer's ship-to addresses and his invoice, and the ways to choose from. */
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, refuseWithCode } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    shipToAddresses: Row[];
    invoiceKinds: Row[];
    /** One row: the lists of payment, shipping and settlement ways. */
    orderWays: Row[];
  }
}

const { code } = envelopes;

const ADDRESSES = [
  {
    id: 31,
    cReceiver: "李明霞",
    cMobile: "13905310000",
    cDistrct: "山东省济南市历城区",
    cAddress: "工业北路88号3号库",
    cReceiveZipCode: "250100",
  },
  {
    id: 32,
    cReceiver: "王伟",
    cMobile: "13905310001",
    cDistrct: "山东省济南市章丘区",
    cAddress: "双山大街16号门店",
  },
];

const INVOICE_KINDS = [
  { cCode: "VAT", cName: "增值税专用发票", bSpecial: true },
  { cCode: "PLAIN", cName: "增值税普通发票", bSpecial: false },
];

const PAY_WAYS = [
  { cCode: "FIRSTPAY", cName: "先款后货" },
  { cCode: "LATERPAY", cName: "先货后款" },
];

const SHIPPING = [
  { id: 1, cCode: "DELIVERY", cName: "厂家配送" },
  { id: 2, cCode: "PICKUP", cName: "上门自提" },
];

const SETTLEMENT = [
  { id: 1, cCode: "BANK", cName: "银行", iDepth: 1, iOrder: 1, bFinalLevel: false },
  { id: 2, cCode: "TRANSFER", cName: "银行转账", iDepth: 2, iOrder: 1, iParentId: 1, bFinalLevel: true },
  { id: 3, cCode: "ACCEPTANCE", cName: "承兑汇票", iDepth: 2, iOrder: 2, iParentId: 1, bFinalLevel: true },
  { id: 4, cCode: "MONTHLY", cName: "月结", iDepth: 1, iOrder: 2, bFinalLevel: true },
];

/** The sections of a newly generated order. */
export function sectionsOfNewOrder(dealer: string): Row {
  const [address] = ADDRESSES;
  return {
    iReceiveId: address!.id,
    cReceiver: address!.cReceiver,
    cReceiveMobile: address!.cMobile,
    cReceiveAddress: address!.cDistrct + address!.cAddress,
    cReceiveZipCode: address!.cReceiveZipCode,
    cReceiveContacter: "孙先生",
    cReceiveContacterPhone: "13905310009",
    cInvoiceType: "VAT",
    oDefaultInvoiceType: { cCode: "VAT", cName: "增值税专用发票" },
    cInvoiceTitle: dealer,
    cInvoiceContent: "商品明细",
    cTaxNum: "91370102MA3C8K2X7L",
    cBankName: "中国银行",
    cSubBankName: "济南历城支行",
    cBankCode: "104451010035",
    cBankAccount: "244200186655",
    isEditInvoice: true,
    oPayWayCode: PAY_WAYS[0],
    oShippingChoice: SHIPPING[0],
    oSettlementWay: SETTLEMENT[1],
  };
}

/** An order is sent with the codes of its ways; it is stored with their records. */
export function chosenWays(order: Row, { orderWays }: Tables): Row {
  const { payway, shipping, settlement } = orderWays[0]!;
  const find = (ways: Row[], field: string, code: unknown) => ways.find((way) => way[field] === code);
  return {
    oPayWayCode: find(payway, "cCode", order["cOrderPayType"]) ?? order["oPayWayCode"],
    oShippingChoice: find(shipping, "cCode", order["cShippingChoiceCode"]) ?? order["oShippingChoice"],
    oSettlementWay: find(settlement, "id", order["iSettlementId"]) ?? order["oSettlementWay"],
  };
}

function addAddress({ body, tables }: Call) {
  const missing = ["cReceiver", "cMobile", "cDistrct", "cAddress"].find((field) => !body[field]);
  if (missing) return refuseWithCode("收货地址不完整");
  const id = Math.max(0, ...tables.shipToAddresses.map((one) => Number(one["id"]))) + 1;
  tables.shipToAddresses.push({ ...body, id });
  return code({ id });
}

provide({
  tables: {
    shipToAddresses: ADDRESSES,
    invoiceKinds: INVOICE_KINDS,
    orderWays: [{ payway: PAY_WAYS, shipping: SHIPPING, settlement: SETTLEMENT }],
  },
  services: [
    service("HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST", ({ tables }) => code(tables.shipToAddresses)),
    service("POST HTTP_AGENT_ADDSHIPTOADDRESS", addAddress),
    service("HTTP_ORDER_GETINVOICEKINDS", ({ tables }) => code(tables.invoiceKinds)),
    service("HTTP_ORDER_GETWAYS", ({ tables }) => code(tables.orderWays[0])),
  ],
});
