/** Login, silent re-login, logout and forced logout. */
import type { Page } from "@playwright/test";
import { billNumber } from "#standin/data/random";
import { refuse } from "#standin/reply";
import { expect, test } from "../support/app";
import { loginScreen } from "../support/steps";
import { callService, home, logIn, logInRemembered, logOut, openLogin } from "./byHand";

const LOGIN = "HTTP_FENTRALOGIN_LOGIN";
const LOGOUT = "HTTP_FENTRALOGIN_LOGINOUT";
const COUNT = "HTTP_AGENT_GETBULLETINCOUNTBYUSERID";

const userName = (page: Page) => page.locator("#mylogin [name=username]");
const password = (page: Page) => page.locator("#login-password");
const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).tap();

test("a login opens the home once, and the password stays secret", async ({ app, server }) => {
  const { page } = app;
  await openLogin(app);
  const outdated = {
    form_tempStr: "of an earlier user",
    key_cache_third_district: "[]",
    FilterproductLines: "[]",
  };
  await page.evaluate((entries) => Object.assign(localStorage, entries), outdated);
  await tap(page, "登录");
  await expect(page.getByText("请输入用户名和密码！")).toBeVisible();

  const login = server.hold(LOGIN);
  await logIn(app, "sales");
  await expect(page.getByRole("button", { name: "正在登录" })).toBeDisabled();
  await password(page).press("Enter");
  await login.release();
  await expect(home(page)).toBeVisible();
  await expect(loginScreen(page)).toHaveCount(0);

  expect(server.requestsTo(LOGIN)).toHaveLength(1);
  const sent = server.requestsTo(LOGIN)[0]!;
  expect(sent.query["username"]).toBe("sales");
  expect(sent.query["password"]).toMatch(/^[0-9a-f]{512}$/);
  expect(sent.headers["token"]).toBeUndefined();
  const kept = await page.evaluate(() =>
    Object.entries({ ...localStorage }).map(([key, text]) => [key, key === "zkudid" ? text : atob(text)]),
  );
  expect(JSON.stringify(kept)).not.toContain("demo");
  expect(kept.filter(([key]) => key! in outdated)).toEqual([]);
  await app.idle();
  expect(app.sent("POST HTTP_USER_DEVICES")).toEqual([]);
  expect(await app.stored("finalRembAccount")).toBe("false");
  await logOut(app);
  await expect(password(page)).toHaveValue("");
});

test("a refused login keeps what was typed", async ({ app, server }) => {
  const { page } = app;
  await openLogin(app);
  await logIn(app, "sales", "wrong");
  await expect(page.getByText("用户名或密码错误")).toBeVisible();
  await expect(userName(page)).toHaveValue("sales");

  await password(page).fill("demo");
  for (const step of [
    "HTTP_FENTRALOGIN_GETENCRYPT",
    LOGIN,
    "HTTP_LOGIN_CHECKSTATE",
    "HTTP_FENTRALOGIN_LOGINAUTHOR",
  ] as const) {
    await expect(page.locator(".toast")).toHaveCount(0);
    server.answer(step, { status: 502 });
    await tap(page, "登录");
    await expect(page.getByText("登录失败，请检查网络是否正常"), step).toBeVisible();
    await expect(password(page)).toHaveValue("demo");
  }
  await tap(page, "登录");
  await expect(home(page)).toBeVisible();
});

test.describe("at a keyboard", () => {
  test.use({ isMobile: false, hasTouch: false });

  test("after a logout the login takes input at once, and the home is out of reach", async ({ app }) => {
    const { page } = app;
    await app.login("sales", "phone");
    await page.getByRole("link", { name: "我的" }).click();
    await page.getByRole("button", { name: "退出登录" }).click();
    await page.locator(".layer").getByText("退出登录", { exact: true }).click();
    await expect(userName(page)).toBeFocused();
    await expect(page.getByText("注册账号")).toBeVisible();
    await page.keyboard.press("Shift+Tab");
    await expect(page.locator("#zkContentViews :focus")).toHaveCount(0);
    await page.locator(".forget-password").click();
    const forgetPwd = page.locator(".page[data-page=forgetPwd]");
    await expect(forgetPwd).toBeVisible();
    await expect(page.locator(".tab-link")).toHaveCount(0);
    await forgetPwd.locator(".back").click();

    await page.keyboard.type("sales");
    await page.keyboard.press("Tab");
    await page.keyboard.type("wrong\n");
    await expect(page.getByText("用户名或密码错误")).toBeVisible();
    await page.keyboard.press("ControlOrMeta+a");
    await page.keyboard.type("demo\n");
    await expect(home(page)).toBeVisible();
  });
});

