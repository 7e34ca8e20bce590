/** Rebates and gifts of a new order, the list of orders, and their payment. */
import { FloatCalc } from "#core/numbers";
import { yuan } from "#screen/helpers/amounts";
import { giftOffers } from "#standin/areas/ordering/recompute";
import { type App, expect, test } from "../support/app";
import { showTab, tap, type } from "../support/steps";
import { openOrder, outside } from "./steps";

const RECOMPUTE = "HTTP_ORDER_COMPUTEPROMOTION";
const rebate = (app: App, name: string) => app.shown.getByRole("textbox", { name });
const toPay = (app: App) => app.shown.locator(".shop-total");

/** Opens the page behind a row of the order confirmation. */
async function open(app: App, row: string): Promise<void> {
  await app.shown.locator(".row-title", { hasText: row }).tap();
  await expect(app.button("确定")).toBeVisible();
}

async function confirmChoice(app: App): Promise<void> {
  await app.button("确定").tap();
  await app.expectPage("pages/confirmOrder");
  await app.idle();
}

test("an order uses the rebates and gifts that the dealer chooses, within their limits", async ({
  app,
  server,
}) => {
  test.slow();
  Object.assign(server.db.cartLines[0]!, { iSKUId: 100, iQuantity: 24 });
  server.db.cartLines.push({ id: 9, iSKUId: 202, iQuantity: 6 });
  server.answer("HTTP_AGENT_GETUSABLEPRICE", {
    reply: { code: 200, data: { orderUsableMoney: 1500, cashMaxRebateMoney: 250 } },
  });
  await openOrder(app);
  await expect(toPay(app)).toContainText("￥12,904.00");
  expect(app.lastRequest("HTTP_AGENT_GETUSABLEPRICE").query).toMatchObject({ fPayMoney: "12904" });

  await open(app, "使用返利");
  expect(app.lastRequest("HTTP_AGENT_GETREBATES").query).toMatchObject({
    productids: expect.stringMatching(/^1,2,/),
  });
  for (const [name, amount, reason] of [
    ["陈列达标返利", "300.2", "陈列达标返利的使用金额不能大于余额"],
    ["及时回款返利", "300.01", "及时回款返利的使用金额不能大于余额"],
    ["及时回款返利", "250.01", "本单最多可转现金250元"],
  ] as const) {
    await rebate(app, name).fill(amount);
    await app.button("确定").tap();
    await expect(app.toast).toHaveText(reason);
    await rebate(app, name).fill("");
  }
  await rebate(app, "年度销售返利").pressSequentially("899.9");
  await rebate(app, "陈列达标返利").fill("300.1");
  await rebate(app, "及时回款返利").fill("110.41");
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("本单最多可使用返利1310.4元");
  await rebate(app, "及时回款返利").fill("110.4");
  await app.picture("shop-20-rebate");

  server.answer(RECOMPUTE, { reply: { code: 200, data: { fPayMoney: 1, oOrderDetails: null } } });
  await confirmChoice(app);
  await expect(toPay(app)).toContainText("￥12,904.00");
  await open(app, "使用返利");
  await expect(rebate(app, "年度销售返利")).toHaveValue("899.9");
  await rebate(app, "年度销售返利").fill("0.1");
  await confirmChoice(app);
  await expect(toPay(app)).toContainText("￥12,603.80");

  await open(app, "选择赠品");
  await app.button("增加陶瓷分酒器数量").tap();
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("泉城老窖满12瓶送1套：最多可选2件赠品");
  for (let count = 2; count > 0; count--) await app.button("减少品鉴杯六只装数量").tap();
  await app.button("确定").tap();
  await expect(app.page.getByText("还可选1件赠品，确定不要了吗？")).toBeVisible();
  await outside(app, "取消").tap();
  await app.button("增加品鉴杯六只装数量").tap();
  await app.picture("shop-21-gifts");
  await confirmChoice(app);
  await expect(app.shown.getByText("商品清单（5）")).toBeVisible();
  await expect(toPay(app)).toContainText("￥12,603.80");

  await open(app, "使用返利");
  await expect(rebate(app, "及时回款返利")).toHaveValue("110.4");
  await rebate(app, "陈列达标返利").fill("");
  await confirmChoice(app);
  await expect(toPay(app)).toContainText("￥12,903.90");
  await open(app, "选择赠品");
  await expect(app.shown.getByText("已选 2/2")).toBeVisible();
  await expect(app.shown.getByRole("textbox", { name: "陶瓷分酒器数量" })).toHaveValue("1");
  await app.button("返回").tap();

  await app.button("提交订单").tap();
  await expect(app.page.getByText("提交成功！")).toBeVisible();
  expect(server.db.shopOrders.at(-1)).toMatchObject({
    fPayMoney: 12903.9,
    oRebates: [
      { id: 1, fOrderRebateMoney: 0.1 },
      { id: 3, fOrderRebateMoney: 110.4, cUseWayCode: "TOCASH" },
    ],
    oOrderDetails: [
      {},
      {},
      {},
      { iSKUId: 1100, iQuantity: 1, cOrderProductType: "GIFT", bSelectedGiveaway: true, fPromotionMoney: 45 },
      { iSKUId: 1200, iQuantity: 1, cOrderProductType: "GIFT", bSelectedGiveaway: true },
    ],
  });
});

