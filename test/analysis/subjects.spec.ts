import { ok, refuse } from "#standin/reply";
import { onPhone } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { back } from "../support/steps";
import { card, drill, expectPath, expectTitles, tab } from "./steps";

const RANGE = "HTTP_ANALYSIS_MYMANAGERANGE";
const CARDS = "POST HTTP_ANALYSIS_TERMINALEXPAND_SUBSUMMARY";
const DETAIL = "POST HTTP_ANALYSIS_TERMINALEXPAND_DETAIL";
const UNIT = "Moravin事业部";

test("a manager goes from the tab through an activity type down to a branch, and back up", async ({
  app,
  page,
  server,
}) => {
  const detail = "POST HTTP_ANALYSIS_TERMINALACT_DETAIL";
  await app.login("manager");
  await page.locator(".tab-bar").getByText("分析").tap();
  await expect(card(app, "今日终端拓展")).toContainText("新增终端(家)");
  await expect(card(app, "本月趋势").locator("canvas").first()).toBeVisible();

  const types = server.hold("HTTP_VH_ACTIVITY_GETTYPE");
  await app.button("终端活动").tap();
  await types.arrived;
  await app.expectPage("pages/analysis/actTerminalIndexDetail");
  await tab(app, "本月").tap();
  await types.release();
  await app.shown.locator("#showActType").tap();
  await page.getByRole("option", { name: "新品品鉴" }).tap();
  const applyTypes = () => server.requestsTo(detail).map(({ body }) => body["busiProperty"].applyType);
  await expect.poll(applyTypes).toEqual(["activityType01", "activityType03"]);
  expect(app.lastRequest("HTTP_VH_ACTIVITY_GETTYPE").query).toEqual({ search_EQ_organization: "org0212" });

  await app.button("查看下级").tap();
  await drill(app, "鲁中大区");
  await drill(app, "淄博办事处");
  await expectTitles(app, "张店市场", "临淄市场");
  await expect(app.button("下级")).toHaveCount(0);
  expect(app.lastRequest("POST HTTP_ANALYSIS_TERMINALACT_SUBSUMMARY").body).toMatchObject({
    manageRange: { marketareaName: "淄博办事处" },
    busiProperty: { applyType: "activityType03" },
  });

  await tab(app, "本年").tap();
  await card(app, "张店市场").getByText("详情").tap();
  await expectPath(app, "张店市场");
  await expect(tab(app, "今日")).toHaveAttribute("aria-selected", "true");
  await expect(app.button("查看下级")).toHaveCount(0);
  await back(app);
  await expectPath(app, UNIT, "鲁中大区", "淄博办事处");
  await back(app);
  await expectTitles(app, "济南办事处", "淄博办事处");
  expect(server.requestsTo(RANGE)).toHaveLength(1);
});

test("the compact tab shows the completion of every product group", async ({ app, page }) => {
  await app.login("manager");
  await page.evaluate("__app.rest.isMin = true");
  await page.locator(".tab-bar").getByText("分析").tap();
  await expect(card(app, "销售完成")).toContainText("高端产品组本月完成率");
  await expect(card(app, "销售完成").locator(".completion-cell")).toHaveCount(2 * 3);
});

