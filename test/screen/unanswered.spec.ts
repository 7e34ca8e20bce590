/** What the frame does about a save that gets no answer: it may have been stored. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";

const SAMPLE = "pages/sampleSaves";
const SAVE = "POST HTTP_CUSTOMER_TRANSFER_ADD";

const pressBack = (app: App) => onPhone(app.page, "pressBack");
const refreshed = (app: App) => app.page.evaluate("(window.refreshed ?? []).splice(0)");
const note = (app: App) => app.shown.getByRole("textbox");

test.beforeEach(async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage(SAMPLE, { name: "below" });
  await app.openPage(`${SAMPLE}?t=1`, { name: "top" });
  await note(app).fill("已输入");
});

test("a record that was refused or never left the phone is sent again unasked", async ({ app, server }) => {
  await app.page.context().setOffline(true);
  await app.button("save").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await app.page.context().setOffline(false);
  server.answer(SAVE, { reply: { status: 0, msg: "客户已冻结" } });
  await app.button("save").tap();
  await expect(app.toast).toHaveText("客户已冻结");
  await app.button("save").tap();
  await expect(app.toast).toHaveText("保存成功");
  expect(app.sent(SAVE)).toHaveLength(2);
  expect(await refreshed(app)).toEqual([]);
});

test("a record that left without an answer is sent again only if the user wants it", async ({
  app,
  server,
}) => {
  server.answer(SAVE, "lost");
  await app.button("save").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await expect(app.toast).toHaveCount(0);

  const decline = [() => app.dialog.getByText("取消").tap(), () => pressBack(app)];
  for (const answer of decline) {
    await app.button("save").tap();
    await expect(app.dialog).toContainText("上次保存没有收到回复，可能已经保存成功。再次保存可能会重复。");
    await expect(app.dialog.locator(".dialog-button-strong")).toHaveText("取消");
    await expect(app.page.locator(".preloader-modal")).toHaveCount(0);
    await answer();
    await expect(app.shown).toHaveAttribute("aria-busy", "false");
    await expect(app.page.locator(".preloader-modal")).toHaveCount(0);
  }
  await app.idle();
  expect(await app.toast.count()).toBe(0);
  await expect(note(app)).toHaveValue("已输入");
  expect(app.sent(SAVE)).toHaveLength(1);

  await app.button("save").tap();
  await app.dialog.getByText("仍要保存").tap();
  await expect(app.toast).toHaveText("保存成功");
  await app.button("save").tap();
  await expect.poll(() => app.sent(SAVE).length).toBe(3);
});

test("the question goes with its page", async ({ app, server }) => {
  server.answer(SAVE, "lost");
  await app.button("save").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await app.button("save").tap();
  await expect(app.dialog).toBeVisible();
  await app.openPage("pages/my");
  await expect(app.dialog).toHaveCount(0);
  await pressBack(app);
  await expect(app.shown).toHaveAttribute("aria-busy", "false");
  expect(app.sent(SAVE)).toHaveLength(1);
});

test("pages are refreshed after a save without an answer, and keep what was typed", async ({
  app,
  server,
}) => {
  for (const way of ["save", "catch", "layer"]) {
    server.answer(SAVE, "lost");
    await app.button(way).tap();
    if (way === "layer") await app.page.getByText("layer's save").tap();
    if (way !== "save") await app.dialog.getByText("仍要保存").tap();
    await expect.poll(() => refreshed(app), way).toEqual(["top"]);
    await expect(note(app)).toHaveValue("已输入");
  }
  await pressBack(app);
  await pressBack(app);
  await expect.poll(() => refreshed(app)).toEqual(["below"]);
  await app.openPage("pages/my");
  await pressBack(app);
  await app.idle();
  expect(await refreshed(app)).toEqual([]);

  await app.openPage(`${SAMPLE}?t=1`, { name: "top" });
  server.answer(SAVE, "lost");
  await app.button("leave").tap();
  await expect.poll(() => refreshed(app)).toEqual(["below"]);
});
