/** Photos from the camera to the file service: upright, small, marked, filed where they belong. */
import type { Page } from "@playwright/test";
import type { StandIn } from "#standin/server";
import { onPhone, seen } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { look, noisyPhoto, photoFile } from "./camera";

const add = (page: Page, field: string) => page.locator(`#${field} .photo-add`);
const stored = (page: Page, field: string) => page.locator(`#${field} img[data-src^="/group1"]`);
const remove = async (page: Page, field: string) => {
  await page.locator(`#${field} .J-delImg`).first().tap();
  await page.getByText("确定", { exact: true }).tap();
};

/** What has been uploaded; the stand-in has documents of its own besides. */
const uploaded = ({ db }: StandIn) => db.files.filter(({ type }) => type === "jpg");

async function openFields(app: App, query = "phone", given = {}): Promise<Page> {
  await app.login("sales", query);
  await app.openPage("pages/samplePhotos", given);
  return app.page;
}

async function choose(page: Page, field: string, photo: Buffer): Promise<void> {
  const chooser = page.waitForEvent("filechooser");
  await add(page, field).tap();
  await (await chooser).setFiles({ name: "IMG_1.jpg", mimeType: "image/jpeg", buffer: photo });
}

for (const worker of ["with", "without"])
  test(`photos come out upright, ${worker} a thread of their own`, async ({ app, server }) => {
    const page = await openFields(app, "");
    if (worker === "without") await page.route("**/jpegWorker.js", (route) => route.abort());
    const turned: [orientation: number, size: string, red: string][] = [
      [1, "960 × 720", "top left"],
      [3, "960 × 720", "bottom right"],
      [6, "720 × 960", "top right"],
      [8, "720 × 960", "bottom left"],
    ];
    for (const [index, [orientation, size, red]] of turned.entries()) {
      await choose(page, "door", await photoFile(page, orientation));
      await expect(stored(page, "door")).toHaveCount(index + 1);
      expect(await look(page, server.db.files.at(-1)!["path"]), `EXIF orientation ${orientation}`).toEqual({
        size,
        red,
      });
    }
  });

test("a browser takes the same file twice, and finds the place by the map service", async ({
  app,
  server,
}) => {
  const page = await openFields(app, "");
  const photo = await photoFile(page, 1);
  const lookups = page.waitForRequest(/geocode\/regeo/);
  await choose(page, "shelf", photo);
  await lookups;
  await choose(page, "shelf", photo);
  await expect(stored(page, "shelf")).toHaveCount(2);
  expect(uploaded(server)).toHaveLength(2);
});

test("only a photo of the in-page camera is squeezed into 100 kB", async ({ app, server }) => {
  const storedSize = async () => {
    await expect(stored(app.page, "door")).toHaveCount(1);
    const file = await app.page.request.get(`${server.url}${uploaded(server).at(-1)!["path"]}`);
    return (await file.body()).length;
  };
  const page = await openFields(app, "");
  const photo = await noisyPhoto(page);
  await choose(page, "door", photo);
  expect(await storedSize()).toBeLessThanOrEqual(102_400);

  await openFields(app, "phone");
  await page.evaluate(`__phone.view = new File(
    [Uint8Array.from(atob("${photo.toString("base64")}"), (sign) => sign.charCodeAt(0))], "IMG_1.jpg")`);
  await add(page, "door").tap();
  expect(await storedSize()).toBeGreaterThan(102_400);
});

test("a photo that failed is sent again under the bill it was taken for", async ({ app, server }) => {
  app.allow(/photo not uploaded/);
  const { page } = app;
  await app.login("sales", "phone");
  const openBill = (code: string) =>
    page.evaluate((text) => localStorage.setItem("VisitBillCode", btoa(text)), code);
  await openBill("BF1");
  await app.openPage("pages/samplePhotos");
  server.answer("POST HTTP_UPLOAD_FILE", { status: 500, reply: { message: "磁盘已满" } });
  await add(page, "shelf").tap();
  const again = page.locator("#shelf .J-reuploadImg");
  await expect(again).toBeVisible();

  await openBill("BF2");
  await add(page, "door").tap();
  await expect(stored(page, "door")).toHaveCount(1);
  await add(page, "shelf").tap();
  await expect(stored(page, "shelf")).toHaveCount(1);
  await again.tap();
  await expect(stored(page, "shelf")).toHaveCount(2);
  await expect(again).toHaveCount(0);
  const sent = server
    .requestsTo("POST HTTP_UPLOAD_FILE")
    .map(({ body }) => [body["businessCode"], body["fieldName"], body["type"]]);
  expect(sent).toEqual([
    ["BF1", "shelf", "jpg"],
    ["", "door", "jpg"],
    ["BF1", "shelf", "jpg"],
    ["BF1", "shelf", "jpg"],
  ]);
});

