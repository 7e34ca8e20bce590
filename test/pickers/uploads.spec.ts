/** The pages on which documents and customer photos are attached: what the form gets back, and what it never loses. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";

const UPLOAD = "POST HTTP_UPLOAD_FILE";

/** Opens the page from a form that notes what it gets back. */
async function attach(app: App, page: string, query: object): Promise<void> {
  await app.login("sales", "phone");
  await app.openPage("pages/samplePicking");
  await app.page.evaluate(
    ([address, given]) =>
      (window as unknown as { opener: { pick(page: string, query: object): void } }).opener.pick(
        address,
        given,
      ),
    [page, query] as const,
  );
  await button(app, "完成").or(button(app, "上传")).waitFor();
}
const answers = (app: App): Promise<unknown[]> => app.page.evaluate("opener.answers");
const button = ({ page }: App, name: string) =>
  page.locator(".page-current").getByRole("button", { name, exact: true });

async function upload(app: App, name: string): Promise<void> {
  const chooser = app.page.waitForEvent("filechooser");
  await button(app, "上传").tap();
  await (await chooser).setFiles({ name, mimeType: "", buffer: Buffer.alloc(2000) });
}

const contract = { cFileName: "/g/1.pdf", cOriginalName: "合同.pdf", cFileSize: 20 };
const prices = { cFileName: "/g/2.xlsx", cOriginalName: "价格.xlsx", cFileSize: 7, type: "xlsx" };

test("the form gets the documents back as they were left", async ({ app, server }) => {
  await attach(app, "corpPages/uploadEnclosure", { files: [contract, prices] });
  await upload(app, "照片.HEIC");
  await expect(app.page.getByText("不支持此类型的文件!")).toBeVisible();
  server.answer(UPLOAD, { reply: { code: 500, message: "存储空间不足" } });
  await upload(app, "报告.PDF");
  await expect(app.page.getByText("存储空间不足")).toBeVisible();
  await upload(app, "报告.PDF");
  await expect(app.page.locator(".row-title")).toHaveText(["合同.pdf", "价格.xlsx", "报告.PDF"]);
  await button(app, "删除合同.pdf").tap();
  const calls = server.requests.length;
  await button(app, "返回").tap();
  const report = { cOriginalName: "报告.PDF", cFileSize: 2, type: "pdf" };
  await expect.poll(() => answers(app)).toMatchObject([{ files: [prices, report] }]);
  expect(server.requests.length).toBe(calls);
});

test("the phone's back key waits for an upload, then asks, and leaves the form's list alone", async ({
  app,
  server,
}) => {
  await attach(app, "corpPages/uploadEnclosure", { files: [contract] });
  const held = server.hold(UPLOAD);
  await upload(app, "报告.pdf");
  await expect.poll(() => server.requestsTo(UPLOAD).length).toBe(1);
  await onPhone(app.page, "pressBack");
  await held.release();
  await expect(app.page.locator(".row-title")).toHaveText(["合同.pdf", "报告.pdf"]);
  await onPhone(app.page, "pressBack");
  await app.page.locator(".dialog").getByText("确定").tap();
  await expect.poll(() => answers(app)).toEqual(["nothing"]);
});

test("each photo has its place, and the required ones are asked for", async ({ app }) => {
  const stored = { id: "7", picType: "105", fileGroup: "5", fileUrl: "/1.jpg", displayUrl: "img/nopic.svg" };
  const other = { ...stored, id: "8", picType: "113", displayUrl: "img/logo.svg" };
  await attach(app, "corpPages/uploadPic", { customerType: "commonClientType", files: [stored, other] });
  for (const name of ["法人身份证正面", "法人身份证负面"]) {
    await button(app, name).tap();
    await app.page.getByRole("button", { name: "从相册选择" }).tap();
    await expect(button(app, `删除${name}`)).toBeVisible();
  }
  await app.page.getByRole("button", { name: "法人身份证负面", exact: true }).tap();
  await expect(app.page.locator(".pswp__counter")).toHaveText(/2 \/ 2/);
  await app.page.locator(".pswp__button--close").tap();
  await button(app, "删除法人身份证正面").tap();
  await button(app, "删除外景").tap();
  await button(app, "完成").tap();
  await expect(app.page.getByText("门店外景不能为空！")).toBeVisible();
  await button(app, "取消").tap();
  const added = { picType: "102", fileGroup: "1", persistStatus: "new", type: "jpg" };
  const files = [
    { ...stored, persistStatus: "fdel" },
    other,
    { ...added, fileUrl: expect.stringMatching(/^\/group1/) },
  ];
  await expect.poll(() => answers(app)).toMatchObject([{ files }]);
});
