/** A form in use survives the end of its session, but only for its own user. */
import { router } from "#core/router";
import { App, expect, test } from "../support/app";
import { fromMenu, loginScreen, tap, tapAbove } from "../support/steps";
import { callService, home, logIn, logInRemembered, logOut, openLogin } from "./byHand";
import { onPhone } from "./simulatedPhone";

const SAVE = "PUT HTTP_CUSTOMER_TRANSFER_MODIFY";
const START = "HTTP_APPROVE_TASKSTART";

const remark = (app: App) => app.shown.getByLabel("备注");

async function editTransfer(app: App): Promise<void> {
  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await fromMenu(app, "编辑");
  await app.expectPage("pages/clientTransferAdd");
  await remark(app).fill("片区调整，已当面交接");
}

async function logOutByPush(app: App): Promise<void> {
  await onPhone(app.page, "receive", { msgCatalog: "99", content: "已在别处登录" });
  await tapAbove(app, "确定");
}

for (const [step, key] of [
  ["save", SAVE],
  ["approval's start", START],
] as const)
  test(`a form whose ${step} found the session expired is submitted after the silent login`, async ({
    app,
    server,
  }) => {
    const { page } = app;
    await logInRemembered(app);
    await editTransfer(app);
    server.answer(key, "901");
    await app.button("保存并提交").tap();
    await expect(page.getByText("会话超时，自动登录中")).toBeVisible();
    await expect(loginScreen(page)).toHaveCount(0);
    await app.expectPage("pages/clientTransferAdd");
    await expect(remark(app)).toHaveValue("片区调整，已当面交接");
    await remark(app).fill("交接推迟到周五");
    await app.idle();
    await app.button("保存并提交").tap();
    await expect.poll(() => server.requestsTo(key).length).toBe(2);
    await app.expectPage("pages/clientTransferMessage");
    await expect(app.page.locator(".page-current")).toContainText("交接推迟到周五");
  });

for (const [next, seesForm] of [
  ["sales", true],
  ["branch", false],
] as const)
  test(`after a takeover ${next} ${seesForm ? "goes on with" : "doesn't see"} the form`, async ({
    app,
    server,
  }) => {
    const { page } = app;
    await app.login("sales", "phone");
    await editTransfer(app);
    await logOutByPush(app);
    // On the way to the login, the user may look for the forgotten password.
    await page.getByText("忘记密码").tap();
    await app.expectPage("pages/forgetPwd");
    await onPhone(page, "pressBack");
    await logIn(app, next);
    await expect(loginScreen(page)).toHaveCount(0);
    if (seesForm) {
      await expect(remark(app)).toHaveValue("片区调整，已当面交接");
      // In another role the form could mean another record.
      const account = server.db.accounts.find(({ login }) => login === next)!;
      Object.assign(account, { posts: [{ role: "branchManager", area: "02120101" }], choice: undefined });
      await logOutByPush(app);
      await logIn(app, next);
      await expect(loginScreen(page)).toHaveCount(0);
    }
    await expect(home(page)).toBeVisible();
    expect(server.requestsTo(SAVE)).toEqual([]);
  });

test("a record that was stored while the session ended isn't created again", async ({
  app,
  page,
  server,
}) => {
  const before = server.db.transfers.length;
  await app.login("sales", "phone");
  await app.openPage("pages/clientTransferAdd?isNew=true");
  await tap(app, "接收人");
  await app.rows.nth(1).tap();
  await tap(app, "移交客户");
  await app.rows.first().tap();
  await tap(app, "确定");
  await app.expectPage("pages/clientTransferAdd");
  const stored = new Promise<() => Promise<void>>((resolve) => {
    void page.route(`**/${router.HTTP_CUSTOMER_TRANSFER_ADD}`, async (route) => {
      if (route.request().method() !== "POST") return route.fallback();
      const response = await route.fetch();
      resolve(() => route.fulfill({ response }));
    });
  });
  await app.button("保存并提交").tap();
  const answer = await stored;
  await logOutByPush(app);
  await answer();
  await expect(app.toast).toHaveText("保存成功");
  await logIn(app, "sales");
  await expect(loginScreen(page)).toHaveCount(0);
  await app.expectPage("pages/clientTransferAdd");
  await app.idle();
  await app.button("保存并提交").tap();
  await app.expectPage("pages/clientTransferApply");
  expect(server.db.transfers.slice(before)).toEqual([expect.objectContaining({ state: 1 })]);
});

test("a form survives that another tab was the first to notice the session's end", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await editTransfer(app);
  // The tabs share what is stored, and the other one has cleared it.
  await app.page.evaluate(() => localStorage.removeItem("personInfoStr"));
  server.answer("HTTP_AGENT_GETBULLETINCOUNTBYUSERID", "901");
  await callService(app.page);
  await tapAbove(app, "确定");
  await logIn(app, "sales");
  await expect(loginScreen(app.page)).toHaveCount(0);
  await expect(remark(app)).toHaveValue("片区调整，已当面交接");
});

test("a form survives its user's logout in another tab", async ({ app, context, server }) => {
  await openLogin(app);
  await logIn(app, "sales");
  await expect(home(app.page)).toBeVisible();
  await editTransfer(app);
  const other = new App(await context.newPage(), server);
  await other.open();
  await logOut(other);
  await expect(loginScreen(other.page)).toBeVisible();

  await app.button("保存并提交").tap();
  await tapAbove(app, "确定");
  await logIn(app, "sales");
  await expect(loginScreen(app.page)).toHaveCount(0);
  await expect(remark(app)).toHaveValue("片区调整，已当面交接");
});
