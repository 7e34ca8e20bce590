import { refuse } from "#standin/reply";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { answerDialog, formRow, KNOW, layer, pickIn, read, stored, tapText } from "./steps";

test.beforeEach(({ app }) => app.login("sales", "phone"));

async function tick(app: App, ...indexes: number[]): Promise<void> {
  for (const index of indexes) await app.rows.nth(index).tap();
}

test("the form names all that is missing, and a new store empties catalogue and labels", async ({
  app,
  server,
}) => {
  await app.openPage("pages/knowledgeReport");
  await formRow(app, "知识目录").tap();
  await expect(app.toast).toHaveText("请先录入知识库");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("知识库不能为空\n知识目录不能为空\n标题不能为空\n至少选择1个标签");
  await onPhone(app.page, "pressBack");
  await answerDialog(app, "确定");

  await app.openPage("pages/knowledgeReport", { knowledgeId: KNOW.draft });
  await pickIn(app, "知识库", "产品知识");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("知识目录不能为空\n至少选择1个标签");
  expect(server.requestsTo("PUT HTTP_KNOWLEDGE_LIST")).toEqual([]);
});

test("an edit sends the whole record back; labels can't be confirmed before they have come", async ({
  app,
  server,
}) => {
  Object.assign(stored(app, KNOW.draft), {
    refVoiceFile: "/group1/M00/30/lesson.wav",
    allowShare: 0,
    extra: "kept",
  });
  await app.openPage("pages/knowledgeReport", { knowledgeId: KNOW.draft });
  await expect(formRow(app, "知识库")).toContainText("销售技巧");
  server.answer("HTTP_KNOWLEDGE_TYPEANDLABELS", { status: 500 });
  await formRow(app, "标签").tap();
  await expect(layer(app).getByText("完成")).toBeDisabled();
  await layer(app).getByText("重新加载").tap();
  await expect(layer(app).getByRole("button", { pressed: true })).toHaveText(["拜访", "烟酒店"]);
  for (const text of ["烟酒店", "工艺", "完成"]) await layer(app).getByText(text).tap();
  await expect(formRow(app, "标签")).toContainText("工艺,拜访");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存成功");
  const { body } = server.requestsTo("PUT HTTP_KNOWLEDGE_LIST")[0]!;
  expect(body).toMatchObject({
    id: KNOW.draft,
    auditStatus: 0,
    lableIds: "label11,label13",
    allowShare: 0,
    extra: "kept",
    refVoiceFile: "/group1/M00/30/lesson.wav",
    voices: [{ attachmentUrl: "/group1/M00/30/lesson.wav" }],
  });
  expect(body).not.toHaveProperty("storageName");
});

test("a failed name lookup leaves the choice standing, and the back key only closes the label panel", async ({
  app,
  server,
}) => {
  server.answer("HTTP_KNOWLEDGE_CATALOGS", { status: 500 });
  await app.openPage("pages/knowledgeReport", { knowledgeId: KNOW.draft });
  await expect(formRow(app, "知识库")).toContainText("销售技巧");
  await expect(formRow(app, "知识目录")).toContainText("已选择");
  await formRow(app, "标签").tap();
  await layer(app).getByText("工艺").tap();
  await onPhone(app.page, "pressBack");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存成功");
  expect(stored(app, KNOW.draft)["lableIds"]).not.toContain("label11");
});

test("the centre offers a retry when its counts fail", async ({ app, server }) => {
  server.answer("HTTP_KNOWLEDGE_MYCOUNTINFO", { status: 500 });
  await app.openPage("pages/knowledgeCenter");
  await app.button("重新加载").tap();
  await expect(app.rows).toHaveText([/发布\s*5/, /收藏\s*13/, /评论\s*8/, /下载\s*0/]);
});

test("the author submits or deletes a draft from its detail", async ({ app }) => {
  await read(app, KNOW.draft);
  await app.page.context().setOffline(true);
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await app.button("删除").tap();
  await answerDialog(app, "确定");
  await app.idle();
  await app.page.context().setOffline(false);
  await app.button("提交").tap();
  await app.expectPage("pages/knowledgeMyLore");
  await expect(app.rows.first()).toContainText("审核中");
  await tapText(app, "审核失败");
  await app.expectPage("pages/knowledgeDetail");
  await app.button("删除").tap();
  await answerDialog(app, "确定");
  await expect(app.toast).toHaveText("删除成功");
  await expect(app.rows).toHaveCount(4);
});

