/** The attachments of a terminal: what is fetched, what is kept, what its form gets back. */
import type { Page } from "@playwright/test";
import { pickAnswers, startPick } from "../pickers/opener";
import { onPhone, seen } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";

const REPORT = "/group1/M00/00/F1.pdf";
const files = [
  { id: "g1", name: "门店照片", list: null },
  { id: "g2", name: "合同", list: [{ id: "2", url: REPORT, orginlName: "协议.pdf" }] },
];

async function openAttachments(app: App, query = "phone"): Promise<Page> {
  app.server.db.files.push({ path: REPORT, content: Buffer.alloc(3000), type: "pdf" });
  await app.login("sales", query);
  await app.openPage("pages/attachment", { files, terminalStoreId: "t1" });
  return app.page;
}

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).last();

test("a document is downloaded once, outside Wi-Fi only after a question, and then opens from the phone", async ({
  app,
  server,
}) => {
  const page = await openAttachments(app);
  const row = page.getByText("协议.pdf");
  const fetched = () => server.requests.filter(({ path }) => REPORT.endsWith(path)).length;
  await onPhone(page, "setNetwork", "CONNECTION_CELL4G");
  await row.tap();
  await expect(page.getByText("当前网络是4G网络请确认是否下载!")).toBeVisible();
  await button(page, "取消").tap();
  expect(fetched()).toBe(0);

  await row.tap();
  await button(page, "确定").tap();
  await expect(page.locator(".enclosure-text")).toHaveText(/%/);
  await expect.poll(() => seen(page, "opened")).toEqual(["F1.pdf"]);
  await expect(page.locator(".downloadProcess")).toHaveCount(0);
  await row.tap();
  await expect.poll(() => seen(page, "opened")).toEqual(["F1.pdf", "F1.pdf"]);
  expect(fetched()).toBe(1);
});

test("another document of the same name is another document", async ({ app, server }) => {
  const page = await openAttachments(app);
  const other = "/group1/M00/00/F2.pdf";
  server.db.files.push({ path: other, content: Buffer.alloc(10), type: "pdf" });
  await page.getByText("协议.pdf").tap();
  await expect.poll(() => seen(page, "opened")).toEqual(["F1.pdf"]);
  await app.openPage("pages/attachment?other", {
    files: [{ id: "g", list: [{ id: "3", url: other, orginlName: "协议.pdf" }] }],
  });
  await page.getByText("协议.pdf").last().tap();
  await expect.poll(() => seen(page, "opened")).toEqual(["F1.pdf", "F2.pdf"]);
});

test("a download that fails says so and can be tried again", async ({ app, server }) => {
  app.allow(/document not downloaded/);
  const page = await openAttachments(app);
  server.answer(`GET ${REPORT}`, { status: 500 });
  await page.getByText("协议.pdf").tap();
  await expect(page.getByText("下载失败")).toBeVisible();
  await page.getByText("协议.pdf").tap();
  await expect.poll(() => seen(page, "opened")).toEqual(["F1.pdf"]);
});

test("the form gets back what was added and removed", async ({ app, server }) => {
  await app.login("sales", "phone");
  await startPick(app, "pages/attachment", { files, terminalStoreId: "t1" });
  const { page } = app;
  await page.getByText("添加图片").first().tap();
  await button(page, "从相册选择").tap();
  await expect(page.getByText("图片", { exact: true })).toBeVisible();
  await page.getByLabel("删除协议.pdf").tap();
  await button(page, "确定").tap();
  await expect(page.getByText("协议.pdf")).toHaveCount(0);
  await page.locator(".topbar .right").last().tap();

  await expect.poll(() => pickAnswers(app)).toHaveLength(1);
  const [answer] = await pickAnswers(app);
  const picture = {
    url: server.db.files.at(-1)!["path"],
    attachGroupId: "g1",
    persistStatus: "new",
    terminalStoreId: "t1",
  };
  expect(answer).toHaveProperty("selectedFile", [
    expect.objectContaining(picture),
    expect.objectContaining({ id: "2", persistStatus: "deleted" }),
  ]);
  expect(answer).toHaveProperty("files.0.list", [expect.objectContaining(picture)]);
});

test("a browser downloads a document as it does any file", async ({ app }) => {
  const page = await openAttachments(app, "");
  const download = page.waitForEvent("download");
  await page.getByText("协议.pdf").tap();
  expect((await download).suggestedFilename()).toBe("协议.pdf");
  await expect(page.getByText("添加图片")).toHaveCount(0);
});
