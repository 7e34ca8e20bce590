/** What the frame does for every page: one write at a time, nothing more once it is left, no swallowed bugs. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { call } from "./samplePages";

const SAMPLE = "pages/sampleOwner";
/**
 * FIRST and SECOND are the two requests of the sample page's `chain`, in that order; RECORD is
 * what its `loadedRecord` asks for. They have to match the names in sampleOwner.ts.
 */
const [FIRST, SECOND, RECORD] = ["HTTP_POS_GRADE", "HTTP_POS_TYPE", "HTTP_POS_GETDETAIL"] as const;

/**
 * The sample page creates the list with its first entry, so a missing list means that nothing was
 * logged.
 */
const steps = (app: App) => app.page.evaluate("window.steps ?? []");
const pressBack = (app: App) => onPhone(app.page, "pressBack");

/** Taps the button and waits until its first request is held at the server. */
async function start(app: App, name: string, answer = {}) {
  // Held before the tap, or the request could be answered before anyone waits for it.
  const held = app.server.hold(FIRST, answer);
  await app.button(name).tap();
  await held.arrived;
  // The caller decides when the reply comes. Waiting for idle afterwards lets all that the reply
  // sets off happen before the checks, which matters for those that expect nothing.
  return async () => {
    await held.release();
    await app.idle();
  };
}

// The sample page opens above the home page, which is why a back from it ends at pages/home.
test.beforeEach(async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage(SAMPLE);
});

test("a write takes no tap, key or back, can ask, and goes on after closing its page", async ({
  app,
  server,
}) => {
  const reply = await start(app, "save");
  // Dispatched events skip Playwright's own check that the button can be hit, so it is the app
  // that has to turn them down.
  await app.button("save").dispatchEvent("click");
  await app.button("chain").dispatchEvent("click");
  await app.shown.getByRole("textbox").press("Enter");
  await pressBack(app);
  await expect(app.shown).toHaveAttribute("aria-busy", "true");
  await reply();
  // `chain` and a second `save` would both begin with FIRST, so one request means that neither has
  // started. The empty log adds that `chain` got nowhere and that Enter didn't reach the field's
  // handler.
  expect(server.requestsTo(FIRST)).toHaveLength(1);
  expect(await steps(app)).toEqual([]);
  await app.expectPage(SAMPLE);

  // From here `save` goes back, sends SECOND and then shows the toast, so 完成 appears after the
  // page that wrote it has closed.
  await app.dialog.getByText("确定").tap();
  await expect(app.toast).toHaveText("完成");
  await app.expectPage("pages/home");
});

test("a failed write is reported until the next try, and frees the page with its input", async ({
  app,
  server,
}) => {
  // The button `bug` parses an unfinished JSON text inside a write; the error it throws is
  // expected here.
  app.allow(/JSON/);
  await app.shown.getByRole("textbox").fill("已输入");
  const reported = app.page.waitForEvent("pageerror");
  await app.button("bug").tap();
  await reported;

  // Status 0 is a refusal, and its `msg` becomes the toast. That this `save` runs at all shows
  // that the bug before it has freed the page.
  server.answer(FIRST, { reply: { status: 0, msg: "库存不足" } });
  await app.button("save").tap();
  await expect(app.toast).toHaveText("库存不足");
  await expect(app.shown.getByRole("textbox")).toHaveValue("已输入");
  const reply = await start(app, "save");
  // Counted once, without retrying, while the new request is still held: the old message has to go
  // when the next try starts, not when it succeeds.
  expect(await app.toast.count()).toBe(0);
  await reply();
  await expect(app.dialog).toContainText("继续？");
});

test("a page that was left does nothing more, unless the work outlives it", async ({ app, server }) => {
  // `outlive` has to stay last. The log on the window isn't emptied between rounds, so its two
  // entries would spoil the empty list that the others expect.
  const cases = [["chain"], ["open"], ["blocking", { status: 500 }], ["outlive"]] as const;
  for (const [name, answer] of cases) {
    const reply = await start(app, name, answer);
    await pressBack(app);
    await app.expectPage("pages/home");
    await expect(app.page.locator(".preloader-modal")).toHaveCount(0);
    // The reply comes when the page is already gone. For `blocking` it is an error 500, which must
    // not show a toast on the home page either.
    await reply();
    await expect.poll(() => steps(app), name).toEqual(name === "outlive" ? ["first", "second"] : []);
    expect(await app.address()).toBe("pages/home");
    expect(await app.toast.count()).toBe(0);
    await app.openPage(SAMPLE);
  }
  // Over all four rounds only `outlive` gets as far as its second request; `chain`, with the same
  // steps, stops after the first.
  expect(server.requestsTo(SECOND)).toHaveLength(1);
});

