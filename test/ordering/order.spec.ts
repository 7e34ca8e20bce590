/** The order confirmation: the checks, and refusals. */
import { expect, test } from "../support/app";
import { inSheet, openOrder, outside, sheet } from "./steps";

const STOCK = "HTTP_ORDER_GETEXCEEDINVENTORYORDER";

test("every way a submit can stop says why and lets the dealer try again", async ({ app, server }) => {
  const before = server.db.shopOrders.length;
  server.db.shopSettings[0]!["userType"] = "2";
  await openOrder(app);
  await expect(app.button("保存")).toHaveCount(0);
  const submit = () => app.button("提交订单").tap();
  const stock = (data: object) => server.answer(STOCK, { reply: { code: 200, data } });

  stock({ isControl: "true", isExceed: true, message: "缺".repeat(81) });
  await submit();
  await expect(app.toast).toHaveText(`${"缺".repeat(80)}...`);
  stock({ isControl: "maybe" });
  await submit();
  await expect(app.toast).toHaveText("发现服务器接口异常了～");
  stock({
    isControl: "false",
    isExceed: true,
    data: [{ productCode: "SP1", productName: "特曲", cSpecDescription: "42度" }],
  });
  await submit();
  await expect(app.page.getByText("【SP1】特曲（42度）")).toBeVisible();
  await outside(app, "取消").tap();
  expect(app.sent("HTTP_ORDER_SUBMIT")).toEqual([]);

  server.answer("HTTP_ORDER_SUBMIT", { reply: { code: 400, message: "账期已过" } });
  await submit();
  await expect(app.page.getByRole("alertdialog", { name: "提交失败～" })).toContainText("账期已过");
  await app.picture("shop-12-refused");
  await outside(app, "我再改改").tap();
  expect(server.db.shopOrders).toHaveLength(before);
});

test("an order beyond the dealer's credit isn't sent where the company forbids it", async ({
  app,
  server,
}) => {
  server.db.shopSettings[0]!["FunctionOptions"].CREDITWORTHREMIND = "ORDERCONTROL";
  await app.login("dealer");
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("加入购物车").tap();
  await sheet(app).getByRole("textbox", { name: "数量" }).fill("60");
  await inSheet(app, "立即购买").tap();
  await app.button("提交订单").tap();
  await expect(app.page.getByText(/信用额度是:100000,当前余额是:60000.*不能提交该订单/)).toBeVisible();
  await outside(app, "确定").tap();
  await app.idle();
  expect(app.sent("HTTP_ORDER_SUBMIT")).toEqual([]);
});

test("an order whose submission got no answer is sent again only if the dealer wants it", async ({
  app,
  server,
}) => {
  await openOrder(app);
  server.answer("HTTP_ORDER_SUBMIT", { status: 502 });
  await app.button("提交订单").tap();
  await expect(app.toast).toBeVisible();
  for (const again of ["提交订单", "保存"]) {
    await app.button(again).tap();
    await expect(app.dialog).toContainText("可能已经保存成功");
    await outside(app, "取消").tap();
  }
  expect([...app.sent("HTTP_ORDER_SUBMIT"), ...app.sent("HTTP_ORDER_SAVE")]).toHaveLength(1);
  await app.shown.getByRole("textbox").fill("周五送");
  await app.button("提交订单").tap();
  await outside(app, "仍要保存").tap();
  await expect(app.page.getByRole("alertdialog", { name: "提交成功！" })).toContainText("￥2,880.00");
  expect(server.db.shopOrders.at(-1)).toMatchObject({ cRemark: "周五送", cReceiveContacter: "孙先生" });
  expect(app.sent("HTTP_ORDER_GETORDER")).toEqual([]);
  expect(server.requestsTo("HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST"), "the order has its receiver").toEqual([]);
});

test("the success of a covered order page shows once when the user returns", async ({ app, server }) => {
  await openOrder(app);
  const held = server.hold("HTTP_ORDER_SUBMIT");
  await app.button("提交订单").tap();
  await held.arrived;
  await app.openPage("pages/productDetail", { pid: 1 });
  await held.release();
  await app.idle();
  await app.button("返回").tap();
  await expect(app.dialog).toBeVisible();
  await expect(app.dialog).toHaveCount(1);
});

test("an order without a receiver keeps the dealer's first address and only contact while another is opened", async ({
  app,
  server,
}) => {
  server.answer("HTTP_ORDER_GETNEWORDER", {
    reply: { code: 200, data: { cOrderNo: "1", oOrderDetails: [] } },
  });
  server.answer("HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST", { status: 500 });
  const contact = { cFullName: "欧阳文博", cMobile: "13905310002" };
  server.answer("HTTP_AGENT_GETAGENTCONTACTLIST", { reply: { code: 200, data: [contact] } });
  await openOrder(app);
  await app.button("重新加载").tap();
  await expect(app.shown.getByText("工业北路")).toBeVisible();
  await app.shown.getByText("发票信息").tap();
  await expect(app.toast).toHaveText("企业端禁止修改发票");
  // The order doesn't say whether it may use a rebate.
  await expect(app.shown.getByText("不可使用返利")).toHaveCount(0);

  // As by the link to a gift.
  await app.openPage("pages/productDetail", { pid: 11 });
  await app.button("加入购物车").tap();
  await inSheet(app, "增加数量").tap();
  await inSheet(app, "立即购买").tap();
  await expect(app.shown.getByText("商品清单（1）")).toBeVisible();
  const bought = { iSKUId: 1100, iQuantity: "1", iAuxUnitQuantity: "1" };
  expect(app.sent("HTTP_ORDER_GENERATEORDER")).toEqual([{ items: [bought] }]);
  await app.button("返回").tap();
  await app.expectPage("pages/productDetail");
  await app.button("返回").tap();
  await expect(app.shown.getByText("商品清单（0）")).toBeVisible();
  await app.button("提交订单").tap();
  // This reply has no amount.
  await expect(app.page.getByRole("alertdialog", { name: "提交成功！" })).toContainText("金额：—");
  expect(server.db.shopOrders.at(-1)).toMatchObject({
    iReceiveId: 31,
    cReceiveAddress: "山东省济南市历城区工业北路88号3号库",
    cReceiveContacter: "欧阳文博",
    cReceiveContacterPhone: "13905310002",
  });
});
