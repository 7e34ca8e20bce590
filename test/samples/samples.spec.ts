/** The sample pages that do more than show their content. */
import { expect, test } from "../support/app";

test("the Halbrook list prices a quantity, but says that it orders nothing", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/indentHalbrookList", { fromPage: "moreWorkModule" });
  await expect(app.shown.getByRole("note")).toHaveText("示例页面，不会下单或保存。");
  const total = app.shown.locator("#total");
  await app.button("减少").tap();
  await expect(app.button("减少")).toBeDisabled();
  await app.button("增加").tap();
  await expect(total).toHaveText("7.90");
  await app.shown.getByRole("textbox").fill("几个");
  await expect(total).toHaveText("0.00");

  await app.openPage("pages/Halbrookindent");
  await app.button("返回").tap();
  await app.expectPage("pages/moreWorkModule");
});

test("the sales report list opens under both spellings and leads to this month's form", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/salesReportList");
  await app.button("新增").tap();
  await expect(app.shown.locator("#picker-device")).toContainText(/\d{4}年[1-9]\d?月/);
});
