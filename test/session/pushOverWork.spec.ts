/** A push may bring another page over a form or a running write. The way back from that page must not end either. */
import { visitCards } from "#areas/visits/cards";
import { type App, expect, test } from "../support/app";
import { back, tap, tapAbove } from "../support/steps";
import { PLANNED } from "../visits/steps";
import { onPhone } from "./simulatedPhone";

/** A refund that came back rejected: its page leads back to the list of refunds by force. */
async function tapPush(app: App): Promise<void> {
  const task = { oper: 2, approveType: "5", billNO: app.server.db.refunds[0]!["id"] };
  await onPhone(app.page, "tap", { msgCatalog: "消息", bussinessParams: task });
  await app.expectPage("pages/indentRefundMessage");
}

test("what was typed is still there after a look at a push", async ({ app }) => {
  await app.login("sales", "phone");
  const { editor } = visitCards.terminal.SUMMARY;
  await app.openPage(`${editor}?t=1`, { recordId: PLANNED, ids: "", thisTitle: "拜访总结" });
  const text = app.shown.getByRole("textbox").first();
  await text.fill("老板同意下月加陈列");
  await tapPush(app);
  await back(app);
  await app.expectPage(editor);
  await expect(text).toHaveValue("老板同意下月加陈列");
});

test("rows ticked in a picker are still ticked after a look at a push", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/clientTransferAdd?isNew=true");
  await tap(app, "移交客户");
  await app.expectPage("pages/selectCustomer");
  const ticked = app.shown.locator(".row .ticked");
  for (const place of [0, 2]) await app.rows.nth(place).tap();
  await expect(ticked).toHaveCount(2);
  await tapPush(app);
  await back(app);
  await app.expectPage("pages/selectCustomer");
  await expect(ticked).toHaveCount(2);
});

test("a photo that wasn't uploaded can be sent again after a look at a push", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/clientTransferAdd?isNew=true");
  server.answer("POST HTTP_UPLOAD_FILE", { status: 500 });
  await tap(app, "拍照");
  await tapAbove(app, "拍照");
  await expect(app.dialog).toContainText("照片没有上传");
  await tapPush(app);
  await back(app);
  await tapAbove(app, "重新上传");
  await expect(app.shown.locator('img[data-src^="/group1"]')).toHaveCount(1);
});

test("a save that a push has covered goes on to its end", async ({ app, server }) => {
  const bill = server.db.transfers.find(({ id }) => id === "transfer103")!;
  await app.login("sales", "phone");
  await app.openPage("pages/clientTransferAdd", { clientTransferData: bill });
  const save = server.hold("PUT HTTP_CUSTOMER_TRANSFER_MODIFY");
  await tap(app, "保存并提交");
  await save.arrived;
  await tapPush(app);
  await back(app);
  await app.expectPage("pages/clientTransferAdd");
  await save.release();
  await expect(app.toast).toHaveText("提交成功");
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toMatchObject([{ bussinessNo: bill["id"] }]);
});

test("a saved form doesn't come back when a push is opened while the next page is fetched", async ({
  app,
  server,
}) => {
  const { page } = app;
  await app.login("sales", "phone");
  const bill = server.db.transfers.find(({ id }) => id === "transfer103")!;
  await app.openPage("pages/clientTransferAdd", { clientTransferData: bill });
  let release = () => {};
  const fetched = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route("**/js/pages/clientTransferMessage.js", (route) => fetched.then(() => route.continue()));
  const next = page.waitForRequest("**/js/pages/clientTransferMessage.js");
  await tap(app, "保存并提交");
  await next;
  const task = { oper: 2, approveType: "5", billNO: server.db.refunds[0]!["id"] };
  const detail = page.waitForResponse("**/js/pages/indentRefundMessage.js");
  await onPhone(page, "tap", { msgCatalog: "消息", bussinessParams: task });
  release();
  await detail;
  await app.expectPage("pages/indentRefundMessage");
  await back(app);
  await app.expectPage("pages/indentRefundList");
});

test("an approver's comment is there again at the next tap", async ({ app }) => {
  await app.login("branch", "phone");
  await app.openPage("pages/sampleBill?taskId=T1&orderSystemType=plat&orderTaskType=CHECK&orderDealType=on", {
    kind: "refund",
    state: 1,
  });
  await app.button("驳回").tap();
  const comment = app.page.getByRole("textbox", { name: "请输入驳回的理由（必填）" });
  await comment.fill("数量与合同不符，请核对附件后重新提交");
  await tapPush(app);
  await back(app);
  await app.expectPage("pages/sampleBill");
  await app.button("驳回").tap();
  await expect(comment).toHaveValue("数量与合同不符，请核对附件后重新提交");
});

test("a patrol whose sign-in a push has covered still starts", async ({ app, server }) => {
  await app.login("patrol", "phone");
  await app.openPage("pages/patrolRefer", { plannedTime: 5 });
  await app.rows.first().locator(".row-title").tap();
  const sheet = app.page.locator(".patrol-sheet.modal-in");
  await expect(sheet.getByRole("button", { name: "刷新位置" })).toBeEnabled();
  const sign = server.hold("HTTP_VISIT_SAVE_SIGN");
  await sheet.getByRole("button", { name: "签到" }).tap();
  await sign.arrived;
  await tapPush(app);
  await back(app);
  await app.expectPage("pages/patrolRefer");
  await sign.release();
  await app.expectPage("pages/vhactivitypatroladd");
});
