import { calls, replace } from "../erp/steps";
import { type App, expect, test } from "../support/app";
import { tap, tapLast } from "../support/steps";

const GATEWAY = "HTTP_INTERFACE_CALLKQ";
const CUSTOMERS = "zeb-base/api/base/ext/customer-area/findallcustomer";

const lastQuery = (app: App) => calls(app, "salorderquery").at(-1);
const answer = (app: App, respdata: unknown) =>
  app.server.answer(GATEWAY, { reply: { respcode: "000", respdata } });

test.beforeEach(async ({ app }) => {
  await app.login("sales");
  await app.idle();
});

test("the list pages, and keeps keyword and order under a filter with goods", async ({ app, server }) => {
  await tap(app, "销售订单");
  await expect(app.rows).toHaveCount(15);
  const plain = lastQuery(app);
  const always = { page: 1, size: 15, usercode: "021201011", vbillcode: "", ntotaloutnum: "" };
  expect(plain).toEqual({
    ...{ ...always, fstatusflag: [], cmaterialid: [], ctransporttypeid: [] },
    ccustomerid: expect.arrayContaining(["KH10033"]),
    dbilldate: expect.stringMatching(/-01-01 00:00:00$/),
    dbilldate_end: expect.stringMatching(/-12-31 23:59:59$/),
  });
  // A new order moves the last one to the next page, where it isn't listed again.
  server.db.salesOrders.unshift({ ...server.db.salesOrders[0], csaleorderId: "new" });
  await app.rows.last().scrollIntoViewIfNeeded();
  await expect(app.rows).toHaveCount(29);

  await tap(app, "最新订单");
  await app.page.getByRole("option", { name: "最早订单" }).tap();
  await tap(app, "订单或客户");
  await app.shown.getByRole("searchbox").fill("SO");
  await tap(app, "取消");
  await tap(app, "筛选");
  const panel = app.page.locator(".filter");
  await panel.getByText("审批通过", { exact: true }).tap();
  await panel.getByRole("button", { name: "选择商品" }).tap();
  await app.expectPage("pages/goodsListquery");
  await tap(app, "明湖春");
  await tap(app, "查询");
  await app.expectPage("pages/selectGoods");
  await app.rows.first().tap();
  await app.expectPage("pages/indentOrder");
  await tapLast(app, "完成");
  await expect
    .poll(() => lastQuery(app))
    .toEqual({
      ...{ ...always, keyword: "SO", sortcondition: "dbilldate asc", fstatusflag: ["2"] },
      cmaterialid: [expect.any(String)],
      ...{ ctransporttypeid: [], prodline: [], identifier: "", sendplace: "" },
      ccustomerid: plain!["ccustomerid"],
      dbilldate: plain!["dbilldate"],
      dbilldate_end: expect.stringMatching(/ 23:59:59$/),
    });
});

test("orders are never queried without customers; the totals come with the rows, rounded down", async ({
  app,
}) => {
  app.server.answer(CUSTOMERS, { status: 500 });
  await app.openPage("pages/indentOrder");
  await expect(app.shown.getByRole("button", { name: /重试|重新加载/ })).toBeVisible();
  app.server.answer(CUSTOMERS, { reply: [] });
  await tap(app, /重试|重新加载/);
  await expect(app.toast).toHaveText("当前业务员没有所负责的客户");
  await expect(app.shown).toContainText("暂无数据");
  await expect(app.shown.locator(".order-totals")).toHaveCount(0);
  expect(calls(app, "salorderquery")).toEqual([]);

  answer(app, { orders: [{ csaleorderId: "1" }], totalordernum: 12.7, totaloutnum: null, totalPages: 1 });
  await tap(app, "订单或客户");
  await app.shown.getByRole("searchbox").fill("1");
  await expect(app.shown.locator(".order-totals b")).toHaveText(["12", "0", "0"]);
  expect(lastQuery(app)!["ccustomerid"]).not.toEqual([]);
});

test("an order that comes as a row for each of its goods is listed with all of them", async ({ app }) => {
  const orders = [
    { csaleorderId: "1", cmaterialid_name: "明湖春", nnum: 60 },
    { csaleorderId: "1", cmaterialid_name: "泉城特曲", nnum: 120 },
  ];
  await replace(app, "salorderquery", { respdata: { orders, totalPages: 1 } });
  await app.openPage("pages/indentOrder");
  await expect(app.rows).toHaveCount(2);
});

test("only an unfinished order with one item offers a refund", async ({ app }) => {
  const cases: [query: object, buttons: number][] = [
    [{ indentOrderId: "order101", fstatusflag: 4, flag: false }, 1],
    [{ indentOrderId: "order102" }, 0],
    [{ indentOrderId: "order103", fstatusflag: "4", flag: true }, 0],
    [{ indentOrderId: "order103", state: "已出库", flag: true }, 0],
    [{ indentOrderId: "order103" }, 1],
  ];
  for (const [query, buttons] of cases) {
    await app.openPage("pages/indentDetailMessage", query);
    await expect(app.shown).toContainText("价税合计");
    await expect(app.button("退票")).toHaveCount(buttons);
    await tap(app, "返回");
    await expect(app.shown).not.toContainText("订单详情");
  }
});

test("an order found by keyword loads a tab at every tap", async ({ app, server }) => {
  const keyword = server.db.salesOrders[0]!["vbillcode"];
  await app.openPage("pages/indentOrderSearch");
  await app.shown.getByRole("searchbox").fill(keyword);
  await app.button("搜索").tap();
  await app.rows.first().tap();
  expect(lastQuery(app)).toEqual({ page: 1, size: 20, usercode: "021201011", keyword });
  await expect(app.button("退票")).toBeVisible();

  const deliveries = app.shown.getByRole("tab", { name: "发货信息" });
  answer(app, [{ vdef7: "1" }, { vdef7: "0" }, {}]);
  await deliveries.tap();
  await expect(app.shown.getByText(/^(自提|配送)$/)).toHaveText(["自提", "配送", "配送"]);
  answer(app, []);
  await deliveries.tap();
  await expect(app.shown).toContainText("暂无数据");
  await app.shown.getByRole("tab", { name: "出库信息" }).tap();
  await expect(app.shown).toContainText("出库数量");
  expect(calls(app, "SOOrderQueryM4C")).toEqual([
    { cfirstbillbid: [], vfirstbillcode: [], cfirstbillhid: ["order101"] },
  ]);
});

test("the second-tier report's year changes only when the wheel is confirmed", async ({ app }) => {
  const year = new Date().getFullYear();
  await app.openPage("pages/indentSecondarySales");
  for (const [button, shown] of [
    ["取消", year],
    ["确定", year - 1],
  ] as const) {
    await tap(app, /^年度/);
    await expect(app.page.locator(".picker-item")).toHaveCount(401);
    await app.page.getByText(`${year - 1}年`).dispatchEvent("click");
    await expect(app.page.locator(".picker-item-selected")).toHaveText(`${year - 1}年`);
    await tapLast(app, button);
    await expect(app.page.locator(".picker-item")).toHaveCount(0);
    await expect(app.shown.getByRole("button", { name: /^年度/ })).toContainText(String(shown));
  }
});
