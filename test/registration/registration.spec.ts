/** New accounts: by the login screen, by a link, by the older way; and always a way back to the login. */
import type { Page } from "@playwright/test";
import { chooser, openLogin } from "../session/byHand";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { holdClock } from "../support/clock";
import { loginScreen } from "../support/steps";

const SEND = "HTTP_REGISTER_SENDVALIDCODE";
const CREATE = "POST HTTP_REGISTER_CHECKACCOUNT";

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
const field = (page: Page, id: string) => page.locator(`.page-current #${id}`);

const NEWCOMER = {
  cUserName: "newcomer",
  cPassword: "field2026",
  cFullName: " 高岚 ",
  cEmail: "gao@example.com",
  cName: "济南远山商贸有限公司",
  cAlias: "远山",
};

async function fill(page: Page, values: Record<string, string>): Promise<void> {
  for (const [id, text] of Object.entries(values)) await field(page, id).fill(text);
}

/** The code as it was sent. */
async function sentCode({ server }: App): Promise<string> {
  await expect.poll(() => server.db.textCodes.length).toBe(1);
  return server.db.textCodes[0]!["code"];
}

async function proveContact(app: App, contact: string): Promise<void> {
  const { page } = app;
  await field(page, "registernew_account").fill(contact);
  await button(page, "获取验证码").tap();
  await field(page, "registernew_verification").fill(await sentCode(app));
  await button(page, "下一步").tap();
}

test("a new user verifies a phone number, enters the company and is logged in", async ({ app, server }) => {
  const { page } = app;
  await page.clock.install();
  await openLogin(app);
  await button(page, "注册账号").tap();
  await app.picture("register-1");

  await field(page, "registernew_account").fill("1390531000");
  await expect(button(page, "获取验证码")).toBeDisabled();
  await field(page, "registernew_account").fill("13905310001");
  server.answer(SEND, { reply: { code: 500, message: "短信发送过于频繁" } });
  await button(page, "获取验证码").tap();
  await expect(page.getByText("短信发送过于频繁")).toBeVisible();
  // On a busy machine the clock would run on between two looks at the label.
  await holdClock(page);
  await button(page, "获取验证码").tap();
  await expect(button(page, "获取验证码")).toHaveCount(0);
  await page.clock.runFor(1000);
  await expect(page.locator(".get-code")).toContainText("120");
  await app.picture("register-2");
  await page.clock.runFor(119_000);
  await expect(page.locator(".get-code")).toContainText(/^1秒/);
  await page.clock.runFor(1000);
  await expect(button(page, "获取验证码")).toBeEnabled();
  await page.clock.resume();

  await field(page, "registernew_verification").fill("12a");
  await expect(button(page, "下一步")).toBeDisabled();
  await field(page, "registernew_verification").fill("1");
  await button(page, "下一步").tap();
  await expect(page.getByText("验证码错误或已失效")).toBeVisible();
  await field(page, "registernew_verification").fill(await sentCode(app));
  await button(page, "下一步").tap();

  await expect(page.getByRole("heading", { name: "设置账户信息" })).toBeVisible();
  await expect(field(page, "cMobile")).toHaveValue("13905310001");
  await expect(field(page, "cMobile")).toHaveAttribute("readonly");
  await app.picture("register-3");
  await fill(page, NEWCOMER);
  await field(page, "cPasswordConfirm").fill("field");
  await app.picture("register-4");
  await button(page, "注册").tap();
  await expect(page.getByText("两次密码输入不同")).toBeVisible();
  expect(server.requestsTo(CREATE)).toHaveLength(0);
  await field(page, "cPasswordConfirm").fill(NEWCOMER.cPassword);
  await page.clock.runFor(3000);
  await button(page, "注册").tap();

  const count = page.locator(".registered [role=status]");
  await expect(count).toContainText("3");
  await page.clock.runFor(1000);
  await expect(count).toContainText("2");
  await app.picture("register-5");
  await page.clock.runFor(1000);
  await expect(page.locator(".home-head")).toContainText("高岚");
  await expect(page.locator(".layer")).toHaveCount(0);
  const { cName, cAlias, ...account } = NEWCOMER;
  expect(server.requestsTo(CREATE).map(({ body }) => body)).toEqual([
    {
      contactWay: "13905310001",
      accountInfo: { ...account, cMobile: "13905310001" },
      oCorp: { cName, cAlias },
    },
  ]);
  const kept = await page.evaluate(() => Object.values({ ...localStorage }).join(" "));
  expect(kept).not.toContain(btoa(NEWCOMER.cPassword));
});

test("a newcomer who cancels the choice of a role gets to the login", async ({ app, server }) => {
  const { page } = app;
  await openLogin(app);
  await button(page, "注册账号").tap();
  await proveContact(app, "13905310001");
  await fill(page, { ...NEWCOMER, cPasswordConfirm: NEWCOMER.cPassword });
  const login = server.hold("HTTP_FENTRALOGIN_LOGIN");
  await button(page, "注册").tap();
  await login.arrived;
  server.db.accounts.at(-1)!["posts"].push({ role: "branchManager", area: "02120101" });
  await login.release();
  await chooser(page).getByRole("button", { name: "取消" }).tap();
  await expect(page.locator("#mylogin [name=username]")).toHaveValue(NEWCOMER.cUserName);
  await expect(page.locator(".registered")).toHaveCount(0);
});

