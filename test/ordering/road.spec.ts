/** A dealer's way from the catalogue to a submitted order. */
import { expect, test } from "../support/app";
import { card, inSheet, outside, sheet, tab } from "./steps";

test("a dealer finds a product, fills the cart and submits an order", async ({ app, server }) => {
  const { page, shown } = app;
  await app.login("dealer");
  await expect(page.locator(".tab-link > span")).toHaveText([
    "首页",
    "日程",
    "分类",
    "购物车",
    "信息",
    "我的",
  ]);
  await expect(shown.getByText("商品订货")).toBeVisible();
  await tab(app, "分类").tap();
  await app.button("白酒").tap();
  await app.picture("shop-1-classes");
  await app.button("老窖系列").tap();
  await expect(app.rows).toHaveCount(2);
  await app.rows.getByText("泉城老窖").tap();
  await expect(shown.getByText("满12瓶送(品鉴杯六只装1套或陶瓷分酒器1套）;上不封顶")).toBeVisible();

  await app.button("加入购物车").tap();
  await inSheet(app, "42度").tap();
  await expect(inSheet(app, "1000ml")).toBeDisabled();
  await inSheet(app, "500ml").tap();
  await sheet(app).getByRole("textbox", { name: "辅计量" }).fill("5");
  await expect(sheet(app).locator(".sku-total")).toHaveText("共 30瓶 13,338.00元");
  await app.picture("shop-2-popup");
  await inSheet(app, "加入购物车").tap();
  await expect(app.toast).toHaveText("加入购物车成功！");
  await inSheet(app, "关闭").tap();
  await expect(shown.locator(".zkShoppingCount")).toHaveText("5");

  await app.button("首页").tap();
  await tab(app, "购物车").tap();
  await card(app, "趵突清香").getByRole("checkbox").first().tap();
  await card(app, "泉城特曲").getByRole("textbox").tap();
  await card(app, "泉城特曲").getByRole("button", { name: "增加数量" }).tap();
  await expect(shown.locator(".shop-total")).toHaveText(/￥15,522.00\s*2种43件\(辅计量:7.17\)/);
  await app.picture("shop-3-cart");
  await app.button("去下单").tap();

  await expect(shown.getByText("商品清单（3）")).toBeVisible();
  await expect(shown.getByText("最多可使用返利金额1500元,其中最多可折扣300元")).toBeVisible();
  await shown.getByRole("textbox").fill("请周五前送到");
  await app.picture("shop-4-order");
  await app.button("提交订单").tap();
  await expect(page.getByRole("alertdialog", { name: "提交成功！" })).toContainText("￥15,322.00元");
  await app.picture("shop-5-placed");
  expect(server.db.shopOrders.at(-1)).toMatchObject({
    cRemark: "请周五前送到",
    cOrderPayType: "FIRSTPAY",
    oOrderDetails: [{ iQuantity: 30 }, { iQuantity: 13 }, { cOrderProductType: "GIFT" }],
  });

  await outside(app, "关闭").tap();
  await app.expectPage("pages/ordersList");
  await expect(app.rows.first()).toContainText("待付款");
  await app.button("返回").tap();
  await app.expectPage("pages/cart");
  await expect(shown.locator(".cart-card h3")).toHaveText([/趵突清香/]);
  await expect(tab(app, "购物车").locator(".badge")).toHaveText("3");
});

test("with prices hidden none shows, and the order and its credit check use the real ones", async ({
  app,
  server,
}) => {
  const hidePrice = ["fSalePrice", "fPayMoney"].map((cFieldsCode) => ({
    cSettingCode: "HIDPRICE",
    cFieldsCode,
    cReplaceValue: "***",
  }));
  server.db.shopSettings[0]!["hidePrice"] = hidePrice;
  const expectNoPrice = async () => {
    await app.idle();
    await expect(app.page.locator("body")).toContainText("￥***");
    await expect(app.page.locator("body")).not.toContainText(/￥\d|\.\d\d元/);
  };
  await app.login("dealer");
  await tab(app, "购物车").tap();
  await card(app, "泉城特曲").getByRole("textbox").fill("60");
  await app.button("确定数量").tap();
  await expectNoPrice();
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("增加数量").tap();
  await app.button("加入购物车").tap();
  await sheet(app).getByRole("textbox", { name: "数量" }).fill("60");
  await expectNoPrice();
  await inSheet(app, "立即购买").tap();
  await app.button("提交订单").tap();
  await expect(app.page.getByText(/该订单提交会超出信用余额/)).toBeVisible();
  await outside(app, "确定").tap();
  await expect(outside(app, "继续订货")).toBeVisible();
  await expectNoPrice();
  expect(server.db.shopOrders.at(-1)).toMatchObject({
    fPayMoney: 69352,
    oOrderDetails: [{ fSalePrice: 1159.2 }],
  });
  await outside(app, "查看订单").tap();
  await expect(app.shown.getByText("待付款")).toBeVisible();
  await expectNoPrice();
  await expect(app.button("去付款")).toHaveCount(0);
  await app.openPage("pages/newpaybill", { orderNo: server.db.shopOrders.at(-1)!["cOrderNo"] });
  await expect(app.shown.getByText("您没有该权限!")).toBeVisible();
  await app.button("返回").tap();
  await app.openPage("pages/ordersList");
  await expectNoPrice();
});