test("two quick taps open one camera, and a photo removed during its upload leaves no file", async ({
  app,
  server,
}) => {
  const page = await openFields(app);
  const held = server.hold("POST HTTP_UPLOAD_FILE");
  await add(page, "shelf").dblclick();
  await expect(page.locator("#shelf img")).toHaveCount(1);
  await remove(page, "shelf");
  await expect(page.locator("#shelf .know-imgitem")).toHaveCount(0);
  await held.release();
  await expect.poll(() => server.requestsTo("HTTP_DEL_FILE")).toHaveLength(1);
  expect(uploaded(server)).toEqual([]);
});

test("a full field takes no more photos, whatever their state", async ({ app, server }) => {
  app.allow(/photo not uploaded/);
  const page = await openFields(app, "phone", { stored: "/group1/M00/00/1.jpg,/group1/M00/00/2.jpg" });
  app.allow(/404: GET .*group1/);
  server.answer("POST HTTP_UPLOAD_FILE", { status: 500 });
  await add(page, "shelf").tap();
  await expect(page.locator("#shelf .J-reuploadImg")).toBeVisible();
  await add(page, "shelf").tap();
  await expect(page.getByText("最多能上传3张图片")).toBeVisible();
  await expect(page.locator("#shelf .know-imgitem")).toHaveCount(3);
});

test("a stored photo's file is deleted once the form is saved without it", async ({ app, server }) => {
  app.allow(/photo not uploaded/);
  const page = await openFields(app, "phone", { stored: "/group1/M00/00/1.jpg" });
  app.allow(/404: GET .*group1/);
  const deleted = () => server.requestsTo("HTTP_DEL_FILE").map(({ query }) => query["fileName"]);

  server.answer("POST HTTP_UPLOAD_FILE", { status: 500 });
  await add(page, "shelf").tap();
  await expect(page.locator("#shelf .J-reuploadImg")).toBeVisible();
  await remove(page, "shelf");
  await remove(page, "shelf");
  await expect(page.locator("#shelf")).toContainText("暂无数据");
  await add(page, "shelf").tap();
  await expect(stored(page, "shelf")).toHaveCount(1);
  expect(deleted()).toEqual([]);

  const fresh = uploaded(server)[0]!["path"];
  // A terminal's photo may be in use elsewhere.
  await add(page, "door").tap();
  await expect(stored(page, "door")).toHaveCount(1);
  await remove(page, "door");
  await remove(page, "shelf");
  await expect.poll(deleted).toEqual([fresh]);
  await page.getByRole("button", { name: "保存" }).tap();
  await expect.poll(deleted).toEqual([fresh, "/group1/M00/00/1.jpg"]);
});

test("a file that is no photo takes no slot", async ({ app, server }) => {
  app.allow(/photo not drawn/);
  const page = await openFields(app, "");
  server.answer("POST HTTP_UPLOAD_BASE64_pic", { status: 400, reply: { message: "不支持的格式" } });
  await choose(page, "shelf", Buffer.from("no picture"));
  await expect(page.getByText("水印处理失败,请重新拍照")).toBeVisible();
  await choose(page, "door", Buffer.from("no picture"));
  await expect(page.getByText("请尝试重新拍照")).toBeVisible();
  await expect(page.locator("#shelf .know-imgitem, #door .know-imgitem")).toHaveCount(0);
});

