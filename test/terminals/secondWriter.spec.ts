/** Somebody else changes a terminal, a customer or an agreement while its form is open. */
import { expect, test } from "../support/app";
import { tap, tapAbove } from "../support/steps";

const RECORDS = [
  {
    detail: "pages/posterminaldetail",
    key: "posId",
    table: "outlets",
    change: { contictsPhone: "13900000000" },
  },
  {
    detail: "pages/clienteleMessage",
    key: "customerId",
    table: "customers",
    change: { mobile: "13900000000" },
  },
  {
    detail: "pages/clienteleProspectiveMessage",
    key: "customerId",
    table: "prospects",
    change: { mobile: "13900000000" },
  },
  {
    detail: "pages/posdisplayadjustdetail",
    key: "storeAdjustId",
    table: "displayAgreements",
    change: { storeAgreeItems: [{ id: "others", itemid: "category5", itemname: "酱香型", displayNum: 7 }] },
  },
] as const;

for (const { detail, key, table, change } of RECORDS)
  test(`${table}: a form doesn't save over a colleague's changes`, async ({ app, server }) => {
    const record = server.db[table].find(
      ({ organizationId, channelTypeCode = "02", ispotential, headPhoto }) =>
        organizationId === "org0212" && headPhoto !== null && (ispotential === 1 || channelTypeCode === "02"),
    )!;
    const edit = async () => {
      if (await app.button("更多操作").count()) {
        await tap(app, "更多操作");
        await tapAbove(app, "编辑");
      } else await tap(app, "编辑");
      await expect(app.button("保存")).toBeVisible();
    };
    await app.login("sales");
    await app.openPage(detail, { [key]: record["id"] });
    await app.idle();
    await edit();
    Object.assign(record, structuredClone(change));
    await tap(app, "保存");
    await expect(app.toast).toHaveText("数据发生改变，请退出后重新进入");
    expect(record).toMatchObject(change);

    await tap(app, /^(返回|取消)$/);
    await tapAbove(app, "确定");
    await app.expectPage(detail);
    await app.idle();
    await edit();
    await tap(app, "保存");
    await app.expectPage(detail);
    await expect(app.shown).toContainText(/13900000000|酱香型/);
  });
