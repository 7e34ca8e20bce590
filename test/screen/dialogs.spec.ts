/** Toasts, alerts and questions, inside the app and outside it, and the choice of months. */
import type { Page } from "@playwright/test";
import { type App, expect, test } from "../support/app";

const NASTY = "<img src=x onerror=alert(1)>";

/** Opens the page that puts the functions within reach, and holds the time still. */
async function openSamples(app: App): Promise<Page> {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/sampleDialogs");
  await page.locator("#months").waitFor();
  await page.clock.install({ time: new Date("2024-05-06T08:29") });
  await page.clock.pauseAt(new Date("2024-05-06T08:30"));
  await page.evaluate("window.heard = []; window.hear = (word) => () => heard.push(word); undefined");
  return page;
}
const heard = (page: Page): Promise<unknown[]> => page.evaluate("heard");

test("one toast shows at a time, and each resolves at its own time", async ({ app }) => {
  const page = await openSamples(app);
  const toast = page.locator(".toast-container");
  await page.evaluate(`void dialogs.toast("第一条", "success").then(hear(1))`);
  await expect(toast.locator(".icon-success")).toBeVisible();
  await page.clock.runFor(1000);
  await page.evaluate("rest.appContextReplaceItems = [{ before: '客户', after: '伙伴' }]; undefined");
  await page.evaluate(`void dialogs.toast("${NASTY}<br>客户和客户", "error").then(hear(2))`);
  await expect(toast).toHaveCount(1);
  await expect(toast.locator(".toast-text")).toHaveText(`${NASTY}\n伙伴和伙伴`, { useInnerText: true });
  await toast.tap();
  await page.clock.runFor(300);
  await expect(toast).toHaveCount(0);
  expect(await heard(page)).toEqual([]);
  await page.clock.runFor(900);
  expect(await heard(page)).toEqual([1]);
  await page.clock.runFor(1000);
  expect(await heard(page)).toEqual([1, 2]);
});

test("a question is answered once, by a button or not at all", async ({ app }) => {
  const page = await openSamples(app);
  const dialog = page.locator(".dialog.modal-in");
  await page.evaluate("dialogs.confirm(hear('deleted'))");
  await expect(dialog).toContainText("确定要删除么？");
  await dialog.getByRole("button", { name: "确定" }).dblclick();
  await page.evaluate(`dialogs.confirm("${NASTY}", "", hear("yes"), hear("no"))`);
  await expect(dialog.locator(".dialog-text")).toHaveText(NASTY);
  await expect(dialog.getByRole("button")).toHaveText(["取消", "确定"]);
  await dialog.getByRole("button", { name: "取消" }).tap();
  expect(await heard(page)).toEqual(["deleted", "no"]);

  await page.evaluate(
    "dialogs.confirmCaution('确认作废？', '作废').then((answer) => heard.push(answer)); undefined",
  );
  await expect(dialog).toHaveText(/确认作废？\s*请谨慎操作\s*取消\s*作废/);
  await page.evaluate("dialogs.closeDialog()");
  await expect.poll(() => heard(page)).toEqual(["deleted", "no", false]);
});

test("on a standalone page an alert runs its callback before it closes", async ({ app }) => {
  const page = await openSamples(app);
  const layer = page.locator("#jq-alert");
  const tapBeside = () => layer.tap({ position: { x: 10, y: 10 } });
  await page.evaluate(`jqalert({ title: "提示", content: "${NASTY}", click_bg: false, yesfn: hear("yes") })`);
  await expect(layer.locator(".alert")).toHaveText(`提示${NASTY}确认`);
  await tapBeside();
  await page.clock.runFor(1000);
  await layer.getByRole("button").dblclick();
  await expect(layer).toHaveCount(1);
  await page.clock.runFor(300);
  await expect(layer).toHaveCount(0);

  const ask = `jqalert({ prompt: "驳回原因", notext: "取消", yesfn: (typed) => heard.push(typed), nofn: hear("no") })`;
  await page.evaluate(ask);
  await layer.locator(".prompt-text").fill("照片不清楚");
  await layer.getByRole("button", { name: "确认" }).tap();
  await page.clock.runFor(300);
  await page.evaluate(ask);
  await layer.getByRole("button").first().tap();
  await expect(layer).toHaveCount(0);
  await page.evaluate(ask);
  await tapBeside();
  await page.clock.runFor(300);
  await expect(layer).toHaveCount(0);
  expect(await heard(page)).toEqual(["yes", "照片不清楚", "no"]);
});

