/** The page behind a shared bill's link, on a poor network and beside other writers. */
import { type App, expect, test } from "../support/app";
import { addPhoto, bandHeight, card } from "./steps";

const UPLOAD = "reze-kb/file/callback/file-upload-base64";
const LOAD = "reze-act/app/mer/sum-inspect-bases/interf/get-inspect-base";
const SAVE = "reze-act/app/mer/sum-inspect-bases/interf/update-inspect-base";
const [A, B, C] = ["/standin/picture/1/a", "/standin/picture/2/b&b", "/standin/picture/3/c"];

async function open({ page, server }: App, fields: object = {}) {
  const bill = Object.assign(server.db.activityOrders[1]!, fields);
  const imageTemplate = [
    { key: "ext30", label: "现场", maxLength: "2张", needWatermark: "1" },
    { key: "ext31", label: "票据", maxLength: "", needWatermark: "0" },
  ];
  const grant = { person: { name: "王强" }, activityInspect: { id: bill["id"] }, imageTemplate };
  server.db.temporaryTokens.push({ token: "a+b", grant, expires: Number.POSITIVE_INFINITY });
  await page.goto(`${server.url}/reze-web/pages/external/activityInspect.html?token=a%2Bb`);
  return bill;
}

async function expectAlert({ page }: App, text: string): Promise<void> {
  await expect(page.getByRole("alertdialog")).toContainText(text);
  await page.getByRole("button", { name: "确认" }).tap();
  await expect(page.getByRole("alertdialog")).toHaveCount(0);
}

test("every failure is told, and a repeated save keeps what others added", async ({ app }) => {
  const { page, server } = app;
  server.answer(LOAD, "dropped");
  const bill = await open(app, { ext30: `${A},${B}` });
  await expect(page.getByRole("alert")).toContainText("断网");
  await expect(page.getByRole("button", { name: /拍照|保存/ })).toHaveCount(0);
  await page.getByRole("button", { name: "重试" }).tap();

  await card(page, "现场").getByRole("button", { name: "拍照" }).tap();
  await expectAlert(app, "现场图片数量不能超过2");
  await addPhoto(page, "票据", Buffer.from("no picture"));
  await expectAlert(app, "压缩失败:");
  server.answer(UPLOAD, { reply: { status: 0, msg: "空间不足" } });
  await addPhoto(page, "票据");
  await expectAlert(app, "上传图片失败:");
  await expect(card(page, "票据")).toContainText("暂无照片");

  await page.getByRole("button", { name: "删除图片" }).first().tap();
  server.answer(SAVE, "lost");
  await addPhoto(page, "票据");
  await expectAlert(app, "保存失败");
  expect(await bandHeight(card(page, "票据").locator("img"))).toBe(0);
  bill["ext30"] += `,${C}`;
  const sent = page.waitForRequest(`**/${SAVE}*`);
  await page.getByRole("button", { name: "保存" }).tap();
  await expect(page.getByText("保存成功")).toBeVisible();
  expect((await sent).postDataJSON()).toMatchObject({ ext30: `${B},${C}` });
  expect(bill).toMatchObject({ ext30: `${B},${C}`, ext31: expect.stringMatching(/^\/group1[^,]*$/) });

  await card(page, "现场").locator("img").last().tap();
  await expect(page.locator(".pswp__counter")).toHaveText("2 / 3");

  // The map service doesn't reckon in the browser's coordinates, 121.4737,31.2304.
  const [address] = server.requestsTo("v3/geocode/regeo");
  expect(address!.query["location"]).toBe("121.478223,31.228458");
});

test("without a position or icons the watermark has name and time only", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => {
    navigator.geolocation.getCurrentPosition = (_, fail) => fail?.({ code: 1 } as GeolocationPositionError);
  });
  await page.route("**/watermark-*", (route) => route.abort());
  await open(app);
  await expectAlert(app, "定位失败");
  await addPhoto(page, "现场");
  await expect(page.getByText("保存成功")).toBeVisible();
  expect(await bandHeight(card(page, "现场").locator("img"))).toBeCloseTo(95, -1);
});
