/** Layers, questions and the photo viewer belong to the page that opened them. */
import type { Page } from "@playwright/test";
import { logInRemembered } from "../session/byHand";
import { onPhone } from "../session/simulatedPhone";
import { expect, shown, test } from "../support/app";
import { A, B, call, openWithSamples } from "./samplePages";

/**
 * The braces give the constants a scope of their own, so that the next call can declare them
 * again. `answers` lives on the window and is created once, so it gathers results over several
 * calls.
 */
const run = (page: Page, code: string) =>
  page.evaluate(
    `{ const { openLayer, openWerper, ask, alert, html } = __app; window.answers ??= []; ${code}; }`,
  );
const answers = (page: Page) => page.evaluate("answers");
const SHEET = 'void openLayer({ kind: "sheet", view: () => html`<button>层</button>` })';
/**
 * `void` and the missing await matter: evaluate would otherwise wait for the promise, which stays
 * open until the question is answered. The answer is read later from `answers`.
 */
const QUESTION = 'void ask("确定提交？").then((yes) => answers.push(yes))';
const PHOTO = `void openWerper([{ src: "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg'/>" }])`;
/**
 * Layers and dialogs count only while they carry `modal-in`, so one that is sliding out is no
 * longer counted. The photo viewer counts as long as its element exists.
 */
const overlays = (page: Page) => page.locator(".layer.modal-in, .dialog.modal-in, .pswp");

/**
 * The steps build on each other: B opens above A, back returns to A, A is reloaded, and then
 * another tab is shown. Each has to end on a page with a field 备注, because the test taps it.
 */
const CHANGES: [step: string, argument?: unknown][] = [
  ["openPage", B],
  ["goBack"],
  ["reloadPage"],
  ["showTab", "view-8"],
];

test("every change of page closes its overlays, a queued question too", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  await call(page, "openPage", A);
  for (const [step, argument] of CHANGES) {
    await run(page, [SHEET, PHOTO, QUESTION, QUESTION].join(";"));
    // Four things were opened but three are visible: the sheet, the photo and the first question.
    // The second question waits for the first to be settled.
    await expect(overlays(page)).toHaveCount(3);
    await call(page, step, argument);
    await expect(overlays(page), step).toHaveCount(0);
    // Both questions are answered with false, also the one that was never visible. `splice(0)`
    // empties the list as it reads it, so the next round starts with none.
    expect(await page.evaluate("answers.splice(0)"), step).toEqual([false, false]);
    // An overlay left behind unseen would catch this tap, which a count of visible overlays can't
    // show.
    await shown(page).getByLabel("备注").tap();
    await expect(shown(page).getByLabel("备注")).toBeFocused();
  }
});

test("a plain notice stays until it has been read", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  // This is the app's `alert`, which `run` puts in front of the browser's. Playwright would
  // dismiss a native one by itself.
  await run(page, 'alert("单据已被删除")');
  // The same kind of step that closes a question in the test above has to leave the notice
  // standing until its button is tapped.
  await call(page, "openPage", A);
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(overlays(page)).toHaveCount(0);
});

test("an overlay holds the focus until Escape closes it, the topmost first", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  const opener = shown(page).getByRole("button", { name: "打开" });
  await opener.focus();
  await run(page, SHEET);
  await expect(page.locator(".layer")).toBeFocused();
  // The opener lies on the page below the layer. An inert element ignores `focus()`, so the call
  // has no effect while the sheet is open.
  await opener.focus();
  await expect(opener, "the page is inert").not.toBeFocused();

  await run(page, QUESTION);
  await expect(page.getByRole("alertdialog")).toBeFocused();
  await page.keyboard.press("Escape");
  await expect.poll(() => answers(page)).toEqual([false]);
  // The first Escape takes only the question away, and the focus returns to the sheet, not to the
  // opener. The opener gets it back when the sheet closes too.
  await expect(page.locator(".layer.modal-in")).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(overlays(page)).toHaveCount(0);
  await expect(opener).toBeFocused();
});

test("a tapped push closes the comment popup of the bill below", async ({ app }) => {
  const { page } = app;
  await app.login("branch", "phone");
  const step = { startTime: 1_715_000_000_000, finish: "1", oper: "0", processInstanceId: "P1" };
  app.server.answer("HTTP_APPROVE_TASKTRACE", { reply: { status: 1, data: [step] } });
  const task = "taskId=T1&orderSystemType=plat&orderTaskType=CHECK&orderDealType=on";
  await app.openPage(`pages/sampleBill?${task}`, { kind: "refund", state: 1 });
  await shown(page).getByRole("button", { name: "同意" }).tap();
  await expect(page.locator(".popup-alert")).toBeVisible();

  await onPhone(page, "tap", { msgCatalog: "预警", msgId: "M1", title: "库存预警", content: "库存不足" });
  // Waits for the change of page first, so that the popup is looked for when the bill is no longer
  // in front.
  await expect(shown(page)).not.toHaveAttribute("data-page", "sampleBill");
  await expect(page.locator(".popup-alert")).toHaveCount(0);
});

test("a question does not outlive a silent re-login", async ({ app }) => {
  const { page } = app;
  await logInRemembered(app);
  // The stand-in's workflow doesn't know the sample bill.
  app.server.answer("HTTP_PERSONAL_ISAPPLY", { reply: { isApply: "1" } });
  await app.openPage("pages/sampleBill", { kind: "paybackTarget", state: 0 });
  await shown(page).getByRole("button", { name: "提交" }).tap();
  await expect(page.getByText("确定提交？")).toBeVisible();

  // Set before the event below, which makes the app ask for the count again; this reply leads it
  // into the new login.
  app.server.answer("HTTP_AGENT_GETBULLETINCOUNTBYUSERID", "901", 1);
  // Holding the login keeps its popup open, so the question is seen to be gone during the login
  // and not just after it.
  const login = app.server.hold("HTTP_FENTRALOGIN_LOGIN");
  await page.evaluate(() => document.dispatchEvent(new Event("messageChange")));
  await expect(page.locator(".popup-login")).toBeVisible();
  await expect(page.getByText("确定提交？")).toHaveCount(0);
  await login.release();
  await expect(page.locator(".popup-login")).toHaveCount(0);
  // The tap gets through only if nothing is left lying over the tab bar.
  await page.locator(".tab-link", { hasText: "我的" }).tap();
  await expect(shown(page)).toHaveAttribute("data-page", "My");
});

test.describe("with animations", () => {
  test.use({ contextOptions: { reducedMotion: "no-preference" } });

  test("a layer that closes in the frame in which it opened is destroyed", async ({ app }) => {
    const { page } = app;
    await openWithSamples(app);
    const remains = page.locator(".layer, .popup-backdrop");
    // Opening and closing happen in one synchronous run, before the browser has drawn the layer.
    // The removal therefore can't count on an opening animation that has begun.
    await run(page, 'openLayer({ kind: "sheet", view: () => html`<button>层</button>` }).close()');
    await expect(remains).toHaveCount(0);
  });
});
