import { expect, test } from "../support/app";

test("a place near the user is picked on the phone's own map, which goes with the page", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/sampleSignMap");
  const rows = app.page.locator(".sign-map-place");
  await expect(rows.first()).toBeVisible();
  const searches = () =>
    app.server.requestsTo("v3/place/around").map(({ query }) => [query["keywords"], query["radius"]]);
  expect(searches()).toEqual([["酒", "1000"]]);

  const phone = () =>
    app.page.evaluate("({ maps: __phone.maps.size, toast: __phone.toasts.at(-1) })") as Promise<object>;
  const picked = () => app.page.evaluate("sample.signMap.getSelectedPoiData()");
  expect(await picked()).toBe(false);
  expect(await phone()).toEqual({ maps: 1, toast: "请选择地址！" });

  await rows.nth(0).click();
  await rows.nth(1).click();
  const address = await rows.nth(1).getAttribute("data-addr");
  expect(await picked()).toMatchObject({ address, lng: await rows.nth(1).getAttribute("data-lng") });

  const poi = { id: "B1", name: "无处可寻", address: "某处", location: [] };
  app.server.answer("v3/place/around", { reply: { status: "1", count: "1", pois: [poi] } });
  await app.page.locator("#tipinput").fill("超市");
  await app.page.locator("#tipinput").press("Enter");
  await rows.filter({ hasText: "无处可寻" }).click();
  await expect(app.page.locator(".toast.modal-in")).toContainText("该地址没有经纬度，请选择其他地址");
  expect(await picked()).toMatchObject({ address });
  await app.page.locator("#tipinput").fill("");
  await app.page.locator("#search-btn").click();
  await expect(rows.first()).not.toContainText("无处可寻");
  await expect
    .poll(() => searches().slice(1))
    .toEqual([
      ["超市", "3000"],
      ["酒", "3000"],
    ]);

  app.server.answer("v3/place/around", { reply: { status: "0", info: "OVER_QUOTA" } });
  await app.page.locator("#search-btn").click();
  await expect.poll(phone).toEqual({ maps: 1, toast: "高德地图搜索异常！OVER_QUOTA" });
  const map = app.page.locator(".phone-map");
  await app.openPage("pages/signToday");
  await expect(map, "a push may open another page above it").toHaveAttribute("hidden");
  await app.page.evaluate("__app.goBack()");
  await expect(map).toBeVisible();
  await app.page.evaluate("__app.goBack()");
  await expect.poll(phone).toMatchObject({ maps: 0 });
});