test("an account in use elsewhere is taken over only after a question", async ({ app, server }) => {
  const { page } = app;
  server.signIn("sales");
  server.db.sessions[0]!["cid"] = "another phone";
  await openLogin(app);
  await logIn(app, "sales");
  await expect(page.getByText("请谨慎操作")).toBeVisible();
  await page.locator(".dialog").getByText("取消").tap();
  await expect(page.getByRole("button", { name: "登录", exact: true })).toBeEnabled();
  expect(server.requestsTo("HTTP_FENTRALOGIN_LOGINAUTHOR")).toHaveLength(0);

  await tap(page, "登录");
  await page.locator(".dialog").getByText("确定").tap();
  await expect(home(page)).toBeVisible();
});

test("a login stops with an error if the check for other clients didn't run", async ({ app, server }) => {
  await openLogin(app);
  server.answer("HTTP_LOGIN_CHECKSTATE", { reply: { success: 0, msg: "账号已停用" } });
  await logIn(app, "sales");
  await expect(app.page.locator(".toast-container:has(.icon-error) .toast-text")).toHaveText("账号已停用");
  expect(server.requestsTo("HTTP_FENTRALOGIN_LOGINAUTHOR")).toHaveLength(0);
});

test("a phone is bound at its first login, and an account of another phone is sent back", async ({
  app,
  server,
}) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone");
  await logIn(app, "sales");
  await expect(page.getByText("用户已经成功绑定设备")).toBeVisible();
  expect(server.requestsTo("HTTP_FENTRALOGIN_LOGINAUTHOR")[0]!.query).toEqual({
    userId: "user021201011",
    cid: "simulated-push-client",
    uuid: "simulated-phone",
    isCache: "0",
  });
  expect(app.sent("POST HTTP_USER_DEVICES")).toEqual([
    {
      appUserId: "user021201011",
      appUserName: "郭子轩",
      uuid: "simulated-phone",
      imei: "860000000000001",
      modelName: "P60,版本号：12",
      vendorName: "HUAWEI",
    },
  ]);

  await page.evaluate(() => localStorage.clear());
  await app.open("phone");
  // The home may be open by the time the refusal comes.
  const binding = server.hold("HTTP_USER_DEVICES_ISBIND");
  await logIn(app, "bound");
  await expect(home(page)).toBeVisible();
  await binding.release();
  await expect(page.getByText("该账号已绑定其他设备，请联系管理员解绑")).toBeVisible();
  await expect(loginScreen(page)).toBeVisible();
  expect([await app.stored("token"), await app.stored("personInfoStr")]).toEqual([null, null]);
});

test("an account can't log in on another account's phone", async ({ app, server }) => {
  server.answer("POST HTTP_USER_DEVICES", { reply: refuse("该设备已绑定其他账号") });
  await app.page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone");
  await logIn(app, "sales");
  await expect(app.page.getByText("该设备已绑定其他账号")).toBeVisible();
  await expect(loginScreen(app.page)).toBeVisible();
});

test("an expired session is renewed once with the remembered password", async ({ app, server }) => {
  const { page } = app;
  await logInRemembered(app);

  for (const [renewals, reports] of [1, 3].entries()) {
    server.answer(COUNT, "901", reports);
    const login = server.hold(LOGIN);
    await callService(page, reports);
    await expect(page.getByText("会话超时，自动登录中").last()).toBeVisible();
    await expect(loginScreen(page)).toBeVisible();
    await login.release();
    await expect(loginScreen(page)).toHaveCount(0);
    await expect(home(page)).toBeVisible();
    expect(server.requestsTo(LOGIN)).toHaveLength(renewals + 2);
    expect(await app.stored("relogin")).toBeNull();
  }

  // The next start finds it too.
  await page.evaluate(() => localStorage.removeItem("token"));
  await app.open("phone");
  await expect(userName(page)).toHaveValue("sales");
  await expect(password(page)).toHaveValue("demo");
});

