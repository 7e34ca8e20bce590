/** Orders: generated from the cart or a direct purchase, recomputed, checked, stored, listed and paid. */
import { DAY, format } from "#core/dates";
import { sum } from "#core/numbers";
import { refusalOfUnknown, removeLines, skuIdsOf } from "#standin/areas/ordering/cart";
import { findSku } from "#standin/areas/ordering/products";
import {
  cents,
  computed,
  giftOffers,
  isGift,
  orderLine,
  refusalOfChoices,
} from "#standin/areas/ordering/recompute";
import { chosenWays, sectionsOfNewOrder } from "#standin/areas/ordering/sections";
import { hostile } from "#standin/demo";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, refuseWithCode } from "#standin/reply";
import { totalOf } from "#standin/totals";

declare module "#standin/engine" {
  interface Tables {
    /** Generated orders, the newest last. */
    newOrders: Row[];
    /** Saved and submitted orders, the newest last. */
    shopOrders: Row[];
    shopPayments: Row[];
  }
}

const { code } = envelopes;

const REBATES = [
  { id: 1, cRebateNo: "FL1001", cName: "年度销售返利", cUseWayCode: "DEDUCT", fUsableMoney: 899.9 },
  { id: 2, cRebateNo: "FL1002", cName: "陈列达标返利", cUseWayCode: "DEDUCT", fUsableMoney: 300.1 },
  { id: 3, cRebateNo: "FL1003", cName: "及时回款返利", cUseWayCode: "TOCASH", fUsableMoney: 300 },
].map((rebate) => ({ ...rebate, dEndDate: `${new Date().getFullYear()}-12-31` }));

/* ---------- A new order ---------- */

const numberOf = (time: number, place: number): string =>
  `DH${format(time, "yyyy-MM-dd").replaceAll("-", "")}${1001 + place}`;

export function newOrder(items: Row[], cName: string, time: number, tables: Tables): Row {
  const lines = items.map((item) => orderLine(item, tables));
  const packaged = lines.find((line) => line["iGroupIndex"]);
  const order = {
    cOrderNo: numberOf(time, tables.newOrders.length),
    iAgentId: 1,
    oAgent: { id: 1, cName, iCusCreLine: 100000, iCreditValue: 60000 },
    ...sectionsOfNewOrder(cName),
    dConfirmDate: format(time, "yyyy-MM-dd HH:mm:ss"),
    dSendDate: format(time + 3 * DAY, "yyyy-MM-dd"),
    oOrderDetails: lines,
    oOrderDetailGroups: packaged
      ? [{ index: 1, iComPromotionGroupId: packaged["iComPreGroupId"], iPreType: 4 }]
      : [],
  };
  return computed(order, tables);
}

function generate({ body, tables, user }: Call) {
  const refusal = refusalOfUnknown(tables, skuIdsOf(body["items"]));
  if (refusal) return refusal;
  const order = newOrder(body["items"], user["person"].ownerCustomerName, Date.now(), tables);
  tables.newOrders.push(order);
  return code(order["cOrderNo"]);
}

function recompute({ body, tables }: Call) {
  const order = JSON.parse(body["order"]);
  const refusal = refusalOfChoices(order, tables);
  return refusal ? refuseWithCode(refusal) : code(computed(order, tables));
}

const anyOrder = ({ tables, query }: Call): Row | undefined =>
  [...tables.newOrders, ...tables.shopOrders].findLast(({ cOrderNo }) => cOrderNo === query["cOrderNo"]);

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

/* ---------- Stored orders ---------- */

const isShort = (line: Row): boolean =>
  !isGift(line) && Number(line["iQuantity"]) < (Number(line["iMinOrderQuantity"]) || 1);

/** Lines are sent without their pictures, SKU records and promotions. */
export function stored(order: Row, tables: Tables): Row {
  const oOrderDetails = order["oOrderDetails"].map((line: Row) => {
    const { cProductImgUrl, oSKU, lsPromotionFlags, fSalePayMoney } = orderLine(line, tables);
    const fPromotionMoney = isGift(line) ? fSalePayMoney : undefined;
    return { ...line, cProductImgUrl, oSKU, lsPromotionFlags, fPromotionMoney };
  });
  return { ...order, ...chosenWays(order, tables), oOrderDetails, fPaidMoney: 0 };
}

const store =
  (isSubmitted: boolean) =>
  ({ body: { neworder }, tables }: Call) => {
    const { cOrderNo, fPayMoney } = neworder;
    const lines: Row[] = neworder.oOrderDetails;
    if (lines.some((line) => !findSku(tables.shopProducts, line["iSKUId"])))
      return refuseWithCode("订单中有已下架的商品");
    if (lines.some(isShort)) return refuseWithCode("订购数量不能小于起订量");
    const place = tables.shopOrders.findIndex((order) => order["cOrderNo"] === cOrderNo);
    const earlier = tables.shopOrders[place];
    if (earlier && earlier["cStatus"] !== "saved") return refuseWithCode("订单已提交，不能再修改");
    const refusal = refusalOfChoices(neworder, tables);
    if (refusal) return refuseWithCode(refusal);

    const submitted = neworder.cOrderPayType === "FIRSTPAY" && fPayMoney > 0 ? "toPay" : "toDeliver";
    const order = { ...stored(neworder, tables), cStatus: isSubmitted ? submitted : "saved" };
    if (earlier) tables.shopOrders[place] = order;
    else tables.shopOrders.push(order);
    if (isSubmitted) useRebates(neworder.oRebates, tables);
    removeLines(
      tables,
      lines.map((line) => line["iShoppingCartId"]),
    );
    return code({ cOrderNo, fPayMoney });
  };

