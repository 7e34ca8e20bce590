/** Paged lists: scrolling, pull to refresh and selection. */
import { type App, expect, test } from "../support/app";
import { drag, tapAbove } from "../support/steps";

const LIST = "HTTP_CUSTOMERS_GETLIST";
/** The user's list has only those of his own business unit. */
const customerCount = ({ server }: App): number =>
  server.db.customers.filter(({ organizationId }, _, [first]) => organizationId === first!["organizationId"])
    .length;
const toEnd = (app: App) =>
  app.shown.locator(".page-content").evaluate((content) => content.scrollTo(0, content.scrollHeight));
const asked = (app: App) => app.server.requestsTo(LIST).map(({ query }) => Number(query["page"]));
/** What the sample page has been told, or has drawn. */
const heard = (app: App): Promise<string[]> =>
  app.page.evaluate(() =>
    (window as unknown as { sample: { heard: string[] } }).sample.heard
      .splice(0)
      .filter((entry) => !entry.startsWith("row ")),
  );

test("a list grows page by page to its end", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/sampleList", { size: 15 });
  await expect(app.rows).toHaveCount(30);
  await toEnd(app);
  await expect(app.rows).toHaveCount(customerCount(app));
  await expect(app.shown.getByText("已加载全部")).toBeAttached();
  expect(asked(app)).toEqual([0, 1, 2]);
});

test("a list stays as it was on return, unless it reloads or another page refreshes it", async ({ app }) => {
  const call = (name: string, ...given: string[]) =>
    app.page.evaluate(
      ([step, values]) =>
        (window as unknown as { __app: Record<string, (...values: string[]) => unknown> }).__app[step]!(
          ...values,
        ),
      [name, given] as const,
    );
  await app.login("sales");
  for (const [anew, expected] of [
    [false, [0]],
    [true, [0, 0, 0]],
  ] as const) {
    await app.openPage("pages/sampleList", { size: 100, anew });
    await expect(app.rows.first()).toBeVisible();
    await app.openPage("pages/clienteleSearch");
    await call("goBack");
    await expect(app.rows.first()).toBeVisible();
    expect(asked(app)).toEqual(expected);
    await call("goBack");
  }
  await app.openPage("pages/sampleList", { size: 100 });
  await call("refreshPage", "pages/sampleList");
  await expect.poll(() => asked(app)).toEqual([0, 0, 0, 0, 0]);
});

test("a list without an end loads more only when the user scrolls on", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/sampleList", { size: customerCount(app), end: "never" });
  await expect(app.rows.first()).toBeVisible();
  await toEnd(app);
  await expect.poll(() => asked(app)).toEqual([0, 1]);
  await app.idle();
  await app.shown.locator(".page-content").evaluate((content) => content.scrollTo(0, 0));
  // The list only learns of the scroll with the next frame.
  await app.page.evaluate(
    () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
  );
  await app.idle();
  expect(asked(app)).toEqual([0, 1]);
  await toEnd(app);
  await expect.poll(() => asked(app)).toEqual([0, 1, 1]);
});

test("a service that keeps sending the same page causes no endless loading", async ({ app }) => {
  await app.login("sales");
  const content = app.server.db.customers.slice(0, 5);
  app.server.answer(LIST, { reply: { content } }, 20);
  await app.openPage("pages/sampleList", { size: 5, end: "short" });
  await expect.poll(() => asked(app)).toEqual([0, 1]);
  await app.page.waitForTimeout(300);
  expect(asked(app)).toEqual([0, 1]);
  await expect(app.rows).toHaveCount(5);
});

test("a failed page offers a retry, whose button is disabled for a while", async ({ app }) => {
  await app.login("sales");
  app.server.answer(LIST, { status: 502 }, 2);
  await app.openPage("pages/sampleList", { size: 100 });
  const again = app.shown.getByRole("button", { name: "重新加载" });
  await expect(app.shown.getByText("加载失败：发现服务器接口异常了～")).toBeVisible();
  const tapped = Date.now();
  await again.tap();
  await expect(again).toBeDisabled();
  await expect(again).toBeEnabled();
  expect(Date.now() - tapped).toBeGreaterThan(4900);
  await again.tap();
  await expect(app.rows).toHaveCount(customerCount(app));

  app.server.answer(LIST, { reply: { status: 0, msg: "服务器繁忙" } });
  await app.page.evaluate(() => void (window as unknown as { sample: { refresh(): void } }).sample.refresh());
  await expect(app.page.getByText("服务器繁忙"), "on the page, and in no toast").toHaveText(
    /^加载失败：服务器繁忙/,
  );
  await expect(app.rows).toHaveCount(customerCount(app));
  await expect(again).toBeVisible();
});

