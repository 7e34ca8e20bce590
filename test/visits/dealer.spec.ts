/** Dealer visits: planned, signed in within 1 km, filled in and found again. */
import { townDay } from "#standin/data/team";
import { ok, refuse } from "#standin/reply";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { back, row } from "../support/steps";
import { step } from "./steps";

const LIVE = "pages/scheduleVisitClienteleMessage";
const CREATE = "POST HTTP_CUSTOMERVISIT_RECORDS";

/** Puts the phone so many kilometres south of the dealer. */
function standAt({ page, server }: App, dealerId: string, distance = 0) {
  const { latitude, longitude } = server.db.customers.find(({ id }) => id === dealerId)!;
  return onPhone(page, "setPosition", {
    latitude: latitude - distance / 111.3195,
    longitude,
    addresses: "经十路1号",
  });
}

/** Makes one of today's dealer visits a planned one. */
function plannedVisit({ server }: App) {
  const visit = server.db.dealerVisits.find(({ id }) => id === "dealerVisit132")!;
  return Object.assign(visit, { status: 0, isSigned: 0, signTime: null, type: "private" });
}

test("a dealer visit is planned, signed in, filled in and listed", async ({ app }) => {
  const { page, server } = app;
  const dealer = server.db.customers[0]!;
  await app.login("sales", "phone");
  await standAt(app, dealer["id"], 1.2);
  await app.openPage("pages/referVisitClientele", { plannedTime: Date.now() });
  await app.shown.getByRole("searchbox").fill(dealer["name"]);
  await expect(app.rows).toHaveCount(1);
  await app.rows.tap();

  server.answer(CREATE, { status: 500 });
  await row(app, "客诉处理").tap();
  await expect(app.toast).toHaveText(/./);
  await expect(app.toast).not.toHaveText("拜访记录已存在！");
  server.answer(CREATE, { reply: refuse("duplicate key") });
  await row(app, "客诉处理").tap();
  await expect(app.toast).toHaveText("拜访记录已存在！");
  await row(app, "客诉处理").tap();
  await app.expectPage(LIVE);

  await app.button("签到").tap();
  await expect(app.toast).toHaveText(/距离1\.2\d*km，超出签到有效范围/);
  await standAt(app, dealer["id"], 0.9);
  server.answer("POST HTTP_CUSTOMERVISIT_RECORDSSIGNIN", { reply: { status: 0, data: "不在考勤时段" } });
  await app.button("签到").tap();
  await expect(app.toast).toHaveText("不在考勤时段");
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
  const [id, visitDate] = [server.db.dealerVisits.at(-1)!["id"], Date.parse(townDay())];
  const subject = server.db.pickerOptions.find(({ name }) => name === "客诉处理")!;
  expect(app.lastRequest(CREATE).body).toEqual({
    ...{ distributorId: dealer["id"], distributorCode: dealer["code"], distributorName: dealer["name"] },
    ...{ subjectId: subject["id"], subjectName: "客诉处理", visitDate },
    ...{ organizationId: "org0212", marketAreaId: null },
  });
  expect(app.lastRequest("POST HTTP_CUSTOMERVISIT_RECORDSSIGNIN").body).toEqual({
    ...{ id, address: "经十路1号", longitude: dealer["longitude"] },
    latitude: expect.closeTo(dealer["latitude"] - 0.9 / 111.3195, 6),
  });
  await app.button(dealer["name"]).tap();
  await app.expectPage("pages/clienteleMessage");
  await app.shown.locator(".customer-address").tap();
  await app.expectPage("pages/mapposition");
  await back(app);
  await app.expectPage("pages/clienteleMessage");
  await back(app);
  await app.expectPage(LIVE);
  await app.button("更多").tap();
  await expect(page.locator(".menu-rows .row")).toHaveText(["作废"]);
  await page.keyboard.press("Escape");

  await step(page, "拜访总结").tap();
  await app.shown.locator("textarea").first().fill("已换货");
  await app.button("保存").tap();
  await expect(step(page, "拜访总结")).toContainText("已完成");

  await app.openPage("pages/scheduleVisitList");
  await app.shown.locator(".title-menu").tap();
  await page.locator(".menu-rows").getByText("客户拜访").tap();
  await expect(
    app.rows.filter({ hasText: dealer["name"] }).filter({ hasText: "客诉处理" }).first(),
  ).toContainText("已完成");
});

