/** The two carts. */
import type { Route } from "@playwright/test";
import type { StandIn } from "#standin/server";
import { logIn } from "../session/byHand";
import { type App, expect, test } from "../support/app";
import { type } from "../support/steps";
import { card, inSheet, openCart, outside, sheet, tab } from "./steps";

const PRICE = "HTTP_PRODUCT_GETDISCOUNTPRICE";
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

test("a quantity typed key by key is stored as it is shown, and 0 isn't ordered", async ({ app }) => {
  await openCart(app);
  const field = card(app, "泉城特曲").getByRole("textbox");
  const keys = [
    ["ControlOrMeta+a 1 0 8", "108"],
    ["Home Delete 2", "208"],
    ["ControlOrMeta+a 1 2 . 5", "12"],
    ["Backspace Backspace 3 4", "34"],
  ] as const;
  for (const [typed, quantity] of keys) {
    await type(field, typed);
    await card(app, "泉城特曲").getByRole("heading").tap();
    await expect(field).toHaveValue(quantity);
    await expect.poll(() => app.sent(UPDATE).at(-1)).toMatchObject({ items: [{ iQuantity: quantity }] });
  }
  await type(field, "ControlOrMeta+a 0");
  await app.button("去下单").tap();
  await expect(app.toast).toHaveText("商品数量输入有误,请重新输入.");
  await app.idle();
  expect(app.sent(GENERATE)).toEqual([]);
});

