import { expect, test } from "../support/app";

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
  await expect(app.page.locator(".popup-login")).toBeVisible();
});
