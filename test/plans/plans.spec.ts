import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { tap, tapLast, type } from "../support/steps";
import { chip, filterBy, filterByFirstGoods, openPlan, SALESMEN, searchFor, TRADE } from "./steps";

const LIST = `${SALESMEN}/app/get-all` as const;
const PERIODS = `${TRADE}/deliveryplan-periods/find-more` as const;
const lastPeriodQuery = (app: App) => app.server.requestsTo(PERIODS).at(-1)?.query;
const lastListQuery = (app: App) =>
  app.server.requestsTo(LIST).findLast(({ query }) => query["page"] === "0")?.query;
const count = (app: App) => app.shown.locator(".tick-count b");

test.beforeEach(({ app }) => app.login("sales"));

test("the list drops the week with its base, and keeps its filter across a detail", async ({ app }) => {
  await app.openPage("pages/deliveryplan");
  await filterBy(app, "济南基地", /第1周/, "泰安基地");
  await expect
    .poll(() => lastListQuery(app))
    .toEqual({
      page: "0",
      search_EQ_producebase: "1201",
      "search_EQ_planPeriod.id": "",
      search_EQ_planWeek: "",
    });
  await expect.poll(() => lastPeriodQuery(app)).toEqual({ pkOrg: "1201", count: "1" });
  expect(app.server.requestsTo(PERIODS)[0]!.query, "at first, the user's own").toMatchObject({
    pkOrg: "0212",
  });

  await tap(app, "筛选");
  await chip(app, "更多").tap();
  await expect(chip(app, /第1周/)).toHaveCount(3);
  await chip(app, /第1周/).first().tap();
  await tapLast(app, "完成");
  await expect(app.rows).toHaveCount(1);
  await app.rows.tap();
  await expect(app.shown).toContainText("周计划");
  await tap(app, "返回");
  await app.expectPage("pages/deliveryplan");
  await app.idle();
  expect(lastListQuery(app)).toMatchObject({
    search_EQ_producebase: "1201",
    search_EQ_planWeek: expect.stringMatching(/w1$/),
  });
});

test("another page's plan filter sets the list's own", async ({ app }) => {
  await app.openPage("pages/deliveryplan");
  await app.openPage("pages/mkma/activityApplyPromotionList");
  await tap(app, "搜索");
  await chip(app, "潍坊基地").tap();
  await chip(app, /第2周/).tap();
  await tapLast(app, "完成");
  await expect
    .poll(() => lastListQuery(app))
    .toMatchObject({ search_EQ_producebase: "1301", search_EQ_planWeek: expect.stringMatching(/w2$/) });
});

test("an edit keeps its head, typed values and removals across the picker and a refused save", async ({
  app,
  server,
}) => {
  const plan = Object.assign(openPlan(app), { weekCode: "2", planWeekName: "第二周", pkOrgCode: "org" });
  plan["planmaintainSalesmanB"][1]["plannumWeek"] = "0.00";
  const [removed, ...kept] = structuredClone(plan["planmaintainSalesmanB"]);
  await app.openPage("pages/deliveryPlanMessage", { id: plan["id"] });
  await app.button("编辑").tap();
  await expect(app.shown.getByLabel("月计划").first()).toBeDisabled();
  await tap(app, /^删除/);
  await type(app.shown.getByLabel("周计划").first(), "1 2 -");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/周计划不是数值$/);
  await type(app.shown.getByLabel("周计划").first(), "Backspace . 5");
  await app.shown.getByRole("switch").first().tap();

  await app.button("添加商品").tap();
  await expect(count(app)).toHaveText("0");
  await filterBy(app);
  await app.idle();
  await expect(app.shown).not.toContainText(kept[0].cmaterialFullName);
  await tap(app, "返回");
  await app.button("添加商品").tap();
  await expect(count(app)).toHaveText("0");
  expect(app.lastRequest(`${SALESMEN}/productdetail`).query).toEqual({ pkOrg: plan["producebaseCode"] });
  await app.rows.last().tap();
  await app.button("确定").tap();
  await expect(app.shown.getByLabel("周计划")).toHaveCount(kept.length + 1);

  server.answer(`PUT ${SALESMEN}`, { reply: { status: 501, message: "计划已锁定" } });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("计划已锁定");
  await app.button("保存").tap();
  await app.expectPage("pages/deliveryPlanMessage");
  await expect(app.rows).toHaveCount(kept.length + 1);
  const [refused, saved] = app.sent(`PUT ${SALESMEN}`);
  expect(saved).toEqual(refused);
  expect(saved).toMatchObject({
    id: plan["id"],
    planWeekName: "第二周",
    planmaintainSalesmanB: [
      { persistStatus: "new", plannumWeek: 0 },
      { persistStatus: "upd", plannumWeek: "12.5", isOEM: 1 },
      ...kept.slice(1).map(() => ({ persistStatus: "upd" })),
      { id: removed.id, persistStatus: "fdel", dr: 1 },
    ],
  });
});

