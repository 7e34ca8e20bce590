/** The page stack's guarantees: what is kept, what is reset, and the order of the hooks. */
import { expect, shown, test } from "../support/app";
import { A, B, C, call, hooks, openWithSamples } from "./samplePages";

test("a page keeps its elements, what was typed and its scroll position at any depth", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A);
  await shown(page).getByLabel("备注").fill("两箱");
  // The sample page holds a block 3000 px high, so there is room to scroll to 700.
  await shown(page)
    .locator(".page-content")
    .evaluate((content) => content.scrollTo(0, 700));
  // Two pages are put above the first, so it is covered by more than its direct neighbour when the
  // two backs return to it.
  await call(page, "openPage", B);
  await call(page, "openPage", C);
  await call(page, "goBack");
  await call(page, "goBack");

  await expect(shown(page).locator("h1")).toHaveText("clientele");
  // The sample's view doesn't write the typed text anywhere, so it can only be there if the same
  // input element was kept.
  await expect(shown(page).getByLabel("备注")).toHaveValue("两箱");
  expect(
    await shown(page)
      .locator(".page-content")
      .evaluate((content) => content.scrollTop),
  ).toBe(700);
});

test("the hooks run in order, and a page left by back is reset", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A);
  // Reading the hooks also empties their list. This call drops those of the login and of the first
  // page, so that the next comparison holds just one step.
  await hooks(page);

  await call(page, "openPage", B);
  // `afterFromPageBack` runs on a first opening too, after `pageInit`, and names the page that was
  // in front before.
  expect(await hooks(page)).toEqual([
    "clienteleRetail preprocess",
    "clienteleRetail pageInit",
    "clienteleRetail afterFromPageBack from clientele",
  ]);
  await shown(page).getByLabel("备注").fill("忘掉我");
  await call(page, "goBack");
  // The page returned to hears of it first; then the one that was left gets its hook, and its
  // release comes last.
  expect(await hooks(page)).toEqual([
    "clientele afterFromPageBack from clienteleRetail",
    "clienteleRetail pageAfterBack",
    "clienteleRetail released",
  ]);
  // The same address now gets a new instance, so the text typed before the back is gone.
  await call(page, "openPage", B);
  await expect(shown(page).getByLabel("备注")).toHaveValue("");
});

test("a page that waits for its data can be left before they come", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  // The sample's `preprocess` returns what `window.waiting` holds under its page name. This
  // promise keeps the page waiting until the test calls `answer`.
  await page.evaluate((name) => {
    const answer = new Promise((resolve) => Object.assign(window, { answer: resolve }));
    Object.assign(window, { waiting: { [name]: answer } });
  }, "clientele");
  await call(page, "openPage", A);
  await expect(shown(page).getByRole("status", { name: "加载中" })).toBeVisible();
  await shown(page).getByRole("button", { name: "返回" }).tap();
  await expect(page.locator(".view-main .page")).toHaveCount(1);
  // The data come after the page was left. Its `pageInit` must not run any more, though the
  // promise it waited for is now fulfilled.
  await page.evaluate(() => (window as unknown as { answer(): void }).answer());
  expect(await hooks(page)).not.toContain("clientele pageInit");
});

test("one address can be in the history twice, each time with its own instance", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  // Both entries have the same address down to the query, so neither the address nor the name is
  // enough to tell the instances apart.
  await call(page, "openPage", `${A}?id=1`);
  await shown(page).getByLabel("备注").fill("第一页");
  await call(page, "openPage", `${A}?id=1`);
  await expect(shown(page).getByLabel("备注")).toHaveValue("");
  await call(page, "goBack");
  await expect(shown(page).getByLabel("备注")).toHaveValue("第一页");
});

