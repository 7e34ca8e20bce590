/** The choice of business unit, market area and role at login: the account `multi` has several of each. */
import type { Page } from "@playwright/test";
import { type App, expect, test } from "../support/app";
import { chooser, logIn, openLogin } from "./byHand";

const CHOICE = "HTTP_BASE_SETROLEANDORGNIZE";
const tap = (page: Page, ...names: string[]) =>
  names.reduce(
    (done, name) => done.then(() => chooser(page).getByRole("button", { name, exact: true }).tap()),
    Promise.resolve(),
  );

async function askForChoice(app: App): Promise<void> {
  await openLogin(app);
  await logIn(app, "multi");
  await chooser(app.page).waitFor();
}

test("a login opens the home for the chosen role, and keeps every area to choose from", async ({
  app,
  server,
}) => {
  const { page } = app;
  await askForChoice(app);
  await expect(chooser(page).locator("[aria-pressed=true]")).toHaveCount(0);
  await tap(page, "确定");
  await expect(page.getByText("请选择角色")).toBeVisible();

  await tap(page, "Sundrel事业部", "临淄市场", "客户代表");
  const held = server.hold(CHOICE);
  await tap(page, "确定");
  await expect(chooser(page).getByRole("button", { name: "确定" })).toBeDisabled();
  await expect(chooser(page).getByRole("button", { name: "取消" })).toBeDisabled();
  await held.release();
  await expect(chooser(page)).toHaveCount(0);
  await expect(page.locator(".view-main .page")).toBeVisible();

  const choice = { role: "G07", organization: "org0215", marketAreaId: "area0215010202" };
  const calls = server.requestsTo(CHOICE).map(({ body }) => body);
  expect(calls).toEqual([{ userId: "user021202011", ...choice }]);
  expect(await app.stored("multicurrentRoleAndOrganize")).toBe("G07,org0215,area0215010202");
  expect(await app.stored("organizationId")).toBe("org0215");
  const record = JSON.parse((await app.stored("personInfoStr"))!);
  expect(record.organization).toHaveLength(1);
  expect(record.authority.role).toHaveLength(1);
  expect(record.marketArea).toHaveLength(4);
});

test("a choice that failed to save can be retried", async ({ app, server }) => {
  const { page } = app;
  await askForChoice(app);
  await tap(page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  server.answer(CHOICE, { reply: { status: 0, msg: "<i>请稍后再试</i>" } });
  await tap(page, "确定");
  await expect(page.getByText("<i>请稍后再试</i>")).toBeVisible();
  await expect(chooser(page).locator("[aria-pressed=true]")).toHaveCount(3);
  await tap(page, "确定");
  await expect(chooser(page)).toHaveCount(0);
  expect(server.requestsTo(CHOICE)).toHaveLength(2);
});

test("if the server requires a new login, the choice applies only after it", async ({ app, server }) => {
  const { page } = app;
  await askForChoice(app);
  await tap(page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  server.answer(CHOICE, { reply: { status: 1, data: "ok" } });
  await tap(page, "确定");
  await expect(page.getByText("事业部,区域市场及角色信息发生变化，请重新登录")).toBeVisible();
  await expect(chooser(page)).toHaveCount(0);
  await expect(page.locator("#mylogin")).toBeVisible();
  expect(await app.stored("personInfoStr")).toBeNull();
  expect(await app.stored("multicurrentRoleAndOrganize")).toBe("null,null,null");
});

test("after a switch without an answer, the former choice is sent again", async ({ app, server }) => {
  const { page } = app;
  const former = ["Sundrel事业部", "临淄市场", "客户代表", "确定"];
  await askForChoice(app);
  await tap(page, ...former);
  await page.locator(".ORGAREROLE").tap();
  await chooser(page).waitFor();
  server.answer(CHOICE, "lost");
  await tap(page, "Moravin事业部", "历下市场", "客户代表", "确定");
  await expect(app.toast).toBeVisible();
  await tap(page, ...former);
  await expect(chooser(page)).toHaveCount(0);
  const formerChoice = { role: "G07", organization: "org0215", marketAreaId: "area0215010202" };
  const otherChoice = { role: "G07", organization: "org0212", marketAreaId: "area0212010101" };
  expect(app.sent(CHOICE)).toEqual(
    [formerChoice, otherChoice, formerChoice].map((choice) => ({ userId: "user021202011", ...choice })),
  );
});

test("a role that was granted since the login needs a new login", async ({ app, server }) => {
  const { page } = app;
  await app.login("sales");
  server.db.accounts
    .find(({ login }) => login === "sales")!
    ["posts"].push({
      role: "branchManager",
      area: "0212010101",
    });
  await page.locator(".ORGAREROLE").tap();
  await chooser(page).waitFor();
  await tap(page, "Moravin事业部", "历下市场", "办事处经理", "确定");
  await expect(page.getByText("事业部,区域市场及角色信息发生变化，请重新登录")).toBeVisible();
  await logIn(app, "sales");
  await expect(page.locator(".home-head")).toContainText("办事处经理");
});
