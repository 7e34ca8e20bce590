/** Steps that the tests of activities share. */
import type { Locator, Page } from "@playwright/test";
import { type App, expect } from "../support/app";

export const field = (app: App, name: string): Locator => app.shown.locator(`[name="${name}"]`);
export const line = (app: App, name: string): Locator => app.shown.locator(`[data-key="${name}"]`);
export const openTab = (app: App, name: string) => app.shown.getByRole("tab", { name, exact: true }).tap();

/** Fills a reference field from its picker: the row with this text, or the first. */
export async function choose(app: App, reference: Locator, text = ""): Promise<void> {
  const form = (await app.address())!;
  await reference.tap();
  await expect.poll(() => app.address()).not.toBe(form);
  await app.rows.filter({ hasText: text }).first().tap();
  await app.expectPage(form);
}

export async function takePhoto(app: App, name: string): Promise<void> {
  await app.shown.locator(`.photo-add[data-field="${name}"]`).tap();
  await expect(app.shown.locator(`.${name} img[data-src^="/group1"]`)).toHaveCount(1);
}

/** Shares the open bill, and gives the message that the chat app got. */
export async function share(app: App): Promise<Record<string, unknown> & { href: string }> {
  await app.button("分享").tap();
  await app.page.getByRole("button", { name: "发送给微信好友" }).tap();
  await expect(app.page.locator(".phone-toast")).toHaveText("分享成功!");
  return app.page.evaluate("__phone.shared.at(-1)");
}

export const card = (visitor: Page, name: string): Locator => visitor.getByRole("region", { name });

/** Adds a white photo on the shared page. */
export async function addPhoto(visitor: Page, name: string, bytes?: Buffer): Promise<void> {
  const white = await visitor.evaluate(() => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 400, height: 300 });
    Object.assign(canvas.getContext("2d")!, { fillStyle: "#fff" }).fillRect(0, 0, 400, 300);
    return canvas.toDataURL().split(",")[1]!;
  });
  const chooser = visitor.waitForEvent("filechooser");
  await card(visitor, name).getByRole("button", { name: "拍照" }).tap();
  await (await chooser).setFiles({
    name: "a.png",
    mimeType: "image/png",
    buffer: bytes ?? Buffer.from(white, "base64"),
  });
}

/** The height in pixels of the watermark's dark band on a white photo. */
export const bandHeight = (photo: Locator): Promise<number> =>
  photo.evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    const canvas = Object.assign(document.createElement("canvas"), { width: 1, height: image.naturalHeight });
    const context = canvas.getContext("2d")!;
    context.drawImage(image, 0, 0);
    return context
      .getImageData(0, 0, 1, canvas.height)
      .data.filter((value, index) => index % 4 === 0 && value < 200).length;
  });
