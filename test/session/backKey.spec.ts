/** The phone's back key: the topmost overlay closes first, and no input is lost. */
import type { Page } from "@playwright/test";
import { A, B, call, hooks, openWithSamples, type Traits } from "../screen/samplePages";
import { type App, expect, shown, test } from "../support/app";
import { holdClock } from "../support/clock";
import { onPhone, seen } from "./simulatedPhone";

const press = (page: Page) => onPhone(page, "pressBack");
const open = (app: App, traits?: Traits) =>
  openWithSamples(app, { home: { pageName: "HomePage" }, ...traits }, "phone");
const url = (page: Page) => shown(page).locator("small");

/** Sets what pages leave for the back key. */
const leave = (page: Page, place: "rest" | "data", values: object) =>
  page.evaluate(
    ([where, fields]) =>
      Object.assign((window as unknown as { __app: Record<string, object> }).__app[where]!, fields),
    [place, values] as const,
  );

const openLayer = (page: Page, options: object) =>
  page.evaluate((given) => {
    const { openLayer, html } = (window as unknown as { __app: Record<string, CallableFunction> }).__app;
    openLayer!({ ...given, view: () => html!`<p>层</p>` });
  }, options);

test("two quick presses on a home page leave the app, two slow ones do not", async ({ app }) => {
  const { page } = app;
  await page.clock.install();
  await open(app);
  await holdClock(page);
  await press(page);
  await page.clock.runFor(1500);
  await press(page);
  expect(await seen(page, "toasts")).toEqual(["再次点击返回可退出！", "再次点击返回可退出！"]);
  expect(await seen(page, "hasQuit")).toBe(false);
  await press(page);
  expect(await seen(page, "hasQuit")).toBe(true);
});

test("the browser's Back does what the phone's key does, also after a reload", async ({ app }) => {
  const { page } = app;
  await page.clock.install();
  await openWithSamples(app, { home: { pageName: "HomePage" }, clienteleRetail: { back: "{ ask: true }" } });
  await shown(page).getByRole("button", { name: "打开" }).tap();
  await expect(url(page)).toHaveText(B);
  await page.context().setOffline(true);
  await page.goBack();
  await expect(page.getByText("是否取消？")).toBeVisible();
  await page.context().setOffline(false);
  await page.getByText("确定", { exact: true }).tap();
  await expect(shown(page).locator("h1")).toHaveText("HomePage");

  await page.reload();
  await expect(shown(page).locator("h1")).toHaveText("HomePage");
  await holdClock(page);
  await page.goBack();
  await expect(app.toast).toHaveText("再次点击返回可退出！");
  await page.goBack();
  await expect(page).toHaveURL("about:blank");
});

test("the browser's Back is also the simulated phone's key", async ({ app }) => {
  const { page } = app;
  await open(app);
  await shown(page).getByRole("button", { name: "打开" }).tap();
  await expect(url(page)).toHaveText(B);
  await page.goBack();
  await expect(shown(page).locator("h1")).toHaveText("HomePage");
});

test("the browser asks before a reload that would lose input", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app, { clienteleRetail: { back: "{ ask: true }" } });
  await shown(page).getByRole("button", { name: "打开" }).tap();
  await expect(url(page)).toHaveText(B);
  const asked = page.waitForEvent("dialog");
  const reloading = page.reload();
  const dialog = await asked;
  expect(dialog.type()).toBe("beforeunload");
  await dialog.accept();
  await reloading;
});

test("dialogs and layers close one by one, and nothing happens while an upload runs", async ({ app }) => {
  const { page } = app;
  await open(app);
  await call(page, "openPage", A);
  await openLayer(page, { kind: "popup" });
  await openLayer(page, { kind: "sheet" });

  await leave(page, "rest", { backStatus: false });
  await press(page);
  await expect(page.locator(".layer.modal-in")).toHaveCount(2);
  await leave(page, "rest", { backStatus: true });
  for (const left of [1, 0]) {
    await press(page);
    await expect(page.locator(".layer.modal-in")).toHaveCount(left);
  }
  await expect(url(page)).toHaveText(A);
  await press(page);
  await expect(shown(page).locator("h1")).toHaveText("HomePage");
});

test("the login stays, and leaves the app like a home page", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await page.clock.install();
  await app.open("phone");
  await expect(page.locator(".popup-login")).toBeVisible();
  await holdClock(page);
  await press(page);
  expect(await seen(page, "toasts")).toEqual(["再次点击返回可退出！"]);
  await expect(page.locator(".popup-login")).toBeVisible();
  await press(page);
  expect(await seen(page, "hasQuit")).toBe(true);
});

test("a page with changes asks first, and one with a way back of its own takes the press", async ({
  app,
}) => {
  const { page } = app;
  await open(app, {
    clientele: { back: "{ ask: true }" },
    clienteleRetail: { back: '{ action: () => this.note("own back") }' },
  });
  await call(page, "openPage", A);
  await press(page);
  await expect(page.getByText("是否取消？")).toBeVisible();
  await press(page);
  await expect(page.getByText("是否取消？")).toBeHidden();
  await expect(url(page), "a second press means no").toHaveText(A);

  await call(page, "openPage", B);
  await hooks(page);
  await press(page);
  expect(await hooks(page)).toEqual(["clienteleRetail own back"]);
  await call(page, "goBack");
  await press(page);
  await page.getByText("确定", { exact: true }).tap();
  await expect(shown(page).locator("h1")).toHaveText("HomePage");
});

test("the filter panel closes before its page is left", async ({ app }) => {
  const { page } = app;
  await open(app);
  await call(page, "openPage", A);
  await openLayer(page, { kind: "side" });
  await press(page);
  await expect(page.locator(".layer")).toHaveCount(0);
  await expect(url(page)).toHaveText(A);
});

test("the key and the button share the rule's question and target", async ({ app }) => {
  const { page } = app;
  const action = `() => goBack({ url: "${B}", force: true, query: { tab: 2 } })`;
  await open(app, { clientele: { back: `{ ask: true, caution: true, action: ${action} }` } });
  for (const goBack of [() => press(page), () => shown(page).getByLabel("返回").tap()]) {
    await call(page, "openPage", A);
    await goBack();
    await expect(page.getByText("请谨慎操作")).toBeVisible();
    await page.getByText("确定", { exact: true }).tap();
    await expect(url(page)).toHaveText(B);
    await expect(shown(page).locator("output")).toHaveText('{"tab":2}');
  }
});

test("the button may climb a level where the key leaves", async ({ app }) => {
  const { page } = app;
  await open(app, { clientele: { back: '{ button: { action: () => this.note("climb") } }' } });
  await call(page, "openPage", A);
  await hooks(page);
  await shown(page).getByLabel("返回").tap();
  expect(await hooks(page)).toEqual(["clientele climb"]);
  await press(page);
  await expect(shown(page).locator("h1")).toHaveText("HomePage");
});
