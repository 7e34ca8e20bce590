/** The information centre's first page, and the way through messages and warnings. */
import { type App, expect, test } from "../support/app";
import { back } from "../support/steps";

const showTab = (app: App) => app.page.locator(".tab-bar").getByText("信息").tap();
const badge = (app: App) => app.page.locator(".news-num-tip");

interface Sample {
  typeId?: string;
  content?: string;
}

/** Nothing but these, all unread, the first one newest. */
function receive({ server }: App, count: number, { typeId = "002", content = "" }: Sample = {}): void {
  const userId = server.db.accounts.find(({ login }) => login === "sales")!["id"];
  server.db.approvals = [];
  server.db.messages = Array.from({ length: count }, (_, index) => ({
    ...{ id: `m${index}`, userId, typeId, time: Date.now() - index * 1000 },
    content: content || `第 ${index} 条`,
  }));
}

test("the tab shows what is new, and its badge the count", async ({ app }) => {
  await app.login("sales");
  receive(app, 100, { content: "<p>明天有 <b>3</b> 家&lt;大客户&gt;</p><p>待拜访</p>" });
  app.server.db.notices = [];
  await showTab(app);
  const [messages, warnings, notices] = [0, 1, 2].map((index) => app.rows.nth(index));
  await expect(messages!).toContainText("明天有 3 家<大客户> 待拜访");
  await expect(messages!.locator(".badge")).toHaveText("99+");
  await expect(messages!.getByLabel("有未读")).toBeVisible();
  await expect(warnings!).toContainText("暂无预警消息");
  await expect(warnings!.locator(".badge")).toHaveText("0");
  await expect(warnings!.getByLabel("有未读")).toHaveCount(0);
  await expect(notices!).toContainText("暂无消息");
  await expect(badge(app)).toHaveText("99+");
});

test("a stray < or tags that never close spoil no preview", async ({ app }) => {
  await app.login("sales");
  const content = `<p>库存<B类</p><p title="a>b">明天盘点</p>${"<a".repeat(60_000)}`;
  receive(app, 1, { content });
  await showTab(app);
  await expect(app.rows.first()).toContainText("库存 明天盘点");
});

test("messages are listed by type, page by page, and read one by one", async ({ app }) => {
  await app.login("sales");
  receive(app, 30);
  await showTab(app);
  await expect(badge(app)).toHaveText("32");
  await app.rows.first().tap();
  await expect(app.shown.getByRole("tab", { name: "全部" })).toBeVisible();
  await expect(app.rows).toHaveCount(30);
  const listed = { userId: expect.any(String), msgCatalogId: "1", pageSize: "15" };
  const bodies = app.server.requestsTo("HTTP_MSG_QUERYBYCATALOG").map(({ body }) => body);
  expect(bodies.slice(2)).toEqual(["0", "1"].map((pageNumber) => ({ ...listed, pageNumber })));

  await app.shown.getByRole("tab", { name: "系统消息" }).tap();
  await expect(app.rows).toHaveCount(30);
  await app.rows.last().scrollIntoViewIfNeeded();
  await expect(app.page.getByText("没有更多数据了")).toBeVisible();
  const byType = app.server.requestsTo("HTTP_MSG_QUERYBYTYPE").map(({ body }) => body);
  expect(byType.map(({ msgTypeId, pageNumber }) => [msgTypeId, pageNumber])).toEqual([
    ["002", "0"],
    ["002", "1"],
    ["002", "2"],
  ]);
  await app.shown.getByRole("button", { name: "消息", exact: true }).tap();
  await app.page.locator(".title-menu-layer").getByText("日程提醒").tap();
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  await app.shown.getByRole("tab", { name: "全部" }).tap();

  for (const isRead of ["0", "1"]) {
    await app.rows.first().tap();
    await expect(app.shown.getByRole("heading", { name: "系统消息" })).toBeVisible();
    expect((await app.opened()).query).toMatchObject({ msgId: "m0", isRead, msgCatalog: "info" });
    await expect(app.shown.getByLabel("未读")).toHaveCount(0);
    await back(app);
    await expect(app.rows.first().getByLabel("未读")).toHaveCount(0);
  }
  expect(app.server.requestsTo("HTTP_MSG_UPDATEREADSTATE").map(({ query }) => query)).toEqual([
    { msgId: "m0" },
  ]);
  await back(app);
  await expect(badge(app)).toHaveText("31");
});

test("the list shows a message as unread until the service has marked it", async ({ app }) => {
  await app.login("sales");
  receive(app, 1);
  app.server.answer("HTTP_MSG_UPDATEREADSTATE", { reply: { status: 0, msg: "消息服务繁忙" } });
  await app.openPage("pages/informationMess", { msgCatalog: "info" });
  const mark = app.rows.first().getByLabel("未读");
  await app.rows.first().tap();
  await app.expectPage("pages/informationMessDetail");
  await expect(app.shown.getByLabel("未读")).toBeVisible();
  await back(app);
  await expect(mark).toBeVisible();

  const marking = app.server.hold("HTTP_MSG_UPDATEREADSTATE");
  await app.rows.first().tap();
  await marking.arrived;
  await back(app);
  await expect(mark).toBeVisible();
  await marking.release();
  await expect(mark).toHaveCount(0);
});