test("a page's query merges the address with the opener's values, and is kept on return", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  // The opener's values win over the address: `id` becomes the number 2 instead of the text 1.
  // `from` is decoded from the address, and `list` arrives as an array.
  await call(page, "openPage", `${A}?id=1&from=%E9%A6%96%E9%A1%B5`, { id: 2, list: [3] });
  const query = shown(page).locator("output");
  await expect(query).toHaveText('{"id":2,"from":"首页","list":[3]}');

  await call(page, "openPage", B);
  await call(page, "goBack");
  // Returning gives the same merged query, including what was never in the address.
  await expect(query).toHaveText('{"id":2,"from":"首页","list":[3]}');
});

test("a forced back reloads the page and drops the pages above it", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", `${A}?id=1`);
  await shown(page).getByLabel("备注").fill("旧");
  await call(page, "openPage", B);
  await call(page, "openPage", C);
  await hooks(page);
  // The history is home, A, B, C. A is found although it was opened with `?id=1`, and is built
  // anew with the given query alone, so the old id is gone. Home and A remain, hence two pages.
  await call(page, "goBack", { url: A, force: true, query: { saved: true } });
  await expect(shown(page).locator("output")).toHaveText('{"saved":true}');
  await expect(shown(page).getByLabel("备注")).toHaveValue("");
  await expect(page.locator(".view-main .page")).toHaveCount(2);
  // Checks that these hooks are among those that ran; neither their order nor further hooks matter
  // here.
  expect(await hooks(page)).toEqual(
    expect.arrayContaining(["clientele released", "clienteleRetail released", "externalPage pageAfterBack"]),
  );

  // A page that isn't in the history takes the place of the one before.
  await call(page, "openPage", B);
  // The history is home, A, B. C isn't in it, so it takes the place of A and leaves home, C; the
  // next back then leads home and not to A.
  await call(page, "goBack", { url: C, force: true });
  await expect(shown(page).locator("h1")).toHaveText("externalPage");
  await call(page, "goBack");
  await expect(shown(page).locator("h1")).not.toHaveText("clientele");
});

test("a forced return to a page outside the history leaves the tab its root", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  // Two rounds: first with a page above the tab's root, then from the root alone, where there is
  // no page before the current one to replace.
  for (const opened of [[A], []]) {
    for (const address of opened) await call(page, "openPage", address);
    await call(page, "goBack", { url: B, force: true });
    await expect(shown(page).locator("h1")).toHaveText("clienteleRetail");
    // Even when home is asked to be removed from the history, the back button has to find it, and
    // it must be there once.
    await call(page, "removePage", "pages/home");
    await shown(page).getByLabel("返回").tap();
    await expect(shown(page).locator("h1")).toHaveText("home");
    await expect(page.locator(".view-main .page")).toHaveCount(1);
  }
});

test("a forced return to another tab's root shows that tab", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A);
  // The address is the root of another tab, so the return has to switch tabs as well as pass the
  // query on.
  await call(page, "goBack", { url: "pages/scheduleVisitIndex", force: true, query: { selectedDayId: 1 } });
  await expect(shown(page).locator("output")).toHaveText('{"selectedDayId":1}');
  await expect(page.locator(".tab-link.active")).toContainText("日程");
  // The home tab shows its root again: the page that was open above it did not stay behind.
  await page.locator(".tab-link", { hasText: "首页" }).tap();
  await expect(shown(page).locator("h1")).toHaveText("home");
});

test("a page that the app does not have says so and opens nothing", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", "pages/noSuchPage?id=1");
  await expect(page.locator(".toast-text")).toHaveText("敬请期待");
  await expect(page.locator(".view-main .page")).toHaveCount(1);
});

