import { expect, test } from "../support/app";
import { field, tapRow } from "./steps";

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

for (const [report, table, input, create, update] of KINDS)
  test(`${table}: a first save whose reply was lost is repeated as an update`, async ({ app, server }) => {
    server.db[table].length = 0;
    await app.login("sales");
    await app.openPage(report);
    await tapRow(app, "唐王镇");
    await field(app, input).fill("8");
    server.answer(create, "lost");
    await app.button("保存").tap();
    await expect(app.toast).toHaveText(/断网/);
    await field(app, input).fill("9.5");
    await app.button("保存").tap();
    await app.expectPage(report);
    await expect(app.rows.filter({ hasText: "唐王镇" })).toContainText("9.5");
    expect([app.sent(create).length, app.sent(update).length]).toEqual([1, 1]);
  });
