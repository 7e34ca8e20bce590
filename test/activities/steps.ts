/** Steps that the tests of an activity's components share. */
import { type App, expect } from "../support/app";
import { row } from "../support/steps";

export async function begin(app: App, page: string, query: object): Promise<void> {
  await app.login("sales");
  await app.openPage(page, query);
}

/** Opens a form's picker row and taps one of the picker's rows. */
export async function choose(app: App, label: string, text: string, nth = 0): Promise<void> {
  const field = app.shown.locator(".form-row-choice", { hasText: label }).nth(nth);
  // The form may still be opening.
  await field.waitFor();
  const form = await app.address();
  await field.tap();
  await expect.poll(() => app.address()).not.toBe(form);
  await row(app, text).tap();
  await app.expectPage(form!);
}

export const agree = (app: App) => app.dialog.getByRole("button", { name: "确定" }).tap();

export async function filterBy(app: App, ...chips: string[]): Promise<void> {
  await app.shown.getByRole("button", { name: /^筛选/ }).tap();
  const panel = app.page.locator(".filter");
  for (const name of chips) await panel.getByRole("button", { name, exact: true }).tap();
  await panel.locator(".confirm-btn").tap();
  await expect(panel).toHaveCount(0);
}

export const totals = (app: App) => app.shown.locator(".total-line dd");
export const refusal = (message: string) => ({ reply: { status: 501, message } });