test("registration by link ends on the app's download, without a login", async ({ app, server }) => {
  const { page } = app;
  await page.clock.install();
  await app.open("?#regist");
  await expect(page.getByRole("heading", { name: "注册账号" })).toBeVisible();
  await expect(button(page, "返回")).toHaveCount(0);
  await proveContact(app, "gao@example.com");
  await expect(field(page, "cEmail")).toHaveAttribute("readonly");
  await page.goBack();
  await expect(app.toast).toHaveText("再次点击返回可退出！");
  const { cEmail: _known, ...others } = NEWCOMER;
  await fill(page, { ...others, cMobile: " ", cPasswordConfirm: NEWCOMER.cPassword });
  await expect(button(page, "注册")).toBeDisabled();
  await field(page, "cMobile").fill("13905310001");
  server.answer(CREATE, { status: 502 });
  await button(page, "注册").tap();
  await expect(app.toast).toContainText("账号可能已注册成功，请先尝试登录");
  await page.clock.runFor(3000);
  await button(page, "注册").tap();
  await expect(page.getByText("3后自动跳转到App下载中心")).toBeVisible();
  await page.clock.runFor(2000);
  await page.waitForURL(/download\/(android|ios)$/);
  expect(server.requestsTo("HTTP_FENTRALOGIN_LOGIN")).toHaveLength(0);
});

test("the older registration names its device and ends on a summary", async ({ app, server }) => {
  const { page } = app;
  await page.clock.install();
  await openLogin(app);
  await button(page, "旧版注册").tap();
  const contact = page.locator("[name=contact]");
  await button(page, "校验码").tap();
  await expect(page.getByText("请输入手机号或邮箱")).toBeVisible();
  // The server answers the contact as it holds it.
  await contact.fill("13905310001 ");
  await holdClock(page);
  await button(page, "校验码").tap();
  const code = await sentCode(app);
  await expect(button(page, "75秒获取")).toBeDisabled();
  await page.clock.runFor(1000);
  await expect(button(page, "75秒获取")).toBeDisabled();
  await page.clock.runFor(73_000);
  await expect(button(page, "2秒获取")).toBeDisabled();
  await app.picture("old-1");
  await page.clock.runFor(1000);
  await expect(button(page, "校验码")).toBeEnabled();
  await page.clock.resume();
  await page.locator("[name=code]").fill(code);
  await button(page, "下一步").tap();

  await expect(field(page, "cUserName")).toHaveValue("13905310001");
  await expect(field(page, "cEmail")).toBeEditable();
  await fill(page, { ...NEWCOMER, cPassword2: "other" });
  await app.picture("old-2");
  await button(page, "注册").tap();
  await expect(page.getByText("两次密码输入不一致")).toBeVisible();
  await field(page, "cPassword2").fill(NEWCOMER.cPassword);
  server.answer(CREATE, { reply: { code: 500, message: "公司名称已存在" } });
  await button(page, "注册").tap();
  await expect(page.getByText("公司名称已存在")).toBeVisible();
  await button(page, "注册").tap();
  await expect(page.getByText("公司: 济南远山商贸有限公司")).toBeVisible();
  await expect(page.getByText("账号: newcomer")).toBeVisible();
  await app.picture("old-3");
  const browserId = await page.evaluate(() => localStorage.getItem("zkudid"));
  const { cName, cAlias, ...accountInfo } = NEWCOMER;
  expect(server.requestsTo(CREATE).at(-1)!.body).toEqual({
    contactWay: "13905310001",
    accountInfo: { ...accountInfo, cMobile: "13905310001" },
    oCorp: { cName, cAlias },
    deviceId: browserId,
  });
  for (const call of [SEND, "HTTP_REGISTER_CHECKNUMBER", CREATE] as const)
    expect({ ...server.requestsTo(call)[0]!.query, ...server.requestsTo(call)[0]!.body }).toMatchObject({
      deviceId: browserId,
    });
  await button(page, "去登录").tap();
  await expect(page.locator("#mylogin [name=username]")).toHaveValue("newcomer");
});

test("the older registration takes a code whose sending brought no answer", async ({ app, server }) => {
  const { page } = app;
  await openLogin(app);
  await button(page, "旧版注册").tap();
  await page.locator("[name=contact]").fill("13905310001");
  server.answer(SEND, "lost");
  await button(page, "校验码").tap();
  await expect(app.toast).toBeVisible();
  await page.locator("[name=code]").fill(await sentCode(app));
  await button(page, "下一步").tap();
  await expect(field(page, "cMobile")).toHaveValue("13905310001");
});

test("back leads to the login from every step", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone");
  for (const entry of ["注册账号", "旧版注册"]) {
    await button(page, entry).tap();
    await expect(loginScreen(page)).toHaveCount(0);
    await onPhone(page, "pressBack");
    await expect(loginScreen(page)).toBeVisible();
    await expect(page.locator(".view-main .page"), "with the page ends what it counts").toHaveCount(0);
    await button(page, entry).tap();
    await button(page, "返回").tap();
    await expect(loginScreen(page)).toBeVisible();
  }
  await button(page, "注册账号").tap();
  await button(page, "《服务条款》").tap();
  await expect(page.getByRole("heading", { name: "服务条款" })).toBeVisible();
  await app.picture("terms");
  await onPhone(page, "pressBack");
  await proveContact(app, "13905310001");
  // Back is ignored while the code is being checked.
  await expect(page.locator(".is-writing")).toHaveCount(0);
  await onPhone(page, "pressBack");
  await expect(loginScreen(page)).toBeVisible();
});
