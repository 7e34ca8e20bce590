/** The way in, the product list, the SKU popup, the scanner and the commodity form. */

import { DAY, format } from "#core/dates";
import { onPhone } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { type } from "../support/steps";
import { inSheet, outside, sheet, tab } from "./steps";

const SETTINGS = "HTTP_AGENT_GETAGENTEVNINFO";
const PRICE = "HTTP_PRODUCT_GETDISCOUNTPRICE";
const LIST = "HTTP_PRODUCT_GETMUPPRODUCTS";

test("nothing is granted until the settings have come, and a failed query is repeated", async ({
  app,
  server,
}) => {
  server.answer(SETTINGS, { status: 500 });
  await app.login("dealer");
  await app.idle();
  await expect(tab(app, "购物车")).toHaveCount(0);
  server.answer(SETTINGS, { reply: { code: 403, message: "订货暂停" } });
  await app.openPage("pages/products");
  await expect(app.shown.getByText("订货暂停")).toBeVisible();
  await app.picture("shop-6-failed");
  expect(server.requestsTo(LIST)).toHaveLength(0);
  await app.button("返回").tap();
  await expect(tab(app, "购物车")).toBeVisible();

  await app.login("sales");
  await app.openPage("pages/products");
  await app.button("加入购物车").first().tap();
  await expect(app.toast).toHaveText("您没有权限!");
});

test("the list's conditions follow the screen", async ({ app, server }) => {
  const asked = async () => {
    await app.idle();
    return server.requestsTo(LIST).findLast(({ query }) => query["currentPage"] === "1")?.query;
  };
  const first = { currentPage: "1", pageSize: "10" };
  await app.login("dealer");
  await app.openPage("pages/products", { dataType: "recentBuyProduct" });
  await expect(app.rows.first()).toBeVisible();
  const today = Date.now();
  expect(app.lastRequest("HTTP_PRODUCT_GETRECENTBUYPRODUCT").query).toMatchObject({
    startDate: format(today - 30 * DAY, "yyyy-MM-dd"),
    endDate: format(today, "yyyy-MM-dd"),
  });
  await app.button("最近订购").tap();
  await app.page.locator(".modal-in").getByText("全部商品").tap();
  await expect(app.rows.nth(9)).toBeAttached();
  expect(await asked()).toEqual({ ...first, keyword: "", classid: "null" });
  await app.button("大图显示").tap();
  await app.picture("shop-7-cards");

  await app.button("筛选").tap();
  for (const name of ["38度", "42度", "250ml"]) await outside(app, name).tap();
  await app.picture("shop-8-filter");
  await outside(app, "完成").tap();
  await expect(app.rows).toHaveCount(2);
  expect(await asked()).toMatchObject({ specItemIds: "10,11|20" });
  await app.button("筛选").tap();
  await outside(app, "清空").tap();
  await outside(app, "完成").tap();
  await app.shown.getByRole("searchbox").fill(" 52%50 ");
  await app.page.keyboard.press("Enter");
  await expect(app.shown.getByText("没有查找到商品哦~")).toBeVisible();
  await app.picture("shop-9-empty");
  await app.button("价格").tap();
  expect(await asked()).toEqual({
    ...first,
    keyword: "52%50",
    classid: "null",
    order: "fSalePrice",
    orderDirection: "ASC",
  });
  await app.button("清除52%50").tap();
  await expect(app.rows.first()).toContainText("纯生啤酒");
});

