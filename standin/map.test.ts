/** The stand-in's map service, asked as the app asks the real one. */
import assert from "node:assert/strict";
import { after, test } from "node:test";
import { settings } from "#core/config";
// For its XMLHttpRequest, which Node lacks.
import "#core/fakeService";
import { mapService } from "#phone/map/service";
import { TOWN_CENTRE } from "#standin/data/town";
import { startServer } from "#standin/server";

const standIn = await startServer();
settings.mapServiceUrl = standIn.url;
after(() => standIn.close());

test("places around a spot come page by page, the nearest first, those of a city from the whole city", async () => {
  const near = { keywords: "酒", centre: TOWN_CENTRE, radius: 3000, size: 10 };
  const [first, second] = [await mapService.search(near), await mapService.search({ ...near, page: 2 })];
  assert.ok(first.total > 10 && first.places.every(({ pname }) => pname === "山东省"));
  const distances = [...first.places, ...second.places].map(({ longitude = 0, latitude = 0 }) =>
    Math.hypot((longitude - TOWN_CENTRE.longitude) * 0.8, latitude - TOWN_CENTRE.latitude),
  );
  assert.ok(distances.every((distance, index) => index === 0 || distance >= distances[index - 1]! - 1e-5));
  const { places } = await mapService.search({ keywords: "酒店", city: "重庆市" });
  assert.deepEqual(
    places.map(({ name, cityname }) => [name, cityname]),
    [["渝中区大酒店", "重庆市"]],
  );
});

test("a spot has an address, and an address its spot", async () => {
  const { address, cityname, adname, adcode } = await mapService.addressAt(TOWN_CENTRE);
  assert.match(address, /^山东省济南市历下区.+路\d+号$/);
  assert.deepEqual([cityname, adname, adcode], ["济南市", "历下区", "370102"]);
  const { places } = await mapService.search({ keywords: "大明湖", size: 1 });
  const found = await mapService.pointAt("济南市大明湖");
  assert.deepEqual(found, { longitude: places[0]!.longitude, latitude: places[0]!.latitude });
});

test("a route starts and ends where it should and passes through its stops", async () => {
  const stops = [
    { longitude: 117.0215, latitude: 36.6612 },
    { longitude: 117.0515, latitude: 36.6462 },
    { longitude: 117.0315, latitude: 36.6562 },
  ];
  const line = await mapService.drivingRoute(stops);
  for (const stop of stops) assert.ok(line.some((point) => point.longitude === stop.longitude));
  assert.deepEqual([line[0], line.at(-1)], [stops[0], stops[2]]);
});

test("a city has a border around its middle, and the map is drawn", async () => {
  const city = await mapService.district("济南市");
  const easts = city!.borders[0]!.map(({ longitude }) => longitude);
  assert.ok(Math.min(...easts) < city!.centre!.longitude && Math.max(...easts) > city!.centre!.longitude);
  const tile = await fetch(`${standIn.url}/map/tiles/14/13517/6400`);
  assert.equal(tile.headers.get("content-type"), "image/svg+xml");
});
