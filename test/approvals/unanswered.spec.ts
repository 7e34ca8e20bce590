/** Steps of an approval that get no answer. Most have arrived all the same, so the page shows the bill's new state. */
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

test("a plan whose submission got no answer offers nothing until its state is known", async ({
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

test("a target adjustment is withdrawn and submitted, though neither step got an answer", async ({
  app,
  server,
}) => {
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

test("a withdrawal that never arrived isn't told as done because an approver has decided meanwhile", async ({
  app,
  server,
}) => {
  await app.openPage("pages/targadjustment");
  await row(app, "审批中").locator(".row-tap").tap();
  await tap(app, "收回");
  server.answer("HTTP_APPROVE_PROCESSCALLBACK", "dropped");
  for (const bill of server.db.saleApplies) if (bill["state"] === 1) bill["state"] = 2;
  await tapAbove(app, "确定");
  await expect(app.toast).toContainText("审批失败:");
  await expect(app.button("收回")).toHaveCount(0);

  const bill = await openBill(app, "indentCreditMessage", "4320", 2);
  await tap(app, "收回");
  await lose(app, "approveflowaction", "dropped");
  bill["fstatusflag"] = 4;
  await tapAbove(app, "确定");
  await expect(app.toast).toContainText("收回失败:");
});

const UNCLEAR = "此前的审批可能已成功，请在待办中查看";

test("a decision is sent again; if it had arrived, the approver is back at his tasks", async ({
  app,
  server,
}) => {
  const COMPLETE = "HTTP_APPROVE_TASKCOMPLETE";
  const tasks = app.rows.filter({ hasText: "客户移交" });
  const comment = app.page.locator(".modal-in").getByRole("textbox");
  await app.login("branch", "phone");
  await app.openPage("pages/examineSubmit");
  for (const [how, outcome] of [
    ["dropped", "审批成功"],
    ["lost", UNCLEAR],
  ] as const) {
    const waiting = await tasks.count();
    await tasks.first().locator(".row-tap").tap();
    server.answer(COMPLETE, how);
    await tap(app, "同意");
    await comment.fill("已核对");
    await tapAbove(app, "确定");
    await expect(app.toast).toContainText("审批失败:");
    await expect(comment).toHaveValue("已核对");
    await tapAbove(app, "确定");
    await expect(app.toast).toHaveText(outcome);
    await app.expectPage("pages/examineSubmit");
    await expect(tasks).toHaveCount(waiting - 1);
  }
  expect(app.sent(COMPLETE)).toHaveLength(4);
});

test("a decision on an ERP application is never repeated, as that might decide its next step", async ({
  app,
  server,
}) => {
  await app.login("branch", "phone");
  const link = "&orderTaskType=CHECK&orderDealType=on&orderSystemType=ERP";
  const bill = await openBill(app, "indentCreditMessage", "4320", 2, link);
  server.db.erpTasks = server.db.erpTasks.filter(({ billId }) => billId === bill["ccreditauditid"]);
  await lose(app, "approveflowaction");
  await tap(app, "驳回");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText(UNCLEAR);
  await app.idle();
  await expect(app.toast, "not replaced by that of the empty inbox").toHaveText(UNCLEAR);
  await app.expectPage("pages/examineSubmit");
  await expect(app.shown.getByRole("tab", { name: "ERP单据" })).toHaveAttribute("aria-selected", "true");
  expect(bill["fstatusflag"]).toBe(3);
});

test("a decision whose revocation got no answer waits again", async ({ app, server }) => {
  await app.login("branch", "phone");
  await app.openPage("pages/examineSubmit");
  const bill = app.rows.filter({ hasText: "客户移交" }).first();
  const text = (await bill.locator(".row-title").textContent())!;
  await bill.locator(".row-tap").tap();
  await tap(app, "同意");
  await tapAbove(app, "确定");
  await app.expectPage("pages/examineSubmit");
  await tap(app, "待办");
  await tapAbove(app, "已办");
  await app.rows.filter({ hasText: text }).first().locator(".row-tap").tap();
  server.answer("HTTP_APPROVE_PROCESSCALLBACK", "lost");
  await tap(app, "取消审批");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("取消审批可能已成功，请在待办中查看");
  await expect(app.button("待办")).toBeVisible();
  await expect(app.rows.filter({ hasText: text }).first()).toBeVisible();
});

test("a bill whose deletion brought no answer isn't shown any more", async ({ app, server }) => {
  const refund = server.db.refunds.find(({ stateCode }) => stateCode === "0")!;
  await app.openPage("pages/indentRefundMessage", { indentItemId: refund["id"] });
  await fromMenu(app, "删除");
  server.answer("HTTP_INDENT_REFUNDDELETE", "lost");
  await tapAbove(app, "删除");
  await expect(app.toast).toBeVisible();
  await expect(app.shown).not.toContainText(refund["code"]);
  await expect(app.button("更多操作")).toHaveCount(0);
});

test("an ERP application is submitted, though no answer came", async ({ app }) => {
  const bill = await openBill(app, "indentCreditMessage", "4320", 1);
  await lose(app, "approveflowaction");
  await tap(app, /^提交$/);
  await expect(app.toast).toHaveText("提交成功");
  expect(bill["fstatusflag"]).toBe(2);
});

test("a fee bill is submitted, though no answer came", async ({ app, server }) => {
  const { id } = server.db.customerReims[0]!;
  await app.openPage("pages/indentCustomerReimbursementDetail", { id });
  server.answer("HTTP_ACT_CUSTMERREIMSSUBMIT", "lost");
  await submit(app);
  await expect(app.toast).toHaveText("提交成功");
  await expect(app.shown.getByRole("button", { name: /编辑|提交/ })).toHaveCount(0);
});

test("an early termination whose start got no answer isn't offered again", async ({ app, server }) => {
  const agreement = server.db.agreements.find(({ auditStatus }) => auditStatus === "2")!;
  await app.openPage("pages/posadjustdetail", { posId: agreement["id"] });
  await tap(app, "提前终止");
  server.answer(START, "lost");
  server.answer("reze-zeb-base-ext/base/terminal-stopapplys/app/get-detail", "dropped");
  await comment(app, "拆迁");
  await expect(app.toast).toHaveText("网络异常，未能确认单据是否已提交，请稍后重试");
  await expect(app.button("提前终止")).toHaveCount(0);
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
  await expect(app.dialog).toContainText("之后如有修改，没有保存");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("终端停用申请发起成功");
  expect(app.sent(START)).toMatchObject([{ comment: expect.stringContaining("门店转让") }]);
});
