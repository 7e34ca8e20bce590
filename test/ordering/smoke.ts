import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";
import { openOrder } from "./steps";

const account = "dealer";
const unpaid = (db: Tables) => db.shopOrders.find(({ cStatus }) => cStatus === "toPay")!;

function orderWithGifts(db: Tables) {
  const orderInfo = db.shopOrders.findLast(({ oOrderDetailGroups }) => oOrderDetailGroups.length)!;
  return { cOrderNo: orderInfo["cOrderNo"], orderInfo };
}

export default {
  "pages/category": { account, shows: "热门分类" },
  "pages/products": { account, shows: "泉城老窖" },
  "pages/productDetail": { account, query: { pid: 1 }, shows: "上不封顶" },
  "pages/cart": { account, shows: "宴席用酒组合" },
  "pages/scart": { account, shows: "宴席用酒组合" },
  "pages/listProduct": { account, query: { cartId: ["1", 2, 99] }, shows: "共 2 种商品" },
  "pages/rebate": {
    account,
    query: { orderUsableMoney: 500, cashMaxRebateMoney: 100 },
    shows: "年度销售返利",
  },
  "pages/fareGift": { account, query: orderWithGifts, shows: "陶瓷分酒器" },
  "pages/ordersList": { account, shows: "待收货" },
  "pages/orderInfo": { account, query: (db) => ({ oid: unpaid(db)["cOrderNo"] }), shows: "商品清单" },
  "pages/newpaybill": { account, query: (db) => ({ orderNo: unpaid(db)["cOrderNo"] }), shows: "线下汇款" },
  "pages/confirmOrder": { account, before: openOrder, shows: "商品清单" },
  "pages/addrList": { account, query: { iReceiveId: 31 }, shows: "工业北路" },
  "pages/addr-new": { account, shows: "收货人" },
  "pages/orderBaseInfo": { account, query: { cReceiveContacterPhone: 13905310002 }, shows: "联系人" },
  "pages/orderInvoice": { account, query: { cInvoiceType: "VAT" }, shows: "开户银行" },
  "pages/orderPayment": { account, query: { isShowPayway: true }, shows: "支付方式" },
  "pages/enclosureListModify": { account, shows: "暂无附件" },
  "pages/viewRemarks": {
    account,
    query: { lines: [{ iSKUId: 1, cProductName: "泉城特曲" }], remarkList: [] },
    shows: "泉城特曲",
  },
} satisfies SmokeEntries;