test("a gift or rebate choice that the service hasn't taken is marked, and no order goes out without it", async ({
  app,
  server,
}) => {
  const skus = server.db.shopProducts.flatMap((product) => product["lsProductSkus"]);
  const skuOf = (id: number) => skus.find((sku) => sku.id === id);
  skuOf(1200).oProductAuxUnit = skuOf(100).oProductAuxUnit;
  server.db.cartLines.push({ id: 9, iSKUId: 100, iQuantity: 24 });
  await openOrder(app);
  await open(app, "选择赠品");
  for (let count = 2; count > 0; count--) {
    await app.button("减少品鉴杯六只装数量").tap();
    await app.button("增加陶瓷分酒器数量").tap();
  }
  server.answer(RECOMPUTE, { status: 500 });
  await confirmChoice(app);
  // The offer's auxiliary quantity is that of one piece.
  expect(JSON.parse(app.lastRequest(RECOMPUTE).body["order"]).oOrderDetails.at(-1)).toMatchObject({
    iQuantity: 2,
    iAuxUnitQuantity: null,
  });
  await expect(app.shown.getByText("未生效")).toBeVisible();
  await open(app, "选择赠品");
  await confirmChoice(app);
  await expect(app.shown.getByText("未生效")).toHaveCount(0);
  await expect(app.shown.getByText("陶瓷分酒器")).toBeVisible();

  await open(app, "使用返利");
  await rebate(app, "年度销售返利").fill("200.5");
  server.answer(RECOMPUTE, "lost", 2);
  await confirmChoice(app);
  await expect(app.shown.getByText("未生效")).toBeVisible();
  await app.picture("shop-25-untaken");
  await app.button("提交订单").tap();
  await expect.poll(() => app.sent(RECOMPUTE)).toHaveLength(4);
  await app.idle();
  expect(app.sent("HTTP_ORDER_SUBMIT")).toEqual([]);
  await app.button("提交订单").tap();
  await expect(app.dialog).toContainText("￥13,711.50");
  expect(server.db.shopOrders.at(-1)).toMatchObject({ oRebates: [{ id: 1, fOrderRebateMoney: 200.5 }] });
});

test("in an order without groups, too, newly chosen gifts replace the earlier ones, and fixed ones stay", async ({
  app,
  server,
}) => {
  server.db.cartLines.push({ id: 9, iSKUId: 100, iQuantity: 24 });
  await openOrder(app);
  const order = structuredClone(server.db.newOrders[0]!);
  order["oOrderDetailGroups"] = [];
  for (const line of order["oOrderDetails"]) delete line.iGroupIndex;
  order["oOrderDetails"].push({ ...order["oOrderDetails"].at(-1), iSKUId: 600 });
  const [offer] = giftOffers(server.db.newOrders[0]!, server.db);
  server.answer("HTTP_ORDER_GETNEWORDER", { reply: { code: 200, data: order } });
  server.answer("HTTP_ORDER_GETGIVEAWAYS", { reply: { code: 200, data: [{ ...offer, index: 0 }] } });
  await app.button("返回").tap();
  await app.button("去下单").tap();
  await open(app, "选择赠品");
  await expect(app.shown.getByText("已选 2/2")).toBeVisible();
  await app.button("减少品鉴杯六只装数量").tap();
  await app.button("增加陶瓷分酒器数量").tap();
  await confirmChoice(app);
  const gifts = JSON.parse(app.lastRequest(RECOMPUTE).body["order"]).oOrderDetails.slice(-3);
  expect(gifts).toMatchObject([
    { iSKUId: 600, iQuantity: 2 },
    { iSKUId: 1100, iQuantity: 1 },
    { iSKUId: 1200, iQuantity: 1 },
  ]);
});

