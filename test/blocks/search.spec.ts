/** Searches by keyword, with what they remember. */
import { type App, expect, test } from "../support/app";

const LIST = "HTTP_CUSTOMERS_GETLIST";
const field = (app: App) => app.shown.getByRole("searchbox");
const past = (app: App) => app.shown.locator(".search-his-item-text");

test("a keyword is searched, remembered and found again", async ({ app }) => {
  await app.login("sales");
  const open = () => app.openPage("pages/clienteleSearch?listType=commonClientType&search_dataType=owner");
  await open();
  await expect(app.shown.getByText("暂无搜索历史")).toBeVisible();
  await expect(field(app)).toBeFocused();
  await field(app).fill("  ");
  await field(app).press("Enter");
  expect(app.server.requestsTo(LIST)).toEqual([]);

  await field(app).fill(" 供应链 ");
  await field(app).press("Enter");
  await expect(app.rows.first()).toContainText("供应链");
  const hostile = `50%<img src=x onerror="alert(1)">&=#`;
  await field(app).fill(hostile);
  await app.shown.getByRole("button", { name: "搜索", exact: true }).tap();
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  const [first, second] = app.server.requestsTo(LIST).map(({ query }) => query);
  expect(first).toMatchObject({
    search_name_union: "供应链",
    search_dataType: "owner",
    page: "0",
    size: "10",
  });
  expect(second?.["search_name_union"]).toBe(hostile);

  await app.shown.getByRole("button", { name: "返回" }).tap();
  await open();
  await expect(past(app)).toHaveText([hostile, "供应链"]);
  await app.shown.getByRole("button", { name: "删除" }).first().tap();
  await past(app).first().tap();
  await expect(field(app)).toHaveValue("供应链");
  await expect(app.rows.first()).toContainText("供应链");
});

test("an exact search wants a keyword and hands it to another page", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/sampleList", { search: "exact" });
  await field(app).press("Enter");
  await expect(app.page.getByText("请输入搜索条件")).toBeVisible();
  for (const keyword of ["a", " b", "a"]) {
    await field(app).fill(keyword);
    await field(app).press("Enter");
  }
  const heard = () =>
    app.page.evaluate(() => (window as unknown as { sample: { heard: string[] } }).sample.heard);
  expect(await heard()).toEqual(["search a", "search  b", "search a"]);
  await expect(past(app)).toHaveText(["a", "b"]);

  await app.shown.getByRole("button", { name: "删除" }).last().tap();
  await expect(app.page.getByText("删除成功")).toBeVisible();
  await expect(field(app)).toHaveValue("");
  await app.shown.getByRole("button", { name: "清空" }).tap();
  await expect(app.shown.getByText("暂无搜索历史")).toBeVisible();

  await app.openPage("pages/sampleList", { search: "dated" });
  for (const keyword of ["  ", " c "]) {
    await field(app).fill(keyword);
    await field(app).press("Enter");
  }
  expect(await heard()).toEqual(["search c"]);
});
