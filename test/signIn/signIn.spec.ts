import { townDay, townTime } from "#standin/data/team";
import { onPhone } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { reopenAt } from "../support/clock";
import { takeSignPhoto } from "./steps";

const SAVE = "POST HTTP_VISIT_SAVE_SIGN";
const SIGNS = "HTTP_VISIT_SIGNRECORD";
const HERE = { latitude: 36.6612, longitude: 117.0215, addresses: "泉城广场" };

test("a browser can't sign in", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/signAdd");
  await expect(app.toast).toHaveText("请在APP中使用该功能!");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("未获取到定位，不可提交");
});

test("a refused submit takes the position again, and an unknown city is sent empty", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  await onPhone(app.page, "setPosition", { ...HERE, latitude: 0 });
  await app.openPage("pages/signAdd");
  await expect(app.toast).toHaveText("暂未获取到当前经纬度，请打开wifi，再试一下 !");
  await app.button("提交").tap();
  await app.idle();
  await expect(app.toast).toHaveText("未获取到定位，不可提交");
  await onPhone(app.page, "setPosition", HERE);
  server.answer("v3/geocode/regeo", { status: 500 });
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("未获取到定位，不可提交");
  await expect(app.shown.locator(".sign-place")).toContainText(/未获取到城市\s*泉城广场/);

  await app.button("提交").tap();
  await expect(app.toast).toHaveText("签到照片必填!");
  const upload = server.hold("POST HTTP_UPLOAD_FILE");
  await app.shown.getByRole("button", { name: "拍照" }).tap();
  await expect(app.shown.locator(".photo-strip img")).toBeVisible();
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("你还有照片未上传成功!");
  await upload.release();
  await expect(app.shown.locator(".photo-strip img[data-src^='/']")).toBeVisible();

  server.answer(SAVE, { reply: { status: 0, data: "五分钟内不可重复签到" } });
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("五分钟内不可重复签到");
  const tappedAt = Date.now();
  await app.button("提交").tap();
  await expect(app.toast).toContainText("签到成功");
  const { body } = server.requestsTo(SAVE).at(-1)!;
  expect(body).toMatchObject({
    signCity: "",
    signAddress: "泉城广场",
    signRemark: "",
    longitude: HERE.longitude,
  });
  expect(body["signTime"]).toBeGreaterThanOrEqual(tappedAt);
  expect(body).not.toHaveProperty("signType");
});

test("a location question that is never answered doesn't block the sign-in", async ({ app }) => {
  app.allow(/permission not asked/);
  await app.page.clock.install();
  await app.login("sales", "phone");
  await app.page.evaluate("void (__phone.permissions.map = new Promise(() => {}))");
  await app.openPage("pages/signAdd");
  const place = app.shown.locator(".sign-place");
  await expect(place).toContainText("定位中…");
  await app.page.clock.runFor(10_000);
  await app.page.evaluate("delete __phone.permissions.map");
  await app.button("提交").tap();
  await expect(place).toContainText("泉城广场");
});

test("a picked place replaces the fix; going back from the picker changes nothing", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  await onPhone(app.page, "setPosition", { ...HERE, latitude: 0 });
  await app.openPage("pages/signAdd");
  await expect(app.toast).toHaveText("暂未获取到当前经纬度，请打开wifi，再试一下 !");
  await onPhone(app.page, "setPosition", HERE);
  const places = app.shown.locator(".sign-map-place");
  await app.button("重新定位").tap();
  await places.first().tap();
  await app.button("返回").tap();
  await expect(app.shown.locator(".sign-place")).toContainText("暂无地址");

  await app.button("重新定位").tap();
  await places.nth(1).tap();
  const signAddress = await places.nth(1).getAttribute("data-addr");
  const [longitude, latitude] = [
    await places.nth(1).getAttribute("data-lng"),
    await places.nth(1).getAttribute("data-lat"),
  ];
  await app.button("确定").tap();
  await takeSignPhoto(app);
  expect(await app.page.evaluate("__phone.maps.size")).toBe(0);
  await app.button("提交").tap();
  await expect(app.toast, "a picked place is no proof").toHaveText("未获取到定位，不可提交");
  await app.idle();
  await app.button("提交").tap();
  await expect(app.toast).toContainText("签到成功");
  expect(server.requestsTo(SAVE)[0]?.body).toMatchObject({
    ...{ signAddress, longitude, latitude, signCity: "济南市" },
  });
});

