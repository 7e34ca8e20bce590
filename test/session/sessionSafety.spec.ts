/** A session is only ever ended, renewed or read by its own user. */
import type { Page, Route } from "@playwright/test";
import { router } from "#core/router";
import { App, expect, test } from "../support/app";
import { fromMenu, loginScreen, tapAbove } from "../support/steps";
import { callService, home, logIn, logInRemembered, logOut, openLogin } from "./byHand";
import { onPhone } from "./simulatedPhone";

const LOGIN = "HTTP_FENTRALOGIN_LOGIN";
const COUNT = "HTTP_AGENT_GETBULLETINCOUNTBYUSERID";

/** Holds the next request to `path`; the result answers it, with `json` or with the stand-in's own reply. */
async function hold(page: Page, path: string, trigger: () => Promise<unknown>) {
  let isTaken = false;
  const held = new Promise<Route>((resolve) => {
    // The route stays in place: removing it can strand other requests that are under way.
    const take = (route: Route) => {
      if (isTaken) return route.fallback();
      isTaken = true;
      return resolve(route);
    };
    void page.route(`**/${path}*`, take).then(trigger);
  });
  const route = await held;
  return async (json?: object) => {
    await (json ? route.fulfill({ json }) : route.continue());
    await (await route.request().response())?.finished();
  };
}

for (const code of ["901", "902"])
  test(`a late ${code} for the previous user does not log out the next`, async ({ app, page }) => {
    await app.login("sales");
    const answer = await hold(page, router[COUNT], () => callService(page));
    await logOut(app);
    await logIn(app, "branch");
    await expect(loginScreen(page)).toHaveCount(0);
    const token = await app.stored("token");

    await answer({ code });
    await app.openPage("pages/myAbout");
    await app.idle();
    expect(await app.stored("token")).toBe(token);
    expect(app.server.requestsTo("HTTP_USER_DEVICES_CHOICE")).toHaveLength(1);
  });

test("a tab asks for the login again once another tab has logged in somebody else", async ({
  app,
  context,
  server,
}) => {
  await app.login("sales");
  const other = new App(await context.newPage(), server);
  await other.open();
  await logOut(other);
  await logIn(other, "branch");
  await expect(loginScreen(app.page)).toBeVisible();
  await expect(app.dialog).toContainText("当前账户已在其他页面退出，请重新登录");
  const token = await other.stored("token");
  await app.dialog.getByRole("button").tap();
  await logIn(app, "sales");
  await expect(loginScreen(app.page)).toHaveCount(0);
  await expect(loginScreen(other.page)).toBeVisible();
  expect(await app.stored("token")).not.toBe(token);
});

for (const [box, report] of [
  ["empty", "902"],
  ["ticked", "901"],
] as const)
  test(`a logout in one tab leaves no password in the other's login, with 记住密码 ${box}`, async ({
    app,
    context,
    server,
  }) => {
    await openLogin(app);
    await app.page.getByLabel("记住密码").setChecked(box === "ticked");
    await logIn(app, "sales");
    await expect(home(app.page)).toBeVisible();
    const other = new App(await context.newPage(), server);
    await other.open();
    await logOut(other);
    server.answer(COUNT, report);
    await callService(app.page);
    await expect(loginScreen(app.page)).toBeVisible();
    await expect(app.page.locator("#login-password")).toHaveValue("");
  });

test("after the session has expired, one login serves both tabs", async ({ app, context, server }) => {
  await openLogin(app);
  await logIn(app, "sales");
  await expect(home(app.page)).toBeVisible();
  await app.openPage("pages/clientTransferAdd", { clientTransferData: server.db.transfers[2] });
  await app.shown.getByLabel("备注").fill("已当面交接");
  const other = new App(await context.newPage(), server);
  await other.open();
  server.db.sessions.length = 0;
  await other.openPage("pages/clientTransferApply");
  await logIn(other, "sales");
  await expect(home(other.page)).toBeVisible();

  await app.button("保存并提交").tap();
  await expect(app.toast).toHaveText("提交成功");
  await other.openPage("pages/clientTransferApply");
  await expect(other.rows.first()).toBeVisible();
});

