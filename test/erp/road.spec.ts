/** Each kind of application from the salesman's form through the manager's inbox and back, by tapping. */
import { fill } from "../customers/steps";
import { type App, expect, test } from "../support/app";
import { fromMenu, tap, tapLast } from "../support/steps";
import { CUSTOMER, calls, fillCredit, fillPrice, fillPromotion, save } from "./steps";

const KINDS = [
  { tile: "信用申请", list: "pages/indentCredit", fillIn: fillCredit, method: "creditremote", types: "132" },
  { tile: "价格申请", list: "pages/indentPrice", fillIn: fillPrice, method: "adjpromote", types: "123" },
  {
    tile: "助促销品申请",
    list: "pages/indentPromotionApply",
    fillIn: fillPromotion,
    method: "m4642remote",
    types: "132",
  },
];

async function decide(app: App, code: string, decision: string): Promise<void> {
  await app.login("branch");
  await tap(app, /^审批/);
  await app.shown.getByRole("tab", { name: "ERP单据" }).tap();
  await app.rows.filter({ hasText: code }).tap();
  await tap(app, decision);
  await tapLast(app, "确定");
  await app.expectPage("pages/examineSubmit");
  await expect(app.rows.first()).toBeVisible();
  await expect(app.shown).not.toContainText(code);
}

for (const { tile, list, fillIn, method, types } of KINDS)
  test(`${tile}: raised, approved, taken back, edited, and then rejected or deleted`, async ({
    app,
    server,
  }) => {
    test.slow();
    const isPromotion = method === "m4642remote";
    const submit = async () => {
      await save(app);
      if (isPromotion) await tapLast(app, "确定");
      await app.expectPage(list);
      await expect(app.rows.first()).toContainText("审批中");
    };
    const takeBack = async () => {
      await app.rows.first().tap();
      await tap(app, "收回");
      await tapLast(app, "确定");
      await expect(app.button("提交")).toBeVisible();
    };
    const backAsOwner = async () => {
      await app.login("sales");
      await tap(app, tile);
      await app.expectPage(list);
    };

    await backAsOwner();
    await tap(app, /^新增/);
    await fillIn(app);
    if (fillIn === fillCredit)
      expect(calls(app, "nolmnyqry").at(-1)).toEqual({
        ...{ pk_org: "1001AK0212", climittypeid: "quota1001AK02120", ccustomerid: "KH10033" },
      });
    await submit();
    await expect(app.rows.first()).toContainText(CUSTOMER);
    const code = server.db.erpBills[0]!["bill"].vbillcode;

    await decide(app, code, "同意");
    expect(calls(app, "approveflowaction").at(-1)).toMatchObject({
      actiontype: "APPROVE",
      approveresult: "Y",
      checknote: "同意  --来自PellorinAPP",
    });

    await backAsOwner();
    await takeBack();
    await fromMenu(app, "编辑");
    await fill(app, { 备注: "已补充说明" });
    await submit();

    // A rejected promotion application is final, so that one is deleted straight away.
    if (!isPromotion) {
      await decide(app, code, "驳回");
      await backAsOwner();
      await expect(app.rows.first()).toContainText("审批不通过");
      await app.rows.first().tap();
      await expect(app.shown.locator(".approve-step .tag")).toHaveText(["驳回", "发起"]);
      await tap(app, "返回");
    }
    await takeBack();
    await expect(app.shown).toContainText("已补充说明");
    await fromMenu(app, "删除");
    if (isPromotion) await tapLast(app, "确定");
    await app.expectPage(list);
    await expect(app.rows).toHaveCount(6);
    await expect(app.shown).not.toContainText(code);
    expect(
      calls(app, method)
        .map(({ type }) => type)
        .join(""),
    ).toBe(types);
  });
