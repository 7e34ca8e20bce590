/** Steps of an approval whose answer gets lost: they have arrived, so the page shows the bill's new state. */
import { lose, openBill } from "../erp/steps";
import { type App, expect, test } from "../support/app";
import { fromMenu, row, tap, tapAbove } from "../support/steps";
import { comment } from "../terminals/steps";

const START = "HTTP_APPROVE_TASKSTART";

test.beforeEach(({ app }) => app.login("sales", "phone"));

async function submit(app: App): Promise<void> {
  await tap(app, /^提交$/);
  await tapAbove(app, "确定");
}

test("a demand plan can't be edited any more; while its state is unknown, it offers nothing", async ({
  app,
  server,
}) => {
  const family = "reze-cooperation-trade/trade/planmaintain-salesmans";
  const plan = server.db.demandPlans.find(({ substateCode }) => substateCode === "0")!;
  await app.openPage("pages/deliveryPlanMessage", { id: plan["id"] });
  await expect(app.button("编辑")).toBeVisible();
  server.answer(`POST ${family}/submit`, "lost");
  server.answer(`${family}/detail`, "dropped");
  await tap(app, /^提交$/);
  await expect(app.shown.getByRole("button", { name: "重新加载" })).toBeVisible();
  await expect(app.shown.getByRole("button", { name: /^(编辑|提交)$/ })).toHaveCount(0);
  await tap(app, "重新加载");
  await expect(app.button("收回")).toBeVisible();
  await expect(app.shown.getByRole("button", { name: /^(编辑|提交)$/ })).toHaveCount(0);
});

test("a target adjustment is withdrawn and submitted", async ({ app, server }) => {
  await app.openPage("pages/targadjustment");
  await row(app, "审批中").locator(".row-tap").tap();
  server.answer("HTTP_APPROVE_PROCESSCALLBACK", "lost");
  await tap(app, "收回");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("收回成功");
  await expect(app.button("更多操作")).toBeVisible();
  server.answer(START, "lost");
  await submit(app);
  await expect(app.toast).toHaveText("提交成功");
  await app.expectPage("pages/targadjustment");
});

test("an ERP application is submitted", async ({ app }) => {
  const bill = await openBill(app, "indentCreditMessage", "4320", 1);
  await lose(app, "approveflowaction");
  await tap(app, /^提交$/);
  await expect(app.toast).toHaveText("提交成功");
  expect(bill["fstatusflag"]).toBe(2);
});

test("a fee bill is submitted", async ({ app, server }) => {
  const { id } = server.db.customerReims[0]!;
  await app.openPage("pages/indentCustomerReimbursementDetail", { id });
  server.answer("HTTP_ACT_CUSTMERREIMSSUBMIT", "lost");
  await submit(app);
  await expect(app.toast).toHaveText("提交成功");
  await expect(app.shown.getByRole("button", { name: /编辑|提交/ })).toHaveCount(0);
});

test("an agreement's early termination is under way", async ({ app, server }) => {
  const agreement = server.db.agreements.find(({ auditStatus }) => auditStatus === "2")!;
  await app.openPage("pages/posadjustdetail", { posId: agreement["id"] });
  await tap(app, "提前终止");
  server.answer(START, "lost");
  server.answer("reze-zeb-base-ext/base/terminal-stopapplys/app/get-detail", "dropped");
  await comment(app, "拆迁");
  await expect(app.toast).toHaveText("网络异常，未能确认单据是否已提交，请稍后重试");
  await tap(app, "提前终止");
  await expect(app.toast).toHaveText("终止协议申请流程发起成功");
  expect(app.sent(START)).toHaveLength(1);
});

test("a request to disable a terminal tells that a later reason isn't in it", async ({ app, server }) => {
  const shop = server.db.outlets[0]!;
  await app.openPage("pages/posterminaldetail", { posId: shop["id"], selfPid: "201" });
  await fromMenu(app, "停用");
  server.answer(START, "lost");
  server.answer("HTTP_POS_GETDETAIL", "dropped");
  await comment(app, "门店转让", "停用");
  await expect(app.toast).toHaveText("网络异常，未能确认单据是否已提交，请稍后重试");
  await comment(app, "拆迁", "停用");
  await expect(app.dialog).toContainText("之后的修改没有保存");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("终端停用申请发起成功");
  expect(app.sent(START)).toMatchObject([{ comment: expect.stringContaining("门店转让") }]);
});
