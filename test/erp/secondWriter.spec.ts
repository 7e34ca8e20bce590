/** An application may have been changed in the ERP system since it was opened here. */
import { field, fill } from "../customers/steps";
import { expect, test } from "../support/app";
import { fromMenu, tap, tapAbove } from "../support/steps";
import { calls, expectStop, openBill, replace } from "./steps";

const OUTDATED = "单据已在别处修改，请核对后再操作";

test("an approver decides on the amount that he has seen, and keeps his comment", async ({ app }) => {
  await app.login("branch", "phone");
  const link = "&orderTaskType=CHECK&orderDealType=on&orderSystemType=ERP";
  const bill = await openBill(app, "indentCreditMessage", "4320", 2, link);
  bill["items"][0].currentapply = 9_999_999;
  await tap(app, "同意");
  const comment = app.page.locator(".modal-in").getByRole("textbox");
  await comment.fill("额度合理");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText(OUTDATED);
  await expect(app.shown).toContainText("￥9,999,999.00");
  expect(calls(app, "approveflowaction")).toEqual([]);

  await app.idle();
  await tap(app, "同意");
  await expect(comment).toHaveValue("额度合理");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("审批成功:");
});

test("the owner submits what he has seen", async ({ app }) => {
  await app.login("sales");
  const bill = await openBill(app, "indentPromotionMessage", "4642", 0);
  bill["bvos"][0].nnum = 4321;
  await tap(app, /^提交$/);
  await expect(app.toast).toHaveText(OUTDATED);
  await expect(app.shown).toContainText("4,321");
  await app.idle();
  await tap(app, /^提交$/);
  await expect(app.toast).toHaveText("提交成功");
});

test("an edit doesn't undo what was changed meanwhile", async ({ app }) => {
  await app.login("sales");
  const bill = await openBill(app, "indentPriceMessage", "4313", -1);
  await fromMenu(app, "编辑");
  await fill(app, { 备注: "婚宴用酒" });
  const restore = await replace(app, "adjpromote", { respcode: "999", respmsg: "超出差价范围" });
  await expectStop(app, "超出差价范围");
  restore();
  bill["npriceadd"] = -1.5;
  await expectStop(app, "单据已在别处修改，您的修改未保存");
  await expect(field(app, "备注")).toHaveValue("婚宴用酒");
  expect(calls(app, "adjpromote")).toEqual([]);
  await tap(app, "返回");
  await tapAbove(app, "确定");
  await expect(app.rows.filter({ hasText: bill["vbillcode"] })).toContainText("-￥1.50");
});