test("a rebate can be removed from an order that may not use one any more", async ({ app, server }) => {
  await openOrder(app);
  await open(app, "使用返利");
  await rebate(app, "年度销售返利").fill("100");
  const order = { ...server.db.newOrders[0], isCanUsedRebate: false };
  server.answer(RECOMPUTE, { reply: { code: 200, data: order } });
  await confirmChoice(app);
  await expect(toPay(app)).toContainText("￥2,780.00");
  await open(app, "使用返利");
  await rebate(app, "年度销售返利").fill("");
  await confirmChoice(app);
  await expect(toPay(app)).toContainText("￥2,880.00");
});

test("a saved order is found in the list, submitted through the checks, and paid in two parts", async ({
  app,
  server,
}) => {
  test.slow();
  const stored = () => server.db.shopOrders.at(-1)!;
  await app.login("dealer");
  await app.shown.getByText("订货订单").tap();
  await expect(app.rows).toHaveCount(10);
  await app.picture("shop-22-orders");
  await showTab(app, "待提交");
  await expect(app.rows).toHaveCount(1);
  await app.rows.tap();

  server.answer("HTTP_ORDER_GETEXCEEDINVENTORYORDER", {
    reply: { code: 200, data: { isControl: "true", isExceed: true, message: "库存不足" } },
  });
  await app.button("提交订单").tap();
  await expect(app.toast).toHaveText("库存不足");
  await expect(app.button("去付款")).toHaveCount(0);
  await app.button("提交订单").tap();
  await expect(app.page.getByText("提交成功！")).toBeVisible();
  expect(stored()).toMatchObject({ cStatus: "toPay", cReceiver: "李明霞" });
  await outside(app, "查看订单").tap();
  await expect(app.shown.getByText("待付款")).toBeVisible();
  await expect(app.button("提交订单")).toHaveCount(0);
  await app.picture("shop-23-order");
  await app.button("去付款").tap();
  const amount = app.shown.getByRole("textbox", { name: "付款金额" });
  await expect(amount).toHaveValue(String(stored()["fPayMoney"]));
  const report = () => app.button("提交").tap();
  await report();
  await expect(app.toast).toHaveText("付款方式不能为空!");
  await app.shown.getByRole("radio", { name: "线下汇款" }).check();
  for (const [typed, reason] of [
    ["0", "付款金额必须大于0"],
    ["999999", "付款金额不能大于待付金额"],
  ] as const) {
    await amount.fill(typed);
    await report();
    await expect(app.toast).toHaveText(reason);
  }
  await app.picture("shop-24-payment");
  await amount.fill("100");
  await tap(app, /^付款日期/);
  await outside(app, "下个月").tap();
  await app.page.locator(".modal-in").getByText("15", { exact: true }).tap();
  await report();
  await expect(app.toast).toHaveText("付款日期不能晚于今天");
  await tap(app, /^付款日期/);
  await outside(app, "今日").tap();

  await type(amount, "ControlOrMeta+a 1 0 0 . 1 0 9");
  await report();
  await app.expectPage("pages/orderInfo");
  await expect(app.shown.getByText("￥100.10")).toBeVisible();
  expect(server.db.shopPayments).toMatchObject([{ fPayAmount: 100.1, iPayType: 2 }]);

  await app.button("去付款").tap();
  await expect(amount).toHaveValue(FloatCalc.sub(stored()["fPayMoney"], 100.1));
  await app.shown.getByRole("radio", { name: "线下汇款" }).check();
  await report();
  await app.expectPage("pages/orderInfo");
  await expect(app.shown.getByText("待发货")).toBeVisible();
  await expect(app.button("去付款")).toHaveCount(0);
  await app.button("返回").tap();
  await app.expectPage("pages/ordersList");
  await expect(app.shown.getByText("暂无订单")).toBeVisible();
});

