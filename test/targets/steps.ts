/** Steps that the target tests share. */
import { type App, expect } from "../support/app";

export const YEAR = new Date().getFullYear();
export const RANGE = `range${YEAR}`;

export const confirm = (app: App) => app.page.getByRole("button", { name: "确定", exact: true }).last().tap();
export const field = (app: App, name: string | RegExp) => app.shown.getByLabel(name).first();
export const tapRow = (app: App, text: string) =>
  app.rows.filter({ hasText: text }).first().locator(".row-tap").tap();

/** The reported total in a report's head, once it has loaded. */
export async function reportedTotal(app: App): Promise<number> {
  const total = app.shown.locator(".targresum b");
  await expect(total).toHaveText(/\d/);
  return Number((await total.innerText()).replaceAll(",", ""));
}

/** Turns the open wheels to these texts. */
export async function turnWheels(app: App, ...texts: string[]): Promise<void> {
  for (const text of texts) {
    const item = app.page.locator(".picker-item").getByText(text, { exact: true });
    await item.dispatchEvent("click");
    await expect(app.page.locator(".picker-item-selected").getByText(text, { exact: true })).toBeVisible();
  }
}