test("the popup adds what its fields show, and never a SKU that is no longer chosen", async ({
  app,
  server,
}) => {
  await app.login("dealer");
  await app.openPage("pages/products");
  await app.button("加入购物车").first().tap();
  await inSheet(app, "52度").tap();
  await inSheet(app, "500ml").tap();
  for (const [typed, reason] of [
    ["0", "请输入订购数量"],
    ["5", "订购数量不能小于起订量"],
  ] as const) {
    await sheet(app).getByRole("textbox", { name: "数量" }).fill(typed);
    await inSheet(app, "加入购物车").tap();
    await expect(app.toast).toHaveText(reason);
  }
  await inSheet(app, "增加数量").tap();
  server.answer("HTTP_PRODUCT_GETSKUS", { status: 500 });
  await inSheet(app, "1000ml").tap();
  await expect(inSheet(app, "重试")).toBeVisible();
  await inSheet(app, "加入购物车").tap();
  await expect(app.toast).toHaveText("请选择正确的商品属性");

  await inSheet(app, "500ml").tap();
  await expect(sheet(app).getByRole("textbox", { name: "数量" })).toHaveValue("6");
  await app.idle();
  const price = server.hold("HTTP_PRODUCT_GETDISCOUNTPRICE");
  await inSheet(app, "增加数量").tap();
  server.answer("HTTP_SHOPPINGCART_ADD", { reply: { code: 400, message: "超出限购数量" } });
  await inSheet(app, "加入购物车").tap();
  await expect(app.toast).toHaveText("超出限购数量");
  await price.release();
  expect(app.sent("HTTP_SHOPPINGCART_ADD")).toEqual([
    { items: [{ iSKUId: 101, iQuantity: "7", iAuxUnitQuantity: "1.17" }], priceAount: 3276 },
  ]);
});

test("an add before the new SKU's price has come doesn't send the earlier SKU's", async ({ app, server }) => {
  const quantity = sheet(app).getByRole("textbox", { name: "数量" });
  await app.login("dealer");
  await app.openPage("pages/products");
  await app.button("加入购物车").first().tap();
  await inSheet(app, "52度").tap();
  await inSheet(app, "1000ml").tap();
  await inSheet(app, "增加数量").tap();
  await expect.poll(() => server.requestsTo(PRICE)).toHaveLength(1);
  await app.idle();

  await inSheet(app, "500ml").tap();
  await expect(quantity).toHaveValue("0");
  const price = server.hold(PRICE);
  await inSheet(app, "增加数量").tap();
  await expect(quantity).toHaveValue("6");
  await inSheet(app, "加入购物车").tap();
  await expect
    .poll(() => app.sent("HTTP_SHOPPINGCART_ADD"))
    .toMatchObject([{ items: [{ iSKUId: 101 }], priceAount: 6 * 468 }]);
  await price.release();
});

test("the filter's class replaces the one that the list was opened with", async ({ app }) => {
  await app.login("dealer");
  await app.openPage("pages/products", { cid: "010102", cName: "老窖系列" });
  await app.button("筛选").tap();
  await app.page.locator(".modal-in").getByText("商品分类").tap();
  await app.page.locator(".modal-in").getByText("礼盒").tap();
  await outside(app, "完成").tap();
  await expect(app.rows).toHaveText([/纪念双瓶礼盒/]);
  await expect(app.button("清除老窖系列")).toHaveCount(0);
});

test("the back key closes the popup's picture before the popup", async ({ app }) => {
  await app.login("dealer", "phone");
  await app.openPage("pages/productDetail", { pid: 1 });
  await app.button("加入购物车").tap();
  await inSheet(app, "查看大图").tap();
  await expect(app.page.locator(".pswp")).toBeVisible();
  await onPhone(app.page, "pressBack");
  await expect(app.page.locator(".pswp")).toHaveCount(0);
  await inSheet(app, "42度").tap();
});

test("a scanned code is searched for", async ({ app }) => {
  await app.login("dealer", "phone");
  await tab(app, "分类").tap();
  await app.button("扫码").tap();
  await app.button("（点击模拟扫码）").tap();
  await expect(app.shown.getByRole("heading", { name: "查找结果" })).toBeVisible();
  await expect(app.rows).toHaveText([/泉城老窖/]);
  await app.button("返回").tap();
  await app.expectPage("pages/category");
});

