/** The place pickers, and the page that moves a customer. */
import { pickAnswers, startPick } from "../pickers/opener";
import { type App, expect, test } from "../support/app";
import { tapAbove } from "../support/steps";
import { lastQuery, moveTo, SQUARE, search } from "./steps";

const FORM = { fromPageUrl: "pages/posterminaladd?isNew=true", district: "济南市" };
const OUTSIDE = "只允许选择省市区范围内的数据！";
const nativeToast = (app: App) => app.page.evaluate("__phone.toasts.at(-1)");
const answersRegion = (app: App, addressComponent: object) =>
  app.server.answer("v3/geocode/regeo", { reply: { status: "1", regeocode: { addressComponent } } });

test("a terminal on record comes back with its region; a failed or foreign region is told", async ({
  app,
}) => {
  await app.login("sales", "phone");
  await startPick(app, "pages/mapplus", FORM);
  await expect(app.rows.first()).toContainText("已建档");
  await expect(app.shown.locator(".phone-map")).toBeVisible();
  const name = await app.rows.first().locator(".row-title").textContent();

  app.server.answer("v3/geocode/regeo", { reply: { status: "0", info: "OVER_QUOTA" } });
  await app.rows.first().tap();
  await expect(app.toast).toContainText("OVER_QUOTA");
  answersRegion(app, { province: "海南省", city: [] });
  await app.rows.first().tap();
  await expect.poll(() => nativeToast(app)).toBe(OUTSIDE);

  await app.rows.first().tap();
  const backTerminalList = { name, terminalSuppliers: expect.any(Array) };
  await expect
    .poll(() => pickAnswers(app))
    .toMatchObject([{ name, cityname: "济南市", isDrag: false, backTerminalList }]);

  await startPick(app, "pages/mapplus", FORM);
  await expect(app.shown.locator(".phone-map")).toBeVisible();
  expect(await app.page.evaluate("__phone.maps.size"), "Android shows the same map again").toBe(1);
});

test("a search lists recorded terminals though no place is found, and places without a fix", async ({
  app,
}) => {
  await app.login("sales", "phone=ios");
  Object.assign(app.server.db.outlets[0]!, { name: "独一家酒行" });
  await startPick(app, "pages/mapplus", { isAdjust: true });
  await expect(app.rows.first()).toBeVisible();
  await search(app, "独一家");
  await expect(app.rows).toHaveText([/独一家酒行/]);
  expect(lastQuery(app, "v3/place/text")).toMatchObject({ city: "济南市" });
  await app.rows.first().tap();
  await expect.poll(() => pickAnswers(app)).toMatchObject([{ backTerminalList: { id: "outlet10001" } }]);
  await expect.poll(() => app.page.evaluate("__phone.maps.size")).toBe(0);

  await moveTo(app);
  const asked = app.server.requestsTo("HTTP_POS_AROUND_ALL").length;
  await startPick(app, "pages/mapplus", FORM);
  await expect.poll(() => nativeToast(app)).toContain("定位失败");
  await search(app, "酒");
  await expect(app.rows.first()).toBeVisible();
  await expect(app.rows.locator(".row-after")).toHaveCount(0);
  expect(app.server.requestsTo("HTTP_POS_AROUND_ALL")).toHaveLength(asked);
});

test("a county that belongs to no city is searched as one", async ({ app }) => {
  await app.login("sales", "phone");
  await moveTo(app, { longitude: 109.52, latitude: 18.78 });
  const ofForm = { ...FORM, district: "自治区直辖县级行政区划", county: "石河子市" };
  for (const [query, city] of [
    [{ isAdjust: true }, "五指山市"],
    [ofForm, "石河子市"],
  ] as const) {
    await startPick(app, "pages/mapplus", query);
    await app.idle();
    await search(app, "大酒店");
    await app.idle();
    expect(lastQuery(app, "v3/place/text")).toMatchObject({ city });
  }
});

test("back leaves the address mode first; a pick in it says so", async ({ app }) => {
  await app.login("sales", "phone");
  await startPick(app, "pages/adjustposition", { isAdjust: true });
  const byAddress = async () => {
    await search(app, "酒");
    await app.button("没有找到？按地址搜索").tap();
    await expect(app.shown.getByRole("heading")).toHaveText("搜索地址");
  };
  await byAddress();
  await app.button("返回").tap();
  await expect(app.shown.getByRole("heading")).toHaveText("搜索店名");
  await byAddress();
  await search(app, "酒");
  await app.rows.first().tap();
  await expect
    .poll(() => pickAnswers(app))
    .toMatchObject([{ isDrag: true, adcode: expect.stringMatching(/^3701/) }]);
});

test("a place outside the district is refused, and the district outlined", async ({ app }) => {
  await app.login("sales", "phone");
  await startPick(app, "pages/posdragmap", {
    lng: SQUARE.longitude,
    lat: SQUARE.latitude,
    district: "重庆市",
  });
  await search(app, "酒");
  await app.shown.locator(".row", { hasText: "路" }).first().tap();
  await expect(app.page.getByRole("alertdialog")).toContainText(OUTSIDE);
  await tapAbove(app, "确定");
  await expect(app.shown.locator(".map path")).toHaveCount(1);
  expect(await pickAnswers(app)).toEqual([]);
});

test("a customer's position moves only once the server has taken it", async ({ app }) => {
  await app.login("sales", "phone");
  const stored = { lng: SQUARE.longitude, lat: SQUARE.latitude, address: "老地方" };
  await app.openPage("pages/mapposition", { ...stored, customerId: "c1" });
  const move = async () => {
    await app.button("调整位置").tap();
    await search(app, "酒");
    await expect(app.rows.first()).toBeVisible();
    await app.rows.first().tap();
    await tapAbove(app, "确定");
  };
  const note = async () => {
    await app.shown.locator(".map-marker").dispatchEvent("click");
    return app.shown.locator(".leaflet-popup-content").last().textContent();
  };
  app.server.answer("HTTP_CUSTOMERS_DETAIL_ALTERADDR", { status: 500 });
  await move();
  await expect(app.page.locator(".toast .icon-error")).toBeVisible();
  expect(await note()).toBe("地址:老地方");

  app.server.answer("HTTP_CUSTOMERS_DETAIL_ALTERADDR", { reply: { status: 500, message: "客户已冻结" } });
  await move();
  await expect(app.toast).toHaveText("客户已冻结");
  expect(await note()).toBe("地址:老地方");

  const place = { id: "p1", name: "新店", address: "泉城路1号", location: "117.031,36.672" };
  app.server.answer("v3/place/around", { reply: { status: "1", count: "1", pois: [place] } });
  await move();
  await expect(app.toast).toHaveText("地址修改成功");
  expect(app.lastRequest("HTTP_CUSTOMERS_DETAIL_ALTERADDR").body).toEqual({
    ...{ id: "c1", longitude: "117.031", latitude: "36.672", detailAddr: "泉城路1号" },
  });
  expect(await note()).toBe("地址:泉城路1号");

  // A village has only its name.
  const village = { ...place, name: "冶河村", address: [] };
  app.server.answer("v3/place/around", { reply: { status: "1", count: "1", pois: [village] } });
  await move();
  await expect
    .poll(() => app.lastRequest("HTTP_CUSTOMERS_DETAIL_ALTERADDR").body)
    .toMatchObject({ detailAddr: "冶河村" });
});
