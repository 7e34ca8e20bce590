/** The order lines of a summary, and the sponsorship that follows from them. */
import type { Row } from "#standin/engine";
import { ok } from "#standin/reply";
import { expect, test } from "../support/app";
import { row, tapAbove } from "../support/steps";
import { APPLICATION, SUMMARY } from "./componentSmoke";
import { agree, begin, filterBy, refusal, totals } from "./steps";

const ORDERS = "pages/mkma/activityOrderList";
const EDIT = "pages/mkma/activityOrderEdit";
const SPONSORSHIP = "pages/mkma/activitySponsorshipDetail";
const SAVE = "HTTP_ACT_SUM_PRODUCTEDIT";

test("an order line is edited over a trip to the picker, and saved with the right marks", async ({
  app,
  server,
}) => {
  const [first, second, third] = server.db.customers;
  await begin(app, ORDERS, SUMMARY);
  await row(app, "泉城老窖").tap();
  const quantities = app.shown.getByLabel("订货数量");
  await app.button("删除").first().tap();
  await quantities.fill("3.456");
  await app.button("添加客户").tap();
  for (const customer of [second, third]) await row(app, customer!["mobile"]).tap();
  await app.button("确定").tap();
  await expect(quantities).toHaveCount(2);
  await expect(quantities.first()).toHaveValue("3.46");

  server.answer(SAVE, refusal("总结已提交"));
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("总结已提交");
  await app.button("保存").tap();
  await app.expectPage(ORDERS);
  await expect(totals(app)).toHaveText(["3", "83.46"]);
  expect(app.lastRequest(SAVE).body).toMatchObject({
    persistStatus: "upd",
    sumOrderDetails: [
      { customerId: second!["id"], orderSum: 3.46, persistStatus: "upd" },
      { customerId: third!["id"], persistStatus: "new" },
      { customerId: first!["id"], persistStatus: "fdel" },
    ],
  });
});