test("on a standalone page toasts are hidden together, and none is empty", async ({ app }) => {
  const page = await openSamples(app);
  const toasts = page.locator(".jq-toast");
  await page.evaluate("jqtoast('保存成功')");
  await page.clock.runFor(1500);
  await page.evaluate(`jqtoast("${NASTY}")`);
  await expect(toasts).toHaveText(["保存成功", NASTY]);
  await page.clock.runFor(800);
  await expect(toasts).toHaveCount(0);
  await page.evaluate("jqtoast('')");
  await expect(toasts).toHaveCount(0);
  await expect(page.locator("#jq-alert")).toHaveText("提示提示文字不能为空确定");
});

test("a month range is written as soon as it has both ends", async ({ app }) => {
  const page = await openSamples(app);
  await page.evaluate(`monthSelect({
    input: document.querySelector("#months"),
    onClose: ({ year, startMonth, endMonth }) => heard.push([year, startMonth, endMonth].join()),
  }); undefined`);
  const input = page.locator("#months");
  const sheet = page.locator(".pick-calendar");
  const tap = async (...months: number[]) => {
    for (const month of months) await sheet.getByText(`${month}月`, { exact: true }).tap();
  };
  const done = () => sheet.getByRole("button", { name: "确定" }).tap();
  const marked = sheet.locator("[class^=month-]");

  await input.tap();
  await tap(5, 3);
  await expect(input).toHaveValue("2024-03~2024-05");
  await expect(sheet.locator("header")).toHaveText(/2024年3月\s*（共3个月）\s*结束月份\s*2024年5月/);
  await expect(marked).toHaveText(["3月", "4月", "5月"]);
  await tap(9);
  await expect(marked).toHaveCount(0);
  await tap(9);
  await expect(input).toHaveValue("2024-03~2024-05");
  await sheet.getByRole("button", { name: "上一年" }).tap();
  await done();
  await expect(input).toHaveValue("2023-09~2023-09");
  await expect(sheet).toHaveCount(0);

  await input.tap();
  await expect(marked).toHaveText(["9月"]);
  await tap(1, 4);
  await page.evaluate("layers().at(-1).close()");
  await expect(sheet).toHaveCount(0);
  await input.tap();
  await expect(marked).toHaveText(["4月"]);
  expect(await heard(page)).toEqual(["2023,9,9"]);
});

test("a sheet that slides away takes no second tap", async ({ app }) => {
  const { page } = app;
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await app.login("sales");
  await app.openPage("pages/sampleDialogs");
  const input = page.locator("#months");
  await input.waitFor();
  await page.evaluate(
    "window.heard = []; monthSelect({ input: months, onClose: () => heard.push(1) }); undefined",
  );
  await input.tap();
  await page.locator(".pick-calendar").getByRole("button", { name: "确定" }).dblclick();
  await expect(page.locator(".pick-calendar")).toHaveCount(0);
  expect(await heard(page)).toEqual([1]);
});

test("a layer that no tap opened, such as the login, takes its first tap at once", async ({ app }) => {
  await app.page.emulateMedia({ reducedMotion: "no-preference" });
  await app.login("sales");
  const taps = await app.page.evaluate(`{
    let taps = 0;
    const { el } = __app.openLayer({ kind: "cover", view: () => __app.html\`<button @click=\${() => taps++}></button>\` });
    el.querySelector("button").click();
    taps;
  }`);
  expect(taps).toBe(1);
});

test("a development build shows bugs on the screen", async ({ app }) => {
  const { page } = app;
  app.allow(/broken/);
  await app.login("sales");
  const fail = async (bug: string) => {
    const reported = page.waitForEvent("pageerror");
    await page.evaluate(`setTimeout(() => { ${bug} }); undefined`);
    await reported;
  };
  await fail(`throw new Error("broken")`);
  await expect(app.toast).toHaveCount(0);
  await page.evaluate("__app.rest.runtime.isDev = true");
  await fail(`throw new Error("broken view")`);
  await expect(app.toast).toContainText("broken view");
  await fail(`void Promise.reject(new Error("broken promise"))`);
  await expect(app.toast).toContainText("broken promise");
});
