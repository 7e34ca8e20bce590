/** The route's terminal picker, and with it the search box above a list. */
import { type App, expect, test } from "../support/app";

const LIST = "HTTP_POS_GETLIST";
const TYPES = "search_IN_terminalBases.seniorTerminalType.id";
const button = (app: App, name: string) => app.page.getByRole("button", { name, exact: true });
const sent = (app: App) => app.server.requestsTo(LIST).map(({ query }) => query);
const UNFILTERED = {
  page: "0",
  size: "15",
  "search_EQ_terminalBases.isEnable": "1",
  search_EQ_isEnable: "",
  [TYPES]: "",
};

async function begin(app: App): Promise<void> {
  await app.login("sales");
  await app.openPage("pages/samplePanel");
  await button(app, "路线终端").tap();
  await expect(app.rows).toHaveCount(15);
}
const answers = (app: App): Promise<unknown> =>
  app.page.evaluate(() => (window as unknown as { sample: { heard: unknown[] } }).sample.heard);

test("ticks survive a search, and the terminals come back in the order of ticking", async ({ app }) => {
  await begin(app);
  expect(sent(app)).toEqual([UNFILTERED]);
  const names = await app.rows.locator(".row-title").allInnerTexts();
  const [first = "", second = ""] = [names[3], names[1]];
  await app.rows.nth(3).locator(".tick").tap();
  await app.rows.nth(1).locator(".row-title").tap();
  await app.rows.last().scrollIntoViewIfNeeded();
  await expect.poll(() => app.rows.count()).toBeGreaterThan(15);

  await button(app, "请输入终端名称").tap();
  const box = app.shown.getByRole("searchbox");
  await expect(box).toBeFocused();
  await box.fill(first);
  await expect(app.rows.first()).toContainText(first);
  await expect(app.rows.first().locator(".ticked")).toBeVisible();
  expect(sent(app).at(-1)).toEqual({ ...UNFILTERED, search_LIKE_name: `%${first}%` });

  const requests = sent(app).length;
  await button(app, "清空").tap();
  await expect(box).toHaveValue("");
  await button(app, "取消").tap();
  await expect(button(app, first).first(), "the bar shows the keyword that still applies").toBeVisible();
  expect(sent(app)).toHaveLength(requests);

  await button(app, "确定").tap();
  await expect.poll(() => answers(app)).toContainEqual([first, second]);
});

test("the filter's choices are sent under both names", async ({ app }) => {
  await begin(app);
  await button(app, "筛选").tap();
  for (const name of ["中餐馆", "酒店", "启用", "完成"]) await button(app, name).tap();
  const types = "type0201,type0202";
  await expect
    .poll(() => sent(app).at(-1))
    .toEqual({
      ...UNFILTERED,
      seniorTerminalTypeId: types,
      [TYPES]: types,
      isEnable: "1",
      search_EQ_isEnable: "1",
    });
  await expect(button(app, "筛选（已设置）")).toBeVisible();
  await expect(app.rows.first()).toContainText(/中餐馆|酒店/);
});

test("back returns to the opener without a choice", async ({ app }) => {
  await begin(app);
  await app.rows.first().locator(".tick").tap();
  await app.shown.getByRole("button", { name: "返回" }).tap();
  await expect(button(app, "路线终端")).toBeVisible();
  await expect.poll(() => answers(app)).toEqual(["no choice"]);
});

test("a failed filter leaves no unfiltered rows, and its retry loads filtered ones", async ({ app }) => {
  await begin(app);
  app.server.answer(LIST, { status: 502 });
  await button(app, "筛选").tap();
  for (const name of ["酒店", "完成"]) await button(app, name).tap();
  await expect(app.rows).toHaveCount(0);
  await button(app, "重新加载").tap();
  await expect(button(app, "重新加载")).toBeHidden();
  await expect
    .poll(() =>
      sent(app)
        .map((query) => query[TYPES])
        .slice(0, 3),
    )
    .toEqual(["", "type0201", "type0201"]);
});
