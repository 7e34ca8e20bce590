/** Taps that the tests of terminals and agreements share. */
import { type App, expect } from "../support/app";
import { tap, tapAbove } from "../support/steps";

/** Opens a row's picker and taps the option with this text, or the one at this place. */
export async function choose(
  app: App,
  label: string | RegExp,
  option: string | number,
  { confirms = false } = {},
): Promise<void> {
  const row = app.shown.getByRole("button", { name: label }).last();
  await row.waitFor();
  const form = (await app.address())!;
  await row.tap();
  await expect.poll(() => app.address()).toContain("corpPages/");
  await (typeof option === "number"
    ? app.rows.nth(option)
    : app.rows.filter({ hasText: option }).first()
  ).tap();
  if (confirms) await tap(app, "确定");
  await app.expectPage(form);
}

export async function comment(app: App, text: string, button = "确定"): Promise<void> {
  await app.page.locator(".modal-in #remark").fill(text);
  await tapAbove(app, button);
}

/** Opens the card with this text in the account's inbox and agrees. */
export async function approve(app: App, account: string, card: string): Promise<void> {
  await app.login(account);
  await app.openPage("pages/examineSubmit");
  await app.shown.getByText(card).first().tap();
  await tap(app, "同意");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("审批成功");
}