test("a double tap opens one page, and back cancels a page that is still loading", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A);
  // A placeholder until the promise below is built. Its executor runs at once, so `release` is the
  // real function before anything can call it.
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Playwright tries the newest route first. This one holds the request back and then hands it on
  // to the sample pages' route, which answers it.
  await page.route(/clienteleRetail\.js/, async (route) => {
    await held;
    await route.fallback();
  });

  const open = shown(page).getByRole("button", { name: "打开" });
  await open.tap();
  // The page is still loading, so this back gives up the opening and leaves clientele in front
  // instead of going home.
  await call(page, "leavePage");
  await expect(shown(page).locator("h1"), "the first back only gives up").toHaveText("clientele");
  await open.tap();
  // Both taps come while the page's code is held. Home, clientele and one clienteleRetail make
  // three pages; a second opening would make four.
  await open.tap();
  release();
  await expect(shown(page).locator("h1")).toHaveText("clienteleRetail");
  await expect(page.locator(".view-main .page")).toHaveCount(3);
});

test("a page that opens doesn't take the focus from a layer's field", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await page.evaluate(() => {
    const { openLayer, html } = (window as unknown as { __app: Record<string, CallableFunction> }).__app;
    // `outlivesPage` keeps the layer from being closed by the change of page, so its field is
    // still there to hold the focus.
    openLayer!({ outlivesPage: true, kind: "cover", view: () => html!`<input id="above" />` });
  });
  await page.locator("#above").focus();
  await call(page, "openPage", A);
  await expect(page.locator("#above")).toBeFocused();
});

test("a page that fails to load leaves the user in place, and opens at the next try", async ({ app }) => {
  app.allow(/page not loaded/);
  const { page } = app;
  await openWithSamples(app);
  // Aborts one request; the next goes to the sample pages' route. The second try thus works only
  // if the app asks for the page's code again.
  await page.route(/clientele\.js/, (route) => route.abort(), { times: 1 });
  await call(page, "openPage", A);
  await expect(page.getByText("发现好像断网了～")).toBeVisible();
  await call(page, "openPage", A);
  await expect(shown(page).locator("h1")).toHaveText("clientele");
});

test("a form that has saved is left though the next page fails to load", async ({ app }) => {
  app.allow(/page not loaded/);
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A);
  // Without a limit on the times, so C fails in both rounds.
  await page.route(/externalPage\.js/, (route) => route.abort());
  const closings: [step: string, target: unknown][] = [
    ["goBack", { url: C, force: true }],
    ["reloadPage", C],
  ];
  for (const [step, target] of closings) {
    await call(page, "openPage", B);
    await page.evaluate(
      ([step, target]) => {
        const { __app } = window as unknown as { __app: Record<string, CallableFunction> };
        // Runs the closing step inside a write of the page in front, as a form does after saving.
        // That is what makes the app leave the form although its target can't be loaded.
        return __app["mainView"]!().currentPage.write(() => __app[step]!(target));
      },
      [step, target] as const,
    );
    await expect(page.getByText("已保存，但页面没有打开")).toBeVisible();
    // B is gone and A, the page below, is in front, so the next round can open B from the same
    // place.
    await expect(shown(page).locator("h1")).toHaveText("clientele");
  }
});

test("pages can be reloaded, removed from the history and refreshed", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A, { id: 1 });
  await call(page, "openPage", B);
  await call(page, "openPage", C, { id: 7 });
  await shown(page).getByLabel("备注").fill("旧");
  await hooks(page);

  // A lies two pages down. It gets just its `refresh` with the detail, without being opened or
  // built again.
  await call(page, "refreshPage", A, "new row");
  expect(await hooks(page)).toEqual(["clientele refresh new row"]);
  // Covers C and returns to it before the reload, so that the reload has to bring back the query
  // from its opening.
  await call(page, "openPage", A);
  await call(page, "goBack");
  await call(page, "reloadPage");
  await expect(shown(page).locator("output"), "as it was opened").toHaveText('{"id":7}');
  await expect(shown(page).getByLabel("备注")).toHaveValue("");
  // The history is home, A, B, C. With B taken out from under the page in front, one back leads
  // from C to A.
  await call(page, "removePage", B);
  await call(page, "goBack");
  await expect(shown(page).locator("h1")).toHaveText("clientele");
});
