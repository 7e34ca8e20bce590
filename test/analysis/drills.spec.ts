import { ok, refuse } from "#standin/reply";
import { expect, test } from "../support/app";
import { back } from "../support/steps";
import { card, drill, expectPath, expectTitles, tab } from "./steps";

const LAST_LEVEL = "末级区域市场不能继续穿透";

test("sales: back returns to the salesmen, and a new way down starts at the markets", async ({
  app,
  server,
}) => {
  await app.login("branch");
  await app.shown.getByText("销售分析").tap();
  await expect(app.shown.locator("canvas").first()).toBeVisible();
  await tab(app, "本年").tap();
  await app.button("查看下级").tap();
  await tab(app, "业务员").tap();
  await expect(app.button("下级")).toHaveCount(2);
  await app.button("下级").first().tap();
  await expect(tab(app, "业务员")).toHaveCount(0);
  await expect(app.button("下级")).toHaveCount(0);
  expect(app.lastRequest("HTTP_SALESTARGETS_STAFFCUSTOMER").query).toEqual({
    ...{ marketId: "", staffUserId: "person021201011", prodGroupId: "", productBrandId: "" },
  });
  await app.shown.locator(".analysis-wide-chart").last().scrollIntoViewIfNeeded();
  await expect(app.shown.locator(".analysis-wide-chart").last().locator("canvas")).toBeVisible();

  await back(app);
  await expect(tab(app, "业务员")).toHaveAttribute("aria-selected", "true");
  await back(app);
  await expectPath(app, "总览");
  expect(server.requestsTo("HTTP_SALESTARGETS_MYSELFSALEFINISHRATE")).toHaveLength(2);
  server.answer("HTTP_SALESTARGETS_OFFICEAGORA", { reply: { code: "1" } });
  await app.button("查看下级").tap();
  await expect(tab(app, "市场")).toHaveAttribute("aria-selected", "true");
  await expect(app.shown).toContainText("暂无数据");
});

test("payback: a branch shows markets and salesmen, and is reopened on the side that was left", async ({
  app,
  server,
}) => {
  const line = {
    ...{ monthPayback: 1, monthRangeValue: 10, monthCompletion: 0.1 },
    ...{ dayPayback: 4, dayRangeValue: 20, dayCompletion: 0.2 },
    ...{ yearPayback: 9, yearRangeValue: 30, yearCompletion: 0.3 },
  };
  const own = { marketId: "area021201", marketName: "鲁中大区", marketLevel: 2, listGroup: [line] };
  server.answer("HTTP_SALESTARGETS_PAYBACKINDEX", { reply: ok([own]) });
  await app.login("region");
  await app.shown.getByText("回款分析").tap();
  for (const [period, ...figures] of [
    ["本月", "10%", "回款 1 万元 · 目标 10 万元"],
    ["累计", "20%", "回款 4 万元 · 目标 20 万元"],
    ["本年", "30%", "回款 9 万元 · 目标 30 万元"],
  ] as const) {
    await tab(app, period).tap();
    for (const figure of figures) await expect(card(app, "鲁中大区"), period).toContainText(figure);
  }
  await drill(app, "鲁中大区");
  await drill(app, "淄博办事处");
  await expectTitles(app, "张店市场", "临淄市场");
  expect(app.lastRequest("HTTP_SALESTARGETS_PAYBACKCROSSSTAFF").query).toEqual({
    marketId: "area02120102",
    marketLevel: "3",
  });
  await tab(app, "业务员").tap();
  await app.button("下级").first().tap();
  await expect(app.button("下级")).toHaveCount(0);
  await back(app);
  await expect(tab(app, "业务员")).toHaveAttribute("aria-selected", "true");
  await expect(card(app, "张店市场")).toHaveCount(0);
});

test("customers: only an empty drill is the last level, and a list returns to the same period and level", async ({
  app,
  server,
}) => {
  const below = "POST HTTP_CUSTOMER_CUSTOMERDATASDETAILJUMP";
  await app.login("manager");
  await app.shown.getByText("客户分析").tap();
  await drill(app, "Moravin事业部");
  await expectTitles(app, "鲁中大区", "胶东大区");
  expect(app.lastRequest(below).body).toEqual({ dateType: "currMonth", currentMarketAreaId: "" });

  server.answer(below, { reply: refuse("统计中") });
  await drill(app, "鲁中大区");
  await expect(app.toast).toHaveText("统计中");
  server.answer(below, { reply: ok([]) });
  await drill(app, "鲁中大区");
  await expect(app.toast).toHaveText(LAST_LEVEL);
  server.answer(below, { reply: ok([]) });
  await tab(app, "上月").tap();
  await expect(app.shown).toContainText("暂无数据");
  await tab(app, "本年").tap();

  const count = card(app, "胶东大区").getByRole("button", { name: "新增客户" });
  const figure = Number(await count.locator("b").textContent());
  await count.tap();
  await expect(app.rows).toHaveCount(figure);
  await back(app);
  await expectTitles(app, "鲁中大区", "胶东大区");
  await expect(tab(app, "本年")).toHaveAttribute("aria-selected", "true");

  await back(app);
  await expectPath(app, "全部");
  await back(app);
  await app.expectPage("pages/home");
  await app.shown.getByText("客户分析").tap();
  await expect(tab(app, "本月")).toHaveAttribute("aria-selected", "true");
});