test("goods that are removed and added again keep the quantities that can't be typed after the first week", async ({
  app,
}) => {
  const plan = Object.assign(openPlan(app), { weekCode: "2" });
  const [line] = structuredClone(plan["planmaintainSalesmanB"]);
  await app.openPage("pages/deliveryPlanMessage", { id: plan["id"] });
  await app.button("编辑").tap();
  await tap(app, `删除${line.cmaterialFullName}`);
  await app.button("添加商品").tap();
  await app.rows.filter({ hasText: line.cmaterialFullName }).tap();
  await app.button("确定").tap();
  await type(app.shown.getByLabel("周计划").first(), "5");
  await app.button("保存").tap();
  await app.expectPage("pages/deliveryPlanMessage");
  const { plannumWeek, plannumMonth, plannumSeason, isOEM } = line;
  expect(plan["planmaintainSalesmanB"]).toContainEqual(
    expect.objectContaining({ plannumWeek: `${plannumWeek}5`, plannumMonth, plannumSeason, isOEM }),
  );
});

test("a manager sees what his salesmen have changed since, before he submits their sum", async ({
  app,
  server,
}) => {
  await app.login("branch");
  await app.openPage("pages/deliveryplan");
  await app.rows.filter({ hasText: "未提交" }).first().tap();
  await expect(app.button("提交")).toBeVisible();
  for (const { planmaintainSalesmanB: lines } of server.db.demandPlans) lines[0].plannumSeason = 5555;
  await app.button("提交").tap();
  await expect(app.toast).toHaveText(/已在别处修改/);
  await expect(app.shown).toContainText(/\d,?\d?5/);
  expect(app.sent(`${TRADE}/planmaintain-branchs/submit`)).toEqual([]);
  await app.idle();
  await app.button("提交").tap();
  await expect(app.button("收回")).toBeVisible();
});

test("the picker counts and sends listed goods only, and lists what the search ticked", async ({
  app,
  server,
}) => {
  await app.openPage("pages/selectproduct", { jidi: "1" });
  await expect(count(app)).toHaveText(/^[1-9]/);
  server.answer(`${TRADE}/deliveryplan-templates/filter-in-template`, {
    reply: { deliveryplanTemplateB: [] },
  });
  await filterBy(app, "明湖春");
  await expect(count(app)).toHaveText("0");
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("请至少选择一个商品");

  await tap(app, "搜索商品");
  await searchFor(app, "10004");
  await app.rows.tap();
  await tap(app, /^确定/);
  await expect(count(app)).toHaveText("1");
  await app.button("确定").tap();
  await expect(app.shown.getByLabel("周计划")).toHaveCount(1);
  const { name, specification, model } = server.db.goods.find(({ code }) => code === "10004")!;
  const line = {
    ...{ id: "template1-10004", dr: 0, deliveryplanTemplateId: "template1", selected: true },
    ...{ cmaterialId: expect.any(String), cmaterialCode: "10004", cmaterialFullName: name },
    ...{ cmaterialSpecification: specification, cmaterialModel: model, cmaterialBasicUnit: "箱" },
  };
  expect(app.sent(`${SALESMEN}/create`)).toEqual(
    [[], [line]].map((lines) => ({ id: "template1", pkOrgCode: "1", deliveryplanTemplateB: lines })),
  );
});

