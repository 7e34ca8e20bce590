/** Somebody else changes a customer or an agreement while its page or form is open. */
import { expect, test } from "../support/app";
import { fromMenu, tap, tapAbove } from "../support/steps";

// The detail page, its key, the record to edit, and what is changed meanwhile.
const RECORDS = [
  ["clienteleMessage", "customerId", "customers", { channelTypeCode: "02" }, { mobile: "13900000000" }],
  ["clienteleProspectiveMessage", "customerId", "prospects", {}, { mobile: "13900000000" }],
] as const;

for (const [detail, key, table, which, change] of RECORDS)
  test(`${table}: a form doesn't save over a colleague's changes`, async ({ app, server }) => {
    const record = server.db[table].find((one) =>
      Object.entries(which).every(([name, value]) => one[name] === value),
    )!;
    const save = app.shown.getByRole("button", { name: /^保存/ });
    const edit = async () => {
      await app.idle();
      if (await app.button("更多操作").count()) {
        await tap(app, "更多操作");
        await tapAbove(app, "编辑");
      } else await tap(app, "编辑");
      await expect(save).toBeVisible();
      await app.idle();
    };
    await app.login("sales", "phone");
    await app.openPage(`pages/${detail}`, { [key]: record["id"] });
    await edit();
    Object.assign(record, structuredClone(change));
    await save.tap();
    await expect(app.toast).toHaveText("数据发生改变，请退出后重新进入");
    expect(record).toMatchObject(change);

    await tap(app, /^(返回|取消)$/);
    await tapAbove(app, "确定");
    await app.expectPage(`pages/${detail}`);
    await edit();
    await save.tap();
    await expect(app.toast).toHaveText(/成功/);
    expect(JSON.stringify(record)).toContain("13900000000");
  });

test("a bill that was submitted elsewhere isn't deleted, nor a prospect that was converted", async ({
  app,
  server,
}) => {
  const { agreements, prospects } = server.db;
  const agreement = agreements.find(({ auditStatus }) => auditStatus === "0")!;
  const [prospect] = prospects;
  await app.login("sales");
  for (const [page, query, record, change, answer] of [
    ["posadjustdetail", { posId: agreement["id"] }, agreement, { auditStatus: "1" }, "确定"],
    ["clienteleProspectiveMessage", { customerId: prospect!["id"] }, prospect, { ispotential: 0 }, "删除"],
  ] as const) {
    await app.openPage(`pages/${page}`, query);
    await app.idle();
    Object.assign(record!, change);
    await fromMenu(app, "删除");
    await app.dialog.getByRole("button", { name: answer, exact: true }).tap();
    await expect(app.toast).toHaveText("数据发生改变，请退出后重新进入");
  }
  expect([server.db.agreements.includes(agreement), server.db.prospects.includes(prospect!)]).toEqual([
    true,
    true,
  ]);
});
