/** The two carts. */
import { expect, test } from "../support/app";
import { type } from "../support/steps";
import { card, inSheet, openCart, outside, sheet, tab } from "./steps";

const UPDATE = "HTTP_SHOPPINGCART_UPDATE";
const GENERATE = "HTTP_ORDER_GENERATEORDERBYSHOPPINGCART";

test("a line is committed once when it has changed, and a failed commit stops the order", async ({
  app,
  server,
}) => {
  await openCart(app);
  const line = card(app, "泉城特曲");
  const field = line.getByRole("textbox");
  await field.tap();
  await line.getByRole("heading").tap();
  await field.fill("30");
  await field.press("x");
  await expect(app.toast).toHaveText("商品数量输入有误,请重新输入.");
  await app.button("确定数量").tap();
  await expect(field).toHaveValue("30");
  await line.getByRole("heading").tap();
  await expect(line).toContainText("￥159.60/瓶");
  expect(app.sent(UPDATE)).toEqual([{ items: [{ iSKUId: 202, iQuantity: "30", iAuxUnitQuantity: "5" }] }]);

  await field.fill("60");
  const price = server.hold("HTTP_PRODUCT_GETDISCOUNTPRICE");
  server.answer(UPDATE, { reply: { code: 409, message: "库存不足" } });
  await app.button("去下单").tap();
  await price.release();
  await expect(app.toast).toHaveText("库存不足");
  await expect(field).toHaveValue("60");
  await expect(line).toContainText("￥159.60/瓶");
  expect(app.sent(GENERATE)).toEqual([]);

  await card(app, "趵突清香").getByRole("checkbox").last().tap();
  await expect(app.shown.getByRole("checkbox", { name: "全选" })).not.toBeChecked();
  await app.button("去下单").tap();
  await app.expectPage("pages/confirmOrder");
  await app.button("返回").tap();
  await app.idle();
  await expect(app.shown.locator(".cart-group")).toHaveCount(1);
  await expect(app.shown.locator(".cart-card")).toHaveCount(2);
  await expect(app.shown.locator(".shop-total")).toContainText("1种60件");

  await field.fill("66");
  const late = server.hold("HTTP_PRODUCT_GETDISCOUNTPRICE");
  await tab(app, "分类").tap();
  await app.expectPage("pages/category");
  await late.release();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(66);
});

test("a quantity typed key by key is ordered as it is shown", async ({ app }) => {
  await openCart(app);
  const field = card(app, "泉城特曲").getByRole("textbox");
  const keys = [
    ["ControlOrMeta+a 1 0 8", "108"],
    ["Home Delete 2", "208"],
    ["ControlOrMeta+a 1 2 . 5", "12"],
  ] as const;
  for (const [typed, quantity] of keys) {
    await type(field, typed);
    await card(app, "泉城特曲").getByRole("heading").tap();
    await expect(field).toHaveValue(quantity);
    await expect.poll(() => app.sent(UPDATE).at(-1)).toMatchObject({ items: [{ iQuantity: quantity }] });
  }
});

test("a refused number of sets is neither ordered nor joined to the next key", async ({ app }) => {
  await app.login("dealer");
  await app.openPage("pages/scart");
  const sets = app.shown.getByRole("textbox", { name: "套数" });
  await type(sets, "ControlOrMeta+a 1 . 5");
  await app.button("结算").tap();
  await expect(app.toast).toHaveText("数量错误");
  await expect(sets).toHaveValue("1");
  await app.idle();
  expect(app.sent(GENERATE)).toEqual([]);
  await type(sets, "0");
  await app.shown.getByRole("heading").first().tap();
  await app.idle();
  await type(sets, "Home Delete 2");
  await app.button("结算").tap();
  await app.expectPage("pages/confirmOrder");
  expect(app.sent(GENERATE)[0]!["items"]).toMatchObject([
    { iGroupQuantity: 20 },
    { iGroupQuantity: 20 },
    {},
    {},
  ]);
});

test("edit mode changes a line's SKU, removes lines and moves them to the favourites", async ({
  app,
  server,
}) => {
  server.db.cartLines.splice(2);
  await openCart(app);
  await app.button("编辑").tap();
  await app.picture("shop-10-editing");
  await app.button("删除").tap();
  await expect(app.toast).toHaveText("请先选择商品.");
  await app.button("度数:42度 容量:500ml").tap();
  await expect(sheet(app).getByRole("textbox", { name: "数量" })).toHaveValue("12");
  await inSheet(app, "52度").tap();
  await expect(sheet(app).getByText("库存：充足")).toBeVisible();
  await inSheet(app, "增加数量").tap();
  await inSheet(app, "确认修改").tap();
  await expect(card(app, "泉城特曲")).toContainText("度数:52度");
  expect(app.sent("HTTP_SHOPPINGCART_UPDATESKU")).toMatchObject([
    { cart: { id: 1 }, newcart: { iSKUId: 203 } },
  ]);

  await card(app, "泉城特曲").getByRole("checkbox").first().tap();
  await app.button("移入收藏").tap();
  await expect(card(app, "泉城特曲")).toHaveCount(0);
  await app.shown.getByRole("checkbox", { name: "全选" }).tap();
  await app.button("删除").tap();
  await outside(app, "确定").tap();
  await expect(app.button("去订货")).toBeVisible();
  await app.picture("shop-11-empty-cart");
  await expect(app.page.locator(".tab-bar .zkShoppingCount")).toHaveCount(0);
});

test("the second cart scales packages, keeps typed values and orders what was selected at the tap", async ({
  app,
  server,
}) => {
  server.db.shopProducts[4]!["iStatus"] = 0;
  await app.login("dealer");
  await app.openPage("pages/productDetail", { pid: 7 });
  await expect(app.shown.getByText("组合优惠")).toBeVisible();
  await app.shown.getByRole("button", { name: /^购物车/ }).tap();
  await app.button("结算").tap();
  await expect(app.page.getByRole("alertdialog")).toContainText(/包含已下架商品\s*趵突清香/);
  await outside(app, "确认").tap();

  const update = server.hold("HTTP_SHOPPINGCART_UPDATECOMGROUPCARTS");
  await app.shown.getByRole("textbox", { name: "套数" }).fill("3");
  const field = card(app, "泉城特曲").getByRole("textbox");
  await field.fill("18");
  await update.release();
  await app.idle();
  await expect(field).toHaveValue("18");
  await expect(field).toBeFocused();
  await expect(app.shown.locator(".shop-total")).toContainText("4种63件");

  server.answer(UPDATE, { status: 500 });
  await card(app, "趵突清香").getByRole("checkbox").first().tap();
  await app.idle();
  await app.button("结算").tap();
  await app.expectPage("pages/confirmOrder");
  expect(app.sent(GENERATE)[0]!["items"]).toMatchObject([
    { id: 3, iQuantity: 18, iComPreGroupId: 71, iGroupQuantity: 3 },
    { id: 4, iQuantity: 3 },
    { id: 1, iQuantity: "18" },
  ]);
});
