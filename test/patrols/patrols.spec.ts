/** Starting a patrol, and enrolling in an activity. */
import { lastQuery, moveTo, search, shownQuery } from "../maps/steps";
import { type App, expect, test } from "../support/app";
import { tapAbove } from "../support/steps";

const SIGN = "HTTP_VISIT_SAVE_SIGN";
const NEARBY = "HTTP_POS_GETLIST_FINDALLFORDATE";
const SIGN_UPS = "HTTP_ACTIVITY_POTROL_ATTENDERFINDALL";
const sheet = (app: App) => app.page.locator(".patrol-sheet.modal-in");
const context = (app: App) =>
  app.page.evaluate(() => JSON.parse(atob(localStorage["chanalSeniorTerminalType"])));

test("a daily patrol signs in only with the dialog's own fix", async ({ app }) => {
  await app.login("patrol", "phone");
  await app.openPage("pages/patrolRefer", { plannedTime: 5 });
  const title = app.rows.first().locator(".row-title");
  const name = await title.textContent();
  await moveTo(app);
  await title.tap();
  await expect(sheet(app)).toContainText("未获取到位置信息");
  await tapAbove(app, "签到");
  await expect(app.page.getByRole("alertdialog")).toContainText("未获取到位置信息，请点击刷新位置");
  await tapAbove(app, "确定");

  await moveTo(app, { longitude: 117.1, latitude: 36.7, addresses: "花园路8号" });
  await tapAbove(app, "刷新位置");
  await expect(sheet(app)).toContainText("花园路8号");
  app.server.answer(SIGN, { reply: { status: 0, data: "今日签到次数已满" } });
  await tapAbove(app, "签到");
  await expect(app.toast).toHaveText("今日签到次数已满");
  await tapAbove(app, "签到");
  await app.expectPage("pages/vhactivitypatroladd");
  await expect(sheet(app)).toHaveCount(0);
  const signed = {
    longitude: 117.1,
    signAddress: "花园路8号",
    signType: "11",
    signRemark: `日常巡查[${name}]`,
  };
  expect(app.server.requestsTo(SIGN).map(({ body }) => body)).toMatchObject([signed, signed]);
  expect(await shownQuery(app)).toMatchObject({ plannedTime: 5, terminalName: name });
  const outlet = app.server.db.outlets.find((one) => one["name"] === name)!;
  expect(await context(app)).toEqual({
    chanalType: outlet["canalTypeId"],
    seniorTerminalType: outlet["seniorTerminalTypeId"],
    terminalGradeId: outlet["terminalGradeId"],
    inspectType: "uk_inspect_type_daily",
  });
});

test("without a position the list still pages; the other tab lists activities", async ({ app }) => {
  await app.login("patrol", "phone");
  await moveTo(app);
  await app.openPage("pages/patrolRefer");
  await expect(app.toast).toHaveText("定位失败，请开启定位后重试");
  await expect(app.button("默认排序")).toBeVisible();
  await app.rows.nth(14).scrollIntoViewIfNeeded();
  await expect.poll(() => lastQuery(app, NEARBY)).toMatchObject({ page: "1", orderBy: "0" });

  await app.shown.getByRole("tab", { name: "活动巡查" }).tap();
  await expect(app.button("新增终端")).toHaveCount(0);
  await expect(app.shown).toContainText("中秋终端陈列奖励");
  await app.shown.getByText("中秋终端陈列奖励").tap();
  await app.expectPage("pages/vhactivityposdetail");
  expect(await shownQuery(app)).toMatchObject({ activityId: "scheme1", activityCode: "01" });
});

test("after a failed bill or a form that didn't open, the patrol neither signs in nor creates a bill again", async ({
  app,
}) => {
  app.allow(/page not loaded/);
  const CREATE = "HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD";
  await app.login("patrol", "phone");
  const signUp = Object.assign(app.server.db.signUps[0]!, {
    applySeniorTypeCode: "03",
    applyObject: "王府婚宴",
  });
  await app.openPage("pages/vhpatrolReferposdetail");
  await app.idle();
  expect(app.server.requestsTo(SIGN_UPS)).toEqual([]);
  await tapAbove(app, "完成");
  await app.shown.getByText("王府婚宴").tap();
  await expect(sheet(app)).toContainText("泉城广场");
  app.server.answer(CREATE, { status: 500 });
  await tapAbove(app, "签到");
  await expect(app.page.locator(".toast .icon-error")).toBeVisible();
  await app.page.route(/vhactivitypatroladd/, (route) => route.abort());
  await tapAbove(app, "开始巡查");
  await expect(app.toast).toHaveText("发现好像断网了～");
  await app.page.unroute(/vhactivitypatroladd/);
  await tapAbove(app, "开始巡查");
  await app.expectPage("pages/vhactivitypatroladd");
  await expect(sheet(app)).toHaveCount(0);
  expect(app.sent(CREATE), "a refused one and its repetition").toHaveLength(2);
  expect(app.server.requestsTo(SIGN).map(({ body }) => body)).toMatchObject([
    { signType: "12", signRemark: "活动巡查[王府婚宴]" },
  ]);
  expect(app.server.requestsTo(CREATE).at(-1)?.body).toMatchObject({
    address: signUp["terminalStoreAddress"],
  });
  expect(await shownQuery(app)).toMatchObject({
    summaryId: signUp["id"],
    sumPotrolBaseId: signUp["sumPotrolBaseId"],
  });
  expect(await context(app)).toMatchObject({
    inspectType: "uk_inspect_type_activity",
    actScheme: signUp["actTypeId"],
  });
});

