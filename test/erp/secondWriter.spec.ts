/** An application may have been changed in the ERP system since it was opened here. */
import type { Row } from "#standin/engine";
import { expect, test } from "../support/app";
import { tap, tapAbove } from "../support/steps";
import { calls, lose, openBill } from "./steps";

const OUTDATED = "单据已在别处修改，请核对后再操作";

const LINK = "&orderTaskType=CHECK&orderDealType=on&orderSystemType=ERP";

test("an approver decides on the amount that he has seen, and keeps his comment", async ({ app }) => {
  await app.login("branch", "phone");
  const bill = await openBill(app, "indentCreditMessage", "4320", 2, LINK);
  bill["items"][0].currentapply = 9_999_999;
  await tap(app, "同意");
  const comment = app.page.locator(".modal-in").getByRole("textbox");
  await comment.fill("额度合理");
  await lose(app, "creditqryparam", "dropped");
  await tapAbove(app, "确定");
  await expect(app.toast).toContainText("审批失败:");
  await app.idle();
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText(OUTDATED);
  await expect(app.shown).toContainText("￥9,999,999.00");
  expect(calls(app, "approveflowaction")).toEqual([]);

  await app.idle();
  // Such as a signed address, which differs at each read.
  bill["vdef11"] = "/pictures/1.jpg?signature=2";
  await tap(app, "同意");
  await expect(comment).toHaveValue("额度合理");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("审批成功:");
});

const CHANGES: [page: string, type: string, status: number, change: (bill: Row) => void][] = [
  ["indentCreditMessage", "4320", 2, ({ items: [row] }) => (row.climittypeid = "another")],
  ["indentPriceMessage", "4313", 2, (bill) => (bill["sendplace"] = "another")],
  ["indentPromotionMessage", "4642", 1, ({ bvos: [row] }) => (row.cmaterialcode = "another")],
];

test("another quota type, place or goods is shown before the decision, another order of the rows isn't", async ({
  app,
  server,
}) => {
  await app.login("branch");
  server.varies = true;
  for (const [page, type, status, change] of CHANGES) {
    change(await openBill(app, page, type, status, LINK));
    for (const text of [OUTDATED, "审批成功:"]) {
      await tap(app, "同意");
      await tapAbove(app, "确定");
      await expect(app.toast).toHaveText(text);
      await app.idle();
    }
    await app.expectPage("pages/examineSubmit");
  }
});