test("credit: the last level loses its marks but stays tappable, and a limit type opens its customers", async ({
  app,
  server,
}) => {
  await app.login("branch");
  await app.shown.getByText("信用分析").tap();
  await drill(app, "济南办事处");
  await expectPath(app, "全部", "济南办事处");
  await expect(app.button("下级")).toHaveCount(0);
  await app.button("历下市场").tap();
  await expect(app.toast).toHaveText(LAST_LEVEL);
  const customer = { customerName: "泉源酒业", creditAmount: 14881000, debtAmount: "1200.50" };
  server.answer("HTTP_BASE_ANALYCREDITCUST", { reply: ok([customer]) });
  await card(app, "历下市场").getByText("授信客户").last().tap();
  await expect(app.shown.locator("h1")).toHaveText("授信客户");
  for (const shown of ["14,881,000", "1200.50"]) await expect(app.rows).toContainText(shown);
  expect(app.lastRequest("HTTP_BASE_ANALYCREDITCUST").query).toEqual({
    marketId: "area0212010101",
    limittype: "02",
    type: "0",
  });
});

test("a second tap on a level that is loading asks nothing more", async ({ app, server }) => {
  const below = "HTTP_VISIT_CHANNELTYPESTAT_MARKETAREA";
  await app.login("branch");
  await app.shown.getByText("渠道拜访").tap();
  const level = server.hold(below);
  await drill(app, "济南办事处");
  await level.arrived;
  await card(app, "济南办事处").getByRole("button", { name: "下级" }).dispatchEvent("click");
  await level.release();
  await expectPath(app, "全部", "济南办事处");
  expect(server.requestsTo(below)).toHaveLength(1);
});

test("visits: a refused drill is the last level, a broken one is not", async ({ app, server }) => {
  await app.login("branch");
  server.answer("HTTP_VISIT_CHANNELTYPESTAT", { reply: refuse("统计中") });
  await app.shown.getByText("渠道拜访").tap();
  await expect(app.toast).toHaveText("系统异常:统计中");
  await app.button("重新加载").tap();
  server.answer("HTTP_VISIT_CHANNELTYPESTAT_MARKETAREA", { status: 500 });
  await drill(app, "济南办事处");
  await expect(app.toast).toHaveText("发现服务器接口异常了～");
  await drill(app, "济南办事处");
  await drill(app, "历下市场");
  await expect(app.toast).toHaveText(LAST_LEVEL);
  await expectPath(app, "全部", "济南办事处");
  const below = () => app.lastRequest("HTTP_VISIT_CHANNELTYPESTAT_MARKETAREA").query;
  await tab(app, "本周").tap();
  await expect.poll(below).toEqual({ dateType: "week", marketAreaId: "area02120101" });

  await app.login("sales");
  await app.openPage("pages/analysisbehavior");
  await expect(app.shown.locator("canvas")).toBeVisible();
  await expect(app.button("下级")).toHaveCount(0);
});

test("activities go one step down, and a board of skipped rows says so", async ({ app, server }) => {
  await app.login("region");
  await app.button("活动分析").tap();
  await drill(app, "鲁中大区");
  await expect(card(app, "济南办事处")).toContainText("企业团购");
  await expect(card(app, "淄博办事处")).not.toContainText("企业团购");
  await expect(app.button("下级")).toHaveCount(0);
  expect(app.lastRequest("HTTP_ACT_CHILDSTAT").query).toEqual({ dateType: "month", marketId: "" });

  server.answer("POST HTTP_WORK_REDYELLOWLIGHT", { reply: ok([{ name: "鲁中大区", sethhdWarnings: [] }]) });
  await app.openPage("pages/redyellowlight");
  await expect(app.shown).toContainText("暂无数据");

  await app.page.evaluate("__app.rest.isMin = true");
  const warning = { moduleTaskName: "陈列合格率", sethhdStatus: "RED", percentage: "55", unit: "%" };
  const reply = ok({ content: [{ name: "鲁中大区", sethhdWarnings: [warning] }] });
  server.answer("HTTP_WORK_REDYELLOWLIGHT", { reply });
  await app.openPage("pages/redyellowlight");
  await expect(app.shown.getByRole("img", { name: "红灯" })).toBeVisible();
});

test("rankings: the period picks the ratio, and any row hands on its area and product group", async ({
  app,
  page,
  server,
}) => {
  const areas = "HTTP_SALESTARGETS_MARKETRANGINGS";
  await app.login("region");
  await app.shown.getByText("英雄榜").tap();
  await expect(app.rows.filter({ has: page.locator(".row-arrow") })).toHaveText([/鲁中大区/]);
  await tab(app, "中端产品组").tap();
  await tab(app, "中端产品组").tap();
  await expect.poll(() => server.requestsTo(areas)).toHaveLength(3);

  const row = {
    marketTargetId: "area021202",
    marketTargetName: "胶东大区",
    finishRapio: "1%",
    pervRapio: "2%",
    totalRapio: "3%",
  };
  for (const [period, ratio] of Object.entries({ 上月: /2%/, 本年: /3%/ })) {
    server.answer(areas, { reply: ok([row]) });
    await app.shown.locator(".title-menu").tap();
    await page.locator(".menu-rows").getByText(period).tap();
    await expect(app.rows).toHaveText([ratio]);
  }
  await app.rows.tap();
  await expect(app.rows).toHaveCount(4);
  await expect(app.shown.locator("h1")).toHaveText("业务员排名 · 本月");
  const staff = () => app.lastRequest("HTTP_SALESTARGETS_STAFFRANGINGS").query;
  expect(staff()).toEqual({ marketId: "area021202", prodGroupId: "group2" });

  await back(app);
  await app.expectPage("pages/saleAreaRank");
  await app.openPage("pages/saleBussRank", { prodGroupId: "gone" });
  await expect.poll(staff).toEqual({ marketId: "", prodGroupId: "group1" });
  server.answer("HTTP_SALESTARGETS_EXTSLPRODUCT", { status: 500 });
  await app.openPage("pages/saleBussRank", { prodGroupId: "group2" });
  await expect(app.rows.first()).toBeVisible();
});
