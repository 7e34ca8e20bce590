import type { Row } from "#standin/engine";
import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { type } from "../support/steps";
import { confirm, field, RANGE, tapRow } from "./steps";

const KINDS = [
  [
    "pages/targreport",
    "saleTargets",
    "泉城老窖考核目标",
    "HTTP_SALESTARGETS_SALETARGETCREATE",
    "HTTP_SALESTARGETS_SALETARGETUPDATE",
    "saleStandardContents",
  ],
  [
    "pages/returnTarget",
    "paybackTargets",
    "高端酒3月",
    "HTTP_SALESTARGETS_RETURNSALTARGETQUERY",
    "HTTP_SALESTARGETS_RETURNSALETARGETUPDATE",
    "returnmoyStandardContentDtos",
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
  const [report, table, input, create, update, lines] = kind;

  test(`${table}: a first save whose reply was lost is repeated as an update`, async ({ app }) => {
    await loseFirstSave(app, kind);
    await field(app, input).fill("9.5");
    await app.button("保存").tap();
    await app.expectPage(report);
    await expect(app.rows.filter({ hasText: "唐王镇" })).toContainText("9.5");
    for (const endpoint of [create, update]) {
      const { [lines]: sent, ...head } = app.lastRequest(endpoint).body;
      expect(head).toEqual({ blankMarket: "blank1", saleTargetRangeId: RANGE });
      expect(sent.map((line: Row) => Boolean(line["id"]))).toEqual(sent.map(() => endpoint === update));
    }
    expect([app.sent(create).length, app.sent(update).length]).toEqual([1, 1]);
  });
}

test("a customer's targets are sent whole, and the user hears if they had been set before", async ({
  app,
  server,
}) => {
  const SAVE = "HTTP_SALESTARGETS_DETAILESSAVE";
  const month = new Date().getMonth() + 1;
  await app.login("sales");
  await app.openPage("pages/targreport");
  await app.rows.first().locator(".row-tap").tap();
  await type(field(app, "泉城老窖考核目标"), "3 3");
  const loaded = { customerId: expect.stringMatching(/./), saleTargetRangeId: RANGE };
  expect(app.sent("HTTP_SALESTARGETS_DETAILESLISTMARRK")).toEqual([
    { ...loaded, marketId: expect.stringMatching(/^area/) },
  ]);
  server.answer(SAVE, { reply: ok({ 0: "" }) });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("该用户指标已被制定过了");
  await app.expectPage("pages/targreport");
  const lines = Object.values(app.lastRequest(SAVE).body) as Row[];
  expect(lines).toHaveLength(60);
  expect(lines.filter(({ saleRangeValue }) => saleRangeValue)).toEqual([
    {
      ...{ ...loaded, id: "", month, customerName: expect.any(String), saleRangeValue: "33" },
      ...{ productId: "brand1", productBrandId: "brand1", productBrandName: "泉城老窖" },
      ...{ productGroupId: "group1", productGroupName: "高端产品组" },
    },
  ]);
});

test("editing starts from the targets that are stored by then, and is answered by the saved lines", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.openPage("pages/targreport");
  await app.rows.nth(1).locator(".row-tap").tap();
  await expect(app.button("编辑")).toBeVisible();
  for (const line of server.db.saleTargets) line["saleRangeValue"] = 4321;
  await app.button("编辑").tap();
  await expect(field(app, "泉城老窖考核目标")).toHaveValue("4321");
  // No result codes, but the saved lines.
  server.answer("HTTP_SALESTARGETS_DETAILESSAVE", { reply: ok([{ id: "1" }]) });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存成功");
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

test("a placeholder that is stored in an untouched month doesn't stop the save", async ({ app, server }) => {
  for (const line of server.db.paybackTargets) if (line["month"] === 5) line["returnmoyRangeValue"] = "--";
  await app.login("sales");
  await app.openPage("pages/returnTarget");
  await app.rows.nth(1).locator(".row-tap").tap();
  await app.button("编辑").tap();
  await type(field(app, "高端酒3月"), "7");
  await expect(field(app, "高端酒5月")).toHaveValue("");
  await app.button("保存").tap();
  await app.expectPage("pages/returnTarget");
});