test("a message that can't be marked stays unread; a marked one lowers its own count", async ({ app }) => {
  await app.login("sales");
  await app.page.evaluate(() => {
    for (const counter of ["infoMsgNum", "warmMsgNum"]) localStorage.setItem(counter, btoa("5"));
  });
  app.server.answer("HTTP_MSG_UPDATEREADSTATE", { reply: { status: 0, msg: "消息服务繁忙" } });
  const query = {
    title: "库存预警",
    content: "低于安全库存",
    msgId: "m1",
    isRead: "0",
    msgCatalog: "warning",
  };
  await app.openPage("pages/informationMessDetail", query);
  await expect(app.page.getByText("消息服务繁忙")).toBeVisible();
  await expect(app.shown.getByLabel("未读")).toBeVisible();
  await expect(app.shown.getByText("查看单据")).toHaveCount(0);
  await back(app);
  await app.openPage("pages/informationMessDetail", query);
  await expect.poll(() => app.stored("warmMsgNum")).toBe("4");
  expect(await app.stored("infoMsgNum")).toBe("5");
  await app.openPage("pages/informationMess", { msgCatalog: "warning" });
  await expect(app.shown.locator(".topbar-title")).toHaveText("预警");
  await expect
    .poll(() => app.server.requestsTo("HTTP_MSG_QUERYBYCATALOG").map(({ body }) => body))
    .toContainEqual({
      userId: "user021201011",
      msgCatalogId: "2",
      pageNumber: "0",
      pageSize: "15",
    });
});

const TASK = { oper: "1", approveType: "1", billNO: "B1", taskId: "T1", applyId: "A1" };
// What the message says of its bill, and where it leads.
const BILLS: [name: string, params: object, address: string | RegExp, query: Record<string, unknown>][] = [
  ["a task", TASK, /^pages\/clienteleApplyMessage\?.*taskId=T1&customerId=B1/, { orderTaskType: "CHECK" }],
  [
    "a rejected bill",
    { ...TASK, oper: 2, approveType: "8" },
    "pages/mkma/activityApplyDetail",
    { applyId: "B1" },
  ],
  ["an agreement without its context", { ...TASK, approveType: "12" }, "pages/informationMessDetail", {}],
  ["an unknown kind", { ...TASK, approveType: "99" }, "pages/informationMessDetail", {}],
];

test("an approval message leads to its bill", async ({ app }) => {
  await app.login("sales");
  for (const [name, inforParam, address, query] of BILLS) {
    const message = { title: name, isRead: "1", msgCatalog: "info", msgTypeId: "001", inforParam };
    await app.openPage("pages/informationMessDetail", message);
    await app.shown.getByText("查看单据").tap();
    await expect.poll(async () => (await app.opened()).url, name).toMatch(address);
    expect((await app.opened()).query, name).toMatchObject(query);
  }
});

test("a failed load doesn't wipe the user's subscriptions", async ({ app }) => {
  await app.login("sales");
  // Some services answer a number for a text.
  Object.assign(app.server.db.subscriptions.find(({ id }) => id === "subscription-sales-003")!, {
    isBook: 1,
  });
  app.server.answer("HTTP_MSG_QUERYBOOKED", { reply: { status: 0, msg: "" } });
  await app.openPage("pages/informationSubscriptions");
  await expect(app.page.getByText("取得订阅信息失败")).toBeVisible();
  await expect(app.shown.getByText("保存")).toHaveCount(0);
  await app.shown.getByText("重新加载").tap();

  await app.shown.getByRole("switch", { name: "审批消息" }).tap({ force: true });
  await expect(app.page.getByText("审批消息为必须订阅项")).toBeVisible();
  await expect(app.shown.getByRole("switch", { name: "审批消息" })).toBeChecked();
  await app.shown.getByText("系统消息").tap();
  await expect(app.shown.getByRole("switch", { name: "系统消息" })).not.toBeChecked();
  await app.shown.getByText("保存").tap();
  await expect(app.page.getByText("消息订阅修改成功")).toBeVisible();
  const sent = app.server.requestsTo("POST HTTP_MSG_SUBMITBOOKED")[0]!.body as unknown as object[];
  expect(sent).toHaveLength(7);
  expect(sent[1]).toEqual({
    id: "subscription-sales-002",
    msgTypeId: "002",
    msgTypeName: "系统消息",
    isBook: "0",
    userId: "user021201011",
  });
  expect(sent[2]).toMatchObject({ msgTypeId: "003", isBook: "1" });
});
