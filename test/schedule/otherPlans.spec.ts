/** Plans after a lost answer or past midnight, and the older plan forms. */

import { DAY } from "#core/dates";
import { townDay } from "#standin/data/team";
import { type App, expect, test } from "../support/app";
import { row, tapAbove } from "../support/steps";

async function openPlanForm(app: App, plannedTime: number): Promise<void> {
  const { id, name } = app.server.db.outlets[0]!;
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitAdd", { terminalId: id, terminalName: name, plannedTime });
  await expect(row(app, "客诉处理")).toBeVisible();
}

async function chooseNextMonth(app: App, day: number): Promise<void> {
  await app.shown.getByText("计划日期").tap();
  await app.page.getByRole("button", { name: "下个月" }).tap();
  await app.page
    .locator(".rd-day:not(.rd-day-other)")
    .nth(day - 1)
    .tap();
}

test("after a lost answer, an execution order is planned again only if the user wants it", async ({
  app,
}) => {
  const { server } = app;
  await openPlanForm(app, Date.now() + 5 * DAY);
  const before = server.db.activityOrders.length;
  const scheme = row(app, "中秋终端陈列奖励");
  server.answer("POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD", "lost");
  await scheme.tap();
  await expect(app.toast).toContainText("断网");
  await scheme.tap();
  await tapAbove(app, "取消");
  expect(server.db.activityOrders).toHaveLength(before + 1);
  await scheme.tap();
  await tapAbove(app, "仍要保存");
  await expect(app.toast).toHaveText("保存成功");
  expect(server.db.activityOrders).toHaveLength(before + 2);
});

test("after a change of day, the former day's activities can't be planned, nor after a failed request", async ({
  app,
}) => {
  await openPlanForm(app, Date.now());
  const activity = row(app, "中秋终端陈列奖励");
  await expect(activity).toBeVisible();
  const held = app.server.hold("HTTP_ACTIVITY_VISIT_PROGRAMME", { status: 500 });
  await chooseNextMonth(app, 5);
  await expect(activity).toHaveCount(0);
  await held.release();
  await expect(app.button("重新加载")).toBeVisible();
  await expect(activity).toHaveCount(0);
});

test("a form that was opened before midnight plans for the new day", async ({ app }) => {
  await openPlanForm(app, Date.now());
  await app.page.clock.setFixedTime(Date.now() + DAY);
  await row(app, "客诉处理").tap();
  await expect(app.toast).toHaveText("保存成功");
  expect(townDay(app.server.db.visits.at(-1)!["visitDate"])).toBe(townDay(Date.now() + DAY));
});

test("in December, a plan for January falls into the next year", async ({ app }) => {
  const lastDay = Date.parse("2026-12-31T10:00+08:00");
  await app.page.clock.setFixedTime(lastDay);
  await openPlanForm(app, lastDay);
  await chooseNextMonth(app, 5);
  await row(app, "客诉处理").tap();
  await expect(app.toast).toHaveText("保存成功");
  expect(townDay(app.server.db.visits.at(-1)!["visitDate"])).toBe("2027-01-05");
});

test("the empty form of 立即安排 doesn't stay behind the planned visit", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitIndex");
  await app.button("立即安排").tap();
  await app.shown.getByText("拜访终端").tap();
  await app.expectPage("pages/referVisitCustomer");
  await app.rows.first().locator(".row-title").tap();
  await row(app, "客诉处理").tap();
  await app.expectPage("pages/scheduleVisitMessage");
  await expect(app.page.locator('.page[data-page="scheduleVisitAdd"]')).toHaveCount(0);
});

test("on a narrow phone the day's total stands apart from its counts", async ({ app }) => {
  await app.page.setViewportSize({ width: 320, height: 640 });
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitIndex");
  await app.shown.locator(".date-list:not(.date-today)").first().tap();
  await app.idle();
  const total = await app.shown.locator("#J-visit-total").evaluate((el) => {
    const text = document.createRange();
    text.selectNodeContents(el);
    return text.getBoundingClientRect().right;
  });
  const counts = await app.shown
    .locator(".day-count")
    .evaluateAll((all) => all.map((el) => el.getBoundingClientRect().toJSON()));
  expect(counts[0].left - total).toBeGreaterThan(16);
  expect(counts.at(-1).right).toBeLessThanOrEqual(304);
});

test("the one-screen form takes a nearby customer, asks before it plans again, and is gone once saved", async ({
  app,
}) => {
  const { server } = app;
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitDetail");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/客户不能为空\s*主题不能为空/);
  await expect(app.shown.getByRole("alert")).toHaveText("客户不能为空");

  await app.button("附近客户").tap();
  await app.expectPage("corpPages/newAgentGoodOptions");
  const name = (await app.rows.first().locator(".row-title").textContent())!;
  await app.rows.first().tap();
  await expect(app.shown.locator(".picker-form")).toContainText(name);
  await app.shown.getByText("拜访主题").tap();
  await row(app, "日常拜访").tap();
  await row(app, "客诉处理").tap();
  await app.shown.locator(".bottom-bar .action").last().tap();
  server.answer("POST HTTP_VISIT_RECORDS", "lost");
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  await app.button("保存").tap();
  await tapAbove(app, "仍要保存");

  await app.expectPage("pages/scheduleVisitIndex");
  await expect(row(app, name)).toBeVisible();
  await expect(app.page.locator('.page[data-page="ScheduleVisitDetail"]')).toHaveCount(0);
  const customer = server.db.customers.find((one) => one["name"] === name)!;
  expect(app.lastRequest("POST HTTP_VISIT_SUBJECTS").body).toMatchObject({ customerId: customer["id"] });
  const subjects = server.db.pickerOptions.filter((one) => ["日常拜访", "客诉处理"].includes(one["name"]));
  expect(app.lastRequest("POST HTTP_VISIT_RECORDS").body).toEqual({
    ...{ customerId: customer["id"], customerCode: customer["code"], customerName: name },
    ...{ subjectId: subjects.map(({ id }) => id).join(), subjectName: "日常拜访,客诉处理" },
    ...{ plannedTime: expect.any(Number), remark: "" },
    ...{ personId: "person021201011", personCode: expect.any(String), personName: "郭子轩" },
    ...{ userId: "user021201011", orgId: "org0212", departmentId: "dept02120101" },
    ...{ marketId: "area0212010101", marketName: "历下市场" },
  });

  await row(app, name).tap();
  await expect(app.shown.locator(".visit-way")).toContainText(customer["detailAddr"]);
  await app.button(name).tap();
  await app.expectPage("pages/clienteleMessage");
  await expect(app.shown).toContainText(customer["code"]);
});

test("editing a plan shows and keeps the record's own day", async ({ app }) => {
  const visit = app.server.db.visits.find(({ id }) => id === "visit141")!;
  const { visitDate } = visit;
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitAddDetail", {
    scheduleId: "visit141",
    plannedTime: Date.now() - 9 * DAY,
  });
  await expect(app.shown.locator(".picker-form")).toContainText(visit["terminalName"]);
  await expect(app.shown).toContainText(townDay(visitDate));
  await app.shown.getByLabel("备注").fill("带价格牌");
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitMessage");
  expect(visit).toMatchObject({ visitDate, remark: "带价格牌" });
});
