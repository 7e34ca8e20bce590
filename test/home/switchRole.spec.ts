/** Working for another role, business unit or market area, from the header of the home page. */
import type { Page } from "@playwright/test";
import { ok } from "#standin/reply";
import { fillReport } from "../reports/steps";
import { chooser } from "../session/byHand";
import { App, expect, test } from "../support/app";

const RIGHTS = "HTTP_BASE_FINDAUTHLIST";
const CHOICE = "HTTP_BASE_SETROLEANDORGNIZE";
const TASKS = "HTTP_APPROVE_TASKORDERLIST_COUNT";

async function openChoice(app: App): Promise<void> {
  await app.login("multi");
  await app.page.locator(".ORGAREROLE").tap();
  await chooser(app.page).waitFor();
}

async function choose(page: Page, ...names: string[]): Promise<void> {
  for (const name of [...names, "确定"]) await chooser(page).getByRole("button", { name, exact: true }).tap();
}

test("another choice changes the header, the tiles and the red dot at once", async ({ app, server }) => {
  const { page } = app;
  const dot = page.locator(".tipSubmit-red-circle");
  server.answer(TASKS, { reply: ok(2) });
  await openChoice(app);
  await expect(dot).toHaveCount(1);
  server.answer(TASKS, { reply: ok(0) });
  await choose(page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  await expect(chooser(page)).toHaveCount(0);
  await expect(page.locator(".showMultipUserInfo")).toHaveText("巡查专员/Kestrin事业部");
  await expect(page.locator(".ORGAREROLE")).toHaveText(/蓬莱及长岛海岛综合试验区联合市场/);
  await expect(page.locator('[data-pageid="209"]')).toBeVisible();
  await expect(page.locator('[data-pageid="202"]')).toHaveCount(0);
  await expect(dot).toHaveCount(0);

  // Choosing the same again changes nothing.
  await page.locator(".ORGAREROLE").tap();
  await choose(page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  await expect(chooser(page)).toHaveCount(0);
  expect(server.requestsTo(CHOICE)).toHaveLength(1);

  await app.openPage("pages/myInfo");
  await expect(page.locator(".fact", { hasText: "区域市场" })).toContainText("蓬莱及长岛海岛");

  // He heads an office in another post only.
  await app.openPage("pages/scheduleVisitIndex");
  await app.idle();
  await expect(app.button("下属日程")).toHaveCount(0);
});

test("other tabs load the app anew for the chosen role", async ({ app, context, server }) => {
  await app.login("multi");
  const other = new App(await context.newPage(), server);
  await other.open();
  await other.page.locator(".ORGAREROLE").tap();
  await choose(other.page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  await expect(app.dialog).toContainText("您已在其他页面切换角色");
  await app.dialog.getByRole("button").tap();
  await expect(app.page.locator(".showMultipUserInfo")).toHaveText("巡查专员/Kestrin事业部");
});

test("after another choice, pickers don't use what they cached", async ({ app, server }) => {
  const openBrands = async () => {
    await app.openPage("corpPages/newAgentOptions?type=brandId");
    await expect(app.rows).toHaveCount(server.db.brands.length);
    await app.button("返回").tap();
  };
  await app.login("multi");
  await openBrands();
  await app.page.locator(".ORGAREROLE").tap();
  await choose(app.page, "Sundrel事业部", "临淄市场", "客户代表");
  await expect(chooser(app.page)).toHaveCount(0);
  await openBrands();
  expect(server.requestsTo("HTTP_CUSTOMERS_REFER_BRAND")).toHaveLength(2);
});

test("after another choice, new records belong to the chosen market area", async ({ app, server }) => {
  await openChoice(app);
  await choose(app.page, "Sundrel事业部", "临淄市场", "客户代表");
  await expect(chooser(app.page)).toHaveCount(0);
  await app.openPage("pages/posterminaladd", { selfPid: "201", isNew: "true" });
  await expect(app.shown.locator(".form-row", { hasText: "城市单元" })).toContainText("临淄市场");

  await app.openPage("pages/dailyReportAdd?isNew=true");
  await fillReport(app);
  await app.button("提交").tap();
  await expect
    .poll(() => server.requestsTo("POST HTTP_WORK_SAVE_DAILYS").at(-1)?.body)
    .toMatchObject({ orgId: "org0215", areaId: "area0215010202" });
});

test("a server that wants a new login for the choice gets one", async ({ app, server }) => {
  const { page } = app;
  await openChoice(app);
  server.answer(CHOICE, { reply: { status: 1, data: "ok" } });
  await choose(page, "Sundrel事业部", "临淄市场", "客户代表");
  await expect(page.getByText("事业部,区域市场及角色信息发生变化，请重新登录")).toBeVisible();
  await expect(page.locator("#mylogin")).toBeVisible();
});

test("a user whose rights were removed has to log in again", async ({ app, server }) => {
  const { page } = app;
  const lost = [
    {
      rights: { roles: null, organizations: null },
      text: "检测到当前用户未关联角色，请联系管理员调整后再试",
    },
    { rights: { roles: [], organizations: [{}] }, text: "检测到当前用户未关联角色，请联系管理员调整后再试" },
    {
      rights: { roles: [{}], organizations: [] },
      text: "检测到当前用户没有组织信息，请联系管理员调整后再试",
    },
  ];
  for (const { rights, text } of lost) {
    server.answer(RIGHTS, { reply: { status: 1, data: rights } });
    await app.login("multi");
    await page.locator(".ORGAREROLE").tap();
    await expect(page.getByText(text)).toBeVisible();
    await expect(page.locator("#mylogin")).toBeVisible();
  }
});

test("from the home page a role without a market area is remembered only once it is confirmed", async ({
  app,
}) => {
  const { page } = app;
  const KEY = "managercurrentRoleAndOrganize";
  const remembered = () => page.evaluate((key) => localStorage.getItem(key), KEY);
  await app.login("manager");
  await page.evaluate((key) => localStorage.removeItem(key), KEY);
  await page.locator(".ORGAREROLE").tap();
  await chooser(page).getByRole("button", { name: "取消" }).tap();
  expect(await remembered()).toBeNull();

  await page.locator(".J-back").tap();
  await page.locator(".multipUserInfoRow .row-tap").tap();
  await chooser(page).waitFor();
  expect(await remembered()).not.toBeNull();
});
