import { logIn } from "../session/byHand";
import { onPhone } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { loginScreen } from "../support/steps";

test("the field that is typed in stays above the keyboard", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/sampleCharts");
  await page
    .locator(".page-content")
    .last()
    .evaluate((content) => {
      const fields = Array.from({ length: 20 }, () => document.createElement("input"));
      for (const field of fields) field.style.cssText = "display: block; height: 44px";
      content.prepend(...fields);
    });
  const bottom = (index: number) =>
    page
      .locator(".page-content input")
      .nth(index)
      .evaluate((field) => field.getBoundingClientRect().bottom);

  await page.locator(".page-content input").nth(15).focus();
  const before = await bottom(15);
  await page.waitForTimeout(600);
  expect(await bottom(15), "without a keyboard nothing moves").toBe(before);
  await page.setViewportSize({ width: 390, height: 420 });
  await expect.poll(() => bottom(15)).toBeLessThan(340);
  await page
    .locator(".page-content input")
    .nth(18)
    .evaluate((field: HTMLElement) => field.focus({ preventScroll: true }));
  await expect.poll(() => bottom(18)).toBeLessThan(340);
});

test("without a network the check for a newer version ends at the login", async ({ app, server }) => {
  server.answer("POST HTTP_COMMON_GETVERSION", { status: 502 });
  await app.login("sales", "phone");
  await app.page
    .locator(".dialog.modal-in", { hasText: "当前网络不给力，请稍后重试" })
    .getByText("确定")
    .tap();
  await expect(loginScreen(app.page)).toBeVisible();

  // The stored session is still open on the server, so a refused login has to end it with its token.
  const token = await app.stored("token");
  await logIn(app, "sales", "wrong");
  await expect.poll(() => app.lastRequest("HTTP_FENTRALOGIN_LOGINOUT")?.headers).toMatchObject({ token });
});

test("a failed check for a newer version doesn't end a form", async ({ app, server }) => {
  const check = server.hold("POST HTTP_COMMON_GETVERSION", { status: 502 });
  await app.login("sales", "phone");
  await app.openPage("pages/dailyReportAdd?isNew=true");
  const text = app.shown.locator("textarea").first();
  await text.fill("今天拜访了三家");
  await check.release();
  await app.dialog.getByText("确定").tap();
  await expect(app.dialog).toHaveCount(0);
  await app.idle();
  await expect(text).toHaveValue("今天拜访了三家");
});

test("a shell that comes after the start is still connected", async ({ app, server }) => {
  // The simulated shell is kept from the app until the test hands it over.
  await app.page.addInitScript(() =>
    Object.defineProperty(window, "phoneShell", {
      configurable: true,
      set: (lateShell) => Object.assign(window, { lateShell }),
    }),
  );
  await app.login("sales", "phone");
  await app.openPage("pages/myAbout");
  expect(server.requestsTo("HTTP_COMMON_GETVERSION")).toHaveLength(0);

  await app.page.evaluate(`
    Object.defineProperty(window, "phoneShell", { value: lateShell });
    document.dispatchEvent(new Event("plusready"));`);
  await expect.poll(() => server.requestsTo("HTTP_COMMON_GETVERSION")).toHaveLength(1);
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/home");
});

test("an error that the shell throws doesn't keep the app from starting", async ({ app }) => {
  app.allow(/refused/);
  await app.page.addInitScript(() =>
    Object.defineProperty(window, "phoneShell", {
      configurable: true,
      set(value) {
        value.webview.setStyle = () => {
          throw new Error("refused");
        };
        Object.defineProperty(window, "phoneShell", { value });
      },
    }),
  );
  await app.login("sales", "phone");
  await expect(app.shown).toBeVisible();
  await expect(app.page.locator("#start-cover")).toHaveCount(0);
});