test("an order is submitted later as it was saved, with its real prices", async ({ app, server }) => {
  const hide = (cFieldsCode: string) => ({ cSettingCode: "HIDPRICE", cFieldsCode, cReplaceValue: "***" });
  server.db.shopSettings[0]!["hidePrice"] = ["fSalePrice", "fSalePayMoney", "fPayMoney"].map(hide);
  Object.assign(server.db.cartLines[0]!, { iSKUId: 100, iQuantity: 24 });
  server.db.cartLines.push({ id: 9, iSKUId: 202, iQuantity: 6 });
  await openOrder(app);
  await open(app, "选择赠品");
  await app.button("减少品鉴杯六只装数量").tap();
  await app.button("确定").tap();
  await outside(app, "确定").tap();
  await app.expectPage("pages/confirmOrder");
  await app.idle();
  expect(app.lastRequest(RECOMPUTE).body["order"]).not.toContain("***");
  await app.shown.getByRole("textbox").fill("周五送");
  await app.button("保存").tap();
  await expect(outside(app, "去付款")).toHaveCount(0);
  await outside(app, "查看订单").tap();
  const saved = app.lastRequest("HTTP_ORDER_SAVE").body["neworder"];
  expect(saved).toMatchObject({
    fPayMoney: 12904,
    cRemark: "周五送",
    oOrderDetails: [{ fSalePrice: 468 }, {}, {}, {}],
  });

  // A shortage, which the dealer accepts.
  for (const { lsProductSkus } of server.db.shopProducts) lsProductSkus[0].lInventoryCount = 1;
  await app.button("提交订单").tap();
  await outside(app, "确定").tap();
  await expect(app.page.getByText("提交成功！")).toBeVisible();
  expect(app.lastRequest("HTTP_ORDER_SUBMIT").body["neworder"]).toMatchObject(saved);
  const checks = app.sent("HTTP_ORDER_GETEXCEEDINVENTORYORDER");
  expect(checks.map(({ cAction }) => cAction)).toEqual(["SAVE", "SUBMIT"]);
});

test("after a lost answer the pages show whether the order is submitted and the payment reported", async ({
  app,
  server,
}) => {
  await app.login("dealer");
  const order = server.db.shopOrders.find(({ cStatus }) => cStatus === "saved")!;
  await app.openPage("pages/orderInfo", { oid: order["cOrderNo"] });
  server.answer("HTTP_ORDER_SUBMIT", "lost");
  await app.button("提交订单").tap();
  await expect(app.shown.getByText("待付款")).toBeVisible();
  await expect(app.button("提交订单")).toHaveCount(0);

  await app.button("去付款").tap();
  const amount = app.shown.getByRole("textbox", { name: "付款金额" });
  await amount.fill("100.1");
  await app.shown.getByRole("radio", { name: "线下汇款" }).check();
  server.answer("HTTP_PAYMENT_REPORT", "lost");
  await app.button("提交").tap();
  const { fPayMoney } = server.db.shopOrders.find(({ cOrderNo }) => cOrderNo === order["cOrderNo"])!;
  await expect(app.shown.getByText(yuan(FloatCalc.sub(fPayMoney, 100.1)))).toBeVisible();
  await expect(amount).toHaveValue("100.1");
  await app.button("提交").tap();
  await expect(app.dialog).toContainText("可能已经保存成功");
  await outside(app, "取消").tap();
  expect(server.db.shopPayments).toHaveLength(1);
});

