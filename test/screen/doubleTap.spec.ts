/** The second tap of a double tap doesn't hit what the first one has moved under the finger. */
import { card, openCart } from "../ordering/steps";
import { expect, test } from "../support/app";
import { tap } from "../support/steps";

test("deleting a row leaves the one that moves up", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/indentPromotionAdded?isNew=true", { isNew: "true" });
  // Two taps make three rows, so the page brings one row of its own; the numbers in the array are
  // not used.
  for (const _ of [2, 3]) await tap(app, "添加物料");
  const rows = app.shown.getByRole("button", { name: /^删除物料明细/ });
  await expect(rows).toHaveCount(3);
  // Both clicks land on the same spot, where the next row lies once the first one is deleted. Two
  // rows left, not one, show that the second click was ignored.
  await rows.first().dblclick();
  await expect(rows).toHaveCount(2);
  // The count of two is already right while follow-up taps are still ignored, so the test has to
  // let that time pass before a click that should count.
  await app.page.waitForTimeout(400);
  await rows.first().click();
  await expect(rows, "a later tap counts").toHaveCount(1);
});

test("a cart's quantity loses none to the key that appears beside it", async ({ app }) => {
  await app.page.emulateMedia({ reducedMotion: "no-preference" });
  await openCart(app);
  const field = card(app, "泉城特曲").getByRole("textbox");
  const before = await field.inputValue();
  const box = (await field.boundingBox())!;
  // Taps by coordinates, 8 px inside the left edge at half height, so the second one hits whatever
  // lies there by then. A tap through the locator would look for the field again.
  for (const _ of [1, 2]) await app.page.touchscreen.tap(box.x + 8, box.y + box.height / 2);
  await expect(card(app, "泉城特曲").getByRole("button", { name: "减少数量" })).toBeVisible();
  await expect(field).toHaveValue(before);
});

test("taps in a row don't hit the menu that the first one has opened", async ({ app, page }) => {
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await app.login("sales");
  await app.openPage("pages/my");
  const logOut = page.locator(".menu-sheet [role=button]");
  // The clicks are made inside the page, so their spacing doesn't depend on round trips between
  // the test and the browser.
  await app.button("退出登录").evaluate(async (button: HTMLElement) => {
    button.click();
    // Five clicks 100 ms apart cover about the first half second of the menu. If one of them
    // closed it, the next lookup would find null and throw.
    for (let taps = 0; taps < 5; taps++) {
      await new Promise((resolve) => setTimeout(resolve, 100));
      document.querySelector<HTMLElement>(".menu-sheet [role=button]")!.click();
    }
  });
  await expect(logOut).toBeVisible();
  await page.waitForTimeout(400);
  await logOut.tap();
  await expect(logOut, "a later tap counts").toHaveCount(0);
});
