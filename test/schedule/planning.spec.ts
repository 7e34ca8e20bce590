/** Planning a visit: a terminal from around the phone, then one tap on what to go there for. */
import type { Page } from "@playwright/test";
import { DAY } from "#core/dates";
import { townDay } from "#standin/data/team";
import { ok } from "#standin/reply";
import { call } from "../screen/samplePages";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, shown, test } from "../support/app";
import { onPage } from "../support/steps";

const NEARBY = "HTTP_POS_GETLIST_FINDALLFORDATE";
const PLANS = "POST HTTP_VISIT_RECORDS";
const UNIQUE = "POST HTTP_VISIT_VISITSUBECTSCHECKUNIQUE";

const rows = (page: Page) => shown(page).locator(".rows:not(.skeleton) > .row");
const choice = (page: Page, name: string) =>
  shown(page).locator(".row", { hasText: name }).locator(".row-tap");
const toast = (page: Page) => page.locator(".toast-text");

/** Opens the form for the outlet as the picker does. */
async function planFor(app: App, index: number, query: object = {}): Promise<string> {
  const { id, code, name, address, terminalGradeId } = app.server.db.outlets[index]!;
  await app.openPage("pages/scheduleVisitAdd", {
    ...{ terminalId: id, terminalCode: code, terminalName: name, address, terminalGradeId },
    ...{ plannedTime: Date.now(), organizationId: "unit", ...query },
  });
  await expect(choice(app.page, "客诉处理")).toBeVisible();
  return id;
}

test("terminals around are listed, searched and narrowed, the nearest first", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  await app.openPage("pages/referVisitCustomer", { plannedTime: Date.now() });
  await expect(rows(page)).toHaveCount(20);
  await expect(shown(page)).toContainText(/附近 \d+ 家终端/);
  const far = (await rows(page).locator(".day-distance").allTextContents()).map(
    (text) => Number.parseFloat(text) * (text.endsWith("公里") ? 1000 : 1),
  );
  expect(far).toEqual(far.toSorted((one, other) => one - other));
  expect(server.requestsTo(NEARBY)[0]!.query).toMatchObject({
    ...{ page: "0", size: "20", orderBy: "1", search_EQ_distance: "20", search_LIKE_name: "" },
    ...{ search_EQ_longitude: "117.0215", search_EQ_latitude: "36.6612" },
  });

  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page)).toHaveCount(40);
  await shown(page).getByRole("searchbox").fill("酒店");
  await shown(page).getByRole("button", { name: "搜索", exact: true }).tap();
  await expect(rows(page).first()).toContainText("酒店");
  expect(server.requestsTo(NEARBY).at(-1)!.query).toMatchObject({
    page: "0",
    search_LIKE_name: "%酒店%",
  });

  await shown(page).getByRole("button", { name: "筛选" }).tap();
  await page.locator(".layer").getByText("A级(餐饮)").tap();
  await page.locator(".layer").getByText("B级(餐饮)").tap();
  await page.getByRole("button", { name: "完成" }).tap();
  await expect
    .poll(() => server.requestsTo(NEARBY).at(-1)!.query["search_IN_terminalScaleApplys.newLevelid"])
    .toMatch(/^\w+,\w+$/);

  await shown(page).getByRole("searchbox").fill("没有这家店");
  await shown(page).getByRole("button", { name: "搜索", exact: true }).tap();
  await expect(shown(page)).toContainText("暂无数据，请使用关键字搜索");
});