test("a repeated save adds neither a customer's order nor promotion goods twice", async ({ app, server }) => {
  await begin(app, ORDERS, SUMMARY);
  await row(app, "泉城老窖").tap();
  await app.button("添加客户").tap();
  const [third, fourth] = server.db.customers.slice(2);
  for (const customer of [third, fourth]) await row(app, customer!["mobile"]).tap();
  await app.button("确定").tap();
  server.answer(SAVE, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  const line = server.db.activityOrderLines.find(({ id }) => id === app.lastRequest(SAVE).body["id"])!;
  const stored: Row[] = line["sumOrderDetails"];
  // One of the two new customers is deleted again. The other keeps the id that it is stored under.
  await app.button("删除").nth(-2).tap();
  await app.shown.getByLabel("订货数量").last().fill("5");
  await app.button("保存").tap();
  await app.expectPage(ORDERS);
  const { id, customerId } = stored.at(-1)!;
  expect(line["sumOrderDetails"]).toHaveLength(stored.length - 1);
  expect(line["sumOrderDetails"]).toContainEqual(expect.objectContaining({ id, customerId, orderSum: 5 }));

  // Goods that are only offered may come with ids, but are stored under others.
  server.db.activityGoods = [];
  const offered = { id: "offer", goodsId: "goods1", merApplyId: null, price: 2 };
  server.answer("HTTP_ACT_PROM_INIT", { reply: ok([offered]) }, 2);
  await begin(app, "pages/mkma/activityApplyGenreList", { applyId: "activity101" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").fill("2");
  server.answer("POST reze-act/mer/apply-prom-items/batch-save", "lost");
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  await app.shown.getByLabel("预计数量").fill("3");
  await app.button("保存").tap();
  await app.expectPage("pages/mkma/activityApplyGenreList");
  expect(server.db.activityGoods).toMatchObject([{ goodsId: "goods1", estimateAmount: 3 }]);
});

test("a line without customers starts in the picker, unless the summary is submitted", async ({
  app,
  server,
}) => {
  await begin(app, ORDERS, SUMMARY);
  await row(app, "明湖春").tap();
  await row(app, server.db.customers[0]!["mobile"]).tap();
  await app.button("确定").tap();
  await app.expectPage(EDIT);
  await app.shown.getByLabel("订货数量").fill("7");
  await app.button("返回").tap();
  await expect(app.dialog).toContainText("是否取消？");
  await tapAbove(app, "确定");
  await expect(totals(app)).toHaveText(["3", "260.5"]);

  await begin(app, ORDERS, { ...SUMMARY, approveStatus: 1 });
  await row(app, "明湖春").tap();
  await app.expectPage("pages/mkma/activityOrderDetail");
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
});

test("a detail without a customer stops the save", async ({ app, server }) => {
  await begin(app, EDIT, { ...SUMMARY, listData: { id: "line", sumOrderDetails: [{ id: "detail" }] } });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("客户不能为空");
  expect(server.requestsTo(SAVE)).toEqual([]);
});

test("the filter finds the lines of all pages", async ({ app, server }) => {
  const line = server.db.activityOrderLines.find(({ applyId }) => applyId === SUMMARY.applyId)!;
  const copy = (index: number) => ({ ...line, id: `line${index}`, sumOrderDetails: [{ orderSum: 0.1 }] });
  server.db.activityOrderLines.push(...Array.from({ length: 110 }, (_, index) => copy(index)));
  await begin(app, ORDERS, SUMMARY);
  await filterBy(app, "泉城老窖", "明湖春");
  await expect(totals(app)).toHaveText(["112", "191.5"]);
  expect(app.lastRequest("reze-act/mer/sum-order-products").query).toEqual({
    "search_EQ_sumApply.id": SUMMARY.sumApplyId,
    search_EQ_productBrand: "brand1,brand3",
    page: "1",
    size: "100",
  });
});

test("planned sales are edited on a free application only", async ({ app }) => {
  await begin(app, SPONSORSHIP, APPLICATION);
  await app.button("编辑").tap();
  const sales = app.shown.getByLabel("预计销量");
  await sales.first().fill("abc");
  await sales.last().fill("12.345");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("预计销量不是数值");
  await sales.first().fill("");
  await sales.first().blur();
  await expect(sales.first()).toHaveValue("0");
  await app.button("保存").tap();
  await app.expectPage(SPONSORSHIP);
  await expect(totals(app)).toHaveText(["12.345", "￥104.9325"]);
  expect(app.lastRequest("HTTP_ACT_SAVESPONSORSHIP").body).toMatchObject([
    { estimateSaleTarget: 0, estimateTotalFee: 0, persistStatus: "new" },
    { estimateSaleTarget: 12.345, estimateTotalFee: 104.9325, persistStatus: "new" },
  ]);

  for (const query of [{ ...APPLICATION, approveStatus: undefined }, SUMMARY]) {
    await app.openPage(`${SPONSORSHIP}?t=${query.pageType}`, query);
    await expect(app.rows).toHaveCount(2);
    await expect(app.button("编辑")).toHaveCount(0);
  }
});

test("sales tracking starts after its alert, and shows the rows of its reply", async ({ app, server }) => {
  const TRACK = "HTTP_ACT_TRACKFROMKQ";
  await begin(app, SPONSORSHIP, SUMMARY);
  await filterBy(app, "泉城特曲");
  await expect(app.rows).toHaveCount(1);
  server.answer(TRACK, { reply: { success: "1", message: "正在计算" } });
  await app.button("销量跟踪").tap();
  await expect(app.dialog).toContainText("已开始销量跟踪");
  expect(server.requestsTo(TRACK)).toEqual([]);
  await agree(app);
  await expect(app.toast).toHaveText("正在计算");
  await expect(totals(app)).toHaveText(["0", "￥0.00"]);

  await app.button("销量跟踪").tap();
  await agree(app);
  await expect(totals(app)).toHaveText(["260.5", "￥4,290.00"]);
  await expect(app.button("筛选")).toBeVisible();
});
