import { type App, expect } from "../support/app";

export async function takeSignPhoto(app: App): Promise<void> {
  await app.shown.getByRole("button", { name: "拍照" }).tap();
  await expect(app.shown.locator(".photo-strip img[data-src^='/']")).toBeVisible();
}
