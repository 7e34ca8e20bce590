import { onPhone, seen } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { chooseFile, formRow, layer, pickIn, tapText } from "./steps";

test("a salesman reads a document, writes his own, and shares it with an outsider", async ({
  app,
  server,
  browser,
}) => {
  test.slow();
  const { page } = app;
  await app.login("sales", "phone");
  await page.locator(".tab-bar").getByText("知识").tap();

  await test.step("reading", async () => {
    await app.button("销售技巧").tap();
    await tapText(app, "拜访八步骤");
    await tapText(app, "终端拜访八步骤：从进店到离店");
    await app.button("播放").tap();
    await expect(app.shown.locator(".know-detail-audio")).toContainText(/00:0[1-5]\/00:06/);
    await app.button("暂停").tap();
    await app.button("点赞 96").tap();
    await expect(app.button("点赞 97")).toHaveAttribute("aria-pressed", "true");
    await app.button("收藏").tap();
    await expect(app.button("收藏")).toHaveAttribute("aria-pressed", "true");
    expect(app.sent("POST HTTP_KNOWLEDGE_COLLECT")).toEqual([{ objType: 1, objId: "know1" }]);
    await app.button("写留言").tap();
    await page.keyboard.insertText("学到了 & 谢谢");
    await app.button("发送").tap();
    await expect(app.shown.locator(".comment-item").first()).toContainText("学到了 & 谢谢");
    await expect(app.shown).toContainText("留言(14)");
    await tapText(app, "拜访自查表.txt");
    await expect(app.toast).toHaveText("下载成功");
    for (const address of ["knowledgeList", "knowledgeCatalog", "knowledgeIndex"]) {
      await onPhone(page, "pressBack");
      await app.expectPage(`pages/${address}`);
    }
  });

  await test.step("writing", async () => {
    await app.button("上报知识").tap();
    await pickIn(app, "知识库", "陈列标准");
    await pickIn(app, "知识目录", "店内", "货架陈列");
    await expect(formRow(app, "标签")).toContainText("陈列,烟酒店");
    await app.shown.getByLabel("标题", { exact: true }).fill('收银台旁的"黄金一米"');
    await app.shown.getByLabel("内容", { exact: true }).fill("第一行\n库存<5箱");
    await app.button("拍照").tap();
    await layer(app).getByText("从相册选择").tap();
    await expect(app.shown.getByAltText("照片")).toBeVisible();
    await chooseFile(app, () => formRow(app, "音频").tap(), "讲解.mp3");
    await expect(app.rows).toHaveText([/讲解\.mp3/]);
    await formRow(app, "附件").tap();
    await chooseFile(app, () => app.button("上传").tap(), "图纸.pdf");
    await expect(app.rows).toHaveText([/图纸\.pdf/]);
    await app.button("返回").tap();
    await app.button("保存").tap();
    await app.expectPage("pages/knowledgeIndex");

    await app.button("知识中心").tap();
    await expect(app.rows).toHaveText([/发布\s*6/, /收藏\s*14/, /评论\s*9/, /下载\s*1/]);
    await tapText(app, "我的发布");
    await expect(app.rows.first()).toContainText("自由态");
    await app.rows.first().tap();
    await app.button("编辑").tap();
    await expect(formRow(app, "知识目录")).toContainText("货架陈列");
    await app.button("提交").tap();
    await expect(app.shown.locator(".know-facts")).toContainText("审核中");
    await app.button("返回").tap();
    await app.expectPage("pages/knowledgeMyLore");
    await expect(app.rows.first()).toContainText("审核中");
  });

  const written = server.db.knowledges.at(-1)!;
  expect(written).toMatchObject({
    name: '收银台旁的"黄金一米"',
    contentMain: "第一行\n库存<5箱",
    lableNames: "",
    refVoiceFile: expect.stringMatching(/\.mp3$/),
    attachments: [{ fileName: "图纸.pdf", type: "pdf", fileSize: "1k" }],
  });

  await test.step("sharing", async () => {
    written["auditStatus"] = "3";
    await app.rows.first().tap();
    await app.button("分享").tap();
    await page.getByText("分享到微信朋友圈").tap();
    await expect.poll(() => seen(page, "toasts")).toContain("分享成功!");
    expect(app.lastRequest("POST HTTP_KNOWLEDGE_SHARE").query).toEqual({ knowledgeId: written["id"] });
    const [message] = (await seen(page, "shared")) as { href: string }[];
    const picture = `${server.url}${written["picUrl"]}@100h_100w`;
    expect(message).toEqual({
      type: "web",
      href: `${server.url}/pages/knowledgePublicDetail.html?knowledgeId=${written["id"]}`,
      title: '收银台旁的"黄金一米"',
      content: "第一行\n库存<5箱",
      thumbs: [picture],
      pictures: [picture],
      extra: { scene: "WXSceneTimeline" },
      service: "weixin",
    });

    const outsider = await browser.newPage();
    await outsider.goto(message!.href);
    await expect(outsider.getByRole("heading")).toHaveText(written["name"]);
    expect(await outsider.locator(".know-detail-content").innerText()).toBe("第一行\n库存<5箱");
    await outsider.close();
  });
});
