/** The day's schedule: what it shows of which day, and where it leads. */
import type { Page } from "@playwright/test";
import { DAY } from "#core/dates";
import { townDay, townTime } from "#standin/data/team";
import { type App, expect, shown, test } from "../support/app";
import { reopenAt } from "../support/clock";
import { back, tapAbove } from "../support/steps";

const VISITS = "HTTP_VISIT_GETSCHEDULES";
const PATROLS = "HTTP_ACTIVITY_SUM_POTROL_BASES_FIND_ALL_NEW";

const rows = (page: Page, area = "visitItemsWrap") => shown(page).locator(`#${area} > .row`);
const number = (page: Page, name: string) => shown(page).locator(`#J-visit-${name}`);

async function openSchedule(app: App, account = "sales"): Promise<void> {
  await app.login(account, "phone");
  await app.page.locator("#toMy").tap();
  await expect(
    rows(app.page, account === "patrol" ? "visitActiveItemsWrap" : "visitItemsWrap"),
  ).not.toHaveCount(0);
}

/** With a finger: a browser may take a touch for scrolling, a mouse never. */
async function swipe(page: Page, aside: number): Promise<void> {
  const strip = (await shown(page).locator("#scheduledateWrap").boundingBox())!;
  const [x, y] = [strip.x + strip.width / 2, strip.y + strip.height / 2];
  const hand = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: { x: number; y: number }[]) =>
    hand.send("Input.dispatchTouchEvent", { type, touchPoints });
  await touch("touchStart", { x, y });
  for (const part of [0.3, 0.6, 1]) await touch("touchMove", { x: x + aside * part, y: y + 6 * part });
  await touch("touchEnd");
  await hand.detach();
}

test("today's visits stand in their order, counted by their state", async ({ app }) => {
  const { page, server } = app;
  const order = server.db.activityOrders.find(({ id }) => id === "order111")!;
  Object.assign(order, { applyObject: "王府婚宴", terminalStoreAddress: "王府街 2 号" });
  // Usually a bare list.
  server.answer("HTTP_ACTIVITY_VISIT_GETFORINSPECT", { reply: { content: [order], totalElements: 1 } });
  await openSchedule(app);
  await expect(rows(page)).toHaveCount(6);
  await expect(rows(page).nth(1)).toContainText(/进行中.*路线.*日常拜访.*\d+ 米/s);
  await expect(rows(page, "visitCustomerItemsWrap")).toHaveCount(2);
  await expect(rows(page, "visitActiveItemsWrap")).toContainText([/未执行.*王府婚宴.*王府街 2 号/s]);
  await expect(shown(page).locator(".day-summary")).toHaveText(
    /今日：8\s*3未拜访\s*2进行中\s*2已完成\s*1已作废/,
  );
  await expect(shown(page).locator("#J-today-date")).toHaveText(townDay());
  expect(server.requestsTo(VISITS).map(({ query }) => query)).toEqual([
    { date: townDay(), page: "0", size: "100" },
  ]);
});

test("the week turns by a swipe; the date leads back to today", async ({ app }) => {
  const { page } = app;
  await openSchedule(app);
  await swipe(page, -160);
  const label = shown(page).locator("#J-visit-total-label");
  await expect(label).toHaveText(`${townDay(Date.now() + 7 * DAY)}拜访：`);
  await expect(shown(page)).toContainText("这一天没有日程");
  await expect(number(page, "total")).toHaveText("0");
  await swipe(page, 160);
  await expect(label).toHaveText("今日：");
  await shown(page).locator(".date-list:not(.date-today)").first().tap();
  await expect(label).toHaveText(/^\d{4}-\d\d-\d\d拜访：$/);
  await shown(page).locator("#J-today-date").tap();
  await expect(label).toHaveText("今日：");
  await expect(rows(page)).toHaveCount(6);
});

test("a schedule that stayed open overnight turns to the new day", async ({ app }) => {
  const { page, server } = app;
  await openSchedule(app);
  await reopenAt(page, townTime(1, 8));
  await expect(shown(page).locator("#J-today-date")).toHaveText(townDay(townTime(1, 12)));
  await expect(shown(page).locator("#J-visit-total-label")).toHaveText("今日：");
  await expect(rows(page)).toHaveCount(4);

  // It was left on the next day, on which a visit has been done by the time the user looks again.
  await app.openPage("pages/scheduleVisitIndex", { selectedDayId: townTime(2, 8) });
  await expect(number(page, "completedNum")).toHaveText("0");
  server.db.visits.find(({ id }) => id === "visit151")!["status"] = 3;
  await reopenAt(page, townTime(2, 9));
  await expect(number(page, "completedNum")).toHaveText("1");
  await expect(shown(page).locator(".date-today.date-list-active")).toBeVisible();
});

