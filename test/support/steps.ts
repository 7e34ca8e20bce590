/** Steps that the tests of several areas take. */
import type { Locator, Page } from "@playwright/test";
import { type App, expect, shown } from "./app";

/** The shown page's first button whose name matches. */
export const tap = (app: App, name: string | RegExp) => app.shown.getByRole("button", { name }).first().tap();

/** A button of the open sheet, popup or question. */
export const tapAbove = (app: App, name: string) =>
  app.page.locator(".modal-in").getByRole("button", { name, exact: true }).last().tap();

/** The last button of this name anywhere, so a layer's rather than the page's. */
export const tapLast = (app: App, name: string) =>
  app.page.getByRole("button", { name, exact: true }).last().tap();

/** An entry of the top bar's "更多操作" menu. */
export async function fromMenu(app: App, entry: string): Promise<void> {
  await tap(app, "更多操作");
  await tapAbove(app, entry);
}

/** Saves the shown form, which should refuse with this toast. */
export async function expectRefusal(app: App, message: string): Promise<void> {
  await tap(app, /^保存/);
  await expect(app.toast).toHaveText(message);
}

/** The first list row with this text. */
export const row = (app: App, text: string) => app.rows.filter({ hasText: text }).first();

/** Taps a field and types key by key, as `fill` skips what happens between two keys: `type(field, "Backspace 1 .")`. */
export async function type(field: Locator, keys: string): Promise<void> {
  await field.tap();
  for (const key of keys.split(" ")) await (key.length > 1 ? field.press(key) : field.pressSequentially(key));
}

/** Moves a finger. Only that shows what scrolls: scripts also scroll what no finger can. */
export async function drag(page: Page, from: [number, number], ...stops: [number, number][]): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...points: [number, number][]) =>
    devtools.send("Input.dispatchTouchEvent", { type, touchPoints: points.map(([x, y]) => ({ x, y })) });
  await touch("touchStart", from);
  let [x, y] = from;
  for (const [toX, toY] of stops) {
    for (let step = 1; step <= 10; step++)
      await touch("touchMove", [x + ((toX - x) * step) / 10, y + ((toY - y) * step) / 10]);
    [x, y] = [toX, toY];
  }
  await touch("touchEnd");
  await devtools.detach();
}

export const back = (app: App) => app.button("返回").tap();

export const showTab = (app: App, name: string | RegExp) => app.shown.getByRole("tab", { name }).tap();

/** Waits for the page with this `pageName`. */
export const onPage = (page: Page, name: string) => expect(shown(page)).toHaveAttribute("data-page", name);

export const loginScreen = (page: Page) => page.locator(".popup-login");
