/** Picker sheets, with double taps. */
import type { Locator } from "@playwright/test";
import { expect, test } from "../support/app";

// The sheets slide, as they do for most users.
test.use({ contextOptions: { reducedMotion: "no-preference" } });

/** A quick double tap. Its events carry their own times, so that a busy machine can't make two single taps of it. */
async function tapTwice(field: Locator): Promise<void> {
  const page = field.page();
  const { x, y, width, height } = (await field.boundingBox())!;
  const devtools = await page.context().newCDPSession(page);
  const start = await page.evaluate(() => performance.timeOrigin + performance.now());
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  const tapAt = async (ms: number) => {
    const timestamp = (start + ms) / 1000;
    await devtools.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints, timestamp });
    await devtools.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [], timestamp });
  };
  await tapAt(0);
  await page.waitForTimeout(100);
  await tapAt(100);
}

test("a second tap neither closes the sheet nor chooses from it", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/samplePickers");
  const state = page.getByRole("button", { name: "状态" });
  const sheet = page.locator(".picker-sheet.modal-in");
  await tapTwice(state);
  // Long enough for a sheet that was closed again to be gone.
  await page.waitForTimeout(600);
  await expect(sheet).toHaveCount(1);
  await sheet.getByRole("option", { name: "进行中" }).tap();
  await expect(state).toContainText("进行中");

  await state.tap();
  await expect(sheet).toBeVisible();
  await page.waitForTimeout(400);
  await page.touchscreen.tap(20, 200);
  await expect(sheet, "a tap beside it closes it").toHaveCount(0);
});

test("a double tap opens the wheels of a date once", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/samplePickers");
  const day = page.getByRole("button", { name: "日期" });
  const sheet = page.locator(".picker-sheet");
  await tapTwice(day);
  await expect(sheet.locator(".picker-column")).toHaveCount(3);
  await expect(sheet).toHaveCount(1);
  await sheet.getByRole("button", { name: "确定" }).tap();
  await expect(sheet).toHaveCount(0);
  await expect(day).toContainText(/\d{4}-\d{2}-\d{2}/);
});