test("a new document whose save got no answer is saved again only if the author wants it", async ({
  app,
  server,
}) => {
  const count = server.db.knowledges.length;
  const title = app.shown.getByLabel("标题", { exact: true });
  await app.openPage("pages/knowledgeReport");
  await pickIn(app, "知识库", "陈列标准");
  await pickIn(app, "知识目录", "店内", "货架陈列");
  await title.fill("黄金一米");
  server.answer("POST HTTP_KNOWLEDGE_LIST", "lost");
  await app.button("保存").tap();
  await expect(app.toast).toBeVisible();
  await title.fill("收银台旁的黄金一米");
  for (const answer of ["取消", "仍要保存"]) {
    await app.button("提交").tap();
    await expect(app.dialog).toContainText("可能已经保存成功");
    await expect(title).toHaveValue("收银台旁的黄金一米");
    await answerDialog(app, answer);
  }
  await expect(app.toast).toHaveText("提交成功");
  expect(server.db.knowledges.slice(count).map(({ name }) => name)).toEqual([
    "黄金一米",
    "收银台旁的黄金一米",
  ]);
  expect(app.sent("POST HTTP_KNOWLEDGE_LIST")[0]).toEqual({
    ...{ storageId: "store3", catalogId: "catalog311", name: "黄金一米", auditStatus: 0 },
    ...{ content: "", contentTxt: "", contentMain: "", lableIds: "label14,label21", lableNames: "" },
    ...{ allowComment: 1, allowShare: 1, allowDownload: 1, refVoiceFile: "", picUrl: "", attachments: [] },
  });
});

test("a submission that got no answer isn't taken back by a later save", async ({ app, server }) => {
  await app.openPage("pages/knowledgeReport", { knowledgeId: KNOW.draft });
  await expect(app.button("提交")).toBeVisible();
  server.answer("PUT HTTP_KNOWLEDGE_LIST", "lost");
  // The state can't be read either, so the author has to try again.
  server.answer("HTTP_KNOWLEDGE_DETAIL", "dropped");
  await app.button("提交").tap();
  await expect(app.toast).toContainText("未能确认单据是否已提交");
  await app.button("保存").tap();
  await answerDialog(app, "确定");
  await expect(app.toast).toHaveText("提交成功");
  expect(app.sent("PUT HTTP_KNOWLEDGE_LIST")).toHaveLength(1);
  expect(stored(app, KNOW.draft)["auditStatus"]).toBe("2");

  stored(app, KNOW.draft)["auditStatus"] = "0";
  await read(app, KNOW.draft);
  server.answer("POST HTTP_KNOWLEDGE_BATCHUPDATESTATUS", "lost");
  await app.button("提交").tap();
  await app.expectPage("pages/knowledgeMyLore");
});

test("what was published elsewhere isn't deleted, and a deleted document doesn't keep the others", async ({
  app,
  server,
}) => {
  const draft = stored(app, KNOW.draft);
  await read(app, KNOW.draft);
  draft["auditStatus"] = "3";
  await app.button("删除").tap();
  await answerDialog(app, "确定");
  await expect(app.toast).toHaveText("审核中、已发布知识不可删除");
  await expect(app.button("收藏")).toBeVisible();

  draft["auditStatus"] = "0";
  await app.openPage("pages/knowledgeMyLore");
  await expect(app.rows.first()).toContainText("自由态");
  draft["auditStatus"] = "3";
  await app.button("删除").first().tap();
  await answerDialog(app, "删除");
  await expect(app.toast).toHaveText("审核中、已发布知识不可删除");
  await expect(app.rows.first()).toContainText("已发布");

  server.db.knowledges = server.db.knowledges.filter(({ id }) => id !== KNOW.withdrawn);
  await app.button("管理").tap();
  await tick(app, 3, 4);
  await app.button("删除").tap();
  await answerDialog(app, "删除");
  await expect(app.rows).toHaveCount(3);
  expect(server.db.knowledges).toContain(draft);
});

test("documents in review or published can't be deleted", async ({ app, server }) => {
  await app.openPage("pages/knowledgeMyLore");
  await app.button("管理").tap();
  await tick(app, 0, 1, 4);
  await app.button("删除").tap();
  await expect(app.toast).toHaveText("审核中、已发布知识不可删除");
  await tick(app, 1);
  await app.button("删除").tap();
  await answerDialog(app, "删除");
  await expect(app.rows).toHaveCount(3);
  expect(server.requestsTo("POST HTTP_KNOWLEDGE_DELETE")[0]!.query).toEqual({
    ids: `${KNOW.draft},${KNOW.withdrawn}`,
  });
});