test("today's page follows the date past midnight", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage("pages/signToday");
  await app.shown.getByText("签到轨迹").tap();
  await app.expectPage("pages/signTrace");
  await app.idle();
  await app.page.clock.setFixedTime(townTime(1, 0.1));
  await app.button("返回").tap();
  await expect(app.shown).toContainText("暂无数据");
  const days = server.requestsTo(SIGNS).map(({ query }) => query["dateStr"]);
  expect(days).toEqual([townDay(), townDay(), townDay(townTime(1, 12))]);

  // The app was left open on this page overnight.
  await reopenAt(app.page, townTime(2, 8));
  await expect.poll(() => server.requestsTo(SIGNS).at(-1)?.query["dateStr"]).toBe(townDay(townTime(2, 12)));
});

test("the trace numbers signs alike in list and map, and drops them when another day fails", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.openPage("pages/signTrace", { dateStr: townDay(townTime(-1, 12)) });
  await expect(app.shown.locator(".cbp_tmicon")).toHaveText(["4", "3", "2", "1"]);
  const earliest = await app.shown.locator(".cbp_tmlabel .num").last().textContent();
  await app.shown.getByRole("tab", { name: "地图" }).tap();
  await app.shown.locator(".leaflet-marker-icon", { hasText: "1" }).dispatchEvent("click");
  await expect(app.shown.locator(".mapBottom-tit")).toHaveText(earliest!);

  await app.shown.getByRole("tab", { name: "列表" }).tap();
  server.answer(SIGNS, { status: 500 });
  await app.button("今日").tap();
  await expect(app.button("重新加载")).toBeVisible();
  await expect(app.shown.locator(".sign-count")).toHaveText(townDay());
  await app.shown.getByRole("tab", { name: "地图" }).tap();
  await expect(app.shown.locator(".leaflet-marker-icon")).toHaveCount(0);
  server.answer(SIGNS, { reply: { status: 1, data: null } });
  await app.button("重新加载").tap();
  await expect(app.toast).toHaveText("没有路线信息");
  await expect(app.shown.locator(".map")).toBeVisible();
  await expect(app.shown.locator(".leaflet-marker-icon")).toHaveCount(0);
});

test("the subordinates' list pages by its rows' total and sends only the chosen filters", async ({
  app,
  server,
}) => {
  const asked = () => server.requestsTo("HTTP_VISIT_GETSIGNINLIST").map(({ query }) => query);
  await app.login("region");
  await app.openPage("pages/signDetails");
  await app.rows.nth(14).scrollIntoViewIfNeeded();
  await expect.poll(() => app.rows.count()).toBeGreaterThan(15);
  await app.rows.first().tap();
  await app.expectPage("pages/signTrace");
  await app.idle();
  const { personId } = app.lastRequest(SIGNS).query;
  const name = server.db.persons.find(({ id }) => id === personId)?.["name"];
  await expect(app.shown.getByRole("heading").first()).toHaveText(`${name}的签到轨迹`);
  await app.button("返回").tap();
  await app.button("筛选").tap();
  await app.page.getByRole("button", { name: "正编" }).tap();
  await app.page.getByRole("button", { name: "经销商", exact: true }).tap();
  await app.page.getByRole("button", { name: "完成" }).tap();
  await expect(app.toast).toHaveText("没有更多的数据了！");
  expect(asked().at(-1)).toEqual({ page: "0", size: "15", isDistributor: "1" });
  await expect(app.button("筛选（已设置）")).toBeVisible();
});
