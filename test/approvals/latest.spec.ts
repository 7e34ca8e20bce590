/** A detail may have been open since the morning, so what starts from its record loads that first. */
import { expect, test } from "../support/app";
import { back, fromMenu, tap, tapAbove } from "../support/steps";

const OUTDATED = "单据已在别处修改，请核对后再操作";

test("a bill is edited as it is stored; one that was submitted elsewhere is shown instead", async ({
  app,
  server,
}) => {
  const bill = server.db.transfers.find(({ id }) => id === "transfer103")!;
  const remark = app.shown.getByRole("textbox", { name: "备注" });
  await app.login("sales");
  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await expect(app.shown).toContainText(bill["code"]);

  bill["remark"] = "已当面交接";
  await fromMenu(app, "编辑");
  await expect(remark).toHaveValue("已当面交接");
  await back(app);
  await tapAbove(app, "确定");
  await app.expectPage("pages/clientTransferMessage");

  server.answer("HTTP_CUSTOMER_TRANSFER_DETAIL", "dropped");
  await fromMenu(app, "编辑");
  await expect(app.toast).toContainText("断网");
  await expect(app.shown).toContainText(bill["code"]);

  for (const entry of ["编辑", "删除", "提交"]) {
    bill["state"] = 0;
    await app.openPage("pages/clientTransferMessage?customerId=transfer103");
    await expect(app.button("更多操作")).toBeVisible();
    bill["state"] = 1;
    await (entry === "提交" ? tap(app, entry) : fromMenu(app, entry));
    if (entry !== "编辑") await tapAbove(app, "确定");
    await expect(app.toast).toHaveText(OUTDATED);
    await expect(app.shown).toContainText("审批中");
    await expect(app.button("更多操作")).toBeHidden();
  }
  expect(server.db.transfers).toContain(bill);
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([]);
});

test("a plain record is edited as it is stored, too", async ({ app, server }) => {
  const agreement = server.db.displayAgreements[0]!;
  await app.login("sales");
  await app.openPage("pages/posdisplayadjustdetail", { storeAdjustId: agreement["id"] });
  agreement["storeAgreeItems"][0].displayNum = 4321;
  await tap(app, "编辑");
  await expect(app.shown.getByRole("textbox", { name: "陈列面" }).first()).toHaveValue("4321");
});