test("without a position the list offers a retry, but not in a plain browser", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  await onPhone(page, "setPosition", { code: 2, message: "" });
  await app.openPage("pages/referVisitCustomer");
  const again = shown(page).getByRole("button", { name: "重新定位" });
  await expect(again).toBeVisible();
  await onPhone(page, "setPosition", { latitude: 36.66, longitude: 117.02 });
  await again.tap();
  await expect(rows(page)).toHaveCount(20);

  // The terminals found before would look like results of this search.
  await onPhone(page, "setPosition", { code: 2, message: "" });
  await shown(page).getByRole("searchbox").fill("酒店");
  await shown(page).getByRole("button", { name: "搜索", exact: true }).tap();
  await expect(again).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
  await onPhone(page, "setPosition", { latitude: 36.66, longitude: 117.02 });
  await again.tap();
  await expect(rows(page).first()).toContainText("酒店");

  await app.login("patrol");
  server.requests.length = 0;
  await app.openPage("pages/referVisitCustomer");
  await expect(shown(page)).toContainText("请在APP端进行该操作");
  await expect(shown(page).getByRole("button", { name: "新增终端" })).toHaveCount(0);
  expect(server.requestsTo(NEARBY)).toEqual([]);
});

test("a plan for today opens as a visit, one for later waits on its day", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const terminalId = await planFor(app, 40);
  await choice(page, "陈列检查").tap();
  await expect(toast(page)).toHaveText("保存成功");
  await onPage(page, "scheduleVisitMessage");
  const { body } = server.requestsTo(PLANS)[0]!;
  expect(body).toMatchObject({
    ...{ terminalId, type: "private", persistStatus: "new", dr: 0, id: null, ext30: null },
    ...{ subjectName: "陈列检查", visitDate: Date.parse(townDay()) },
    chanalType: server.db.outlets[40]!["canalTypeId"],
  });

  const later = Date.now() + 3 * DAY;
  await planFor(app, 41, { plannedTime: later });
  expect(app.lastRequest("HTTP_VISIT_SUBJECTS").query, "all of them").toMatchObject({ size: "999" });
  await choice(page, "陈列检查").tap();
  await onPage(page, "scheduleVisitIndex");
  await expect(shown(page).locator("#J-today-date")).toHaveText(townDay(later));
  await expect(shown(page)).toContainText(server.db.outlets[41]!["name"]);
});

test("what is planned already is opened, not planned again", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const { terminalId } = server.db.visits.find(({ id }) => id === "visit133")!;
  await planFor(
    app,
    server.db.outlets.findIndex(({ id }) => id === terminalId),
  );
  await choice(page, "日常拜访").tap();
  await onPage(page, "scheduleVisitMessage");
  await expect(shown(page)).toContainText("未拜访");
  expect(server.requestsTo(PLANS)).toEqual([]);
});

test("a failure leaves the form to try again, and two taps make one plan", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  server.answer("HTTP_VISIT_GETTBYTERMINALSTORE", { status: 502 }, 2);
  await planFor(app, 42);
  await choice(page, "新品推广").tap();
  await expect(toast(page)).toHaveText("发现服务器接口异常了～");
  expect(server.requestsTo(UNIQUE)).toEqual([]);
  server.answer(UNIQUE, { status: 502 });
  await choice(page, "新品推广").tap();
  await expect(toast(page)).toHaveText("请求异常,请重试");
  server.answer(PLANS, { reply: { status: 0, msg: "内部错误" } });
  await choice(page, "新品推广").tap();
  await expect(toast(page)).toHaveText("新增拜访失败,请重试！");

  const check = server.hold(UNIQUE);
  await choice(page, "新品推广").evaluate((row: HTMLElement) => {
    row.click();
    row.click();
  });
  await check.release();
  await expect(toast(page)).toHaveText("保存成功");
  await choice(page, "客诉处理").evaluate((row: HTMLElement) => row.click());
  await onPage(page, "scheduleVisitMessage");
  const { canalTypeId, seniorTerminalTypeId } = server.db.outlets[42]!;
  const plan = { chanalType: canalTypeId, seniorTerminalType: seniorTerminalTypeId };
  expect(app.sent(PLANS)).toMatchObject([plan, plan]);
});

