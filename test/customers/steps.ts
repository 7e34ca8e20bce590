/** What the tests of the customer forms do again and again. */
import { type App, expect } from "../support/app";
import { tap, tapLast } from "../support/steps";

export const field = (app: App, name: string) => app.shown.getByRole("textbox", { name, exact: true });

export async function fill(app: App, values: Record<string, string>): Promise<void> {
  for (const [name, value] of Object.entries(values)) await field(app, name).fill(value);
}

/** Opens a picker from the form, runs `steps` on it and waits for the form to return. */
export async function inPicker(
  app: App,
  row: string | RegExp,
  picker: string,
  steps: () => Promise<unknown>,
): Promise<void> {
  await expect(app.shown.getByRole("button", { name: row }).first()).toBeVisible();
  const form = (await app.address())!;
  await tap(app, row);
  await app.expectPage(picker);
  await steps();
  await app.expectPage(form);
}

export const pickOption = (app: App, row: string, text = "") =>
  inPicker(app, row, "corpPages/newAgentOptions", () =>
    app.shown.locator(".row-tap[role=button]").filter({ hasText: text }).first().tap(),
  );

export const pickMarketArea = (app: App) =>
  inPicker(app, "区域市场", "pages/regionalmarket", () => app.rows.first().tap());

export const pickRegion = (app: App) =>
  inPicker(app, "省市区", "corpPages/selectAddress", async () => {
    for (const name of ["山东省", "济南市", "历下区"]) await app.shown.getByText(name, { exact: true }).tap();
  });

/** Fills the empty places of the photo page, or only the last one. */
export const addPhotos = (app: App, which: "all" | "last") =>
  inPicker(app, /^附件/, "corpPages/uploadPic", async () => {
    const empty = app.shown.locator(".photo-add");
    await expect(empty.first()).toBeVisible();
    const left = which === "all" ? 0 : (await empty.count()) - 1;
    for (let count = await empty.count(); count > left; count--) {
      await empty.last().tap();
      await tapLast(app, "从相册选择");
      await expect(empty).toHaveCount(count - 1);
    }
    await tap(app, "完成");
  });