test("a refused number of sets is neither ordered nor joined to the next key", async ({ app }) => {
  await openCart(app);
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
  await app.button("返回").tap();
  await app.expectPage("pages/scart");
  await app.idle();
  await app.button("编辑").tap();
  await app.shown.locator(".cart-group").getByRole("checkbox").first().tap();
  await app.button("删除").tap();
  await outside(app, "确定").tap();
  await expect(app.shown.locator(".cart-group")).toHaveCount(0);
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
  // The line is still selected for the order.
  await app.button("完成").tap();
  await expect(card(app, "泉城特曲").getByRole("checkbox")).toBeChecked();
  await app.button("编辑").tap();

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

test("in the second cart, a line unticked while a quantity is being stored stays unticked", async ({
  app,
  server,
}) => {
  const update = await typeInSecondCart(app, server);
  const other = card(app, "趵突清香").getByRole("checkbox").first();
  await other.tap();
  await update.release();
  await app.idle();
  await expect(other).not.toBeChecked();
  await app.button("结算").tap();
  await app.expectPage("pages/confirmOrder");
  expect(app.sent(GENERATE)[0]!["items"]).toMatchObject([{ id: 3 }, { id: 4 }, { id: 1, iQuantity: 30 }]);
});

test("no auxiliary quantity is ordered that the dealer doesn't see", async ({ app, server }) => {
  server.db.cartLines.splice(1, 3, { id: 2, iSKUId: 1100, iQuantity: 4, iAuxUnitQuantity: 4 });
  await openCart(app);
  await expect(app.shown.locator(".shop-total")).toContainText("2种16件(辅计量:2)");
  const order = async () => {
    await app.button("去下单").tap();
    await app.expectPage("pages/confirmOrder");
    return app.sent(GENERATE).at(-1)!["items"];
  };
  const lines = [
    { id: 1, iSKUId: 202, iQuantity: "12" },
    { id: 2, iSKUId: 1100, iQuantity: "4" },
  ];
  expect(await order()).toEqual([{ ...lines[0], iAuxUnitQuantity: "2" }, lines[1]]);

  Object.assign(server.db.shopSettings[0]!["FunctionOptions"], { OPENAUXUNIT: false });
  await openCart(app);
  expect(await order()).toEqual(lines);
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("加入购物车").tap();
  await inSheet(app, "增加数量").tap();
  await inSheet(app, "加入购物车").tap();
  await expect
    .poll(() => app.sent("HTTP_SHOPPINGCART_ADD"))
    .toEqual([{ items: [{ iSKUId: 300, iQuantity: "6" }], priceAount: expect.any(Number) }]);
});

test("what is typed in cases goes out in bottles too", async ({ app, server }) => {
  Object.assign(server.db.shopSettings[0]!, { auxOrder: true });
  await openCart(app);
  const line = card(app, "泉城特曲");
  await type(line.getByRole("textbox"), "ControlOrMeta+a 2 . 5");
  await line.getByRole("heading").tap();
  await expect(line).toContainText("箱(15瓶)");
  await app.idle();
  const typed = { iSKUId: 202, iQuantity: "15", iAuxUnitQuantity: "2.5" };
  expect(app.lastRequest(PRICE).query).toEqual({ skuId: "202", count: "15", aux: "2.5" });
  expect(app.sent(UPDATE)).toEqual([{ items: [typed] }]);

  await app.button("编辑").tap();
  await app.button("度数:42度 容量:500ml").tap();
  await inSheet(app, "增加辅计量").tap();
  await inSheet(app, "确认修改").tap();
  await expect(line.getByRole("textbox")).toHaveValue("3.5");
  const changed = { iSKUId: 202, iQuantity: "21", iAuxUnitQuantity: "3.5" };
  expect(app.sent("HTTP_SHOPPINGCART_UPDATESKU")).toEqual([{ cart: { id: 1 }, newcart: changed }]);
  await app.button("完成").tap();
  await app.button("去下单").tap();
  await app.expectPage("pages/confirmOrder");
  expect(app.sent(GENERATE)[0]!["items"]).toMatchObject([changed, { iSKUId: 500, iQuantity: "24" }]);
});

test("a changed SKU keeps its new quantity though an earlier one was still being stored", async ({
  app,
  server,
}) => {
  await openCart(app);
  await type(card(app, "泉城特曲").getByRole("textbox"), "ControlOrMeta+a 1 8");
  const price = server.hold(PRICE);
  await app.button("编辑").tap();
  await app.button("度数:42度 容量:500ml").tap();
  await expect(inSheet(app, "确认修改")).toBeVisible();
  await app.page.waitForTimeout(300);
  await type(sheet(app).getByRole("textbox", { name: "数量" }), "ControlOrMeta+a 4 8");
  await inSheet(app, "确认修改").tap();
  await app.page.waitForTimeout(300);
  await price.release();
  await app.idle();
  await expect(card(app, "泉城特曲").getByRole("textbox")).toHaveValue("48");
  expect(server.db.cartLines.find(({ iSKUId }) => iSKUId === 202)).toMatchObject({ iQuantity: 48 });
});

test("a quantity can be corrected as soon as it is stored", async ({ app, server }) => {
  await openCart(app);
  const line = card(app, "泉城特曲");
  const field = line.getByRole("textbox", { includeHidden: true });
  const price = server.hold(PRICE);
  await type(field, "ControlOrMeta+a 1 8");
  await line.getByRole("heading").tap();
  await price.arrived;
  await field.tap({ force: true });
  await expect(field).not.toBeFocused();
  await price.release();
  await type(field, "ControlOrMeta+a 4 8");
  await line.getByRole("heading").tap();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(48);
});

/** Goes to the order and back. The service then reads the cart at once; its reply arrives when the result is called. */
async function returnToSlowCart(app: App, meanwhile = (): unknown => undefined): Promise<() => void> {
  await app.button("去下单").tap();
  await app.expectPage("pages/confirmOrder");
  await app.idle();
  meanwhile();
  let deliver = () => {};
  const isDue = new Promise<void>((done) => {
    deliver = done;
  });
  const delay = async (route: Route) => {
    const response = await route.fetch();
    await isDue;
    await route.fulfill({ response });
  };
  await app.page.route(/\/get-with-groups$/, delay, { times: 1 });
  await app.button("返回").tap();
  await app.expectPage("pages/cart");
  await app.page.waitForTimeout(300);
  return deliver;
}

test("a reload that was read before a quantity was stored doesn't bring the old one back", async ({
  app,
  server,
}) => {
  await openCart(app);
  const deliver = await returnToSlowCart(app);
  const line = card(app, "泉城特曲");
  await type(line.getByRole("textbox"), "ControlOrMeta+a 1 8");
  await line.getByRole("heading").tap();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(18);
  await app.page.waitForTimeout(300);
  deliver();
  await app.idle();
  await expect(line.getByRole("textbox")).toHaveValue("18");
});

test("a reload during a commit keeps the quantity that is typed next", async ({ app, server }) => {
  await openCart(app);
  const deliver = await returnToSlowCart(app);
  const line = card(app, "泉城特曲");
  const price = server.hold(PRICE);
  await type(line.getByRole("textbox"), "ControlOrMeta+a 1 8");
  await line.getByRole("heading").tap();
  await price.arrived;
  deliver();
  await app.page.waitForTimeout(300);
  await type(line.getByRole("textbox"), "ControlOrMeta+a 4 8");
  await price.release();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(18);
  await app.idle();
  await line.getByRole("heading").tap();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(48);
  await expect(line.getByRole("textbox")).toHaveValue("48");
});

test("a package that has come into the cart meanwhile isn't offered as single products", async ({
  app,
  server,
}) => {
  const packaged = server.db.cartLines.splice(2);
  await openCart(app);
  const deliver = await returnToSlowCart(app, () =>
    server.db.cartLines.push(...packaged, { id: 9, iSKUId: 300, iQuantity: 1 }),
  );
  deliver();
  await expect(app.shown.locator(".cart-group")).toBeVisible();
  await expect(app.shown.locator(".cart-card")).toHaveCount(3);
  await expect(app.shown.getByRole("checkbox", { name: "全选" })).not.toBeChecked();
});

test("after a lost answer, going back to the earlier quantity stores it", async ({ app, server }) => {
  await openCart(app);
  const field = card(app, "泉城特曲").getByRole("textbox");
  const heading = card(app, "泉城特曲").getByRole("heading");
  server.answer(UPDATE, "lost");
  await type(field, "End 0");
  await heading.tap();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(120);
  await app.idle();
  await type(field, "End Backspace");
  await heading.tap();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(12);
});

test("a change of SKU whose answer got lost shows in the cart", async ({ app, server }) => {
  await openCart(app);
  await app.button("编辑").tap();
  await app.button("度数:42度 容量:500ml").tap();
  await inSheet(app, "52度").tap();
  await expect(sheet(app).getByText("库存：充足")).toBeVisible();
  await inSheet(app, "增加数量").tap();
  server.answer("HTTP_SHOPPINGCART_UPDATESKU", "lost");
  await inSheet(app, "确认修改").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await expect(sheet(app)).toHaveCount(0);
  await expect(card(app, "泉城特曲")).toContainText("度数:52度");
});

test("a product whose adding brought no answer isn't added again unasked from the next popup", async ({
  app,
  server,
}) => {
  await app.login("dealer");
  await app.openPage("pages/productDetail", { pid: 3 });
  const add = async () => {
    await app.button("加入购物车").tap();
    await type(sheet(app).getByRole("textbox", { name: "数量" }), "ControlOrMeta+a 6 0");
    await inSheet(app, "加入购物车").tap();
  };
  server.answer("HTTP_SHOPPINGCART_ADD", "lost");
  await add();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await inSheet(app, "关闭").tap();
  await expect(sheet(app)).toHaveCount(0);
  await add();
  await expect(app.page.getByText("购物车中已有该商品，数量60。仍要再次加入吗？")).toBeVisible();
  expect(app.sent("HTTP_SHOPPINGCART_ADD")).toHaveLength(1);
});

test("an order goes on without the price that couldn't be looked up", async ({ app, server }) => {
  await openCart(app);
  server.answer(PRICE, { status: 500 }, 2);
  await type(card(app, "泉城特曲").getByRole("textbox"), "ControlOrMeta+a 3 0");
  await card(app, "泉城特曲").getByRole("heading").tap();
  await app.idle();
  await app.button("去下单").tap();
  await app.expectPage("pages/confirmOrder");
  expect(app.sent(GENERATE)).toMatchObject([{ items: [{ iQuantity: "30" }, {}] }]);
  expect(server.db.cartLines[0]).toMatchObject({ iQuantity: 30 });
});

test("a refused quantity holds up only an order of its own line", async ({ app, server }) => {
  await openCart(app);
  const scarce = card(app, "趵突清香");
  server.answer(UPDATE, { reply: { code: 409, message: "库存不足" } }, 9);
  await type(scarce.getByRole("textbox"), "ControlOrMeta+a 9 9 9");
  await app.button("去下单").tap();
  await expect(app.toast).toHaveText("库存不足");
  await app.idle();
  await scarce.getByRole("checkbox").tap();
  await app.button("去下单").tap();
  await app.expectPage("pages/confirmOrder");
  expect(app.sent(GENERATE)).toMatchObject([{ items: [{ iSKUId: 202 }] }]);
});

test("a cart that is opened again shows the quantity that was still on its way", async ({ app, server }) => {
  await openCart(app);
  const price = server.hold(PRICE);
  await type(card(app, "泉城特曲").getByRole("textbox"), "ControlOrMeta+a 3 0");
  await tab(app, "分类").tap();
  await app.expectPage("pages/category");
  await price.arrived;
  await tab(app, "购物车").tap();
  await app.expectPage("pages/cart");
  await app.page.waitForTimeout(500);
  await price.release();
  await app.idle();
  await expect(card(app, "泉城特曲").getByRole("textbox")).toHaveValue("30");
});

test("a cart that was left while it stored a quantity doesn't hold up the next one", async ({
  app,
  server,
}) => {
  const update = await typeInSecondCart(app, server);
  await app.button("返回").tap();
  await app.expectPage("pages/cart");
  await app.page.waitForTimeout(300);
  await update.release();
  const field = card(app, "泉城特曲").getByRole("textbox");
  await expect(field).toHaveValue("30");
  await app.openPage("pages/scart");
  await expect(field).toHaveValue("30");
  await type(field, "ControlOrMeta+a 3 6");
  await app.shown.getByRole("heading").first().tap();
  await expect.poll(() => server.db.cartLines[0]!["iQuantity"]).toBe(36);
  // Without the quantity in the unit that the dealer doesn't order in.
  expect(app.sent(UPDATE)).toEqual(
    ["30", "36"].map((iQuantity) => ({ items: [{ iSKUId: 202, iQuantity }] })),
  );
});

test("the badge follows a removal though another tab is shown meanwhile", async ({ app, server }) => {
  await openCart(app);
  const badge = app.page.locator(".tab-bar .zkShoppingCount");
  await expect(badge).toHaveText("4");
  await app.button("编辑").tap();
  await app.shown.getByRole("checkbox", { name: "全选" }).tap();
  const removal = server.hold("HTTP_SHOPPINGCART_DEL");
  await app.button("删除").tap();
  await outside(app, "确定").tap();
  await removal.arrived;
  await tab(app, "分类").tap();
  await app.expectPage("pages/category");
  await removal.release();
  await expect(badge).toHaveText("2");
  await tab(app, "购物车").tap();
  await expect(app.shown.locator(".cart-group")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
});

test("a quantity that couldn't be stored because the session had expired is ordered after the login", async ({
  app,
  server,
}) => {
  await openCart(app);
  const field = card(app, "泉城特曲").getByRole("textbox");
  server.answer(UPDATE, "901");
  await field.fill("30");
  await field.blur();
  await logIn(app, "dealer");
  await expect(field).toHaveValue("30");
  await app.button("去下单").tap();
  await app.expectPage("pages/confirmOrder");
  expect(server.db.cartLines[0]).toMatchObject({ iQuantity: 30 });
});

/** The service holds back its answer to the typed quantity. */
async function typeInSecondCart(app: App, server: StandIn) {
  await openCart(app);
  await app.openPage("pages/scart");
  const update = server.hold(UPDATE);
  await type(card(app, "泉城特曲").getByRole("textbox"), "ControlOrMeta+a 3 0");
  return update;
}
