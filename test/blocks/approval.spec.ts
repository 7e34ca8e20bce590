/** The bill detail frame, and the settings by which kinds of bills differ in their approval. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";

const TASK = "pages/sampleBill?taskId=T1&orderSystemType=plat&orderTaskType=CHECK&orderDealType=";
const shown = (app: App) => app.page.locator(".view-main");
const ok = (app: App) => app.page.getByRole("button", { name: "确定" });

const step = { startTime: 1_715_000_000_000, finish: "1", oper: "", processInstanceId: "P1" };
const trace = (...steps: object[]) => ({
  reply: { status: 1, data: steps.map((one) => ({ ...step, ...one })) },
});

test("a free agreement shows its earlier trace, and its owner can edit it", async ({ app }) => {
  await app.login("sales");
  const rejected = { oper: "2", deleteReason: "rejectall", comment: "资料不全" };
  app.server.answer("HTTP_APPROVE_TASKTRACE", trace(rejected, { oper: "0" }));
  await app.openPage("pages/sampleBill", { kind: "agreement", state: "0" });
  await expect(app.shown.getByText("资料不全")).toBeVisible();
  await expect(app.button("更多操作")).toBeVisible();
  expect(app.server.requestsTo("HTTP_PERSONAL_ISAPPLY")).toEqual([]);
});

test("an agreement without a task can't be decided, and a final one can't be withdrawn", async ({ app }) => {
  await app.login("branch");
  const { name } = app.server.db.persons.find(({ code }) => code === "021201010")!;
  const gone = { assignee: name, deleteReason: "deleted" };
  app.server.answer("HTTP_APPROVE_TASKTRACE", trace(gone, { oper: "0" }));
  await app.openPage(`${TASK}on`, { kind: "agreement", state: "1" });
  await expect(app.shown.getByText("作废")).toBeVisible();
  await expect(app.button("同意")).toBeHidden();

  await app.openPage(`${TASK}off`, { kind: "agreement", state: "2", bound: "协议已终审" });
  await app.button("取消审批").tap();
  await expect(app.toast).toHaveText("协议已终审");
  await expect(ok(app)).toBeHidden();
});

test("a target's owner withdraws it and stays, submits it and is back at the list", async ({ app }) => {
  const lists = () => app.server.requestsTo("HTTP_CUSTOMERS_GETLIST").length;
  await app.login("sales");
  await app.openPage("pages/sampleList", { size: 100 });
  await expect.poll(lists).toBe(1);
  // The stand-in's workflow doesn't know the sample bill.
  app.server.answer("HTTP_PERSONAL_ISAPPLY", { reply: { isApply: "1" } }, 9);
  await app.openPage("pages/sampleBill", { kind: "paybackTarget", state: 1 });
  app.server.answer("HTTP_APPROVE_PROCESSCALLBACK", { reply: { success: "1" } });
  await app.button("收回").tap();
  await ok(app).tap();
  await expect(app.shown.getByText("加载2")).toBeVisible();
  await expect(app.page.locator(".toast-text")).toHaveCount(0);
  expect(lists(), "the list below shows the bill's state").toBe(2);

  await app.openPage("pages/sampleBill", { kind: "paybackTarget", state: 0 });
  await app.button("提交").tap();
  await ok(app).tap();
  await expect(app.toast).toHaveText("提交成功");
  await expect(app.shown).not.toHaveAttribute("data-page", "sampleBill");
});

test("a comment keeps what was typed while the approver spoke, and is signed", async ({ app }) => {
  await app.login("branch", "phone");
  await app.openPage(`${TASK}on`, { kind: "refund", state: 1 });
  await app.button("同意").tap();
  await app.page.evaluate(() => {
    const phone = (window as unknown as { __phone: { speech: unknown } }).__phone;
    phone.speech = new Promise((say) => Object.assign(phone, { say }));
  });
  await app.page.getByRole("button", { name: "语音输入" }).tap();
  const comment = app.page.getByRole("textbox", { name: "请输入同意的理由（必填）" });
  await comment.fill("已核对，");
  await onPhone(app.page, "say", ["金额无误。"]);
  await expect(comment).toHaveValue("已核对，金额无误");
  app.server.answer("HTTP_APPROVE_TASKCOMPLETE", { reply: { success: "1" } });
  await ok(app).tap();
  await expect(app.toast).toHaveText("审批成功");
  expect(app.server.requestsTo("HTTP_APPROVE_TASKCOMPLETE")[0]!.body).toEqual({
    ...{ taskId: "T1", agree: "true", comment: "已核对，金额无误  --来自PellorinAPP" },
  });
});

test("a decision is sent once, whatever is pressed while it runs and during its toast", async ({ app }) => {
  const { keyboard } = app.page;
  const COMPLETE = "HTTP_APPROVE_TASKCOMPLETE";
  const sent = () => app.server.requestsTo(COMPLETE).length;
  const held = app.server.hold(COMPLETE, { reply: { success: "1" } });
  await app.login("branch", "phone");
  await app.openPage("pages/examineSubmit");
  await app.openPage(`${TASK}on`, { kind: "refund", state: 1 });
  await app.button("同意").press("Enter");
  // If the focus stayed on 同意, this would open a second popup.
  await keyboard.press("Enter");
  await expect(app.page.locator(".popup-alert")).toHaveCount(1);

  await ok(app).press("Enter");
  await expect.poll(sent).toBe(1);
  await keyboard.press("Enter");
  await keyboard.press("Escape");
  await onPhone(app.page, "pressBack");
  await expect(app.page.locator(".popup-alert")).toBeVisible();
  await held.release();

  await expect(app.toast).toHaveText("审批成功");
  await keyboard.press("Enter");
  await app.button("返回").dispatchEvent("click");
  await onPhone(app.page, "pressBack");
  // Going back now would show the inbox as it was, with the task still in it.
  expect(await shown(app).getAttribute("data-page")).toBe("sampleBill");
  const loads = app.server.requestsTo("HTTP_APPROVE_TASKORDERLIST").length;
  await expect(shown(app)).toHaveAttribute("data-page", "examineSubmit");
  await expect.poll(() => app.server.requestsTo("HTTP_APPROVE_TASKORDERLIST").length).toBeGreaterThan(loads);
  expect(sent()).toBe(1);
});

test("the address decides which bill is loaded and where back leads", async ({ app }) => {
  const link = "?billId=B2&orderTaskType=SEND&orderDealType=off&orderSystemType=plat";
  const inboxList = () => app.page.evaluate(() => atob(localStorage.getItem("examineOrderStatus")!));
  const cases: [address: string, settings: object, id: string, target: string, list: string][] = [
    ["?billId=B2", {}, "B2", "sampleList", "CHECK,on,plat"],
    ["", { ownerBack: "list" }, "B1", "clientele", "CHECK,on,plat"],
    [link, { approverBack: "plain", ownerBack: "list" }, "B2", "sampleList", "CHECK,on,plat"],
    [link, {}, "B2", "sampleList", "SEND,off,plat"],
    [link.replace("billId=B2&", ""), { approverBack: "inbox" }, "B1", "examineSubmit", "SEND,off,plat"],
  ];
  await app.login("sales");
  await expect.poll(inboxList).toBe("CHECK,on,plat");
  for (const [address, settings, id, target, list] of cases) {
    await app.openPage("pages/sampleList");
    await app.openPage(`pages/sampleBill${address}`, {
      kind: "refund",
      state: 1,
      ownerId: "B1",
      ...settings,
    });
    await expect(app.shown.getByText(`单号${id}`)).toBeVisible();
    await app.button("返回").tap();
    await expect(shown(app)).toHaveAttribute("data-page", target);
    expect(await inboxList()).toBe(list);
  }
});

test("the menu offers the bill's actions; a failed delete stays, a done one refreshes the list", async ({
  app,
}) => {
  const lists = () => app.server.requestsTo("HTTP_CUSTOMERS_GETLIST").length;
  const entries = app.page.locator(".menu-sheet .row");
  const choose = async (text: string) => {
    await app.button("更多操作").tap();
    await expect(entries).toHaveText(["编辑", "复制", "删除"]);
    await entries.getByText(text).tap();
    await expect(entries).toHaveCount(0);
  };
  await app.login("sales");
  await app.openPage("pages/sampleList", { size: 100 });
  await app.openPage("pages/sampleBill", { kind: "agreement", state: 0, ownerId: "transfer103" });
  await choose("复制");
  await expect(app.toast).toHaveText("已复制C1");

  app.server.answer("HTTP_CUSTOMER_TRANSFER_DELETE", { reply: { status: 0, msg: "单据已被引用" } });
  await choose("删除");
  await ok(app).tap();
  await expect(app.toast).toHaveText("单据已被引用");
  await choose("删除");
  await ok(app).tap();
  await expect(app.toast).toHaveText("删除成功");
  await expect(shown(app)).toHaveAttribute("data-page", "sampleList");
  await expect.poll(lists).toBe(2);
});