test("a programming error is reported, and costs one row or the load, but is no network failure", async ({
  app,
}) => {
  await app.login("sales");
  app.allow(/planted in/);
  const errors: string[] = [];
  app.page.on("pageerror", ({ message }) => errors.push(message));
  await app.openPage("pages/sampleList", { bug: "row" });
  await expect(app.rows.nth(1)).toHaveText("这条记录无法显示");
  await expect(app.rows.nth(2)).toContainText(app.server.db.customers[2]!["name"]);

  await app.openPage("pages/sampleList?again", { bug: "load" });
  await expect(app.shown.getByText("加载失败：页面出错了")).toBeVisible();
  await expect.poll(() => errors).toEqual(["planted in row", "planted in load"]);
});

test("an empty list says so, and pull to refresh reloads", async ({ app }) => {
  await app.login("sales");
  app.server.answer(LIST, { reply: { content: [], totalElements: 0 } });
  await app.openPage("pages/sampleList");
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  expect(asked(app)).toEqual([0]);

  await drag(app.page, [200, 300], [200, 330]);
  expect(asked(app), "not pulled far enough").toEqual([0]);
  await drag(app.page, [200, 300], [200, 350], [200, 280]);
  expect(asked(app), "pulled and pushed back").toEqual([0]);
  await drag(app.page, [200, 300], [200, 500]);
  await expect(app.rows.first()).toBeVisible();
  await expect(app.shown.locator("[data-pull]")).toHaveCount(0);
});

test("a list that appears under its filter panel can be scrolled back up", async ({ app }) => {
  await app.login("patrol", "phone");
  await app.openPage("pages/vhpatrolReferposdetail");
  await tapAbove(app, "完成");
  await expect(app.rows.first()).toBeVisible();
  const content = app.shown.locator(".page-content");
  await content.evaluate((list) => list.scrollTo(0, 900));
  await app.idle();
  await drag(app.page, [200, 300], [200, 600]);
  await expect.poll(() => content.evaluate((list) => list.scrollTop)).toBeLessThan(700);
});

test("rows are ticked, one by one or all, and handed on in their order", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/sampleList", { size: 100 });
  await app.page.getByRole("button", { name: "管理", exact: true }).tap();
  await app.rows.nth(3).tap();
  await app.rows.nth(1).tap();
  await app.rows.nth(2).tap();
  await app.rows.nth(2).tap();
  const remove = app.page.getByRole("button", { name: "删除" });
  await remove.tap();
  expect(await heard(app)).toEqual(["customer10002,customer10004"]);
  await app.page.getByText("全选").tap();
  await expect(app.page.getByText(`已选 ${customerCount(app)}`)).toBeVisible();
  await app.page.getByRole("button", { name: "取消" }).tap();
  await app.rows.nth(1).tap();
  expect(await heard(app)).toEqual(["customer10002"]);
});

test("swiping a row to the left reveals its buttons", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/sampleList", { actions: true });
  const second = app.rows.nth(1);
  const name = await second.locator(".row-title").textContent();
  await expect(second.getByText("删除")).not.toBeInViewport();
  await drag(app.page, [300, 150], [80, 152]);
  await expect(second.getByText("删除")).toBeInViewport();
  await second.getByText("编辑").tap();
  expect(await heard(app)).toEqual(["edit customer10002"]);
  await expect(second.getByText("删除")).not.toBeInViewport();
  await second.getByText("删除").tap();
  await expect(app.rows.nth(1).locator(".row-title")).not.toHaveText(name!);
});

test("of a long list only the seen part is rendered, and a render touches only what has changed", async ({
  app,
}) => {
  await app.login("sales");
  const [first] = app.server.db.customers;
  app.server.db.customers = Array.from({ length: 2000 }, (_, index) => ({ ...first!, id: `long${index}` }));
  await app.openPage("pages/sampleList", { size: 2000 });
  await expect(app.rows.first()).toBeVisible();
  expect(await app.rows.count()).toBeLessThan(100);
  await expect.poll(() => toEnd(app).then(() => app.rows.count()), { intervals: [30] }).toBeGreaterThan(100);

  const drawn = await app.page.evaluate(() => {
    const { sample } = window as unknown as {
      sample: {
        heard: string[];
        renderNow(): void;
        list: { selection: { toggle(row: unknown): void }; rows: unknown[] };
      };
    };
    sample.heard = [];
    sample.renderNow();
    const atRest = sample.heard.length;
    sample.list.selection.toggle(sample.list.rows[4]);
    sample.renderNow();
    return [atRest, sample.heard.join()];
  });
  expect(drawn).toEqual([0, "row 4"]);
});
