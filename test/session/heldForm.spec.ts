/** A form in use survives the end of its session, but only for its own user. */
import { type App, expect, test } from "../support/app";
import { fromMenu, loginScreen, tapAbove } from "../support/steps";
import { home, logIn } from "./byHand";
import { onPhone } from "./simulatedPhone";

const SAVE = "PUT HTTP_CUSTOMER_TRANSFER_MODIFY";

const remark = (app: App) => app.shown.getByLabel("备注");

async function editTransfer(app: App): Promise<void> {
  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await fromMenu(app, "编辑");
  await app.expectPage("pages/clientTransferAdd");
  await remark(app).fill("片区调整，已当面交接");
}

test("a form whose save found the session expired is saved after the silent login", async ({
  app,
  server,
}) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone");
  await page.getByLabel("记住密码").check();
  await logIn(app, "sales");
  await expect(home(page)).toBeVisible();
  await editTransfer(app);
  server.answer(SAVE, "901");
  await app.button("保存并提交").tap();
  await expect(page.getByText("会话超时，自动登录中")).toBeVisible();
  await expect(loginScreen(page)).toHaveCount(0);
  await app.expectPage("pages/clientTransferAdd");
  await expect(remark(app)).toHaveValue("片区调整，已当面交接");
  await app.idle();
  await app.button("保存并提交").tap();
  await expect.poll(() => server.requestsTo(SAVE).length).toBe(2);
  await app.expectPage("pages/clientTransferMessage");
  await expect(app.page.locator(".page-current")).toContainText("片区调整，已当面交接");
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
    await onPhone(page, "receive", { msgCatalog: "99", content: "已在别处登录" });
    await tapAbove(app, "确定");
    await logIn(app, next);
    await expect(loginScreen(page)).toHaveCount(0);
    if (seesForm) await expect(remark(app)).toHaveValue("片区调整，已当面交接");
    else await expect(home(page)).toBeVisible();
    expect(server.requestsTo(SAVE)).toEqual([]);
  });
