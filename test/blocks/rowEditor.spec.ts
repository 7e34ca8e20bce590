import { expect, test } from "../support/app";

test("removing a row leaves the other rows with their own input", async ({ app }) => {
  const page = app.page.locator(".page-current");
  const cards = page.locator(".edit-card");
  const lines = ["甲", "乙"].map((name) => ({ id: name, name, num: 1, price: 0.2, fee: 0.2 }));
  await app.login("sales");
  await app.openPage("pages/sampleRows", { lines });
  await page.getByRole("button", { name: "添加" }).tap();
  await cards.nth(2).getByLabel("名称").fill("丙");
  await cards.nth(2).getByLabel("数量").pressSequentially("2.5");
  await expect(cards.nth(2).getByLabel("数量"), "not rewritten while typing").toHaveValue("2.5");
  await cards.nth(0).getByRole("button", { name: "删除" }).tap();
  await cards.nth(0).getByLabel("数量").fill("");

  await expect(cards.nth(1).getByLabel("数量")).toHaveValue("3");
  await expect(page.locator(".total-line")).toHaveText(/合计\s*0\.3\s*$/);
  expect(JSON.parse(await page.locator(".to-save .fact-value").innerText())).toEqual([
    { ...lines[1], num: 0, fee: 0, persistStatus: "upd" },
    { name: "丙", num: 3, price: 0.1, fee: 0.3, persistStatus: "new" },
    { ...lines[0], persistStatus: "fdel" },
  ]);
});
