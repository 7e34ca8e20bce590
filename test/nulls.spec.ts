/** Replies with null fields and empty bodies, as real services send them. */
import { expect, test } from "./support/app";

const data = (value: unknown) => ({ reply: { status: 1, data: value } });

test("an empty reply is not taken for having no subscriptions", async ({ app, server }) => {
  await app.login("sales");
  server.answer("HTTP_MSG_QUERYBOOKED", data(null));
  await app.openPage("pages/informationSubscriptions");
  await expect(app.page.getByText("取得订阅信息失败")).toBeVisible();
  await expect(app.shown.getByText("保存")).toHaveCount(0);

  server.answer("HTTP_MSG_QUERYBOOKED", data([]));
  await app.shown.getByRole("button", { name: "重新加载" }).tap();
  await expect(app.shown.getByText("保存")).toBeVisible();
});

test("a message without a time or a text is listed, and a null row is skipped", async ({ app, server }) => {
  const message = { id: "m1", msgTypeId: "002", title: "库存提醒", sendTime: null, content: null };
  server.answer("HTTP_MSG_QUERYBYCATALOG", data({ content: [null, message] }), Number.POSITIVE_INFINITY);
  await app.login("sales");
  await app.openPage("pages/informationMess");
  await expect(app.shown.locator(".rows > .row")).toHaveText([/^\s*库存提醒\s*$/]);
});

test("a detail whose reply is empty shows the failure, not a blank record", async ({ app, server }) => {
  await app.login("sales");
  for (const [service, address, query] of [
    ["HTTP_POS_GETDETAIL", "pages/posterminaldetail", { posId: "outlet10001" }],
    ["HTTP_WORK_NOTICEDETAIL", "pages/informationNoticeDetail", { id: "n1" }],
    ["HTTP_VISIT_GETRECORDDETAIL", "pages/scheduleVisitMessageDetail", { id: "v1" }],
  ] as const) {
    server.answer(service, data(null));
    await app.openPage(address, query);
    await app.expectPage(address);
    await expect(app.shown.getByRole("button", { name: "重新加载" })).toBeVisible();
  }
});

test("a long tag stays on the screen", async ({ app, server }) => {
  await app.page.setViewportSize({ width: 320, height: 640 });
  await app.login("sales");
  const seniorTerminalTypeName = "核心战略级形象示范旗舰终端店";
  server.answer(
    "HTTP_POS_GETLIST",
    data({ content: [{ id: "t1", name: "泉城烟酒", isEnable: 1, seniorTerminalTypeName }] }),
  );
  await app.openPage("pages/posterminal");
  const tag = app.shown.locator(".tag", { hasText: seniorTerminalTypeName });
  await expect(tag).toBeInViewport({ ratio: 1 });
});

test("a read-only form with nothing but an empty table says so", async ({ app, server }) => {
  await app.login("sales");
  const table = { type: "table", objectKey: "rows", items: [{ key: "name", type: "text", label: "名称" }] };
  const schema = { head: { visible: "1", comps: null }, tabs: [{ tabName: "明细", comps: [table] }] };
  server.answer("HTTP_BASE_TEMPLE_GAINBYID", data({ templateId: "t1", schema }));
  const settings = { busiObject: "visitDisplayCheck", templateType: "mob-detail" };
  await app.openPage("pages/sampleForm", { settings, record: {} });
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
});

test("a dealer's profile that fails to load offers a retry", async ({ app, server }) => {
  await app.login("dealer");
  server.answer("HTTP_AGENT_GETUSERINFO", { status: 500 });
  await app.openPage("pages/userBaseInfor");
  await app.button("重新加载").tap();
  await expect(app.shown.getByText("账号")).toBeVisible();
});