for (const [address, action, key, ids, left] of [
  ["pages/knowledgeMyCollect", "取消收藏", "POST HTTP_KNOWLEDGE_CANCELCOLLECT", "know4,know6", 11],
  [
    "pages/knowledgeMyComment",
    "删除",
    "POST HTTP_KNOWLEDGE_MYCOMMENTSDELETE",
    "comment-know2-0,comment-know4-2",
    6,
  ],
] as const)
  test(`${address}: ticked rows go only once the service agrees`, async ({ app, server }) => {
    await app.openPage(address);
    await app.button("管理").tap();
    await tick(app, 2, 0);
    server.answer(key, { reply: refuse("请稍后再试") });
    await app.button(action).tap();
    await expect(app.toast).toHaveText("请稍后再试");
    await expect(app.shown.locator(".row .ticked")).toHaveCount(2);
    await expect(app.toast).toBeHidden(); // A tap right after the first would count as a double tap.
    await app.button(action).tap();
    await expect(app.button("管理")).toBeVisible();
    await app.rows.last().scrollIntoViewIfNeeded();
    await expect(app.rows).toHaveCount(left);
    expect(server.requestsTo(key).at(-1)!.query).toEqual({ ids });
  });

test("a missing file's records are deleted; a file that can't be removed keeps its record, and another user's is hidden", async ({
  app,
}) => {
  const records = ["here.pdf", "gone.pdf", "locked.pdf", "here.pdf", "another.pdf"].map((fileName) => ({
    fileName,
    fileSize: 9,
    ...(fileName === "another.pdf" && { userId: "another" }),
  }));
  await app.page.evaluate(
    (text) => localStorage.setItem("key_store_doc_file_json", btoa(text)),
    JSON.stringify(records),
  );
  await app.page.evaluate(`__phone.downloads.set("here.pdf", 9); __phone.lockedFiles = ["locked.pdf"]`);
  await app.openPage("pages/knowledgeMyDownLoad");
  await app.button("管理").tap();
  await tick(app, 0, 1, 2);
  await app.button("删除").tap();
  await expect(app.page.getByText("文件正在使用中")).toBeVisible();
  await answerDialog(app, "确定");
  await expect(app.rows).toHaveText([/locked/]);
  expect(await app.page.evaluate("__phone.downloads.size")).toBe(0);
  await expect(app.button("完成")).toBeVisible();
  await app.button("返回").tap();
  await expect(app.shown.locator(".my-counter").last()).toHaveText(/1\s*下载/);
  expect(await app.stored("key_store_doc_file_json")).toContain("another.pdf");
});

test("a deletion without an answer reloads the list", async ({ app, server }) => {
  await app.openPage("pages/knowledgeMyLore");
  await app.button("管理").tap();
  await tick(app, 0);
  server.answer("POST HTTP_KNOWLEDGE_DELETE", "lost");
  await app.button("删除").tap();
  await answerDialog(app, "删除");
  await expect(app.rows).toHaveCount(4);
});

test("a collection is cancelled by its row's button, and the list starts again", async ({ app, server }) => {
  await app.openPage("pages/knowledgeMyCollect");
  await app.button("取消收藏").first().tap();
  await expect(app.rows.first()).toContainText(stored(app, "know5")["name"]);
  await app.idle();
  await app.rows.last().scrollIntoViewIfNeeded();
  await expect(app.rows).toHaveCount(12);
  expect(server.db.knowledgeCollects).toHaveLength(12);
});

test("the form's buttons give way to the keyboard, and return when it closes", async ({ app, page }) => {
  // A small phone's browser, as low without the keyboard as a large one is with it.
  await page.setViewportSize({ width: 360, height: 512 });
  await app.login("sales");
  await app.openPage("pages/knowledgeReport");
  await app.shown.getByRole("textbox", { name: "内容" }).tap();
  await page.setViewportSize({ width: 360, height: 280 });
  await expect(app.button("提交")).toBeHidden();
  await page.setViewportSize({ width: 360, height: 512 });
  await expect(app.button("提交")).toBeVisible();
});
