/** The photo viewer: the tapped photo first, the others beside it. */
import { expect, test } from "../support/app";
import { A, call, openWithSamples } from "./samplePages";

test("photos open at the tapped one, turn with a swipe and close by the back key", async ({
  app,
  server,
}) => {
  const { page } = app;
  await openWithSamples(app, {}, "phone");
  await call(page, "openPage", A);
  const photos = [1, 2, 3].map((seed) => ({
    src: `${server.url}/standin/picture/${seed}/x`,
    caption: `第${seed}张`,
  }));
  await call(page, "openWerper", photos, 1);
  await call(page, "openWerper", photos, 0);
  const viewer = page.locator(".pswp");
  await expect(viewer).toHaveCount(1);
  await expect(viewer).toHaveAttribute("aria-hidden", "false");
  await expect(viewer.locator(".pswp__counter")).toHaveText("2 / 3");
  await page.keyboard.press("ArrowLeft");
  await expect(viewer.locator(".pswp__caption")).toHaveText("第1张");

  await page.evaluate(() => document.dispatchEvent(new Event("backEvent")));
  await expect(viewer).toHaveCount(0);
  await expect(page.locator(".view-main .page-current small")).toHaveText(A);
});

test("photos whose size only shows when they have loaded keep their proportions", async ({ app, server }) => {
  const { page } = app;
  const wide = `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="400"><rect width="800" height="400"/></svg>`;
  await page.route("**/wide/*", (route) => route.fulfill({ contentType: "image/svg+xml", body: wide }));
  await openWithSamples(app, {}, "phone");
  await call(page, "openPage", A);
  const photos = [1, 2, 3, 4, 5].map((number) => ({ src: `${server.url}/wide/${number}` }));
  // The browser already has the first one, as its small copy is on the page.
  await page.evaluate((src) => Object.assign(new Image(), { src }).decode(), photos[0]!.src);
  await call(page, "openWerper", photos, 0);
  for (const { src } of photos) {
    const photo = page.locator(`.pswp__img[src="${src}"]`);
    await expect(photo).toHaveCount(1);
    await expect
      .poll(async () => {
        const { x, width, height } = (await photo.boundingBox())!;
        return [x, width, height].map(Math.round);
      })
      .toEqual([0, 390, 195]);
    await page.keyboard.press("ArrowRight");
  }
});

test("zooming while the photo is still growing doesn't lock the viewer", async ({ app, server }) => {
  const { page } = app;
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await openWithSamples(app, {}, "phone");
  await call(page, "openPage", A);
  await page.evaluate(`(async () => {
    const el = Object.assign(new Image(80, 80), { src: "${server.url}/standin/picture/1/x" });
    el.style.objectFit = "cover";
    document.querySelector(".page-current h1").append(el);
    await el.decode();
    await __app.openWerper([{ el, src: el.src, w: 1200, h: 1600 }]);
    for (let tap = 0; tap < 8; tap++) {
      await new Promise((later) => setTimeout(later, 100));
      document.querySelector(".pswp__button--zoom").click();
    }
  })()`);
  await expect(page.locator(".pswp__img:not(.pswp__img--placeholder)")).toBeVisible();
  await page.locator(".pswp__button--close").tap();
  await expect(page.locator(".pswp")).toHaveCount(0);
});