test("a narrowed detail says so and submits the whole plan; a refusal is shown", async ({ app, server }) => {
  const plan = openPlan(app);
  const lines = plan["planmaintainSalesmanB"];
  Object.assign(lines[0], { isOEM: null, plannumSeason: null });
  await app.openPage("pages/deliveryPlanMessage", { id: plan["id"] });
  await tap(app, "搜索商品");
  await searchFor(app, lines[0].cmaterialCode);
  await app.button("确定").tap();
  await expect(app.shown).toContainText("只显示符合条件的 1 个商品");
  await expect(app.rows).not.toContainText("委外");

  server.answer(`${SALESMEN}/submit`, { reply: { code: 501, message: "已过提报时间" } });
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("已过提报时间");
  const [{ planmaintainSalesmanB: submitted }] = app.sent(`${SALESMEN}/submit`) as [typeof plan];
  expect(submitted).toHaveLength(lines.length);
  expect(submitted[0].plannumSeason).toBe(0);

  await filterBy(app, "明湖春");
  await expect
    .poll(() => app.sent(`${SALESMEN}/filter-in-detail`).at(-1))
    .toEqual({
      pkOrg: "1201",
      headId: plan["id"],
      productLineId: "",
      brandId: expect.stringMatching(/^brand/),
      categoryId: "",
    });
  await app.button("显示全部").tap();
  await expect(app.rows).toHaveCount(lines.length);
});

test("the drill-down pages post to their own services only", async ({ app, server }) => {
  const url = `${SALESMEN}/submit` as const;
  for (const page of ["pages/deliveryPlanMessDetail", "pages/deliveryplanbranch"]) {
    await app.openPage(page, { url, chlid: {}, paramsData: {} });
    await expect(app.shown).toContainText("暂无数据");
  }
  expect(server.requestsTo(url)).toEqual([]);
});

test("slow weeks don't show up under another base, nor a week's figures under another one's header", async ({
  app,
  server,
}) => {
  await app.openPage("pages/deliveryplan");
  await filterBy(app, "济南基地");
  await tap(app, "筛选");
  await expect(chip(app, /第1周/)).toHaveCount(1);
  const weeks = server.hold(PERIODS);
  await chip(app, "更多").tap();
  await chip(app, "泰安基地").tap();
  await expect(chip(app, /第1周/)).toHaveCount(1);
  await weeks.release();
  await app.idle();
  await expect(chip(app, /第1周/)).toHaveCount(1);
  await tapLast(app, "完成");

  // Early in a month, its only week is the one that is still being planned.
  const open = server.db.demandPlans.find(({ substateCode }) => substateCode === "0");
  Object.assign(open!, { substateCode: "1", producebaseCode: "1" });
  await app.openPage("pages/deliveryplantrack");
  const header = app.shown.locator(".plan-week b");
  await expect(header).toHaveText(/第/);
  const before = await header.innerText();
  const other = before.includes("第1周") ? "第2周" : "第1周";
  const figures = server.hold(`POST ${TRADE}/accuracy/salesman`);
  await filterBy(app, new RegExp(other));
  await expect(header).toHaveCount(0);
  await app.shown.getByRole("tab", { name: "计划外" }).tap();
  await expect(header).toContainText(other);
  await figures.release();
  await app.idle();
  await expect(header).toContainText(other);
});

test("accuracy keeps side and level across the pickers, and a failure is no empty list", async ({
  app,
  server,
}) => {
  test.slow();
  const BRANCH = `${TRADE}/accuracy/branch` as const;
  await app.login("region");
  await app.openPage("pages/deliveryplantrack");
  await expect(app.shown.locator(".plan-week")).toContainText(/\d{4}\/\d\d\/\d\d-\d{4}\/\d\d\/\d\d/);
  await app.shown.getByRole("tab", { name: "计划外" }).tap();
  await tap(app, "筛选");
  await expect(chip(app, "济南基地")).toHaveAttribute("aria-pressed", "true");
  await expect.poll(() => lastPeriodQuery(app)).toEqual({ pkOrg: "org0212", count: "1" });
  await chip(app, "选择部门").tap();
  await tap(app, "济南办事处");
  await tapLast(app, "完成");
  await expect
    .poll(() => app.sent(BRANCH).at(-1))
    .toMatchObject({ inOrOut: "out", deptId: "dept02120101", baseCode: "1" });
  await app.rows.first().tap();
  await app.expectPage("pages/deliveryplanbranch");
  await expect(app.rows).toHaveCount(2);
  await tap(app, "返回");

  await tap(app, "搜索商品");
  await searchFor(app, "10001");
  await app.rows.tap();
  await searchFor(app, "10004");
  await app.rows.filter({ hasText: "10004" }).tap();
  server.answer(BRANCH, { reply: { code: -1, message: "本周数据尚未汇总" } });
  await tap(app, /^确定/);
  await expect(app.shown).toContainText("本周数据尚未汇总");
  expect(app.sent(BRANCH).at(-1)).toMatchObject({
    inOrOut: "out",
    deptId: "dept02120101",
    cmaterialCode: "10001,10004",
  });

  await filterByFirstGoods(app);
  await expect.poll(() => app.sent(BRANCH).at(-1)).toMatchObject({ inOrOut: "out", cmaterialCode: "10001" });
});

