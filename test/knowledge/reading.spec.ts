import { MARKUP } from "#standin/demo";
import { refuse } from "#standin/reply";
import { onPhone, seen } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { answerDialog, KNOW, layer, read, stored, tapText } from "./steps";

test.beforeEach(({ app }) => app.login("sales", "phone"));

const pagesAsked = (app: App, key: "HTTP_KNOWLEDGE_HOTLIST") =>
  app.server.requestsTo(key).map(({ query }) => query["page"]);

test("the home wraps round the hottest batches, retries a section alone, and lists what was read", async ({
  app,
  server,
}) => {
  server.db.knowledges.splice(5);
  server.answer("HTTP_KNOWLEDGE_NEWLIST", { status: 500 });
  await app.openPage("pages/knowledgeIndex");
  await expect(app.rows).toHaveCount(3);
  await app.button("重新加载").tap();
  await expect(app.rows).toHaveCount(6);
  await app.button("换一批").tap();
  await expect(app.rows).toHaveCount(5);
  await app.button("换一批").tap();
  await expect.poll(() => pagesAsked(app, "HTTP_KNOWLEDGE_HOTLIST")).toEqual(["0", "1", "0"]);

  for (const id of ["know2", "know3", "know4", "know5", "know2"]) {
    await read(app, id);
    await app.button("返回").tap();
    await app.expectPage("pages/knowledgeIndex");
  }
  const recent = app.shown.locator(".block", { hasText: "最近浏览" }).locator(".row-title");
  await expect(recent).toHaveText(["know2", "know5", "know4"].map((id) => stored(app, id)["name"]));
  await app.button("更多最近浏览").tap();
  await expect(app.rows).toHaveCount(4);
});

test("the catalogue keeps its tab after a list", async ({ app }) => {
  await app.openPage("pages/knowledgeCatalog", { storeId: "store4", storeName: "规章制度" });
  await tapText(app, "人事");
  await tapText(app, "考勤");
  await expect(app.shown.locator(".emptytip")).toHaveText("暂无数据");
  await app.button("返回").tap();
  await expect(app.shown.getByRole("tab", { selected: true })).toHaveText("人事");
  await expect(app.shown.getByRole("heading")).toHaveText("规章制度");
});

test("a keyword is remembered only once the service has answered", async ({ app, server }) => {
  await app.openPage("pages/knowledgeSearch");
  const search = async (text: string) => {
    await app.shown.getByRole("searchbox").fill(text);
    await app.button("搜索").tap();
    await app.idle();
  };
  server.answer("HTTP_KNOWLEDGE_KEYSEARCH", { status: 500 });
  await search("失败");
  await search(" 窖龄 ");
  await expect(app.rows).toHaveCount(1);
  await search("52%50");
  await app.button("清空").tap();
  await expect(app.shown.locator(".search-his-item-text")).toHaveText(["52%50", "窖龄"]);
});

test("the information search says that it isn't available yet, also after Enter", async ({ app }) => {
  await app.openPage("pages/informationSearch");
  await app.shown.getByRole("searchbox").fill("政策");
  await app.button("搜索").tap();
  await expect(app.toast).toHaveText("敬请期待");
  await expect(app.shown).toContainText("暂无搜索历史");
  await expect(app.toast).toBeHidden();
  await app.shown.getByRole("searchbox").press("Enter");
  await expect(app.toast).toHaveText("敬请期待");
});

test("a failed like or comment changes nothing and can be tried again", async ({ app, server }) => {
  await read(app, KNOW.rich);
  server.answer("POST HTTP_KNOWLEDGE_LIKE", { reply: refuse("操作太频繁") });
  await app.button("点赞 96").tap();
  await expect(app.toast).toHaveText("操作太频繁");
  await app.button("点赞 96").tap();
  await app.button("点赞 97").tap();
  await expect(app.button("点赞 96")).toHaveAttribute("aria-pressed", "false");
  const commentLike = app.shown.locator(".comment-item .know-tool").first();
  await commentLike.tap();
  await expect(commentLike).toHaveAttribute("aria-pressed", "true");
  expect(server.db.knowledgeLikes).toMatchObject([{ objType: 7, objId: "comment-know1-0" }]);
  await expect(app.shown.locator(".topbar-title")).toHaveText("终端拜访八步骤：...");

  server.answer("POST HTTP_KNOWLEDGE_ADDCOMMENT", { reply: refuse("含有敏感词") });
  await app.button("写留言").tap();
  await app.page.keyboard.insertText("好");
  await app.button("发送").tap();
  await expect(app.toast).toHaveText("含有敏感词");
  await app.button("发送").tap();
  await expect(app.shown).toContainText("留言(14)");
  await app.shown.locator(".comment-item").last().scrollIntoViewIfNeeded();
  await expect(app.shown.locator(".comment-item")).toHaveCount(14);
});

test("a new comment also brings back the comments that had failed to load", async ({ app, server }) => {
  server.answer("HTTP_KNOWLEDGE_COMMENTS", { status: 500 });
  await read(app, KNOW.rich);
  await app.button("写留言").tap();
  await app.page.keyboard.insertText("好");
  await app.button("发送").tap();
  await expect(app.shown).toContainText("留言(14)");
});

test("a related document asks before it replaces a page with a half-written comment", async ({ app }) => {
  await read(app, KNOW.rich);
  const related = app.shown.locator(".know-related .know-item").first();
  await app.button("写留言").tap();
  await app.page.keyboard.insertText("照着做了");
  await related.tap();
  await answerDialog(app, "取消");
  await expect(app.shown.getByRole("textbox", { name: "留言" })).toHaveValue("照着做了");
  await related.tap();
  await answerDialog(app, "确定");
  await expect(app.shown.locator(".know-detail-title")).not.toHaveText(stored(app, KNOW.rich)["name"]);
});

