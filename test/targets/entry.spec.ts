import type { Row } from "#standin/engine";
import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { tapAbove, type } from "../support/steps";
import { confirm, field, tapRow } from "./steps";

const KINDS = [
  [
    "pages/targreport",
    "saleTargets",
    "泉城老窖考核目标",
    "HTTP_SALESTARGETS_SALETARGETCREATE",
    "HTTP_SALESTARGETS_SALETARGETUPDATE",
  ],
  [
    "pages/returnTarget",
    "paybackTargets",
    "高端酒3月",
    "HTTP_SALESTARGETS_RETURNSALTARGETQUERY",
    "HTTP_SALESTARGETS_RETURNSALETARGETUPDATE",
  ],
] as const;

test("a half typed target isn't saved as an empty one", async ({ app, server }) => {
  server.db.saleTargets.length = 0;
  await app.login("sales");
  await app.openPage("pages/targreport");
  await tapRow(app, "唐王镇");
  const target = field(app, "泉城老窖考核目标");
  await type(target, "1 2 -");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/月泉城老窖考核目标不是数值$/);
  await expect(target).toHaveValue("12-");
  await type(target, "Backspace");
  await app.button("保存").tap();
  await expect(app.rows.filter({ hasText: "唐王镇" })).toContainText("12");
});

/** The service stores the targets, but its reply is lost. */
async function loseFirstSave(
  app: App,
  [report, table, input, create]: (typeof KINDS)[number],
): Promise<void> {
  app.server.db[table].length = 0;
  await app.login("sales");
  await app.openPage(report);
  await tapRow(app, "唐王镇");
  await field(app, input).fill("8");
  app.server.answer(create, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/断网/);
}

for (const kind of KINDS) {
  const [report, table, input, create, update] = kind;

  test(`${table}: a first save whose reply was lost is repeated as an update`, async ({ app }) => {
    await loseFirstSave(app, kind);
    await field(app, input).fill("9.5");
    await app.button("保存").tap();
    await app.expectPage(report);
    await expect(app.rows.filter({ hasText: "唐王镇" })).toContainText("9.5");
    expect([app.sent(create).length, app.sent(update).length]).toEqual([1, 1]);
  });

  test(`${table}: a repeated first save leaves targets alone that were set meanwhile`, async ({
    app,
    server,
  }) => {
    await loseFirstSave(app, kind);
    for (const line of server.db[table])
      for (const value of ["saleRangeValue", "returnmoyRangeValue"]) if (value in line) line[value] = 5040;
    const stored = structuredClone(server.db[table]);
    await app.button("保存").tap();
    await expect(app.toast).toHaveText("指标已被制定过了，您填写的内容未保存");
    await expect(field(app, input)).toHaveValue("8");
    expect(server.db[table]).toEqual(stored);
    expect(app.sent(update)).toEqual([]);
  });
}

test("a first save that comes too late keeps what was typed; otherwise all results are told", async ({
  app,
  server,
}) => {
  const SAVE = "HTTP_SALESTARGETS_DETAILESSAVE";
  await app.login("sales");
  await app.openPage("pages/targreport");
  await app.rows.first().locator(".row-tap").tap();
  const target = field(app, "泉城老窖考核目标");
  await type(target, "3 3");
  expect(app.sent("HTTP_SALESTARGETS_DETAILESLISTMARRK")).toEqual([
    {
      customerId: expect.stringMatching(/./),
      saleTargetRangeId: `range${new Date().getFullYear()}`,
      marketId: expect.stringMatching(/^area/),
    },
  ]);
  server.answer(SAVE, { reply: ok({ 0: "" }) });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("该用户指标已被制定过了");
  await app.idle();
  await app.expectPage("pages/saletargetadd");
  await expect(target).toHaveValue("33");
  server.answer(SAVE, { reply: ok({ 0: "", 1: "" }) });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存成功");
  await app.expectPage("pages/targreport");
});

test("a report shows targets whose save brought no answer, though the user leaves", async ({
  app,
  server,
}) => {
  const [report, table, input, create] = KINDS[0];
  server.db[table].length = 0;
  await app.login("sales");
  await app.openPage(report);
  await tapRow(app, "唐王镇");
  await field(app, input).fill("8");
  server.answer(create, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/断网/);
  await app.button("返回").tap();
  await confirm(app);
  await expect(app.rows.filter({ hasText: "唐王镇" })).toContainText("8");
});

test("a save leaves what somebody else has changed since, and asks before it replaces the same value", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.openPage("pages/targreport");
  await app.rows.nth(1).locator(".row-tap").tap();
  await app.button("编辑").tap();
  const { customerId, saleTargetRangeId } = app.lastRequest("HTTP_SALESTARGETS_DETAILESLISTMARRK").body;
  const lines = () =>
    server.db.saleTargets
      .filter((line) => line["customerId"] === customerId && line["saleTargetRangeId"] === saleTargetRangeId)
      .filter(({ month }) => month === new Date().getMonth() + 1)
      .sort((a, b) => a["id"].localeCompare(b["id"]));
  const nameOf = (line: Row | undefined) => `${line?.["productBrandName"]}考核目标`;
  const [first, second, third] = lines();
  await type(field(app, nameOf(second)), "7");
  const typed = await field(app, nameOf(second)).inputValue();
  for (const line of [first, second]) line!["saleRangeValue"] = 4321;
  await app.button("保存").tap();
  await expect(app.dialog).toContainText(`${nameOf(second)}：4,321`);
  await tapAbove(app, "取消");
  await expect(field(app, nameOf(second))).toHaveValue(typed);
  expect(app.sent("HTTP_SALESTARGETS_DETAILESSAVE")).toEqual([]);
  server.answer("HTTP_SALESTARGETS_DETAILESSAVE", "lost");
  await app.button("保存").tap();
  await confirm(app);
  await expect(app.toast).toHaveText(/断网/);
  await expect(field(app, nameOf(first))).toHaveValue("4321");
  await app.button("保存").tap();
  await app.expectPage("pages/targreport");
  expect(lines().map((line) => line["saleRangeValue"])).toEqual([
    ...[4321, typed, third!["saleRangeValue"]],
    ...lines()
      .slice(3)
      .map(() => expect.any(Number)),
  ]);
});

test("a placeholder that is stored in an untouched month doesn't stop the save", async ({ app, server }) => {
  for (const line of server.db.paybackTargets) if (line["month"] === 5) line["returnmoyRangeValue"] = "--";
  await app.login("sales");
  await app.openPage("pages/returnTarget");
  await app.rows.nth(1).locator(".row-tap").tap();
  await app.button("编辑").tap();
  await type(field(app, "高端酒3月"), "7");
  await app.button("保存").tap();
  await app.expectPage("pages/returnTarget");
});

test("saved targets stay as they are once the region has submitted them", async ({ app, server }) => {
  const SAVE = "HTTP_SALESTARGETS_DETAILESSAVE";
  await app.login("sales");
  await app.openPage("pages/targreport");
  await app.rows.nth(1).locator(".row-tap").tap();
  await app.button("编辑").tap();
  const target = field(app, "泉城老窖考核目标");
  await type(target, "3");
  const typed = await target.inputValue();
  for (const release of server.db.targetReleases) release["isPublish"] = 1;
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("大区已上报，您填写的内容未保存，请至调整单修改");
  await expect(target).toHaveValue(typed);
  expect(app.sent(SAVE)).toEqual([]);
});
