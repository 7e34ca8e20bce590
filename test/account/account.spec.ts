/** The user's own pages. */
import type { Page } from "@playwright/test";
import { logIn } from "../session/byHand";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { holdClock } from "../support/clock";
import { tapAbove } from "../support/steps";

const row = (page: Page, name: string) => page.locator(".row-tap", { hasText: name });

async function openMy(app: App, account = "sales", query = ""): Promise<void> {
  await app.login(account, query);
  await app.page.locator(".J-back").tap();
  await app.page.locator(".my-profile").waitFor();
}

test("the page shows the user and the knowledge counts, and logs out", async ({ app, server }) => {
  const { page } = app;
  await openMy(app);
  await expect(page.locator(".my-profile")).toContainText("021201011");
  await expect(page.locator(".multipUserInfoRow")).toContainText("业务员/Moravin事业部");
  await expect(row(page, "区域市场")).toContainText("历下市场");
  await expect(page.locator(".my-counter")).toHaveText([/5\s*发布/, /13\s*收藏/, /8\s*评论/, /0\s*下载/]);

  await page.getByRole("button", { name: "退出登录" }).tap();
  await page.getByText("取消", { exact: true }).tap();
  await expect(page.locator(".menu-sheet")).toHaveCount(0);
  await page.getByRole("button", { name: "退出登录" }).tap();
  await expect(page.getByText("退出后你将不再收到消息")).toBeVisible();
  await page.locator(".menu-sheet").getByText("退出登录").tap();
  await expect(page.locator("#mylogin")).toBeVisible();
  await expect.poll(() => server.requestsTo("HTTP_FENTRALOGIN_LOGINOUT").length).toBe(1);
  const kept = await page.evaluate(() => Object.keys(localStorage));
  expect(kept).not.toContain("salescurrentRoleAndOrganize");
});

test("a new avatar shows on every page and is sent to the account service", async ({ app, server }) => {
  const { page } = app;
  await openMy(app, "sales", "phone");
  await expect(row(page, "关于")).toContainText("v1.0.0");
  const portrait = page.locator(".my-profile .portrait");
  const before = await portrait.getAttribute("src");
  await page.locator(".my-profile").tap();
  server.answer("POST HTTP_UPLOAD_FILE", { status: 500 });
  await row(page, "头像").tap();
  await page.getByText("拍照").tap();
  await tapAbove(app, "重新上传");
  await expect(page.getByText("头像修改成功")).toBeVisible();
  const [change] = server.requestsTo("HTTP_FENTRALOGIN_MODIFYHEADIMG");
  expect(change?.query).toMatchObject({ userId: "user021201011", url: expect.stringContaining("/group1/") });
  await onPhone(page, "pressBack");
  await expect(portrait).toHaveAttribute("src", change?.query["url"]);
  expect(change?.query["url"]).not.toBe(before);
  await page.locator(".back").tap();
  await expect(page.locator(".home-head .portrait")).toHaveAttribute("src", change?.query["url"]);
});

test("a new password needs the old one, and then a new login", async ({ app, server }) => {
  const { page } = app;
  const type = async (values: Record<string, string>) => {
    for (const [name, value] of Object.entries(values))
      await page.locator(`.page-current [name=${name}]`).fill(value);
    await page.locator(".page-current").getByRole("button", { name: "确定" }).tap();
  };
  await openMy(app);
  // A remembered login may be that of somebody else.
  await page.evaluate(() => localStorage.setItem("preAccount", btoa('{"account":"branch"}')));
  await row(page, "修改密码").tap();
  await page.locator("[name=newPassword]").waitFor();
  await type({});
  await expect(page.getByText("新密码不能为空，请输入")).toBeVisible();
  await type({ newPassword: "field2026", repeatedPassword: "field2026" });
  await expect(page.getByText("旧密码不正确，请重新输入")).toBeVisible();
  expect(server.requestsTo("HTTP_FENTRALOGIN_GETENCRYPT")).toHaveLength(0);

  await type({ oldPassword: "wrong" });
  await expect.poll(() => server.requestsTo("HTTP_FENTRALOGIN_MODIFYPWD_NEW").length).toBe(1);
  await expect(page.locator(".page-current [name=newPassword]")).toHaveValue("field2026");
  await expect(page.locator(".page-current").getByRole("button", { name: "确定" })).toBeVisible();
  server.answer("HTTP_FENTRALOGIN_MODIFYPWD_NEW", { status: 502 });
  await type({ oldPassword: "demo" });
  await expect(page.getByText("密码可能已修改成功，请用新密码重新登录")).toBeVisible();
  await expect(app.toast).toBeHidden();
  await type({ oldPassword: "demo" });
  await expect(page.getByText("密码修改成功，请重新登录")).toBeVisible();
  await expect(page.locator("#mylogin")).toBeVisible();
  await logIn(app, "sales", "field2026");
  await expect(page.locator(".home-head")).toBeVisible();
});

test("an external page is loaded through the service, with its whole address", async ({ app, server }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/externalLink?externalUrl=https%3A%2F%2Fexample.com%2Fa&b=1&c=2");
  const frame = page.frameLocator(".web-frame");
  await expect(frame.getByText("https://example.com/a")).toBeVisible();
  const [call] = server.requestsTo("/externalRewrite");
  expect(call?.query).toEqual({ externalUrl: "https://example.com/a", b: "1", c: "2" });
  await frame.getByText("下一页").tap();
  await expect.poll(() => server.requestsTo("/externalRewrite").length).toBe(2);

  await app.openPage("pages/externalLink?externalUrl=javascript%3Aalert(1)");
  await expect(page.getByText("链接地址无效")).toBeVisible();
});

test("ten seconds on the title open the console, nine do not", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await page.locator('[href="#view-8"]').tap();
  // As a tab it has nothing to go back to.
  await expect(page.locator(".my-title")).toBeVisible();
  await expect(page.locator(".back")).toHaveCount(0);
  await page.clock.install();
  await holdClock(page);
  const title = page.locator(".my-title");
  await title.dispatchEvent("pointerdown");
  await page.clock.runFor(9000);
  await title.dispatchEvent("pointerup");
  await page.clock.runFor(9000);
  await title.dispatchEvent("pointerdown");
  await page.clock.runFor(9000);
  await expect(page.locator(".debug-console")).toHaveCount(0);
  await page.clock.runFor(1000);
  await expect(page.locator(".debug-console")).toBeVisible();
  await page.evaluate(() => console.warn("<b>来自现场</b>"));
  await expect(page.locator(".debug-console .warn")).toContainText("<b>来自现场</b>");
});