test("an activity is planned by a tap, too, and carried out the same day", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const terminalStoreId = await planFor(app, 43);
  await choice(page, server.db.schemes[0]!["billCode"]).tap();
  await expect(toast(page)).toHaveText("保存成功");
  await expect.poll(async () => (await app.opened()).url).toBe("pages/activityVisitInspectionAdd");
  const marrkDate = townDay();
  expect((await app.opened()).query).toMatchObject({
    plannedTime: marrkDate,
    terminalStoreId,
    organzationId: "unit",
  });
  const { code, name, canalTypeId, terminalGradeId } = server.db.outlets[43]!;
  expect(server.requestsTo("POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD")[0]!.body).toEqual({
    ...{ terminalStoreId, terminalStoreCode: code, terminalStoreName: name, canalTypeId, terminalGradeId },
    ...{ applyBaseId: "scheme1", marrkDate },
    ...{ applySeniorTypeId: "activityKind01", applySeniorTypeCode: "01", applySeniorTypeName: "终端活动" },
  });
  await app.idle();
  const { terminalTypeId } = server.db.activityOrders.at(-1)!;
  expect(app.lastRequest("POST HTTP_BASE_TEMPLE_PROVIDE").body).toMatchObject({
    ...{ channelType: canalTypeId, terminalType: terminalTypeId },
  });
});

test("an activity that is planned but can't be read stands on the schedule", async ({ app, server }) => {
  await app.login("sales", "phone");
  await planFor(app, 43);
  server.answer("POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD", { reply: ok("1873649201849058931") });
  server.answer("HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL", "dropped");
  await choice(app.page, server.db.schemes[0]!["billCode"]).tap();
  await expect(toast(app.page)).toHaveText("保存成功");
  await app.expectPage("pages/scheduleVisitIndex");
});

test("the plan form asks for a terminal first if it was opened without one", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await page.locator("#toMy").tap();
  await shown(page).locator(".schedule-addbtn").tap();
  await onPage(page, "scheduleVisitAdd");
  await shown(page).getByText("拜访终端").tap();
  await rows(page).first().locator(".row-title").tap();
  await expect(choice(page, "日常拜访")).toBeVisible();
});

test("a visit that is changed keeps its day and what belongs to its terminal", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const record = server.db.visits.find(({ id }) => id === "visit143")!;
  const { terminalId, terminalName, terminalGradeId } = record;
  const pagefromurl = "pages/scheduleVisitMessageDetail";
  await app.openPage("pages/scheduleVisitAdd", { terminalId, terminalName, record, pagefromurl });
  await expect(shown(page).getByRole("heading", { name: "活动方案" })).toHaveCount(0);
  await expect(shown(page)).toContainText(townDay(record["visitDate"]));
  const other = record["subjectName"] === "客诉处理" ? "政策宣讲" : "客诉处理";
  await choice(page, other).tap();
  await onPage(page, "scheduleVisitIndex");
  expect(server.db.visits.find(({ id }) => id === "visit143")).toMatchObject({
    ...{ subjectName: other, visitDate: record["visitDate"], terminalGradeId },
  });
});

test("an order for a named object gets another activity, in the compact build too", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const order = server.db.activityOrders.find(({ id }) => id === "order111")!;
  Object.assign(order, { terminalStoreId: null, terminalStoreName: null, applyObject: "王府婚宴" });
  const plannedTime = Date.now() + DAY;
  const pagefromurl = "pages/activityVisitInspectionDetail";
  const query = { terminalId: null, record: order, plannedTime, pagefromurl };
  for (const [name, applyBaseId] of [
    ["中秋终端陈列奖励", "scheme1"],
    ["明湖春新品品鉴会", "scheme2"],
  ] as const) {
    await app.openPage("pages/scheduleVisitAdd", query);
    await expect(shown(page)).toContainText("王府婚宴");
    await choice(page, name).tap();
    await app.expectPage("pages/scheduleVisitList");
    expect(order).toMatchObject({
      ...{ applyBaseId, applyObject: "王府婚宴", terminalStoreId: null },
      marrkDate: townDay(plannedTime),
    });
    await page.evaluate("__app.rest.isMin = true");
  }
});