test("a page's button takes a photo or picks one, and makes it small", async ({ app, server }) => {
  const page = await openFields(app);
  const answer = page.locator("output");
  const tap = (text: string) => page.getByRole("button", { name: text, exact: true }).last().tap();
  await tap("头像");
  await tap("拍照");
  await expect(answer).toContainText("/group1/");
  expect(uploaded(server)[0]!["content"].length).toBeLessThan(524_288);
  expect(server.requestsTo("POST HTTP_UPLOAD_FILE")[0]!.body["type"]).toBe("jpg");

  const CARD = "POST reze-kb/file/callback/file-upload-base64";
  await tap("卡片照片");
  await tap("拍照");
  await expect(answer).toHaveText(/^"\/group1\/.*\.jpg"$/);
  const [sent] = server.requestsTo(CARD);
  expect(sent!.headers["token"]).toBeUndefined();
  expect(await look(page, uploaded(server)[1]!["path"])).toMatchObject({ size: "960 × 1280" });

  server.answer(CARD, { status: 500 });
  await tap("卡片照片");
  await tap("拍照");
  await expect(page.getByText("照片没有上传，是否重新上传？")).toBeVisible();
  await onPhone(page, "setPosition", { code: 2, message: "" });
  await tap("重新上传");
  await expect.poll(() => uploaded(server).length).toBe(3);
  const [, lost, again] = server.requestsTo(CARD);
  expect(again!.body, "with the place where it was taken").toEqual(lost!.body);

  await onPhone(page, "aimAt");
  await tap("卡片照片");
  await tap("拍照");
  await expect(answer).toHaveText("null");
  expect(await seen(page, "toasts")).toContain("拍照失败！");
});

test("a document is stored with its name; one of an unknown kind is refused", async ({ app, server }) => {
  const page = await openFields(app, "");
  const upload = async (name: string) => {
    const chooser = page.waitForEvent("filechooser");
    await page.getByRole("button", { name: "文档" }).tap();
    await (await chooser).setFiles({
      name,
      mimeType: "application/octet-stream",
      buffer: Buffer.from("text"),
    });
  };
  await upload("计划.PDF");
  await expect(page.locator("output")).toContainText('"cOriginalName":"计划.PDF"');
  expect(server.requestsTo("POST HTTP_UPLOAD_FILE")[0]!.body["folderName"]).toBe("orderattm");
  await upload("计划.exe");
  await expect(page.getByText("不支持此类型的文件!")).toBeVisible();
  server.answer("POST HTTP_UPLOAD_FILE", { reply: { code: 500, message: "文件过大" } });
  await upload("计划.doc");
  await expect(page.getByText("文件过大")).toBeVisible();
  server.answer("POST HTTP_UPLOAD_FILE", "901");
  await upload("计划.doc");
  await expect(page.getByText("会话超时，请重新登录")).toBeVisible();
});

test("a tapped photo opens among all photos of the form", async ({ app }) => {
  const page = await openFields(app);
  for (const field of ["shelf", "door"]) {
    await add(page, field).tap();
    await expect(stored(page, field)).toHaveCount(1);
  }
  await stored(page, "door").tap();
  await expect(page.getByText("2 / 2")).toBeVisible();
});

test("an error page is no stored path, and an empty reply no watermarked photo", async ({ app, server }) => {
  app.allow(/photo not (uploaded|drawn)/);
  const page = await openFields(app, "");
  await page.route("**/upload-upload", (route) => route.fulfill({ body: "<html>Bad gateway</html>" }));
  await page.route("**/file-upload-base64-pic", (route) => route.fulfill({ body: "" }));
  await choose(page, "door", await photoFile(page, 1));
  await expect(page.locator("#door .J-reuploadImg")).toBeVisible();
  await choose(page, "shelf", Buffer.from("no picture"));
  await expect(page.getByText("水印处理失败,请重新拍照")).toBeVisible();
  await expect(page.locator("#shelf .know-imgitem")).toHaveCount(0);
  expect(uploaded(server)).toEqual([]);
});

test("a photo never bears the place where an earlier page took the position", async ({ app }) => {
  await app.login("sales", "phone");
  // This page takes the position for its own photos.
  await app.openPage("pages/activityVisitInspectionAdd?t=1", { sumInspectBaseId: "order111" });
  await app.idle();
  await onPhone(app.page, "setPosition", { code: 2, message: "" });
  await app.openPage("pages/samplePhotos");
  await app.button("卡片照片").tap();
  await app.page.getByRole("button", { name: "拍照", exact: true }).last().tap();
  await expect(app.toast).toHaveText("定位失败，请重试");
  await expect(app.shown.locator("output")).toHaveText("null");
});
