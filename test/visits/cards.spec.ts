/** The cards of outlets and dealers: ten pages to fill in, ten to read, from one table. */
import { type CardCode, type CardSettings, visitCards } from "#areas/visits/cards";
import type { Side } from "#areas/visits/visit";
import type { Row } from "#standin/engine";
import { onPhone } from "../session/simulatedPhone";
import { expect, shown, test } from "../support/app";
import { PLANNED, tapButton } from "./steps";

const cards = Object.entries(visitCards).flatMap(([side, byCode]) =>
  Object.entries(byCode).map(([code, card]): [Side, CardCode, CardSettings] => [
    side as Side,
    code as CardCode,
    card,
  ]),
);

test("every card opens with its record, to fill in and to read, and saves it back", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  for (const [side, code, card] of cards) {
    const table = side === "terminal" ? server.db.visits : server.db.dealerVisits;
    const recordId = table.find(({ id }) =>
      server.db.visitCards.some((one) => one["id"] === `${id}-${code}`),
    )!["id"];
    const stored = server.db.visitCards.find(({ id }) => id === `${recordId}-${code}`)!;
    const query = { recordId, ids: stored["id"], thisTitle: `${side} ${code}` };

    await app.openPage(`${card.reader}?t=${Math.random()}`, query);
    await expect(shown(page).getByRole("heading", { name: query.thisTitle })).toBeVisible();
    await expect(shown(page).locator(".fact-value").filter({ hasText: /./ }).first()).toBeVisible();

    await app.openPage(`${card.editor}?t=${Math.random()}`, query);
    await expect(shown(page).locator(".form-edit")).toBeVisible();
    const before = structuredClone(stored);
    await tapButton(page, "保存");
    await expect(page.locator(".toast-text")).toHaveText("保存成功");
    const [sent] = server.requestsTo(`PUT ${card.update}`);
    expect(sent!.body, query.thisTitle).toMatchObject({ id: stored["id"], recordId, persistStatus: "upd" });
    if (code === "PURCHASE_REPORT") expect(sent!.body["reportDate"]).toMatch(/^\d{4}-\d\d-\d\d$/);
    for (const { list } of Object.values(card.tables))
      expect(stored[list], `${query.thisTitle} ${list}`).toHaveLength(before[list].length);
    await page.locator(".toast").tap();
  }
});

test("a save whose answer got lost is not made twice", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const { editor, create } = visitCards.terminal.PURCHASE_REPORT;
  await app.openPage(`${editor}?t=1`, { recordId: PLANNED, ids: "", thisTitle: "进货上报" });
  const bottles = shown(page).locator('[name="visitReportDetail_ext01"]');
  await bottles.fill("6");
  await shown(page).locator('[name="visitReportDetail_ext02"]').fill("1");
  app.server.answer(`POST ${create}`, "lost");
  await tapButton(page, "保存");
  await expect(page.locator(".toast-text")).toHaveText(/断网/);
  await expect(bottles).toHaveValue("6");
  await bottles.fill("12");
  await tapButton(page, "保存");
  await expect(page.locator(".toast-text")).toHaveText("保存成功");
  const saved = server.db.visitCards.filter(({ recordId }) => recordId === PLANNED);
  expect(saved).toMatchObject([{ card: "PURCHASE_REPORT", details: [{ ext01: "12" }] }]);
  expect(saved[0]!["details"]).toHaveLength(1);
});

test("a summary that is only prepared is created by the repeated save, too", async ({ app, server }) => {
  const { page } = app;
  await app.login("sales", "phone");
  const { editor, create, read } = visitCards.dealer.SUMMARY;
  const recordId = server.db.dealerVisits.find(
    ({ id }) => !server.db.visitCards.some((card) => card["recordId"] === id),
  )!["id"];
  const prepared = { reply: { status: 1, data: [{ id: "prepared", recordId, persistStatus: "new" }] } };
  server.answer(read, prepared);
  await app.openPage(`${editor}?t=1`, { recordId, ids: "", thisTitle: "拜访总结" });
  await shown(page).locator('[name="DistributorSummary_content"]').fill("已换货");
  server.answer(`POST ${create}`, "dropped");
  await tapButton(page, "保存");
  await expect(page.locator(".toast-text")).toHaveText(/断网/);
  server.answer(read, prepared);
  server.answer(`POST ${create}`, { reply: { status: 1, data: "prepared" } });
  await tapButton(page, "保存");
  await expect(page.locator(".toast-text")).toHaveText("保存成功");
  expect(server.requestsTo(`POST ${create}`)).toHaveLength(2);
});

test("a card asks before it is left, even if its form loaded late", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  server.answer("POST HTTP_BASE_TEMPLE_PROVIDE", { status: 502 });
  const query = { recordId: PLANNED, ids: "", thisTitle: "物料与氛围" };
  await app.openPage(`${visitCards.terminal.MATERIALS_CHECK.editor}?t=1`, query);
  await tapButton(page, "重新加载");
  await shown(page).locator(".form-edit").waitFor();
  await tapButton(page, "返回");
  await expect(page.getByRole("alertdialog")).toContainText("请谨慎操作");
});

