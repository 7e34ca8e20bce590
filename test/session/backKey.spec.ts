/** The phone's back key: what lies on top goes first, and nothing typed is lost by it. */
import type { Page } from "@playwright/test";
import { A, B, call, hooks, openWithSamples, shown, type Traits } from "../screen/samplePages";
import { type App, expect, test } from "../support/app";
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
  await app.open("phone");
  await press(page);
  expect(await seen(page, "toasts")).toEqual(["再次点击返回可退出！"]);
  await expect(page.locator(".popup-login")).toBeVisible();
  await press(page);
  expect(await seen(page, "hasQuit")).toBe(true);
});

test("a page in editing asks first, and one with a way back of its own takes the press", async ({ app }) => {
  const { page } = app;
  await open(app, { clientele: { editing: true }, clienteleRetail: { takesBack: true } });
  await call(page, "openPage", A);
  await press(page);
  await expect(page.getByText("是否取消？")).toBeVisible();
  await press(page);
  await expect(page.getByText("是否取消？")).toBeHidden();
  await expect(url(page), "a second press means no").toHaveText(A);

  await call(page, "openPage", B);
  await hooks(page);
  await press(page);
  expect(await hooks(page)).toEqual(["clienteleRetail pageBackAction"]);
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

// Every row: the page on show, what was left for the back key, and where it leads.
const RULES: [name: string, left: object, target: string, query: object][] = [
  ["indentPrice", {}, "pages/moreWorkModule", {}],
  ["indentPromotionApply", {}, "pages/moreWorkModule", {}],
  ["InformationMess", {}, "pages/information", {}],
  ["InformationNotice", { noticeParamFrom: "home" }, "pages/home", {}],
  ["InformationNotice", { noticeParamFrom: "" }, "pages/information", {}],
  ["clienteleProspective", { qianzaiClientFromType: "33" }, "pages/analysisCustomerkhfx", {}],
  ["InforMessDetail", { msgCatalog: "warning" }, B, { msgCatalog: "warning" }],
  ["clienteleProspective", { qianzaiClientFromType: "1" }, B, {}],
];

test("some pages lead elsewhere than where they were opened", async ({ app }) => {
  const { page } = app;
  await open(app);
  for (const [nextName, left, target, query] of RULES) {
    await leave(page, "data", left);
    await call(page, "openPage", B);
    await page.evaluate((name) => Object.assign(window, { nextName: name }), nextName);
    await call(page, "openPage", A);
    await page.evaluate(() => Object.assign(window, { nextName: undefined }));
    await press(page);
    await expect(url(page), nextName).toHaveText(target);
    await expect(shown(page).locator("output")).toHaveText(JSON.stringify(query));
    await call(page, "showTab", "view-3");
  }
});

test("a form asks before it leads to its list", async ({ app }) => {
  const { page } = app;
  await open(app, { clientele: { pageName: "indentPromotionAdded" } });
  await call(page, "openPage", B);
  await call(page, "openPage", A);
  await press(page);
  await expect(page.getByText("请谨慎操作")).toBeVisible();
  await page.getByText("确定", { exact: true }).tap();
  await expect(url(page)).toHaveText("pages/indentPromotionApply");
});