test("a saved order goes out with its ways' codes and minimum quantities however it is stored", async ({
  app,
  server,
}) => {
  server.db.shopSettings[0]!["FunctionOptions"].ORDERPAYFORCONFIRM = true;
  await app.login("dealer");
  const order = server.db.shopOrders.find(({ cStatus }) => cStatus === "saved")!;
  Object.assign(order, { cOrderPayType: undefined, iSettlementId: 3 });
  const [line] = order["oOrderDetails"];
  Object.assign(line, { oSKU: undefined, iMinOrderQuantity: 6 });
  await app.openPage("pages/orderInfo", { oid: order["cOrderNo"] });
  await expect(app.shown.getByText("结算方式：承兑汇票")).toBeVisible();
  await app.button("提交订单").tap();
  await expect(app.page.getByText("提交成功！")).toBeVisible();
  expect(app.lastRequest("HTTP_ORDER_SUBMIT").body["neworder"]).toMatchObject({
    cOrderPayType: "FIRSTPAY",
    cShippingChoiceCode: "DELIVERY",
    iSettlementId: 3,
    oOrderDetails: [{ iMinOrderQuantity: 6 }, { iMinOrderQuantity: 6 }],
  });
  await expect(outside(app, "去付款")).toHaveCount(0);
});

test("where orders are paid after their confirmation, a confirmed one leads to its payment", async ({
  app,
  server,
}) => {
  server.db.shopSettings[0]!["FunctionOptions"].ORDERPAYFORCONFIRM = true;
  await app.login("dealer");
  const order = server.db.shopOrders.find(({ cStatus }) => cStatus === "toPay")!;
  await app.openPage("pages/orderInfo", { oid: order["cOrderNo"] });
  await app.button("去付款").tap();
  await expect(app.shown.getByRole("textbox", { name: "付款金额" })).toBeVisible();
});

test("a pay-first order goes straight to its payment where the company wants that", async ({
  app,
  server,
}) => {
  server.db.shopSettings[0]!["FunctionOptions"].ENTERPAYMENT = true;
  await openOrder(app);
  await app.button("提交订单").tap();
  await app.expectPage("pages/newpaybill");
  await expect(app.shown.getByRole("textbox", { name: "付款金额" })).toHaveValue("2880");
  await expect(app.page.getByText("提交成功！")).toHaveCount(0);
  await app.button("返回").tap();
  await outside(app, "确定").tap();
  await app.expectPage("pages/cart");
});

test("a pay-first order is told as placed even if its payment page can't be opened", async ({
  app,
  server,
}) => {
  app.allow(/page not loaded/);
  server.db.shopSettings[0]!["FunctionOptions"].ENTERPAYMENT = true;
  await openOrder(app);
  await app.page.route("**/pages/newpaybill.js", (route) => route.abort());
  await app.button("提交订单").tap();
  await expect(app.page.getByText("提交成功！")).toBeVisible();
  await app.page.unroute("**/pages/newpaybill.js");
  await outside(app, "去付款").tap();
  await app.expectPage("pages/newpaybill");
});

test("each page refuses a dealer without its permission", async ({ app, server }) => {
  server.answer("HTTP_COMMON_QUERYAUTHS", { reply: { code: 200, data: { agentProductMenu: true } } });
  await app.login("dealer");
  const { cOrderNo } = server.db.shopOrders.at(-2)!;
  for (const [page, query] of [
    ["pages/ordersList", {}],
    ["pages/orderInfo", { oid: cOrderNo }],
    ["pages/newpaybill", { orderNo: cOrderNo }],
    ["pages/rebate", { orderUsableMoney: 500 }],
  ] as const) {
    await app.openPage(page, query);
    await expect(app.shown.getByText("您没有该权限!")).toBeVisible();
  }
  expect(app.sent("HTTP_ORDER_GETORDER")).toEqual([]);

  const some = { agentProductMenu: true, agentOrderShow: true, agentBuyProduct: true };
  server.answer("HTTP_COMMON_QUERYAUTHS", { reply: { code: 200, data: some } });
  await app.login("dealer");
  const saved = server.db.shopOrders.find(({ cStatus }) => cStatus === "saved")!;
  await app.openPage("pages/orderInfo", { oid: saved["cOrderNo"] });
  await expect(app.shown.getByText("待提交")).toBeVisible();
  await expect(app.button("提交订单")).toHaveCount(0);
  await app.openPage("pages/newpaybill", { orderNo: saved["cOrderNo"] });
  await expect(app.shown.getByText("您没有该权限!")).toBeVisible();
});
