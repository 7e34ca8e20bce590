/** New passwords for people who are not signed in. */
import type { Page } from "@playwright/test";
import { expect, test } from "../support/app";
import { logIn, openLogin } from "./byHand";

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const field = (page: Page, name: string) => page.locator(`.layer:not(.popup-login) [name=${name}]`);

async function typeTwice(page: Page, password: string, repeated = password): Promise<void> {
  await field(page, "newPassword").fill(password);
  await field(page, "repeatedPassword").fill(repeated);
}

test("a first login changes the password and goes on with the new one", async ({ app, server }) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone");
  await page.getByLabel("记住密码").check();
  await logIn(app, "fresh");
  await expect(page.locator("#pop-alert-info")).toContainText("首次登录，请修改默认密码");
  await typeTwice(page, "abcdef");
  await button(page, "确定").tap();
  await expect(page.getByText("密码不符合复杂性要求,密码应由{数字和字母混合}组成")).toBeVisible();

  await typeTwice(page, "field2026");
  server.answer("POST HTTP_FENTRALOGIN_MODIFYPWD_NEW", { reply: { success: "0", msg: "系统繁忙" } });
  await button(page, "确定").tap();
  await expect(page.getByText("系统繁忙")).toBeVisible();
  await expect(field(page, "newPassword")).toHaveValue("field2026");
  await button(page, "确定").tap();
  await expect(page.getByText("密码修改成功，正在登录请稍后")).toBeVisible();
  await expect(page.locator(".view-main .page")).toBeVisible();
  expect(server.db.accounts.find(({ login }) => login === "fresh")?.["password"]).toBe("field2026");
  const remembered = await page.evaluate(() => sessionStorage.getItem("phone.rememberedLogin"));
  expect(JSON.parse(remembered!), "for the next silent login").toEqual({
    account: "fresh",
    password: "field2026",
  });
});

test("a text message leads to a new password, and the login takes it", async ({ app, server }) => {
  const { page } = app;
  await page.clock.install();
  await openLogin(app);
  await page.locator("#login-password").fill("forgotten");
  await page.locator(".J-forgetpwd").tap();

  await field(page, "username").fill("1382120101");
  await button(page, "获取验证码").tap();
  await expect(page.getByText("请输入合法手机号")).toBeVisible();
  await field(page, "username").fill("13821201011");
  await field(page, "code").fill("1234");
  await button(page, "下一步").tap();
  await expect(page.getByText("输入的手机号已变更，请重新发送验证码")).toBeVisible();

  await button(page, "获取验证码").tap();
  await expect(button(page, "获取验证码")).toHaveCount(0);
  await page.clock.runFor(2000);
  await expect(page.getByText(/^5\ds$/)).toBeVisible();
  await expect.poll(() => server.db.textCodes.length).toBe(1);
  await button(page, "下一步").tap();
  await expect(page.getByText("验证码错误或已失效")).toBeVisible();
  await field(page, "username").fill("13821201012");
  await button(page, "下一步").tap();
  await expect(page.getByText("输入的手机号已变更，请重新发送验证码")).toBeVisible();
  await field(page, "username").fill("13821201011");
  await field(page, "code").fill(server.db.textCodes[0]?.["code"]);
  await button(page, "下一步").tap();

  // Back to the code as it was, the countdown included.
  await field(page, "newPassword").waitFor();
  await page.clock.runFor(8000);
  await page.locator(".password-reset .back").tap();
  await expect(page.getByText(/^\d+s$/)).toBeVisible();
  await button(page, "下一步").tap();

  await typeTwice(page, "new", "mew");
  await button(page, "确定").tap();
  await expect(page.getByText("两次输入的密码不一致，请重新输入")).toBeVisible();
  await typeTwice(page, "new");
  server.answer("POST HTTP_FENTRALOGIN_MODIFYPWD", { status: 502 });
  await button(page, "确定").tap();
  await expect(page.getByText("密码可能已修改成功，请用新密码重新登录")).toBeVisible();
  await page.clock.runFor(1000);
  await button(page, "确定").tap();
  await expect(page.getByText("密码重置成功")).toBeVisible();
  await page.clock.runFor(1000);
  await expect(page.locator(".password-reset")).toHaveCount(0);
  await expect(page.locator("#login-password")).toHaveValue("");
  await logIn(app, "sales", "new");
  await expect(page.locator(".view-main .page")).toBeVisible();
});

test("the page for a forgotten password begins with the typed name and leads back to the login", async ({
  app,
}) => {
  const { page } = app;
  await openLogin(app);
  await page.locator("#mylogin [name=username]").fill("13821201011");
  await page.locator(".forget-password").tap();
  const forgetPwd = page.locator("[data-page=forgetPwd]");
  await expect(forgetPwd.locator("[name=username]")).toHaveValue("13821201011");
  await expect(page.locator("#mylogin")).toHaveCount(0);
  await forgetPwd.locator(".back").tap();
  await expect(page.locator("#mylogin")).toBeVisible();
});