test("an expired session without a remembered password ends on the login", async ({ app, server }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await page.evaluate(() => localStorage.setItem("cDeviceId", btoa("client 1")));
  const token = await app.stored("token");
  server.answer(COUNT, "901");
  await callService(page);
  await expect(page.getByText("会话超时，请重新登录")).toBeVisible();
  await expect(loginScreen(page)).toBeVisible();
  expect(await app.stored("personInfoStr")).toBeNull();
  // The logout request carries the ending session's token.
  await expect.poll(() => server.requestsTo(LOGOUT).length).toBe(1);
  const { query, headers } = server.requestsTo(LOGOUT)[0]!;
  expect([query["userId"], query["cid"], headers["token"]]).toEqual(["user021201011", "client 1", token]);

  // Nobody is signed in any more: a late report has nothing to renew.
  server.answer(COUNT, "901");
  await callService(page);
  await expect.poll(() => server.requestsTo(COUNT).length).toBe(2);
  expect(server.requestsTo(LOGIN)).toHaveLength(0);
});

test("a takeover is announced once and ends the session", async ({ app, server }) => {
  const { page } = app;
  await app.login("sales");
  server.answer(COUNT, "902", 2);
  await callService(page, 2);
  await expect(page.getByText("当前账户已在其他客户端登录")).toBeVisible();
  await expect(page.locator(".dialog")).toHaveCount(1);
  await page.locator(".dialog").getByText("确定").tap();
  await expect(loginScreen(page)).toBeVisible();
  await logIn(app, "sales");
  await expect(home(page)).toBeVisible();
});

test("a logout announced in the phone's own dialog doesn't wait for its button", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/sampleLogout");
  await app.button("下线").tap();
  await expect(app.page.locator(".phone-dialog")).toContainText("账号已在别处登录");
  await expect.poll(() => server.requestsTo(LOGOUT)).toHaveLength(1);
  expect(await app.stored("token")).toBeNull();
  await app.page.locator(".phone-dialog").getByText("确定").tap();
  await expect(loginScreen(app.page)).toBeVisible();
});

test("earlier accounts are offered, and each can be dropped", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("accountList", btoa("sales1|sales|branch")));
  await openLogin(app);
  await expect(userName(page)).toHaveValue("branch");
  await tap(page, "用过的账号");
  await expect(page.locator(".accountItem")).toHaveText(["sales1", "sales", "branch"]);
  await tap(page, "删除sales");
  await expect(page.locator(".accountItem")).toHaveText(["sales1", "branch"]);
  expect(await app.stored("accountList")).toBe("sales1|branch");
  await page.locator(".accountItem").first().tap();
  await expect(userName(page)).toHaveValue("sales1");
  await expect(page.locator(".list-login")).toHaveCount(0);
});

test("a link leads through the login to its page", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("autourl=pages_forgetPwd&autourlparam=username~13821201011");
  await logIn(app, "sales");
  const linked = page.locator("#view-3.view-main .page[data-page=forgetPwd]");
  await expect(linked.locator("[name=username]")).toHaveValue("13821201011");
});

test("a link opens a bill to read, not to approve another one under its name", async ({ app, server }) => {
  const refund = server.db.approvals.find((flow) => flow["processDefinitionKey"] === "refund_apply")!;
  const task = `taskId~${refund["steps"].at(-1).taskId}*orderDealType~on*orderTaskType~CHECK*orderSystemType~plat`;
  await app.login("branch", `autourl=pages_clientTransferMessage&autourlparam=billId~transfer101*${task}`);
  await expect(app.shown.getByText(billNumber("YJ", 101))).toBeVisible();
  await app.idle();
  await expect(app.button("同意")).toHaveCount(0);
  expect((await app.opened()).query).toEqual({ billId: "transfer101" });
});

test("a link neither brings content of its own nor stores a record", async ({ app, server }) => {
  const bill = "applyBaseId~scheme4*applySeniorTypeCode~01*terminalStoreId~outlet10001";
  for (const link of [
    "pages_externalPage?outsideurl=https://outside.example/",
    "pages_informationMessDetail?title=Warning",
    `pages_activityVisitInspectionAdd&autourlparam=${bill}`,
  ]) {
    await app.login("sales", `autourl=${link}`);
    await app.idle();
    await app.expectPage("pages/home");
  }
  expect(server.requestsTo("POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD")).toEqual([]);
});