test("a sign-in that has arrived without an answer shows at once, or after the next tap is refused", async ({
  app,
  server,
}) => {
  const visit = plannedVisit(app);
  await app.login("sales", "phone");
  await standAt(app, visit["distributorId"]);
  const signIn = "POST HTTP_CUSTOMERVISIT_RECORDSSIGNIN";
  const refusal = { reply: { status: 0, data: "该拜访已签到" } };
  for (const [answer, told] of [
    ["lost", /断网/],
    [refusal, "该拜访已签到"],
  ] as const) {
    Object.assign(visit, { status: 0, isSigned: 0 });
    await app.openPage(`${LIVE}?t=${answer}`, { scheduleId: visit["id"], plannedTime: visit["visitDate"] });
    await app.button("签到").waitFor();
    if (answer === refusal) visit["isSigned"] = 1;
    server.answer(signIn, answer);
    await app.button("签到").tap();
    await expect(app.toast).toHaveText(told);
    await expect(app.shown).toContainText("签到成功");
  }
});

test("a dealer visit can be voided although it comes from a route", async ({ app }) => {
  const visit = Object.assign(plannedVisit(app), { type: "public" });
  const query = { scheduleId: visit["id"], plannedTime: visit["visitDate"] };
  await app.login("sales", "phone");
  await app.openPage(`${LIVE}?t=1`, query);
  await expect(app.button("签到")).toBeVisible();
  await expect(app.button("更多"), "before it has begun").toHaveCount(0);
  Object.assign(visit, { isSigned: 1, status: 1 });
  await app.openPage(`${LIVE}?t=2`, query);
  await app.button("更多").tap();
  await app.page.locator(".menu-rows").getByText("作废").tap();
  await app.dialog.getByText("客户停业").tap();
  await app.dialog.getByRole("button", { name: "确定" }).tap();
  await expect(app.toast).toHaveText("作废成功！");
  expect(app.sent("POST HTTP_CUSTOMERVISIT_CANCELRECORD")).toEqual([
    { id: visit["id"], cancelReason: "客户停业" },
  ]);
});

test("编辑 changes the planned visit and stores no second one", async ({ app }) => {
  const { page, server } = app;
  const visit = plannedVisit(app);
  const { id, visitDate } = visit;
  await app.login("sales", "phone");
  await app.openPage(LIVE, { scheduleId: id, plannedTime: visitDate });
  // Left unsaved, so the subject saved after it counts.
  await app.shown.getByText("拜访主题", { exact: true }).tap();
  await row(app, "节前备货").tap();
  await expect(app.button("保存更改")).toBeVisible();
  await app.button("更多").tap();
  await page.locator(".menu-rows").getByText("编辑").tap();
  await row(app, "政策宣讲").tap();
  await app.expectPage(LIVE);
  await expect(app.shown).toContainText("政策宣讲");
  await expect(app.button("保存更改")).toHaveCount(0);
  const subject = server.db.pickerOptions.find(({ name }) => name === "政策宣讲")!;
  expect(visit).toMatchObject({ subjectName: "政策宣讲", subjectCode: subject["code"], visitDate });
  expect(server.requestsTo(CREATE)).toEqual([]);
});

test("the older page locks all but the inventory, and saves over the sign-in without losing it", async ({
  app,
}) => {
  const { page, server } = app;
  const visit = plannedVisit(app);
  await app.login("sales", "phone");
  await standAt(app, visit["distributorId"]);
  const record = { ...visit, distributorLatitude: 1, distributorLongitude: 1, officeId: "office" };
  server.answer("HTTP_CUSTOMERVISIT_GETRECORDDETAIL", {
    reply: ok({ record, stocks: [{ id: "stock" }], displays: [] }),
  });
  await app.openPage("pages/scheduleClienteleVisitMessage", { scheduleId: visit["id"] });
  await expect(step(page, "月度盘点")).toContainText("已完成");
  await expect(step(page, "陈列检查")).toContainText("未完成");
  await step(page, "陈列检查").tap();
  await expect(app.toast).toHaveText("请先签到");
  await step(page, "月度盘点").tap();
  await app.expectPage("pages/scheduleCustomerVisitAddMonthlyInventory");
  // Only a form that has loaded asks.
  await app.idle();
  expect(app.lastRequest("HTTP_CUSTOMERVISIT_MONTHLYCHECKSFINDANDINIT").query).toEqual({
    ...{ recordId: visit["id"], distributorId: visit["distributorId"] },
  });
  expect((await app.opened()).query).toMatchObject({ organzationId: visit["organizationId"] });
  await back(app);
  await app.dialog.getByText("确定").tap();

  await app.openPage("pages/scheduleClienteleVisitMessage", { scheduleId: visit["id"] });
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
  await app.shown.getByText("拜访主题", { exact: true }).tap();
  await row(app, "节前备货").tap();
  await app.button("保存更改").tap();
  await app.expectPage("pages/scheduleCustomerVisitMessageDetail");
  expect(server.requestsTo("HTTP_CUSTOMERVISIT_SUBJECTS")[0]!.query["distributorId"]).toBe(
    visit["distributorId"],
  );
  expect(visit).toMatchObject({ subjectName: "节前备货", isSigned: 1, status: 1 });
});
