/** Maps: what stands on them, and routes. */
import { type App, expect, test } from "../support/app";

const PAGE = "pages/sampleMap";
const places = [
  { longitude: 117.0215, latitude: 36.6612, title: "08:31", address: "泉城路1号", declare: "晨会" },
  { longitude: "117.03", latitude: "36.66", title: "10:05", address: "", declare: "" },
  { longitude: 117.035, latitude: 36.67, title: "14:20", address: "<b>历山路</b>", declare: "{{name}}" },
];

type Sample = {
  heard: unknown[];
  map: { render(parts: object): void; fit(): void; destroy(): void };
  route: { reSetRouter(points: object[]): void; destroyMap(): void };
};
const inPage = <A, R>(app: App, step: (sample: Sample, value: A) => R, value: A) =>
  app.page.evaluate(`(${step})(window.sample, ${JSON.stringify(value ?? null)})`) as Promise<R>;

const pins = (app: App) => app.page.locator(".map-pin-number");
const toast = (app: App) => app.page.locator(".toast.modal-in");

test("a route joins the places by car; a tapped one is highlighted and shows its details", async ({
  app,
}) => {
  await app.login("sales");
  await app.openPage(PAGE, { tab: "route", points: places });
  await expect(pins(app)).toHaveText(["1", "2", "3"]);
  await expect(app.page.locator("#container path.leaflet-interactive, #container path")).toHaveCount(2);
  const [search] = app.server.requestsTo("v3/direction/driving");
  expect(search?.query).toMatchObject({ origin: "117.0215,36.6612", waypoints: "117.03,36.66" });
  await expect(app.page.locator(".mapBottom")).toBeHidden();

  await pins(app).nth(1).click();
  await expect(app.page.locator(".map-address-span")).toContainText("无");
  await expect(app.page.locator(".map-declare-span")).toHaveText("无");
  await pins(app).nth(2).click();
  await expect(app.page.locator(".mapBottom-tit")).toHaveText("14:20");
  await expect(app.page.locator(".map-address-span")).toContainText("<b>历山路</b>");
  await expect(app.page.locator(".map-declare-span")).toHaveText("{{name}}");
  await expect(app.page.locator(".map-marker-chosen")).toHaveText("3");
  expect(await inPage(app, (sample) => sample.heard, null)).toEqual(["10:05", "14:20"]);
});

test("a route that can't be drawn says why, and the earlier one is gone", async ({ app }) => {
  await app.login("sales");
  await app.openPage(PAGE, { tab: "route", points: places.slice(0, 1) });
  await expect(pins(app)).toHaveText(["1"]);
  expect(app.server.requestsTo("v3/direction/driving")).toHaveLength(0);

  const redraw = (points: object[]) => inPage(app, (sample, all) => sample.route.reSetRouter(all), points);
  const nowhere = { longitude: 117, latitude: 0 };
  for (const [points, text] of [
    [[], "没有路线信息"],
    [[nowhere, places[0]!], "起始地点的经纬度为空,请重新维护该地点的信息"],
    [[places[0]!, nowhere], "结束地点的经纬度为空,请重新维护该地点的信息"],
  ] as const) {
    await redraw([...points]);
    await expect(toast(app).filter({ hasText: text })).toBeVisible();
    await expect(pins(app)).toHaveCount(0);
  }
  app.server.answer("v3/direction/driving", { reply: { status: "0", info: "OVER_QUOTA" } });
  await redraw(places);
  await expect(toast(app).filter({ hasText: "获取数据失败：OVER_QUOTA" })).toBeVisible();
  await expect(pins(app)).toHaveCount(0);

  await app.button("重新加载").tap();
  await expect(pins(app)).toHaveCount(3);
  await expect(app.button("重新加载")).toHaveCount(0);
});

test("a stale route reply does not replace the later day's route", async ({ app }) => {
  await app.login("sales");
  const held = app.server.hold("v3/direction/driving");
  await app.openPage(PAGE, { tab: "route", points: places });
  await expect(app.page.locator(".route-map-wait")).toBeVisible();
  await held.arrived;
  await inPage(app, (sample, points) => sample.route.reSetRouter(points), places.slice(0, 2));
  await expect(pins(app)).toHaveCount(2);
  await held.release();
  await app.idle();
  await expect(pins(app)).toHaveCount(2);
  await expect(app.page.locator(".route-map-wait")).toHaveCount(0);
});

test("a map drawn on a hidden tab shows everything once it is seen", async ({ app }) => {
  await app.login("sales");
  await app.openPage(PAGE, { tab: "day" });
  const markers = places.map((at, index) => ({
    at: { longitude: Number(at.longitude) + index / 10, latitude: Number(at.latitude) },
    picture: "img/terminal-pin.svg",
    label: `店${index}<i>`,
    note: index ? undefined : "地址:<b>泉城路</b>",
  }));
  await inPage(
    app,
    (sample, all) => {
      sample.map.render({ markers: all });
      sample.map.fit();
    },
    markers,
  );
  await app.page.getByRole("tab", { name: "map" }).click();
  for (const index of [0, 1, 2])
    await expect(app.page.locator(".map-pin img").nth(index)).toBeInViewport({ ratio: 1 });
  await app.page.getByRole("button", { name: "店0<i>" }).click();
  await expect(app.page.locator(".leaflet-popup-content")).toHaveText("地址:<b>泉城路</b>");
  await app.page
    .locator(".map")
    .first()
    .click({ position: { x: 12, y: 12 } });
  await app.page.getByRole("button", { name: "定位" }).click();
  expect(await inPage(app, (sample) => sample.heard, null)).toEqual(["map", "locate"]);

  await inPage(
    app,
    (sample) => [sample.map.destroy(), sample.map.destroy(), sample.route.destroyMap()],
    null,
  );
  await expect(app.page.locator(".map-pin")).toHaveCount(0);
});

test("without a network the map says so", async ({ app }) => {
  app.allow(/map not loaded/);
  await app.login("sales");
  await app.page.route(/js\/parts\//, async (route) => {
    const response = await route.fetch();
    if ((await response.text()).includes("leaflet-container")) await route.abort();
    else await route.fulfill({ response });
  });
  await app.openPage(PAGE, { tab: "map" });
  await expect(app.page.locator(".dialog.modal-in")).toContainText("无法加载地图，请打开网络");
});
