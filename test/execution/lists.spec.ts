/** The lists of activities, an activity's sign-ups and its persons. */
import { lastQuery, search, shownQuery } from "../maps/steps";
import { type App, expect, test } from "../support/app";
import { tapAbove } from "../support/steps";
import { choose, field, line, openTab } from "./steps";

const LIST = "HTTP_VH_ACTIVITY_GETLIST";
const SIGN_UPS = "HTTP_ACTIVITY_GETAPPLY_LIST";
const APPLY = "HTTP_VH_ACTIVITY_APPLY";

async function filterBy(app: App, chip: string): Promise<void> {
  await app.button("筛选").tap();
  await app.page.locator(".modal-in").getByText(chip, { exact: true }).tap();
  await tapAbove(app, "完成");
}

test("home mode retries the classes, and another class drops the type filter", async ({ app }) => {
  await app.login("sales");
  app.server.answer("HTTP_VH_ACTIVITY_GETLISTTYPE", { status: 500 });
  await app.openPage("pages/vhactivitylist", { junpPath: "homes" });
  await app.button("重新加载").tap();
  await expect(app.rows).toHaveCount(2);
  await filterBy(app, "社区推广");
  await expect(app.rows).toHaveCount(1);

  await app.button("市场活动").tap();
  await tapAbove(app, "终端活动");
  await expect(app.rows).toHaveCount(5);
  expect(lastQuery(app, LIST)).toEqual({ page: "0", size: "15", search_EQ_applySeniorType: "01" });

  await app.button("请输入活动主题").tap();
  await search(app, "婚宴");
  await expect(app.rows).toHaveCount(1);
  await app.button("取消").tap();
  await expect(app.rows).toHaveCount(5);
});

test("a list opened by its code alone looks the class up for a new application", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/terminalactivitylist");
  await app.button("新增活动申请").tap();
  await app.expectPage("pages/mkma/activityApplyBasicInfoEdit");
  const kind = { activityTypeId: "applyType20", activityTypeCode: "01", policyTypeId: "policyType20" };
  expect(await shownQuery(app)).toMatchObject({ ...kind, junpPath: "HomePage" });
});

test("the inspection list asks for a type, and posts its filter", async ({ app }) => {
  await app.login("patrol");
  await app.openPage("pages/vhactivityinspect");
  await expect(app.shown).toContainText("请选择活动类型");
  await app.button("选择").tap();
  await tapAbove(app, "终端活动");
  await filterBy(app, "未结案");
  await expect(app.rows).toHaveCount(2);
  await app.rows.first().tap();
  await expect(app.shown.getByRole("heading", { level: 1 })).toHaveText("终端活动详情");
  await expect(app.button("报名")).toHaveCount(0);
  await app.button("结案报告").tap();
  await expect(app.toast).toHaveText("未结案，无结案报告");
});

test("a patrol officer signs nobody up or off, but applies, assigns, edits and saves", async ({ app }) => {
  await app.login("patrol");
  await app.openPage("pages/terminalactivitylist");
  await app.button("新增活动申请").tap();
  await app.expectPage("pages/mkma/activityApplyBasicInfoEdit");

  await app.openPage("pages/vhactivityposdetail", { activityId: "scheme2", activityCode: "03" });
  await expect(app.button("分配").first()).toBeVisible();
  for (const name of ["报名", "编辑", "取消报名"]) await expect(app.button(name)).toHaveCount(0);
  await app.rows.first().tap();
  await app.expectPage("pages/vhspecialactivityapplyDetail");
  await expect(app.button("保存")).toBeVisible();
  await app.button("返回").tap();
  await app.expectPage("pages/vhactivityposdetail");
  const fromPatrol = { applyattendr: "signUp1", fromPageUrl: "pages/vhpatrolReferposdetail" };
  await app.openPage("pages/vhspecialactivityapplyDetail?t=1", fromPatrol);
  await expect(app.shown).toContainText("报名对象");
  await expect(app.button("保存")).toHaveCount(0);

  const order = app.server.db.activityOrders.find(({ billStatus }) => billStatus === "01")!;
  await app.openPage("pages/activityVisitInspectionDetail", { sumInspectBaseId: order["id"] });
  await expect(app.button("保存")).toBeVisible();
  await app.button("更多操作").tap();
  await tapAbove(app, "编辑");
  await app.expectPage("pages/scheduleVisitAdd");
});

