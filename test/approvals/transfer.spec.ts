/** A customer transfer's approval: decided from the inbox, withdrawn by its submitter. */
import { billNumber } from "#standin/data/random";
import { type App, expect, test } from "../support/app";

const ok = (app: App) => app.page.getByRole("button", { name: "确定" });
const opened = (app: App) => app.page.locator(".view-main");

async function openFromInbox(app: App, list?: string): Promise<void> {
  await app.openPage("pages/examineSubmit");
  if (list) await app.shown.getByRole("tab", { name: list }).tap();
  await app.shown.getByText("移交 7 家客户").tap();
  await expect(app.shown.getByText(billNumber("YJ", 101))).toBeVisible();
}

test("the branch manager decides on a transfer, and finds it among what is done", async ({ app }) => {
  await app.login("branch");
  await openFromInbox(app);
  await app.shown.getByRole("button", { name: "驳回" }).tap();
  const comment = app.page.getByRole("textbox", { name: "请输入驳回的理由（必填）" });
  await expect(comment).toHaveValue("驳回");
  await comment.fill("");
  await ok(app).tap();
  await expect(app.toast).toHaveText("审批时必须输入批语");
  await app.page.getByRole("button", { name: "取消" }).tap();
  expect(app.server.requestsTo("HTTP_APPROVE_TASKREJECT")).toEqual([]);

  // It is withdrawn and submitted again, which makes it another task.
  const flow = app.server.db.approvals.find(({ bussinessNo }) => bussinessNo === "transfer101")!;
  flow["steps"].at(-1).taskId = "another";
  await app.shown.getByRole("button", { name: "同意" }).tap();
  await ok(app).tap();
  await expect(app.toast).toHaveText("审批失败:没有该任务的审批权限");
  await app.page.getByRole("button", { name: "取消" }).tap();
  await app.shown.getByRole("button", { name: "返回" }).tap();
  await app.shown.getByText("移交 7 家客户").tap();

  await app.shown.getByRole("button", { name: "同意" }).tap();
  const reason = app.page.getByRole("textbox", { name: "请输入同意的理由（必填）" });
  await reason.fill("客户已当面核对");
  const refusal = { reply: { status: 500, message: "流程繁忙" } };
  app.server.answer("HTTP_APPROVE_TASKCOMPLETE", refusal);
  await ok(app).tap();
  await expect(app.toast).toHaveText("审批失败:流程繁忙");
  await expect(reason).toHaveValue("客户已当面核对");

  const decision = app.server.hold("HTTP_APPROVE_TASKCOMPLETE");
  await ok(app).dblclick();
  await decision.release();
  await expect(app.toast).toHaveText("审批成功");
  await expect(app.shown.getByRole("button", { name: "同意" })).toBeHidden();
  await expect(opened(app)).toHaveAttribute("data-page", "examineSubmit");
  expect(app.server.requestsTo("HTTP_APPROVE_TASKCOMPLETE").length).toBe(3);

  await expect(app.shown.getByText("移交 2 家客户")).toBeVisible();
  await expect(app.shown.getByText("移交 7 家客户")).toBeHidden();
  await app.shown.getByRole("button", { name: "待办" }).tap();
  await app.page.getByText("已办").tap();
  await app.shown.getByText("移交 7 家客户").tap();
  await expect(app.shown.locator(".approve-step").nth(1)).toContainText(/同意\s*客户已当面核对/);
  await expect(app.shown.getByRole("button", { name: "取消审批" })).toBeVisible();
});

test("the submitter withdraws a transfer from the inbox and submits it again from the lists", async ({
  app,
}) => {
  await app.login("sales");
  await openFromInbox(app, "我提交的");
  await app.shown.getByRole("button", { name: "收回" }).tap();
  await ok(app).tap();
  await expect(app.toast).toHaveText("收回成功");
  await expect(opened(app)).toHaveAttribute("data-page", "examineSubmit");
  await expect(app.shown.getByRole("button", { name: "未完成" })).toBeVisible();
  await expect(app.shown.getByText("移交 7 家客户")).toBeHidden();

  await app.openPage("pages/clientTransferMessage?customerId=transfer101");
  await app.shown.getByRole("button", { name: "提交" }).tap();
  await ok(app).tap();
  await expect(app.toast).toHaveText("提交成功");
  await expect(app.shown.getByRole("button", { name: "收回" })).toBeVisible();

  app.server.answer("HTTP_APPROVE_PROCESSCALLBACK", { reply: { success: "0", msg: "正在处理" } });
  await app.shown.getByRole("button", { name: "收回" }).tap();
  await ok(app).tap();
  await expect(app.toast).toHaveText("正在处理");
  await app.shown.getByRole("button", { name: "收回" }).tap();
  await ok(app).tap();
  await expect(app.shown.getByRole("button", { name: "提交" })).toBeVisible();
  expect(await opened(app).getAttribute("data-page")).toBe("clientTransferMessage");
});

test("other users can only read a transfer; its owner can delete it while it is free", async ({ app }) => {
  await app.login("region");
  await app.openPage("pages/clientTransferMessage?customerId=transfer101");
  await expect(app.shown.locator(".approve-step")).toHaveCount(2);
  await expect(app.shown.getByRole("button", { name: "收回" })).toBeHidden();

  await app.login("sales");
  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await app.shown.getByRole("button", { name: "更多操作" }).tap();
  await app.page.getByText("删除").tap();
  await ok(app).tap();
  await expect(app.toast).toHaveText("删除成功");
  expect(app.server.db.transfers.some(({ id }) => id === "transfer103")).toBe(false);
});

test("a transfer that fails to load can be retried; a deleted one shows nothing", async ({ app }) => {
  const detail = "HTTP_CUSTOMER_TRANSFER_DETAIL";
  await app.login("sales");
  app.server.answer(detail, { status: 500 });
  await app.openPage("pages/clientTransferMessage?customerId=transfer103");
  await app.shown.getByRole("button", { name: "重新加载" }).tap();
  await expect(app.shown.getByText(billNumber("YJ", 103))).toBeVisible();

  app.server.answer(detail, { reply: { status: 1, data: null } });
  await app.openPage("pages/clientTransferMessage?customerId=transfer999");
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  await expect(app.shown.getByRole("button", { name: "提交" })).toBeHidden();
});

test("取消 sends nothing after a call has taken the finger off 确定", async ({ app, page }) => {
  await app.login("branch");
  await app.openPage("pages/examineSubmit");
  await app.shown.getByText("移交 7 家客户").tap();
  await app.button("同意").tap();
  const { x, y } = (await page.getByRole("button", { name: "确定" }).boundingBox())!;
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchCancel", ...moved: number[]) =>
    devtools.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: moved.map((by) => ({ x: x + 40 + by, y: y + 10 })),
    });
  await touch("touchStart", 0);
  for (const by of [5, 10, 15, 20]) await touch("touchMove", by);
  await touch("touchCancel");
  await page.getByRole("button", { name: "取消" }).tap();
  await app.idle();
  expect(app.sent("HTTP_APPROVE_TASKCOMPLETE")).toEqual([]);
});
