/** The customer and the retailer list: what they ask for, where they lead, where back leads. */
import { type App, expect, test } from "../support/app";

const LIST = "HTTP_CUSTOMERS_GETLIST";
const FILTERED = "POST HTTP_CUSTOMERS_GETLIST_FILTER";
const opened = (app: App) => app.page.locator(".view-main").getAttribute("data-page");

test("the list shows the user's customers, by scope and by filter", async ({ app }) => {
  await app.login("sales");
  app.server.db.customers[0]!["detailAddr"] = "null";
  await app.openPage("pages/clientele", { type: "22" });
  await expect(app.rows.first()).toContainText("无");
  expect(app.server.requestsTo(LIST)[0]!.query).toEqual({
    page: "0",
    size: "15",
    search_type: "1",
    search_EQ_isEnable: "1",
    search_EQ_isFrozen: "0",
    sort: "ts,desc",
    search_dataType: "all",
    "search_NOTEQ_channelType.code": "02",
  });
  expect(app.lastRequest("HTTP_CUSTOMERS_GETSUBMENU").query).toEqual({ type: "2" });

  app.server.answer(LIST, { status: 500 });
  await app.shown.getByRole("button", { name: "全部客户" }).tap();
  await app.page.getByText("我负责的客户").tap();
  await expect(app.shown).toContainText("加载失败");
  await expect(app.rows, "others' customers under 我负责的客户").toHaveCount(0);
  await app.button("重新加载").tap();
  await expect(app.rows.first()).toBeVisible();
  expect(app.lastRequest(LIST).query).toMatchObject({ search_dataType: "owner" });

  await app.shown.getByRole("button", { name: "筛选" }).tap();
  await app.page.locator('[data-key="agentSalesman"]').tap();
  await app.idle();
  expect(app.lastRequest("HTTP_CUSTOMERS_REFER_SALES").query, "all of them").toMatchObject({ size: "999" });
  await app.page.locator(".filter-cover").getByRole("button", { name: "返回" }).tap();
  await app.page.locator(".layer").getByText("总经销商").tap();
  await app.page.getByRole("button", { name: "完成" }).tap();
  await expect.poll(() => app.server.requestsTo(FILTERED).length).toBe(1);
  expect(app.server.requestsTo(FILTERED)[0]!.body).toMatchObject({
    channelTypeIds: "01",
    search_dataType: "owner",
    page: 0,
  });
});

test("a scope chosen in one customer list applies to the next, until the user goes back", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/clienteleRetail", { type: "34" });
  await app.shown.getByRole("button", { name: "全部零售商" }).tap();
  await app.page.getByText("我负责的零售商").tap();
  await app.openPage("pages/clientele");
  await expect(app.shown.getByRole("heading")).toHaveText("我负责的客户");
  await app.shown.getByRole("button", { name: "返回" }).tap();
  await app.openPage("pages/clientele");
  await expect(app.shown.getByRole("heading")).toHaveText("全部客户");
});

test("the customers behind an analysis figure come in one request, and their rows open nothing", async ({
  app,
}) => {
  await app.login("sales");
  const figure = { currentMarketAreaId: "area1", dateType: "1", numType: "2" };
  await app.openPage("pages/clientele", { ...figure, fromPage: "analysis", type: "11" });
  await expect(app.rows.first()).toBeVisible();
  expect(app.server.requestsTo(LIST)).toEqual([]);
  expect(app.server.requestsTo("POST HTTP_CUSTOMER_CUSTDATASDETAILNUMJUMP")[0]!.body).toEqual(figure);
  await app.rows.first().tap();
  expect(await opened(app)).toBe("clientele");
});