test("the accuracy filter names a chosen department in the compact build, too", async ({ app }) => {
  await app.login("region");
  await app.page.evaluate("__app.rest.isMin = true");
  await app.openPage("pages/deliveryplantrack");
  await expect(app.shown.locator(".plan-week")).toBeVisible();
  await tap(app, "筛选");
  await chip(app, "选择部门").tap();
  await tap(app, "济南办事处");
  await expect(chip(app, "移除济南办事处")).toBeVisible();
  await tapLast(app, "完成");
  await expect
    .poll(() => app.sent(`${TRADE}/accuracy/branch`).at(-1))
    .toMatchObject({ deptIdName: "济南办事处" });
});

test("another page's plan filter sets the accuracy page's own, which can add to it", async ({ app }) => {
  test.slow();
  const lastQuery = () => app.sent(`${TRADE}/accuracy/salesman`).at(-1);
  await app.openPage("pages/deliveryplantrack");
  await expect(app.shown.locator(".plan-week")).toBeVisible();
  await app.openPage("pages/samplePlanFilter");
  await tap(app, "筛选");
  for (const name of ["明湖春", "泰安基地", /第2周/, /^商品(?!分类)/]) await chip(app, name).first().tap();
  // A brand chip beneath the goods layer has the same name, so wait for the layer's rows.
  await app.idle();
  await app.page
    .locator(".filter")
    .getByText(/泉城老窖./)
    .last()
    .tap();
  await tapLast(app, "完成");
  await expect
    .poll(lastQuery)
    .toMatchObject({ baseCode: "1201", planWeekCode: "2", brandId: expect.stringMatching(/^brand/) });
  const { cmaterialCode } = lastQuery()!;
  expect(cmaterialCode).toMatch(/^\d+$/);

  await tap(app, "返回");
  await app.expectPage("pages/deliveryplantrack");
  await filterByFirstGoods(app);
  await expect.poll(() => lastQuery()?.["cmaterialCode"].split(",")).toEqual([cmaterialCode, "10001"]);
});