test("a visit opens to work on while its day isn't over, else to read", async ({ app }) => {
  const { page, server } = app;
  await openSchedule(app);
  const backToSchedule = async () => {
    await page.getByRole("button", { name: "返回", exact: true }).last().tap();
    await expect(shown(page)).toHaveAttribute("data-page", "scheduleVisitIndex");
  };
  const visit = server.db.visits.find(({ id }) => id === "visit133")!;
  await rows(page).nth(2).tap();
  await expect
    .poll(() => app.opened())
    .toMatchObject({
      url: "pages/scheduleVisitMessage",
      query: {
        scheduleId: visit["id"],
        customerId: visit["customerId"],
        status: 0,
        pagefromurl: "pages/scheduleVisitIndex",
      },
    });
  // What was done there shows at the return.
  visit["status"] = 3;
  await backToSchedule();
  await expect(number(page, "completedNum")).toHaveText("3");

  await rows(page).filter({ hasText: "已作废" }).tap();
  await expect.poll(() => app.opened()).toMatchObject({ url: "pages/scheduleVisitMessageDetail" });
  await backToSchedule();

  const plannedTime = Date.now() + DAY;
  await app.openPage("pages/scheduleVisitMessage", { scheduleId: "visit143", plannedTime });
  await backToSchedule();
  await expect(shown(page).locator("#J-today-date")).toHaveText(townDay(plannedTime));

  const order = server.db.activityOrders.find(({ id }) => id === "order111")!;
  order["applyBaseStatus"] = "03";
  await shown(page).locator(".day-date").tap();
  await rows(page, "visitActiveItemsWrap").first().tap();
  await app.expectPage("pages/activityVisitInspectionDetail");
  order["applyBaseStatus"] = "02";
  await backToSchedule();
  await app.idle();
  await rows(page, "visitActiveItemsWrap").first().tap();
  await expect.poll(async () => (await app.opened()).url).toBe("pages/activityVisitInspectionAdd");
  const { query } = await app.opened();
  expect(query).toMatchObject({ sumInspectBaseId: "order111", organzationId: expect.stringMatching(/./) });
});

test("on a poor network a day keeps what it shows and offers to load again", async ({ app }) => {
  const { page, server } = app;
  await openSchedule(app);
  server.answer("HTTP_CUSTOMERVISIT_GETSCHEDULES", { status: 502 });
  await shown(page).locator(".date-list.date-today").tap();
  await expect(shown(page).locator(".retry-line")).toContainText("加载失败");
  await expect(rows(page)).toHaveCount(6);
  await shown(page).getByRole("button", { name: "重新加载" }).tap();
  await expect(shown(page).locator(".retry-line")).toHaveCount(0);

  server.answer(VISITS, { status: 502 });
  await swipe(page, -160);
  await expect(shown(page)).toContainText("加载失败，请检查网络后重试");
  await expect(number(page, "total")).toHaveText("—");
  await expect(rows(page)).toHaveCount(0);
});

test("the patrol sees its bills, and a manager can open the subordinates' schedule", async ({ app }) => {
  const { page } = app;
  await openSchedule(app, "patrol");
  await expect(rows(page, "visitActiveItemsWrap")).toHaveCount(5);
  await expect(shown(page).locator(".day-summary")).toHaveText(
    /今日：5\s*3未拜访\s*1进行中\s*1已完成\s*0已作废/,
  );
  await expect(shown(page).locator(".schedule-addbtn, .b-2")).toHaveCount(0);
  await expect(shown(page).locator(".visitlisthref_my")).toHaveText(/巡查列表/);
  await rows(page, "visitActiveItemsWrap").first().tap();
  await expect.poll(async () => (await app.opened()).url).toMatch(/^pages\/vhactivitypatroladd/);
  await app.idle();
  expect(app.lastRequest("POST HTTP_BASE_TEMPLE_PROVIDE").body).toMatchObject({
    inspectType: "uk_inspect_type_daily",
  });
  await back(app);
  await tapAbove(app, "确定");
  await app.expectPage("pages/scheduleVisitIndex");
  await app.idle();
  expect(app.lastRequest(PATROLS).query).toEqual({ search_EQ_date: townDay(), page: "0", size: "100" });

  await openSchedule(app, "branch");
  await shown(page).getByRole("button", { name: "下属日程" }).tap();
  await expect.poll(async () => (await app.opened()).url).toMatch(/^pages\/scheduleDeptList/);
});

test("quick actions start other work from here", async ({ app }) => {
  const { page, server } = app;
  await openSchedule(app);
  const start = async (name: string) => {
    await shown(page).getByRole("button", { name: "快捷操作" }).tap();
    await page.locator(".quick-actions").getByText(name).tap();
  };
  await start("新增目标");
  await page.locator("#targaddlist").getByRole("button", { name: "确定" }).tap();
  await expect(page.locator("#targaddlist")).toHaveCount(0);
  server.answer("HTTP_CUSTOMERS_GETSUBMENU", { reply: [] });
  await start("新增零售商");
  await expect(page.locator(".toast-text")).toHaveText("没有获取到零售商的渠道id,请联系管理员");
  await start("新增零售商");
  await expect
    .poll(() => app.opened())
    .toMatchObject({ url: "pages/clienteleAdded", query: { channelId: /./ } });
});

test("a return to the schedule from another tab brings the schedule's own tab forward", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  const tomorrow = Date.now() + DAY;
  await app.openPage("pages/scheduleVisitIndex", { selectedDayId: tomorrow });
  await expect(page.locator("#toMy")).toHaveClass(/active/);
  await expect(shown(page).locator("#J-today-date")).toHaveText(townDay(tomorrow));
  await expect(rows(page)).toHaveCount(4);
});