function useRebates(uses: Row[] = [], tables: Tables): void {
  for (const use of uses) {
    const rebate = tables.shopRebates.find(({ id }) => id === use["id"])!;
    rebate["fUsableMoney"] = cents(rebate["fUsableMoney"] - Number(use["fOrderRebateMoney"]));
  }
}

function orders({ query, tables }: Call) {
  const found = tables.shopOrders.filter(({ cStatus }) => !query["cStatus"] || cStatus === query["cStatus"]);
  const size = Number(query["pageSize"]);
  const start = (Number(query["currentPage"]) - 1) * size;
  return code({ totalCount: found.length, data: found.reverse().slice(start, start + size) });
}

function storedOrder({ query, tables }: Call) {
  const order = tables.shopOrders.find(({ cOrderNo }) => cOrderNo === query["cOrderNo"]);
  return order ? code(order) : refuseWithCode("订单不存在或已被删除");
}

/* ---------- Paying ---------- */

const FROM_BALANCE = 3;

const balance = (tables: Tables): number => {
  const paid = tables.shopPayments.filter(({ iPayType }) => Number(iPayType) === FROM_BALANCE);
  return sum([hostile(10.005, 12_600), -totalOf(paid, "fPayAmount")]);
};

function reportPayment({ body, tables }: Call) {
  const order = tables.shopOrders.find(({ cOrderNo }) => cOrderNo === body["cOrderNo"]);
  if (!order || order["cStatus"] === "saved") return refuseWithCode("订单不存在或尚未提交");
  const fPaidMoney = sum([order["fPaidMoney"], body["fPayAmount"]]);
  if (fPaidMoney > order["fPayMoney"]) return refuseWithCode("付款金额大于待付金额");
  if (Number(body["iPayType"]) === FROM_BALANCE && body["fPayAmount"] > balance(tables))
    return refuseWithCode("账户余额不足");
  tables.shopPayments.push({ ...body, id: tables.shopPayments.length + 1 });
  order["fPaidMoney"] = fPaidMoney;
  if (fPaidMoney === order["fPayMoney"] && order["cStatus"] === "toPay") order["cStatus"] = "toDeliver";
  return code(true);
}

const usableRebate = ({ tables }: Call) =>
  code({
    orderUsableMoney: totalOf(tables.shopRebates, "fUsableMoney"),
    cashMaxRebateMoney: totalOf(
      tables.shopRebates.filter(({ cUseWayCode }) => cUseWayCode === "TOCASH"),
      "fUsableMoney",
    ),
  });

provide({
  tables: { newOrders: [], shopOrders: [], shopPayments: [], shopRebates: REBATES },
  tiles: [
    {
      id: "321",
      name: "订货订单",
      icon: "icon-workbench_w_report",
      url: "pages/ordersList",
      sections: { dealer: "订货" },
    },
    {
      id: "322",
      name: "订货账户",
      icon: "icon-workbench_customer1",
      url: "pages/user",
      sections: { dealer: "订货" },
    },
  ],
  services: [
    service("POST HTTP_ORDER_GENERATEORDER", generate),
    service("POST HTTP_ORDER_GENERATEORDERBYSHOPPINGCART", generate),
    service("HTTP_ORDER_GETNEWORDER", ({ tables }) =>
      tables.newOrders.length ? code(tables.newOrders.at(-1)) : refuseWithCode("没有待确认的订单"),
    ),
    service("POST HTTP_ORDER_COMPUTEPROMOTION", recompute),
    service("HTTP_ORDER_GETGIVEAWAYS", (call) => {
      const order = anyOrder(call);
      return code(order ? giftOffers(order, call.tables) : []);
    }),
    service("POST HTTP_ORDER_GETEXCEEDINVENTORYORDER", stock),
    service("POST HTTP_ORDER_SAVE", store(false)),
    service("POST HTTP_ORDER_SUBMIT", store(true)),
    service("HTTP_ORDER_GETORDERS", orders),
    service("HTTP_ORDER_GETORDER", storedOrder),
    service("POST HTTP_PAYMENT_REPORT", reportPayment),
    service("HTTP_PAYMENT_GETBALANCE", ({ tables }) =>
      code({ iPayNotUsedAmount: balance(tables), iRebateNotUsedAmount: 0 }),
    ),
    service("HTTP_AGENT_CREDITCTRLUSE", () => code({ creditCtrl: true })),
    service("HTTP_AGENT_GETUSABLEPRICE", usableRebate),
    service("HTTP_AGENT_GETREBATES", ({ tables }) =>
      code(tables.shopRebates.filter(({ fUsableMoney }) => fUsableMoney > 0)),
    ),
  ],
});
