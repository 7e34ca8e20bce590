/** A photo that is still uploading when the user saves is never left out of the record without a word. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { tap, tapAbove } from "../support/steps";

const WAIT = "请等待图片上传完成后重试";

/** Takes a picture from the album and taps `save` while it is on its way, then again when it has arrived. */
async function saveTooEarly(app: App, add: string | RegExp, save: string): Promise<void> {
  const upload = app.server.hold("POST HTTP_UPLOAD_FILE");
  await tap(app, add);
  await tapAbove(app, "从相册选择");
  await upload.arrived;
  await app.button(save).tap();
  await expect(app.toast).toHaveText(WAIT);
  await onPhone(app.page, "pressBack");
  await expect(app.dialog).toContainText("是否取消？");
  await app.dialog.getByText("取消", { exact: true }).tap();
  await upload.release();
  await expect(app.shown.locator(".know-imgitem img").first()).toBeVisible();
  await app.button(save).tap();
}

test("a form that its page lays out", async ({ app, server }) => {
  const bill = { ...server.db.transfers.find(({ id }) => id === "transfer103")!, attachments: [] };
  await app.login("sales", "phone");
  await app.openPage("pages/clientTransferAdd", { clientTransferData: bill });
  await saveTooEarly(app, "拍照", "保存并提交");
  await expect(app.toast).toHaveText("提交成功");
  expect(app.sent("PUT HTTP_CUSTOMER_TRANSFER_MODIFY")).toMatchObject([
    { attachments: [{ attachmentUrl: expect.stringContaining("group1") }] },
  ]);
});

test("the pictures below a form that the server lays out", async ({ app, server }) => {
  const report = server.db.dailyReports[0]!;
  await app.login("sales", "phone");
  await app.openPage("pages/dailyReportAdd?isNew=false", { ReportDetail: { ...report, attachments: [] } });
  await app.shown.locator(".form-edit").waitFor();
  await saveTooEarly(app, "拍照", "提交");
  await expect(app.toast).toHaveText("提交成功");
});

test("the photos of a customer", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage("corpPages/uploadPic", { customerType: "potentialClientType" });
  await saveTooEarly(app, "外景", "完成");
  await app.expectPage("pages/home");
});

test("the attachments of a bill that is left, edited or submitted", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/mkma/activityApplyDetail", { applyId: "activity101" });
  const group = app.shown.locator(".block", { hasText: "活动方案" });
  const upload = server.hold("POST HTTP_UPLOAD_FILE");
  await group.getByRole("button", { name: "拍照" }).tap();
  await tapAbove(app, "从相册选择");
  await upload.arrived;
  await onPhone(app.page, "pressBack");
  await expect(app.dialog).toContainText("是否取消？");
  await app.dialog.getByText("取消", { exact: true }).tap();
  await app.button("编辑").tap();
  await expect(app.toast).toHaveText(WAIT);
  await expect(app.toast).toHaveCount(0);
  await app.button("提交").tap();
  await app.dialog.getByRole("button", { name: "确定" }).tap();
  await expect(app.toast).toHaveText(WAIT);
  await upload.release();
  await expect(group.getByAltText("照片")).toBeVisible();
  expect(server.db.activityAttachments.at(-1)).toMatchObject({ applyId: "activity101" });
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([]);
});