test("path and figures move together, and a level is found as it was left", async ({ app, page, server }) => {
  await app.login("region", "phone");
  await page.setViewportSize({ width: 390, height: 320 });
  await app.openPage("pages/analysis/terminalExpandPerspective");
  const content = app.shown.locator(".page-content");
  await expectTitles(app, "济南办事处", "淄博办事处");
  await content.evaluate((el) => el.scrollTo(0, 60));

  server.answer(CARDS, { reply: refuse("统计中") });
  await drill(app, "淄博办事处");
  await expect(app.toast).toHaveText("统计中");
  await expectPath(app, "鲁中大区");
  await drill(app, "淄博办事处");
  await expectPath(app, "鲁中大区", "淄博办事处");
  expect(await content.evaluate((el) => el.scrollTop)).toBe(0);

  server.answer(CARDS, { reply: refuse("请稍后") });
  await back(app);
  await expect(app.toast).toHaveText("请稍后");
  await expectTitles(app, "张店市场", "临淄市场");
  await back(app);
  await expectPath(app, "鲁中大区");
  expect(await content.evaluate((el) => el.scrollTop)).toBe(60);

  await page.setViewportSize({ width: 390, height: 844 });
  const overtaken = server.hold(CARDS);
  await drill(app, "淄博办事处");
  await overtaken.arrived;
  server.answer(CARDS, { status: 500 });
  await tab(app, "本月").tap();
  await expect(app.button("重新加载")).toBeVisible();
  await overtaken.release();
  await app.button("重新加载").tap();
  await expectTitles(app, "济南办事处", "淄博办事处");
  const ranges = server.requestsTo(CARDS).map(({ body }) => body["dateRange"]);
  expect(new Set(ranges.map(({ endDate }) => endDate)).size).toBe(1);

  await drill(app, "淄博办事处");
  await card(app, "张店市场").getByText("详情").tap();
  await expectPath(app, "张店市场");
  await expect(tab(app, "本月")).toHaveAttribute("aria-selected", "true");
  await back(app);
  await expectPath(app, "鲁中大区", "淄博办事处");
  await app.idle();
  await onPhone(page, "pressBack");
  await app.expectPage("pages/home");
});

test("a detail page asks once for each period and keeps the chosen indicator", async ({ app, server }) => {
  await app.login("manager");
  await app.openPage("pages/analysis/terminalExpandIndexDetail");
  const chosen = app.shown.locator('.analysis-indicators [aria-selected="true"]');
  await tab(app, "签约终端").tap();
  server.answer(DETAIL, { reply: ok({ analysisiIndexDetails: [{ name: "其他", value: 1 }] }) });
  await tab(app, "本周").tap();
  await expect(chosen).toContainText("其他");
  await tab(app, "今日").tap();
  await expect(chosen).toContainText("签约终端");
  await expect(card(app, "按渠道")).toContainText("核心店");
  expect(server.requestsTo(DETAIL)).toHaveLength(2);
});

test("the home's blocks fail one by one, and its totals lead down two pages that take turns", async ({
  app,
  server,
}) => {
  await app.login("manager");
  server.answer("POST HTTP_ANALYSIS_TERMINALEXPAND_DAYTREND", { status: 500 });
  await app.shown.getByText("决策分析").tap();
  await expect(card(app, "本月趋势")).toContainText("加载失败");
  await card(app, "本年活动执行").getByText("企业团购").tap();
  await app.rows.filter({ hasText: "鲁中大区" }).tap();
  await app.rows.filter({ hasText: "淄博办事处" }).tap();
  await expect(app.rows.first()).toContainText("张店市场");
  await app.expectPage("pages/analysis/inspectAnalysis");
  await expect(app.rows.getByRole("button")).toHaveCount(0);
  expect(app.lastRequest("POST HTTP_ANALYSIS_TERMINALACT_ACTGETCHILDLEVELNUM").body).toEqual({
    manageRange: null,
    dateRange: expect.anything(),
    busiProperty: { applyType: "activityType02", id: "activityType02", name: "企业团购" },
    analysisOrgDto: { id: "area02120102", organizationType: 4 },
  });

  await back(app);
  await app.expectPage("pages/analysis/inspectAnalysisNext");
  await back(app);
  await expect(app.rows.first()).toContainText("鲁中大区");
  await tab(app, "本周").tap();
  await expect
    .poll(() => server.requestsTo("POST HTTP_ANALYSIS_TERMINALACT_ACTGETONELEVELNUM"))
    .toHaveLength(2);

  await app.login("sales");
  await app.openPage("pages/analysis/analysisIndex");
  await expect(card(app, "本年活动执行")).toContainText("企业团购");
  await expect(card(app, "本年活动执行").getByRole("button")).toHaveCount(0);
});