test("a patrol's bill is stored once, though its answer was lost", async ({ app, server }) => {
  await app.login("patrol", "phone");
  const bills = server.db.patrolBills.length;
  Object.assign(server.db.signUps[0]!, { applySeniorTypeCode: "03", applyObject: "王府婚宴" });
  await app.openPage("pages/vhpatrolReferposdetail");
  await tapAbove(app, "完成");
  await app.shown.getByText("王府婚宴").tap();
  await expect(sheet(app)).toContainText("泉城广场");
  server.answer("HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD", "lost");
  await tapAbove(app, "签到");
  await tapAbove(app, "开始巡查");
  await app.expectPage("pages/vhactivitypatroladd");
  expect(server.db.patrolBills).toHaveLength(bills + 1);
});

test("a sign-up leads to its records, and can be cancelled", async ({ app }) => {
  await app.login("patrol", "phone");
  const signUp = Object.assign(app.server.db.signUps[0]!, { applySeniorTypeCode: "02" });
  await app.openPage("pages/vhpatrolReferposdetail");
  await tapAbove(app, "完成");
  await expect(app.rows.first()).toContainText(/执行时间 \d{4}-\d\d-\d\d/);
  await app.button("更多").first().tap();
  await expect(app.page.getByText("查看巡查单")).toHaveCount(0);
  await tapAbove(app, "活动记录");
  await expect
    .poll(() => lastQuery(app, SIGN_UPS))
    .toMatchObject({ search_EQ_terminalId: signUp["terminalId"] });
  await app.button("返回").tap();
  await app.button("更多").first().tap();
  await tapAbove(app, "取消报名");
  await tapAbove(app, "取消");
  await app.idle();
  expect(app.server.requestsTo("HTTP_ACTIVITY_CANCEL_SIGN")).toEqual([]);
  await app.button("更多").first().tap();
  await tapAbove(app, "取消报名");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("取消报名成功");
  await expect(app.shown).toContainText(`共 ${app.server.db.signUps.length} 条报名`);

  const named = { terminalId: "outlet10001", applyObject: "王府婚宴", applySeniorType: "03" };
  await app.openPage("pages/patrolInspectlist", named);
  await expect.poll(() => lastQuery(app, SIGN_UPS)).toMatchObject({ search_EQ_applyObject: "王府婚宴" });
});

test("the sign-ups' filter finds a terminal by a part of its name", async ({ app }) => {
  await app.login("patrol");
  await app.openPage("pages/vhpatrolReferposdetail");
  const panel = app.page.locator(".filter");
  const { applyObject } = app.server.db.signUps[0]!;
  await panel.locator('[data-key="search_EQ_terminalId"]').tap();
  await panel.locator("#searchInput").fill(applyObject.slice(0, 4));
  await panel.locator(".ui-filterRefer-item", { hasText: applyObject }).tap();
  await panel.locator(".J-confirm-select").tap();
  await panel.locator(".confirm-btn").tap();
  await expect(app.rows.first()).toContainText(applyObject);
});

test("select-all adds to what was ticked under another search", async ({ app }) => {
  await app.login("sales");
  const [first, second] = app.server.db.outlets;
  await app.openPage("pages/posselected", {
    activityId: "scheme1",
    activityTypeCode: "01",
    fromPageUrl: "pages/vhactivityDetail",
  });
  await app.button("报名").tap();
  await expect(app.toast).toHaveText("请选择要报名的内容");
  await app.rows.nth(1).locator(".tick").tap();
  await app.button("请输入终端名称").tap();
  await search(app, first!["name"]);
  await expect(app.rows).toHaveCount(1);
  await app.shown.getByRole("checkbox", { name: "全选" }).tap();
  await app.button("报名").tap();
  const chooseNextMonth = async (label: string) => {
    await sheet(app).getByText(label).tap();
    const calendar = app.page.locator(".modal-in").last();
    await calendar.getByRole("button", { name: "下个月" }).tap();
    await calendar.getByText("15", { exact: true }).tap();
  };
  await chooseNextMonth("开始日期");
  await tapAbove(app, "确认报名");
  await expect(app.toast).toHaveText("开始日期不能大于结束日期");
  await chooseNextMonth("结束日期");
  await tapAbove(app, "确认报名");
  await app.expectPage("pages/vhactivityposdetail");
  await expect(app.toast).toHaveText("活动报名成功,可在日程中查看");
  const day = expect.stringMatching(/^\d{4}-\d\d-15$/);
  expect(app.server.requestsTo("HTTP_VH_ACTIVITY_APPLY")[0]?.body).toEqual(
    [second, first].map((outlet) => ({
      ...{ terminalStoreId: outlet!["id"], applyBaseId: "scheme1", applySeniorTypeCode: "01" },
      ...{ applyPerson: outlet!["contictsPerson"], phone: outlet!["contictsPhone"] },
      ...{ address: outlet!["address"], persistStatus: "new", startDate: day, endDate: day },
    })),
  );
});

test("persons are narrowed on the phone and assigned at once", async ({ app }) => {
  await app.login("sales");
  const person = Object.assign(app.server.db.persons[3]!, { name: "欧阳明月" });
  await app.openPage("pages/posselected", {
    attendrId: "signUp1",
    fromPageUrl: "pages/vhspecialactivityperson",
  });
  await app.button("搜索人员").tap();
  await search(app, "欧阳明");
  await expect(app.rows).toHaveCount(1);
  await app.rows.tap();
  await app.button("分配").tap();
  await app.expectPage("pages/vhspecialactivityperson");
  expect(app.server.db.signUpPersons).toHaveLength(1);
  const { id: personId, code: personCode, name: personName } = person;
  expect(app.sent("HTTP_ACTIVITY_SPECIAL_GET_PERSON")).toEqual([
    [
      {
        ...{ personId, personCode, personName, persistStatus: "new" },
        ...{ applyAttendrId: "signUp1", isMarrkPerson: 0 },
      },
    ],
  ]);
});