test("a covered page's refresh is its own work, whichever page is left meanwhile", async ({
  app,
  server,
}) => {
  await app.openPage("pages/sampleDialogs");
  const held = server.hold(FIRST);
  // The sample page lies below the dialogs page when its `refresh` starts `chain`. The page left
  // next is the one in front, so work tied to that page would stop here, while this has to reach
  // both steps.
  await call(app.page, "refreshPage", SAMPLE);
  await held.arrived;
  await pressBack(app);
  await app.expectPage(SAMPLE);
  await held.release();
  await expect.poll(() => steps(app)).toEqual(["first", "second"]);
});

test("a covered page opens nothing over the page in front, and asks when it is back", async ({ app }) => {
  // Each value is the text that should appear once the page is in front again. `open` has none:
  // its new page is dropped, not put off.
  const cases = { open: undefined, layer: "late layer", save: "继续？" };
  for (const [name, text] of Object.entries(cases)) {
    const reply = await start(app, name);
    await app.openPage("pages/my");
    await reply();
    expect(await app.address()).toBe("pages/my");
    expect(await app.page.locator(".dialog, .layer").count()).toBe(0);
    await pressBack(app);
    await app.expectPage(SAMPLE);
    if (!text) continue;
    await expect(app.page.getByText(text)).toBeVisible();
    // This back closes the layer or the question, not the page, so the next round still finds the
    // sample page in front.
    await pressBack(app);
    await expect(app.page.locator(".dialog, .layer")).toHaveCount(0);
  }
});

test("a view that throws is reported and gives way to a retry", async ({ app }) => {
  app.allow(/broken view/);
  // `view` reads the flag when it runs, so nothing breaks until the button asks for a new render.
  // It has to be reset before the retry, which would throw again otherwise.
  await app.page.evaluate("window.isBroken = true");
  const reported = app.page.waitForEvent("pageerror");
  await app.button("render").tap();
  await reported;
  await expect(app.shown).toContainText("加载失败");
  await app.page.evaluate("window.isBroken = false");
  await app.button("重新加载").tap();
  await expect(app.button("save")).toBeVisible();
});

test.describe("loadedRecord", () => {
  const named = (name: string | null) => ({ reply: { name } });
  const output = (app: App) => app.shown.locator("output");

  for (const record of ["keep", "skeleton"])
    test(`shows only the newest reply (${record} during a reload)`, async ({ app, server }) => {
      server.answer(RECORD, named("一"));
      await app.openPage(`${SAMPLE}?t=1`, { record });
      await expect(output(app)).toHaveText("一");
      // The second load is held at the server while a third one overtakes it.
      const stale = server.hold(RECORD, named("二"));
      await app.button("reload").tap();
      await stale.arrived;
      // With `keep` the old record stays visible during the reload, giving one output; with
      // `skeleton` it makes way, giving none.
      await expect(output(app)).toHaveCount(record === "keep" ? 1 : 0);
      server.answer(RECORD, named("三"));
      await app.button("reload").tap();
      await expect(output(app)).toHaveText("三");
      // The older reply now arrives last. The text is read once after the app is idle, so 二
      // replacing 三 even late would be noticed.
      await stale.release();
      await app.idle();
      expect(await output(app).textContent()).toBe("三");
    });

  test("shows a refusal or a bug once, in place of the record", async ({ app, server }) => {
    server.answer(RECORD, { reply: { status: 0, msg: "单据不存在" } });
    await app.openPage(`${SAMPLE}?t=1`, { record: "keep" });
    await expect(app.shown).toContainText("加载失败：单据不存在");
    // The refusal stands in the page itself, so a toast with the same message would show it twice.
    expect(await app.toast.count()).toBe(0);

    app.allow(/trim/);
    // A null name passes the request but makes `trim()` throw in the view, so this is a bug in
    // drawing the record and not a failed load.
    server.answer(RECORD, named(null));
    const reported = app.page.waitForEvent("pageerror");
    await app.button("reload").tap();
    await reported;
    await expect(app.shown).toContainText("页面出错了");
    server.answer(RECORD, named("一"));
    await app.button("重新加载").tap();
    await expect(output(app)).toHaveText("一");
  });
});

test("the waiting indicator goes with a page that is left while it waits", async ({ app, server }) => {
  const indicator = app.page.locator(".preloader-modal");
  // The request stays unanswered until the end, so leaving the page is all that can remove the
  // indicator.
  const held = server.hold("HTTP_CUSTOMERS_GETSUBMENU");
  await app.openPage("pages/clientele");
  await app.button("新增客户").tap();
  await expect(indicator).toBeVisible();
  await pressBack(app);
  await expect(indicator).toHaveCount(0);
  await held.release();
});
