/** The approval inbox: which tasks it asks for, how they are narrowed, and what opens behind a card. */
import { type App, expect, test } from "../support/app";

const TASKS = "HTTP_APPROVE_TASKORDERLIST";
const lastAsked = (app: App) => app.server.requestsTo(TASKS).at(-1)!.body;

async function openInbox(app: App, account = "branch"): Promise<void> {
  await app.login(account);
  await app.openPage("pages/examineSubmit");
  await expect(app.rows.first()).toBeVisible();
}

test("each list asks for its own tasks and is remembered", async ({ app }) => {
  await openInbox(app);
  expect(app.server.requestsTo(TASKS)[0]!.body).toEqual({
    ...{ allOrFinished: "1", actiontype: "CHECK", pageNumber: 0, pageSize: 10 },
  });

  await app.shown.getByRole("button", { name: "待办" }).tap();
  await app.page.getByText("已办").tap();
  await expect.poll(() => lastAsked(app)).toMatchObject({ allOrFinished: "2", actiontype: "CHECK" });
  await app.shown.getByRole("tab", { name: "我提交的" }).tap();
  await expect(app.shown.getByRole("button", { name: "未完成" })).toBeVisible();
  await expect.poll(() => lastAsked(app)).toMatchObject({ allOrFinished: "1", actiontype: "SEND" });

  await app.shown.getByRole("tab", { name: "ERP单据" }).tap();
  await expect(app.rows).toHaveCount(3);
  expect(app.server.requestsTo("HTTP_INTERFACE_CALLKQ")[0]!.body).toEqual({
    method: "todoqry",
    data: { usercode: "021201010", allOrFinished: 1, actiontype: "SEND", page: 0, size: 10 },
  });
  expect(await app.stored("examineOrderStatus")).toBe("SEND,on,ERP");
  await app.openPage("pages/examineSubmit");
  await expect(app.shown.getByRole("tab", { name: "ERP单据" })).toHaveAttribute("aria-selected", "true");
  await app.shown.getByRole("button", { name: "未完成" }).tap();
  await app.page.getByText("已完成").tap();
  await expect
    .poll(() => app.lastRequest("HTTP_INTERFACE_CALLKQ").body["data"])
    .toMatchObject({ allOrFinished: 2, actiontype: "SEND" });
});

test("a filter is sent under its list's keys, and is restored after a decision", async ({ app }) => {
  await openInbox(app);
  const narrow = async (person: string, text: string) => {
    await app.shown.getByRole("button", { name: "筛选" }).tap();
    await app.page.getByPlaceholder(`请输入${person}`).fill(text);
    await app.page.getByRole("button", { name: "完成", exact: true }).tap();
  };
  await narrow("发起人", "没有这个人");
  await expect(app.toast).toHaveText("没有检索出数据！");
  expect(lastAsked(app)).toMatchObject({ searchParams: { LIKE_applyName: "%没有这个人%" } });

  await app.shown.getByRole("tab", { name: "我提交的" }).tap();
  await narrow("最后操作人", "王");
  await expect.poll(() => lastAsked(app)["searchParams"]).toEqual({ LIKE_lastProcessOperName: "%王%" });

  await app.shown.getByRole("tab", { name: "我审批的" }).tap();
  await app.openPage("pages/examineSubmit", { runApprove: "runApprove" });
  await expect.poll(() => lastAsked(app)["searchParams"]).toEqual({ LIKE_applyName: "%没有这个人%" });
  await app.openPage("pages/examineSubmit");
  await expect.poll(() => lastAsked(app)["searchParams"]).toBeUndefined();

  // The last decision was made in an inbox without a filter.
  await app.openPage("pages/examineSubmit", { runApprove: "runApprove" });
  await app.idle();
  expect(lastAsked(app)["searchParams"]).toBeUndefined();
});

test("a card opens its bill; an agreement's page gets its form context", async ({ app }) => {
  const context = { chanalType: "canal1", originalBillcode: "agreement7" };
  const card = {
    ...{ billId: "end1", taskId: "task1", applyId: "flow1", processDefinitionName: "终端协议终止申请" },
    billType: "terminal_stop_apply",
  };
  const busiBillParam = Buffer.from(JSON.stringify(context)).toString("base64");
  const reply = {
    status: 1,
    data: [
      { ...card, busiBillParam },
      { ...card, taskId: "task2" },
    ],
  };
  app.server.answer(TASKS, { reply });
  await openInbox(app);

  await app.rows.nth(1).tap();
  await expect(app.toast).toHaveText("该申请单缺少busiBillParam字段，请联系管理员");
  expect(await app.page.locator(".view-main").getAttribute("data-page")).toBe("examineSubmit");

  await app.rows.nth(0).tap();
  await expect(app.page.locator(".view-main")).toHaveAttribute("data-page", "POSAdjustDetail");
  expect(JSON.parse((await app.stored("chanalSeniorTerminalType"))!)).toEqual(context);
  const opened = await app.page.evaluate(() => {
    const { currentPage } = (window as unknown as { __app: { currentPage(): { query: object } } }).__app;
    return currentPage().query;
  });
  expect(opened).toMatchObject({
    ...{ billId: "agreement7", taskId: "task1", orderTaskType: "CHECK", orderDealType: "on" },
    ...{ currentbussinessNo: "end1", currenttaskId: "task1", billType: "terminal_stop_apply" },
  });
});

test("an inbox without a page below leads home", async ({ app }) => {
  await app.login("branch");
  await app.openPage("pages/clientTransferMessage?billId=transfer101&orderTaskType=CHECK&orderDealType=on");
  await app.page.evaluate(() =>
    (window as unknown as { __app: { goBack(to: object): unknown } }).__app.goBack({
      url: "pages/examineSubmit",
      force: true,
    }),
  );
  await app.shown.getByRole("button", { name: "返回" }).tap();
  await expect(app.page.locator(".view-main")).toHaveAttribute("data-page", "HomePage");
});

test("a task without a bill type is listed in either system, and says that it can't be opened", async ({
  app,
}) => {
  await app.login("branch");
  app.server.answer("HTTP_APPROVE_TASKORDERLIST", {
    reply: { status: 1, data: [{ billId: "B1", billType: null }] },
  });
  app.server.answer("HTTP_INTERFACE_CALLKQ", { reply: { respdata: { datas: [{ billId: "B2" }] } } });
  await app.openPage("pages/examineSubmit");
  const toast = app.page.locator(".toast-text");
  await app.page.getByText("审批单据").tap();
  await expect(toast).toHaveText("该单据暂不支持在手机上查看");
  await expect(toast).toBeHidden();
  await app.page.getByRole("tab", { name: /ERP/ }).tap();
  await app.page.getByRole("button", { name: "ERP单据" }).tap();
  await expect(toast).toHaveText("该单据暂不支持在手机上查看");
});