test("after a lost answer the page shows whether the like or the comment is stored", async ({
  app,
  server,
}) => {
  await read(app, KNOW.rich);
  server.answer("POST HTTP_KNOWLEDGE_LIKE", "lost");
  await app.button("点赞 96").tap();
  await expect(app.button("点赞 97")).toHaveAttribute("aria-pressed", "true");

  await app.button("写留言").tap();
  await app.page.keyboard.insertText("好");
  server.answer("POST HTTP_KNOWLEDGE_ADDCOMMENT", "lost");
  await app.button("发送").tap();
  await expect(app.shown.locator(".comment-item").first()).toContainText("好");
  await app.button("发送").tap();
  await expect(app.dialog).toContainText("可能已经保存成功");
  await answerDialog(app, "取消");
  await expect(app.shown.getByRole("textbox", { name: "留言" })).toHaveValue("好");
  expect(app.sent("POST HTTP_KNOWLEDGE_ADDCOMMENT")).toEqual([
    { objType: 1, objId: KNOW.rich, depth: 1, content: "好" },
  ]);
});

test("the author's permissions and the audit state decide what a reader may do", async ({ app, server }) => {
  await read(app, KNOW.internal);
  const refusals = { 写留言: "该知识不允许留言", 分享: "该知识不允许分享", 下载: "该知识不允许下载附件" };
  for (const [button, text] of Object.entries(refusals)) {
    await app.button(button).tap();
    await expect(app.toast).toHaveText(text);
  }
  await tapText(app, "培训讲义.pdf");
  await app.idle();
  expect(await seen(app.page, "toasts")).toEqual([]);
  stored(app, KNOW.internal)["allowComment"] = 1;
  await read(app, KNOW.internal);
  await app.button("写留言").tap();
  await expect(app.shown.getByRole("textbox", { name: "留言" })).toBeVisible();

  await app.openPage("pages/knowledgeHistory");
  await read(app, KNOW.inReview);
  await expect(app.shown.locator(".bottom-bar")).toHaveCount(0);
  await app.button("返回").tap();
  await app.expectPage("pages/knowledgeHistory");
  await app.openPage("pages/knowledgeDetail", { knowledgeId: KNOW.withdrawn });
  await expect(app.toast).toHaveText("该知识已经下架!");
  await expect(app.shown).not.toContainText(server.db.knowledges.at(-1)!["name"]);
  await app.expectPage("pages/knowledgeHistory");
  await expect(app.rows).toHaveCount(1);
});

test("only a finished download is counted and reopened, and not for its namesake", async ({
  app,
  server,
}) => {
  app.allow(/document not downloaded|404/);
  const counted = () =>
    server.requestsTo("POST HTTP_KNOWLEDGE_DOWNLOAD").map(({ query }) => query["knowledgeId"]);
  const opened = async () => (await seen(app.page, "opened")) as string[];
  stored(app, KNOW.rich)["attachments"][1].attachmentUrl = "/group1/M00/30/gone.txt";
  await read(app, KNOW.rich);
  await tapText(app, "拜访自查表.txt");
  await expect(app.toast).toHaveText("下载失败");
  await tapText(app, "培训讲义.pdf");
  await expect(app.toast).toHaveText("下载成功");
  await tapText(app, "培训讲义.pdf");
  await expect.poll(opened).toHaveLength(2);
  expect(counted()).toEqual([KNOW.rich]);

  // The sheet asks nothing, whatever the network.
  await onPhone(app.page, "setNetwork", "CONNECTION_CELL4G");
  await app.button("下载").tap();
  await layer(app).getByText("培训讲义.pdf").tap();
  await expect.poll(counted).toHaveLength(2);
  await app.openPage("pages/knowledgeHistory");
  await read(app, "know3");
  await tapText(app, "培训讲义.pdf");
  await expect(app.page.getByText("当前网络是4G网络请确认是否下载!")).toBeVisible();
});

test("a recording that can't be loaded says so, and loads again at the next tap", async ({ app }) => {
  await app.page.route("**/*.wav", (route) => route.abort());
  await read(app, KNOW.rich);
  await app.button("播放").tap();
  await expect(app.toast).toHaveText("音频加载失败");
  await app.page.unrouteAll();
  await app.button("播放").tap();
  await expect(app.button("暂停")).toBeVisible();
});

test("the public page sends no token, cleans the body, and shows only what may be shared", async ({
  app,
  server,
}) => {
  const { page } = app;
  const open = (id: string) => page.goto(`${server.url}/pages/knowledgePublicDetail.html?KNOWLEDGEID=${id}`);
  const service = "reze-kb/api/knowledges/knowledge-datails";
  // The browser reports the handler as soon as the cleaner parses it.
  app.allow(/inline event handler/);
  stored(app, KNOW.rich)["content"] += MARKUP;
  server.answer(service, { status: 502 });
  await open(KNOW.rich);
  const request = page.waitForRequest(/knowledge-datails/);
  await page.getByText("重新加载").tap();
  expect((await request).headers()).not.toHaveProperty("token");
  await expect(page.locator(".article table")).toBeVisible();
  await expect(page.locator("[onerror]")).toHaveCount(0);
  await expect(page.getByText("培训讲义")).toHaveCount(0);

  const refusals = {
    [KNOW.draft]: "该知识不允许分享",
    [KNOW.internal]: "该知识不允许分享",
    [KNOW.withdrawn]: "该知识已经下架!",
  };
  for (const [id, text] of Object.entries(refusals)) {
    // A service that gives out everything.
    server.answer(service, { reply: stored(app, id) });
    await open(id);
    await expect(page.locator("main")).toHaveText(text);
  }
  await open("none");
  await expect(page.locator("main")).toContainText("不存在");
});
