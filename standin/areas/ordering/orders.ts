/** Orders: generated from the cart or a direct purchase, recomputed, checked, and stored once for each number. */
import { DAY, format } from "#core/dates";
import { priced, refusalOfUnknown, removeLines, skuIdsOf } from "#standin/areas/ordering/cart";
import { findSku, GIFT_RULE, REDUCTION } from "#standin/areas/ordering/products";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, refuseWithCode } from "#standin/reply";
import { totalOf } from "#standin/totals";

declare module "#standin/engine" {
  interface Tables {
    /** Generated orders, the newest last. */
    newOrders: Row[];
    shopOrders: Row[];
    shipToAddresses: Row[];
  }
}

const { code } = envelopes;
const REBATE_FROM = 1000;
const cents = (amount: number): number => Math.round(amount * 100) / 100;
const total = (rows: Row[], field: string): number => cents(totalOf(rows, field));

const ADDRESS = {
  id: 31,
  cReceiver: "李明霞",
  cMobile: "13905310000",
  cDistrct: "山东省济南市历城区",
  cAddress: "工业北路88号3号库",
  cReceiveZipCode: "250100",
};

function orderLine(item: Row, tables: Tables): Row {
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

function gifts(lines: Row[], tables: Tables): Row[] {
  const promoted = lines.filter((line) => line["iProductId"] === GIFT_RULE.productId);
  const iQuantity = Math.floor(total(promoted, "iQuantity") / GIFT_RULE.per);
  const gift = orderLine({ iSKUId: GIFT_RULE.giftSkuId, iQuantity }, tables);
  return iQuantity
    ? [{ ...gift, cOrderProductType: "GIFT", fPromotionMoney: gift["fSalePayMoney"], fSalePayMoney: 0 }]
    : [];
}

function computed(order: Row): Row {
  const fTotalMoney = total(order["oOrderDetails"], "fSalePayMoney");
  const fPromotionMoney = fTotalMoney >= REDUCTION.from ? REDUCTION.by : 0;
  const deducted = (order["oRebates"] ?? []).filter((use: Row) => use["cUseWayCode"] !== "TOCASH");
  return {
    ...order,
    fTotalMoney,
    fPromotionMoney,
    fPayMoney: cents(fTotalMoney - fPromotionMoney - total(deducted, "fOrderRebateMoney")),
    isCanUsedRebate: fTotalMoney >= REBATE_FROM,
    fMiniRebateRuleMoney: REBATE_FROM,
    fMaxRebateMoney: cents(fTotalMoney / 10),
    fMaxRebateRuleMoney: cents(fTotalMoney / 10),
  };
}

function generate({ body, tables, user }: Call) {
  const refusal = refusalOfUnknown(tables, skuIdsOf(body["items"]));
  if (refusal) return refusal;
  const lines: Row[] = body["items"].map((item: Row) => orderLine(item, tables));
  const packaged = lines.find((line) => line["iGroupIndex"]);
  const cName = user["person"].ownerCustomerName;
  const order = computed({
    cOrderNo: `DH${format(Date.now(), "yyyy-MM-dd").replaceAll("-", "")}${1001 + tables.newOrders.length}`,
    iAgentId: 1,
    oAgent: { id: 1, cName, iCusCreLine: 100000, iCreditValue: 60000 },
    iReceiveId: ADDRESS.id,
    cReceiver: ADDRESS.cReceiver,
    cReceiveMobile: ADDRESS.cMobile,
    cReceiveAddress: ADDRESS.cDistrct + ADDRESS.cAddress,
    cReceiveContacter: "王伟",
    cReceiveContacterPhone: "13905310001",
    dConfirmDate: format(Date.now(), "yyyy-MM-dd HH:mm:ss"),
    dSendDate: format(Date.now() + 3 * DAY, "yyyy-MM-dd"),
    cInvoiceType: "VAT",
    oDefaultInvoiceType: { cName: "增值税专用发票" },
    cInvoiceTitle: cName,
    cInvoiceContent: "商品明细",
    cTaxNum: "91370102MA3C8K2X7L",
    isEditInvoice: false,
    oPayWayCode: { cCode: "FIRSTPAY", cName: "先款后货" },
    oShippingChoice: { id: 1, cCode: "DELIVERY", cName: "厂家配送" },
    oSettlementWay: { id: 2, cCode: "TRANSFER", cName: "银行转账" },
    oOrderDetails: [...lines, ...gifts(lines, tables)],
    oOrderDetailGroups: packaged
      ? [{ index: 1, iComPromotionGroupId: packaged["iComPreGroupId"], iPreType: 4 }]
      : [],
  });
  tables.newOrders.push(order);
  return code(order["cOrderNo"]);
}

function stock({ body, tables }: Call) {
  const data = JSON.parse(body["productJson"])
    .filter(
      (item: Row) => item["iQuantity"] > findSku(tables.shopProducts, item["iSKUId"])?.["lInventoryCount"],
    )
    .map((item: Row) => orderLine(item, tables))
    .map(({ cProductCode, cProductName, cSpecDescription }: Row) => ({
      productCode: cProductCode,
      productName: cProductName,
      cSpecDescription,
    }));
  return code({ isControl: "false", isExceed: data.length > 0, data });
}

const store =
  (cStatus: string) =>
  ({ body: { neworder }, tables }: Call) => {
    const lines: Row[] = neworder.oOrderDetails;
    if (
      lines.some(
        (line) =>
          line["cOrderProductType"] !== "GIFT" && line["iQuantity"] < (line["iMinOrderQuantity"] || 1),
      )
    )
      return refuseWithCode("订购数量不能小于起订量");
    if (!tables.shopOrders.some(({ cOrderNo }) => cOrderNo === neworder.cOrderNo)) {
      tables.shopOrders.push({ ...neworder, cStatus });
      removeLines(
        tables,
        lines.map((line) => line["iShoppingCartId"]),
      );
      for (const product of tables.shopProducts)
        product["isBought"] ||= lines.some((line) => line["iProductId"] === product["id"]);
    }
    return code({ cOrderNo: neworder.cOrderNo, fPayMoney: neworder.fPayMoney });
  };

provide({
  tables: { newOrders: [], shopOrders: [], shipToAddresses: [ADDRESS] },
  services: [
    service("POST HTTP_ORDER_GENERATEORDER", generate),
    service("POST HTTP_ORDER_GENERATEORDERBYSHOPPINGCART", generate),
    service("HTTP_ORDER_GETNEWORDER", ({ tables }) =>
      tables.newOrders.length ? code(tables.newOrders.at(-1)) : refuseWithCode("没有待确认的订单"),
    ),
    service("POST HTTP_ORDER_COMPUTEPROMOTION", ({ body }) => code(computed(JSON.parse(body["order"])))),
    service("POST HTTP_ORDER_GETEXCEEDINVENTORYORDER", stock),
    service("POST HTTP_ORDER_SAVE", store("SAVED")),
    service("POST HTTP_ORDER_SUBMIT", store("SUBMITTED")),
    service("HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST", ({ tables }) => code(tables.shipToAddresses)),
    service("HTTP_AGENT_CREDITCTRLUSE", () => code({ creditCtrl: true })),
    service("HTTP_AGENT_GETUSABLEPRICE", () => code({ orderUsableMoney: 1500, cashMaxRebateMoney: 300 })),
  ],
});