test("an inventory can't be dated before the previous one", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const { editor, prepare, create } = visitCards.terminal.MONTHLY_CHECK;
  const record = {
    checktDate: "2026-03-01",
    lastCheckDate: "2026-03-02",
    details: [{ goodsId: "goods10001", ext01: 1, ext02: 1 }],
  };
  server.answer(prepare![0], { reply: { status: 1, data: record } });
  await app.openPage(`${editor}?t=1`, { recordId: PLANNED, ids: "", thisTitle: "月度盘点" });
  await shown(page).locator(".form-edit").waitFor();
  await tapButton(page, "保存");
  await expect(page.locator(".toast-text")).toHaveText("本次盘点日期不能小于上次盘点日期");
  expect(server.requestsTo(create)).toHaveLength(0);

  const days = { checktDate: Date.UTC(2026, 2, 3, 1, 20), lastCheckDate: "未拜访" };
  const details = [{ ...record.details[0], id: "prepared1", persistStatus: "nrm" }];
  server.answer(prepare![0], { reply: { status: 1, data: { ...record, ...days, details } } });
  await app.openPage(`${editor}?t=2`, { recordId: PLANNED, ids: "", thisTitle: "月度盘点" });
  await shown(page).locator(".form-edit").waitFor();
  await tapButton(page, "保存");
  await expect(page.locator(".toast-text")).toHaveText("保存成功");
  const [sent] = server.requestsTo(`POST ${create}`);
  expect(sent!.body).toMatchObject({
    ...{ recordId: PLANNED, checktDate: Date.UTC(2026, 2, 3), lastCheckDate: null },
    details: [{ id: "", goodsId: "goods10001", ext01: "1", persistStatus: "new" }],
  });
});

test("an outlet's first inventory names no previous one, even if the form has no field for it", async ({
  app,
  server,
}) => {
  const { editor, create, busiObject } = visitCards.terminal.MONTHLY_CHECK;
  const { schema } = server.db.templates.find((template) => template["busiObject"] === busiObject) as Row;
  const [head] = schema.head.comps;
  head.items = head.items.filter(({ key }: { key: string }) => key !== "lastCheckDate");
  await app.login("sales", "phone");
  await app.openPage(`${editor}?t=1`, { recordId: PLANNED, ids: "", thisTitle: "月度盘点" });
  await app.shown.locator('[name="visitCheckDetail_ext01"]').fill("6");
  await app.shown.locator('[name="visitCheckDetail_ext02"]').fill("1");
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitMessage");
  expect(app.sent(`POST ${create}`)).toMatchObject([{ lastCheckDate: null }]);
});

test("a date with a time of day is compared as well", async ({ app, server }) => {
  const { editor, prepare, busiObject } = visitCards.terminal.MONTHLY_CHECK;
  const { schema } = server.db.templates.find((template) => template["busiObject"] === busiObject) as Row;
  const [head] = schema.head.comps;
  head.items.find(({ key }: { key: string }) => key === "checktDate").type = "datetime";
  const details = [{ goodsId: "goods10001", ext01: 1, ext02: 1 }];
  server.answer(prepare![0], { reply: { status: 1, data: { lastCheckDate: "2099-01-01", details } } });
  await app.login("sales", "phone");
  await app.openPage(`${editor}?t=1`, { recordId: PLANNED, ids: "", thisTitle: "月度盘点" });
  await app.shown.locator('[data-key$="_checktDate"]').tap();
  await app.page
    .locator(".modal-in")
    .getByText(/确定|完成/)
    .tap();
  await expect(app.shown.locator('[data-key$="_checktDate"]')).toContainText(":");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("本次盘点日期不能小于上次盘点日期");
});

test("the back key asks nothing while a card is being saved", async ({ app, server }) => {
  await app.login("sales", "phone");
  const { editor, create } = visitCards.terminal.SUMMARY;
  await app.openPage(`${editor}?t=1`, { recordId: PLANNED, ids: "", thisTitle: "拜访总结" });
  await app.shown.locator('[name="visitSummary_content"]').fill("已换货");
  const save = server.hold(`POST ${create}`);
  await app.button("保存").tap();
  await save.arrived;
  await onPhone(app.page, "pressBack");
  expect(await app.page.getByRole("alertdialog").count()).toBe(0);
  await save.release();
  await app.expectPage("pages/scheduleVisitMessage");
});

test("a stored inventory keeps its rows when it is opened without its id", async ({ app }) => {
  const stored = app.server.db.visitCards.find(({ id }) => id === "visit131-MONTHLY_CHECK")!;
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitAddMonthlyInventory", {
    recordId: "visit131",
    ids: "",
    thisTitle: "盘点",
  });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存成功");
  expect(stored["details"].map(({ id }: { id: string }) => id)).toEqual(["row1", "row2"]);
});