test("a withdrawn plan can be edited again; a cancelled edit leaves nothing behind", async ({ app }) => {
  await app.openPage("pages/deliveryplan");
  await app.rows.filter({ hasText: "未提交" }).tap();
  await app.button("提交").tap();
  await expect(app.button("收回")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
  await app.button("收回").tap();
  await app.button("编辑").tap();
  const weeks = app.shown.getByLabel("周计划");
  const before = await weeks.first().inputValue();
  const lines = await weeks.count();
  await weeks.first().fill("1");
  await app.shown.getByRole("button", { name: /^删除/ }).last().tap();
  await tap(app, "返回");
  await tapLast(app, "确定");
  await app.button("编辑").tap();
  await expect(weeks).toHaveCount(lines);
  await expect(weeks.first()).toHaveValue(before);
  await tap(app, "返回");
  await tapLast(app, "确定");
  await app.expectPage("pages/deliveryPlanMessage");
  await app.idle();
  openPlan(app)["substateCode"] = "1";
  await app.button("编辑").tap();
  await expect(app.toast).toHaveText(/已在别处修改/);
});

test("a new plan that may be stored already is sent again only after a question", async ({ app, server }) => {
  await app.openPage("pages/selectproduct", { jidi: "1" });
  await expect(count(app)).toHaveText(/^[1-9]/);
  await app.button("确定").tap();
  await type(app.shown.getByLabel("周计划").first(), "7");
  server.answer(`POST ${SALESMEN}`, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/断网/);
  await app.button("保存").tap();
  await expect(app.dialog).toContainText("再次保存可能会重复");
  const sent = app.sent(`POST ${SALESMEN}`);
  expect(sent).toMatchObject([{ producebaseCode: "1", substateCode: "0" }]);
  const [line] = sent[0]!["planmaintainSalesmanB"];
  expect(line).toMatchObject({ plannumWeek: "7", plannumMonth: 0, plannumSeason: 0, isOEM: 0, dr: 0 });
  expect(line).not.toHaveProperty("persistStatus");
});

test("a save that is repeated after a lost answer adds no line twice", async ({ app, server }) => {
  const plan = openPlan(app);
  const lines = plan["planmaintainSalesmanB"].length;
  await app.openPage("pages/deliveryPlanMessage", { id: plan["id"] });
  await app.button("编辑").tap();
  await app.button("添加商品").tap();
  await expect(count(app)).toHaveText("0");
  for (const index of [0, 1]) await app.rows.nth(index).tap();
  await app.button("确定").tap();
  await expect(app.shown.getByLabel("周计划")).toHaveCount(lines + 2);
  server.answer(`PUT ${SALESMEN}`, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toBeVisible();
  await tap(app, /^删除/);
  await app.button("保存").tap();
  await app.expectPage("pages/deliveryPlanMessage");
  await expect(app.rows).toHaveCount(lines + 1);
  const last = app.lastRequest(`PUT ${SALESMEN}`).body["planmaintainSalesmanB"].at(-1);
  expect(last).toMatchObject({ id: expect.any(String), persistStatus: "fdel", dr: 1 });
});

test("a long search result says where it ends, after one request", async ({ app, server }) => {
  await app.openPage("pages/deliveryPlanSearch", { listType: "DeliveryPlanTrak" });
  await searchFor(app, "度");
  await expect(async () => {
    await app.shown.locator(".list-end").scrollIntoViewIfNeeded();
    await expect(app.shown.getByText("已加载全部")).toBeVisible({ timeout: 300 });
  }).toPass();
  expect(server.requestsTo("zeb-base/base/goods/find-goods-fuzzy")).toHaveLength(1);
});

test("typing replaces a quantity's 0, and the buttons make room for the keyboard", async ({ app }) => {
  const deliveryPlan = { weekCode: "1", planmaintainSalesmanB: [{ cmaterialId: "1" }] };
  await app.openPage("pages/deliveryplanadd", { deliveryPlan });
  const [week, month] = [app.shown.getByLabel("周计划"), app.shown.getByLabel("月计划")];
  await week.tap();
  await month.tap();
  await app.page.keyboard.type("5");
  await expect(week).toHaveValue("0");
  await expect(month).toHaveValue("5");
  await expect(app.button("保存")).toBeVisible();
  await app.page.setViewportSize({ width: 390, height: 500 });
  await expect(app.button("保存")).toBeHidden();
  await month.blur();
  await expect(app.button("保存")).toBeVisible();
});

test("the option picker answers with bases, told apart by their codes, and pages on through customers", async ({
  app,
  server,
}) => {
  type Opener = { opener: { pick(page: string, query: object): void; answers: unknown[] } };
  const open = async (query: object) => {
    await app.expectPage("pages/samplePicking");
    await app.page.evaluate(
      (given) => (window as unknown as Opener).opener.pick("corpPages/deliveryPlanOptions", given),
      query,
    );
    await app.expectPage("corpPages/deliveryPlanOptions");
  };
  const lastAnswer = () => app.page.evaluate(() => (window as unknown as Opener).opener.answers.at(-1));
  await app.openPage("pages/samplePicking");

  await open({ type: "producebaseName", mulit: true, selectValue: "1201", mtitle: "别名" });
  await expect(app.shown.getByRole("heading", { level: 1 })).toHaveText("生产基地");
  await app.rows.first().tap();
  await expect(app.rows.filter({ has: app.page.locator(".ticked") })).toHaveText([/委外/, /泰安基地/]);
  await app.button("确定").tap();
  await expect
    .poll(lastAnswer)
    .toMatchObject({ multi: true, id: "1,1", code: "0,1201", text: "委外,泰安基地" });

  const customer = { id: "c1", code: "1", name: "泉城商贸", channelTypeName: "经销商", cityName: "济南" };
  server.answer("HTTP_CUSTOMERS_NOAPPLYLIST", { reply: ok({ content: [customer] }) });
  await open({ type: "getCustomersList", selectedTag: "a" });
  await expect(app.rows.nth(5)).toHaveText(/泉城商贸\s*经销商 · 济南/);
  expect(server.requestsTo("HTTP_CUSTOMERS_NOAPPLYLIST")[0]!.query).toEqual({ page: "1", size: "25" });
  await app.rows.nth(1).tap();
  await expect
    .poll(lastAnswer)
    .toEqual({ id: "1", code: "1", text: "济南基地", ext: "", type: "getCustomersList", selectedTag: "a" });
});