test("the compact build shows a day of one's own or of the department, and plans in one form", async ({
  app,
}) => {
  const { page, server } = app;
  await app.login("branch", "phone");
  await page.evaluate(() => {
    (window as unknown as { __app: { rest: { isMin: boolean } } }).__app.rest.isMin = true;
  });
  await page.locator("#toMy").tap();
  await expect(shown(page).locator("#J-visit-total-label")).toHaveText("今日拜访：");
  await expect(shown(page).locator("#J-visit-unfinished")).toHaveText("5");

  // Numbers of a day that was left in the meantime, and the user's own visits under the department's name.
  const late = { totalNum: 99, finishedNum: 99, unFinishedNum: 99, list: [] };
  const answered = page.waitForResponse(async (response) => (await response.text()).includes("99"));
  const held = server.hold("POST HTTP_VISIT_MYSCHEDULELIST", { reply: { status: 1, data: { visit: late } } });
  await shown(page).locator(".date-list:not(.date-today)").first().tap();
  await held.arrived;
  await shown(page).locator("#J-today-date").tap();
  await expect(shown(page).locator("#J-visit-unfinished")).toHaveText("5");
  await held.release();
  await answered;
  await expect(shown(page).locator("#J-manager-filter")).toHaveCount(0);
  server.answer("POST HTTP_VISIT_DEPTSCHEDULELIST", { status: 502 });
  await shown(page).getByRole("button", { name: "部门日程" }).tap();
  await expect(shown(page)).toContainText("加载失败");
  await expect(rows(page)).toHaveCount(0);
  await expect(shown(page).locator("#J-visit-total")).toHaveText("—");
  await shown(page).getByRole("button", { name: "重新加载" }).tap();
  await expect(rows(page).filter({ hasText: "郭子轩" })).toHaveCount(6);
  await expect(shown(page).locator("#J-visit-total")).toHaveText(String(await rows(page).count()));
  await expect(shown(page).locator("#J-manager-filter")).toBeVisible();

  await shown(page).locator(".know-report-btn").tap();
  await shown(page).getByRole("button", { name: "保存" }).tap();
  await expect(toast(page)).toHaveText("客户不能为空\n主题不能为空", { useInnerText: true });
  const subject = shown(page).locator(".form-row", { hasText: "拜访主题" });
  const chooseNearby = async (index: number) => {
    await shown(page).getByRole("button", { name: "附近客户" }).tap();
    await rows(page).nth(index).locator(".row-title").tap();
    await expect(subject, "the customer's usual one").toContainText("日常拜访");
  };
  await chooseNearby(1);
  await subject.tap();
  await choice(page, "客诉处理").tap();
  await expect(subject).toContainText("客诉处理");
  await chooseNearby(0);
  await shown(page).getByRole("button", { name: "语音输入" }).tap();
  await expect(shown(page).getByRole("textbox", { name: "备注" })).toHaveValue("今天进店拜访陈列整齐");
  await shown(page).getByRole("button", { name: "保存" }).tap();
  await onPage(page, "scheduleVisitIndex");
  expect(app.sent(PLANS)).toMatchObject([{ subjectName: "日常拜访", remark: /今天/ }]);
});

test("a plan form can't be left while it stores, and stores nothing once it is gone", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  await planFor(app, 3);
  const check = server.hold(UNIQUE);
  await choice(app.page, "客诉处理").tap();
  await check.arrived;
  await onPhone(app.page, "pressBack");
  expect(await app.address()).toBe("pages/scheduleVisitAdd");
  await call(app.page, "goBack");
  await check.release();
  await app.idle();
  expect(server.requestsTo(PLANS)).toHaveLength(0);
  expect(await app.address()).toBe("pages/home");
});