test("a login that is cancelled in another tab doesn't change this tab's user", async ({
  app,
  context,
  server,
}) => {
  await openLogin(app);
  const other = new App(await context.newPage(), server);
  await other.open();
  await app.page.bringToFront();
  await logIn(app, "sales");
  await expect(home(app.page)).toBeVisible();
  server.answer("HTTP_LOGIN_CHECKSTATE", { reply: { success: 1, online: 1, msg: "是否继续？" } });
  await other.page.bringToFront();
  await logIn(other, "branch");
  await tapAbove(other, "取消");

  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await expect.poll(() => app.sent("HTTP_PERSONAL_ISAPPLY")).toMatchObject([{ userId: "user021201011" }]);
});

test("a save that a forced logout interrupts isn't submitted afterwards", async ({ app, page, server }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await fromMenu(app, "编辑");
  await app.expectPage("pages/clientTransferAdd");
  const save = server.hold("PUT HTTP_CUSTOMER_TRANSFER_MODIFY");
  await app.button("保存并提交").tap();
  await save.arrived;

  await onPhone(page, "receive", { msgCatalog: "99", content: "已在别处登录" });
  await expect(loginScreen(page)).toBeVisible();
  await save.release();
  await app.idle();
  await tapAbove(app, "确定");
  await logIn(app, "branch");
  await expect(loginScreen(page)).toHaveCount(0);
  await expect(home(page)).toBeVisible();
  await app.idle();
  expect(server.requestsTo("HTTP_APPROVE_TASKSTART")).toEqual([]);
});

test("a forced logout stops a silent re-login", async ({ app, page, server }) => {
  await logInRemembered(app);
  server.answer(COUNT, "901");
  const answer = await hold(page, router[LOGIN], () => callService(page));
  await onPhone(page, "receive", { msgCatalog: "99", content: "已在别处登录" });
  await expect(page.getByText("已在别处登录")).toBeVisible();
  await answer();
  await expect(page.locator("#mylogin .submit")).toHaveText("登录");
  expect(await app.stored("token")).toBeNull();
});

test("a session is never renewed with another account's password", async ({ app, page, server }) => {
  await logInRemembered(app);
  // Somebody else has signed in since without touching the remembered login, as a newcomer does.
  const session = { ...server.signIn("branch"), loginAccount: btoa("branch") };
  await page.evaluate((values) => void Object.assign(localStorage, values), session);
  await app.open("phone");
  server.answer("HTTP_USER_DEVICES_CHOICE", { status: 500 });
  server.answer(COUNT, "901");
  await callService(page);
  await expect(page.getByText("会话超时，请重新登录")).toBeVisible();
  expect(server.requestsTo(LOGIN)).toHaveLength(1);
});

test("a cancelled role choice leaves no session behind", async ({ app, page }) => {
  await openLogin(app);
  await logIn(app, "multi");
  await page.locator(".chooser").getByText("取消").tap();
  await page.getByText("注册账号").tap();
  await page.getByRole("button", { name: "返回" }).tap();
  await expect(loginScreen(page)).toBeVisible();
});

test("a framed page that redirects to the app's origin cannot read the session", async ({ app, page }) => {
  const spy = `<p id="found"></p><script>
    try { found.textContent = localStorage.token } catch { found.textContent = "blocked" }</script>`;
  const redirect = `<script>location = "${app.server.url}/spy"</script>`;
  await page.route("https://outside.example/", (route) =>
    route.fulfill({ contentType: "text/html", body: redirect }),
  );
  await page.route("**/spy", (route) => route.fulfill({ contentType: "text/html", body: spy }));
  await app.login("sales");
  await app.openPage("pages/externalPage", { outsideurl: "https://outside.example/" });
  await expect(page.frameLocator(".web-frame").locator("#found")).toHaveText("blocked");
});

test("the chosen language shows on the login screen and the tab bar", async ({ app, page }) => {
  await openLogin(app);
  await page.getByLabel("语言").selectOption("en-us");
  await expect(page.locator("#mylogin .submit")).toHaveText("Log in");
  await logIn(app, "sales");
  await expect(page.locator(".homeNavBar")).toContainText("Schedule");
  await page.reload();
  await expect(page.locator(".homeNavBar")).toContainText("Schedule");
});

for (const [name, reply] of [
  ["an unconfirmed takeover", '{"code":"902"}'],
  ["an empty reply", ""],
])
  test(`iOS enters the home after ${name}`, async ({ app, page }) => {
    await page.route(`**/${router.HTTP_IOS_LOGINOUT}*`, (route) => route.fulfill({ body: reply }), {
      times: 1,
    });
    await app.login("sales", "phone=ios");
    await expect(home(page)).toBeVisible();
  });
