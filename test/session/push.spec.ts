/** Push messages on both kinds of phone. */
import type { Page } from "@playwright/test";
import { openWithSamples, serveSamples } from "../screen/samplePages";
import { expect, shown, test } from "../support/app";
import { logIn } from "./byHand";
import { onPhone, seen } from "./simulatedPhone";

const url = (page: Page) => shown(page).locator("small");
const query = (page: Page) => shown(page).locator("output");

const TASK = { oper: 1, approveType: "5", billNO: "B1", taskId: "T1", applyId: "A1" };
const task = { msgCatalog: "消息", msgType: "审批", content: "退款申请待审批", bussinessParams: TASK };
const TASK_PAGE =
  "pages/indentRefundMessage?billId=B1&orderDealType=on&orderTaskType=CHECK&orderSystemType=plat&from=home&taskId=T1&applyId=A1";

const warning = {
  msgCatalog: "预警",
  msgType: "库存预警",
  pushTime: "2024-05-06 08:00",
  content: "<img src=x onerror=alert(1)>低于安全库存",
  msgId: "m1",
};

test("an Android phone keeps the message among its notifications, and a tap opens the bill", async ({
  app,
}) => {
  const { page } = app;
  await openWithSamples(app, {}, "phone");
  await onPhone(page, "receive", task, "审批提醒");
  expect(await seen(page, "notifications")).toEqual([
    { text: task.content, payload: JSON.stringify(task), title: "审批提醒" },
  ]);
  await onPhone(page, "tapNotification");
  await expect(url(page)).toHaveText(TASK_PAGE);
  await expect(query(page)).toContainText('"sumType":"1"');

  const rejected = { ...task, bussinessParams: { ...TASK, oper: "2" } };
  await onPhone(page, "tap", rejected);
  await expect(url(page)).toHaveText("pages/indentRefundMessage");
  await expect(query(page)).toHaveText('{"indentItemId":"B1"}');

  // An old takeover notice is confirmed first, and this session still holds.
  await onPhone(page, "tap", { msgCatalog: "99", content: "您的账号已在其他手机登录" });
  // Agreements are routed by the information centre only.
  await onPhone(page, "tap", { ...task, bussinessParams: { ...TASK, approveType: "12" } });
  await onPhone(page, "tap", "{ unreadable");
  await onPhone(page, "tap", { ...warning, msgId: "" });
  await expect(url(page)).toHaveText("pages/informationMess");
  await expect(query(page)).toHaveText('{"msgCatalog":"warning"}');
});

test("an iPhone shows two notices in the app, then points to the message centre", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app, {}, "phone=ios");
  for (let message = 0; message < 3; message++) await onPhone(page, "receive", warning);
  const notices = page.locator(".notice");
  await expect(notices).toHaveCount(2);
  await expect(notices.first()).toContainText("<img src=x");
  expect(await seen(page, "toasts")).toEqual(["更多消息请前往消息中心查看"]);

  await notices.first().tap();
  await expect(url(page)).toHaveText("pages/informationMessDetail");
  await expect(query(page)).toContainText('"title":"库存预警"');
  await expect(query(page)).toContainText('"isRead":"0","msgCatalog":"warning"');
  await expect(notices).toHaveCount(0);
  await onPhone(page, "receive", warning);
  expect(await seen(page, "badge"), "never below nothing").toBe(0);
});

test("a tap before the login waits for the home", async ({ app }) => {
  const { page } = app;
  await serveSamples(app);
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone=ios");
  await onPhone(page, "tap", task);
  expect(await seen(page, "toasts")).toEqual(["跳转中..."]);
  await logIn(app, "sales");
  await expect(url(page)).toHaveText(TASK_PAGE);
});

for (const kind of ["android", "ios"])
  test(`a takeover reported by push ends the session once on ${kind}`, async ({ app }) => {
    const { page } = app;
    await openWithSamples(app, {}, `phone=${kind}`);
    const takenOver = { msgCatalog: "99", content: "您的账号已在其他手机登录" };
    await onPhone(page, "receive", takenOver);
    await onPhone(page, "receive", takenOver);
    await expect(page.getByText(takenOver.content)).toHaveCount(1);
    await expect(page.locator(".popup-login")).toBeVisible();
    expect(await seen(page, "notifications")).toEqual([]);
  });