test("a closed activity offers no sign-up, also after an edit and a cancel", async ({ app }) => {
  await app.login("sales");
  const { db } = app.server;
  db.schemes[0]!["applyBillStatusCode"] = "03";
  const [past, coming] = db.signUps.filter(({ applyBaseId }) => applyBaseId === "scheme1");
  Object.assign(past!, { startDate: Date.now() - 86_400_000, endDate: Date.now() - 86_400_000 });
  Object.assign(coming!, { startDate: Date.now(), endDate: null });
  await app.openPage("pages/vhactivityDetail", { applyId: "scheme1", activityCode: "20" });
  await app.shown.getByText("终端明细(7)").tap();

  await app.button("编辑").first().tap();
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("执行日期不可小于当天日期");
  await line(app, "applyattendr_startDate").tap();
  await app.page
    .locator(".modal-in")
    .getByText(/确定|完成/)
    .tap();
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("开始日期不能大于结束日期");
  await app.button("返回").tap();
  await tapAbove(app, "确定");
  coming!["sumPotrolBaseId"] = "patrol9";
  await app.button("编辑").nth(1).tap();
  await app.button("保存").tap();
  await app.expectPage("pages/vhactivityposdetail");
  expect(app.server.requestsTo(APPLY)).toMatchObject([
    { body: [{ id: coming!["id"], persistStatus: "upd", endDate: "", sumPotrolBaseId: "patrol9" }] },
  ]);

  await app.button("取消报名").first().tap();
  await tapAbove(app, "确定");
  await expect(app.shown).toContainText("共 6 条报名");
  await expect(app.button("报名")).toHaveCount(0);
  const before = app.server.requestsTo(SIGN_UPS).length;
  await app.button("请输入报名对象名称").tap();
  await search(app, "没有");
  await expect(app.shown).toContainText("暂无数据");
  expect(app.server.requestsTo(SIGN_UPS).slice(before)).toMatchObject([{ query: { size: "25" } }]);
  await app.button("返回").tap();
  await expect(app.shown).toContainText("终端明细(6)");
});

test("an object is signed up in the template of its activity, and gets persons", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/vhactivityposdetail", { activityId: "scheme2", activityCode: "03" });
  await app.button("报名").tap();
  await field(app, "applyattendr_applyObject").fill("王府婚宴");
  await field(app, "applyattendr_applyPerson").fill("王先生");
  await line(app, "applyattendr_startDate").tap();
  await app.page
    .locator(".modal-in")
    .getByText(/确定|完成/)
    .tap();
  app.server.answer(APPLY, { reply: { status: 0, msg: "名额已满" } });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("名额已满");
  await app.button("保存").tap();
  await expect(app.rows.first()).toContainText("王府婚宴");
  expect(app.server.requestsTo("HTTP_BASE_TEMPLE_PROVIDE")[0]?.body).toMatchObject({
    actScheme: "activityType03",
  });
  const sent = app.server.requestsTo(APPLY)[1]!.body[0];
  expect(sent).toMatchObject({
    ...{ persistStatus: "new", applyBaseId: "scheme2", applySeniorTypeCode: "03", applyShipments: [] },
  });
  expect(sent.items[0]).toMatchObject({ key: "applyObject" });

  await app.button("分配").first().tap();
  await expect(app.shown).toContainText("共 0 人");
  await app.button("分配").tap();
  for (const index of [0, 1]) await app.rows.nth(index).locator(".tick").tap();
  await app.button("分配").tap();
  await app.expectPage("pages/vhspecialactivityperson");
  await expect(app.rows).toHaveCount(2);
  await app.button("请输入人员姓名").tap();
  await search(app, app.server.db.persons[1]!["name"]);
  await expect(app.shown).toContainText("共 1 人");
});

test("a template with only a start date signs up for that one day", async ({ app }) => {
  await app.login("sales");
  const [head] = app.server.db.templates.find(({ busiObject }) => busiObject === "applyattendr")!["schema"]
    .head.comps;
  head.items = head.items.filter(({ key }: { key: string }) => key !== "endDate");
  const selectedData = app.server.db.signUps[0]!;
  selectedData["startDate"] = Date.parse("2099-03-01T00:00+08:00");
  await app.openPage("pages/vhspecialactivityapply", { selectedData, activityId: "scheme2" });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("修改成功");
  expect(app.server.requestsTo(APPLY)[0]?.body).toMatchObject([
    { startDate: "2099-03-01", endDate: "2099-03-01" },
  ]);
});

test("a sign-up that is edited again after a lost answer gets each new row once", async ({ app, server }) => {
  await app.login("sales");
  const signUp = server.db.signUps[0]!;
  const count = signUp["applyShipments"]?.length ?? 0;
  const day = Date.parse("2099-03-01T00:00+08:00");
  Object.assign(signUp, { startDate: day, endDate: day });
  const selectedData = structuredClone(signUp);
  await app.openPage("pages/vhspecialactivityapply", { selectedData, activityId: "scheme2" });
  await openTab(app, "用酒计划");
  await choose(app, line(app, "applyShipment_productCategoryId"));
  server.answer(APPLY, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("修改成功");
  expect(signUp["applyShipments"]).toHaveLength(count + 1);
});