test("the commodity form starts from the product and takes a template only with its parameters", async ({
  app,
  server,
}) => {
  const choose = async (label: string, option: string) => {
    await app.shown.getByText(label).tap();
    await expect.poll(() => app.address()).not.toBe("corpPages/addCommodity");
    await app.shown.getByText(option).tap();
    await app.expectPage("corpPages/addCommodity");
  };
  await app.login("sales");
  const lsAlbums = Array.from({ length: 8 }, (_, index) => ({ imgUrl: `/standin/picture/${index}/商品` }));
  const commodity = { ...server.db.shopProducts[2], iPSPTemplateId: 1, oUnit: { cName: "瓶" }, lsAlbums };
  await app.openPage("corpPages/addCommodity", { commodity });
  await expect(app.shown.getByRole("button", { name: /^商品分类/ })).toContainText("已选择");
  await expect(app.shown.getByRole("button", { name: /^主计量单位/ })).toContainText("请选择");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("主计量单位不能为空");
  await choose("主计量单位", "箱");
  await choose("商品分类", "礼盒");
  await app.shown.getByLabel("起订量").fill("1.005");
  server.answer("HTTP_AGENT_GETTEMPLATE", { status: 500 });
  await choose("参数模板", "物料参数");
  await app.idle();
  await expect(app.shown.getByLabel("香型")).toHaveValue("酱香型");
  await choose("参数模板", "物料参数");
  await app.shown.getByLabel("材质").fill("陶瓷");
  await app.shown.getByText("商品描述").tap();
  await app.shown.getByRole("textbox", { name: "商品描述" }).fill("酱香 100%");
  await app.button("完成").tap();
  await app.shown.getByText("商品图册(8)").tap();
  await expect(app.shown.getByAltText("图片8")).toBeVisible();
  await app.button("删除主图").tap();
  await app.button("完成").tap();
  await app.button("保存并上架").tap();
  await expect(app.toast).toHaveText("保存成功");
  expect(JSON.parse(app.sent("HTTP_PRODUCT_UPDATEPRODUCT")[0]!["newProduct"])).toMatchObject({
    id: 3,
    iStatus: 1,
    cCode: "SP1003",
    iProductClassId: "04",
    iMinOrderQuantity: "1.01",
    iPSPTemplateId: "2",
    cDescription: "酱香 100%",
    lsAlbums: lsAlbums.slice(1),
    lsProductParameters: [{ iParameterId: 4, cParamValue: "陶瓷" }],
    lsProductSkus: [],
  });
});

test("an amount never comes from another quantity's price", async ({ app, server }) => {
  server.db.shopProducts[2]!["lsProductSkus"][0].cInventoryDisplay = null;
  await app.login("dealer");
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("加入购物车").tap();
  await expect(sheet(app)).toContainText("库存：—");
  const quantity = sheet(app).getByRole("textbox", { name: "数量" });
  await type(quantity, "ControlOrMeta+a 6 0");
  await expect(sheet(app).getByRole("status")).toContainText("共 60瓶 69,552.00元");
  server.answer(PRICE, { status: 500 });
  await type(quantity, "ControlOrMeta+a 7");
  await app.idle();
  await expect(sheet(app).getByRole("status")).toContainText("共 7瓶 9,016.00元");
  await inSheet(app, "加入购物车").tap();
  await expect.poll(() => app.sent("HTTP_SHOPPINGCART_ADD")).toMatchObject([{ priceAount: 9016 }]);
});

test("a SKU whose adding brought no answer isn't added again without a question", async ({ app, server }) => {
  await app.login("dealer");
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("加入购物车").tap();
  await inSheet(app, "增加数量").tap();
  server.answer("HTTP_SHOPPINGCART_ADD", "lost");
  await inSheet(app, "加入购物车").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await inSheet(app, "加入购物车").tap();
  await expect(app.dialog).toContainText("购物车中已有该商品，数量6。");
  await app.dialog.getByRole("button", { name: "取消" }).tap();
  await app.idle();
  expect(server.db.cartLines.at(-1)).toMatchObject({ iSKUId: 300, iQuantity: 6 });
  await inSheet(app, "加入购物车").tap();
  await app.dialog.getByRole("button", { name: "确定" }).tap();
  await expect(sheet(app)).toHaveCount(0);
  expect(server.db.cartLines.at(-1)).toMatchObject({ iSKUId: 300, iQuantity: 12 });
});

test("a price that its service hides stays hidden", async ({ app, server }) => {
  Object.assign(server.db.shopProducts[2]!["lsProductSkus"][0], {
    fSalePrice: "***",
    lsPriceJustifyItems: [{ iLowerlimit: 1, iPrice: 1288 }],
  });
  await app.login("dealer");
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("增加数量").tap();
  await app.idle();
  await expect(app.shown.locator("#spanPrice")).toHaveText("￥***");
});
