/*
 * Tests the map service against a fake network: the global fetch is replaced by one that records
 * each request and answers from a queue. A test fills `answers` in the order its requests will go
 * out, calls `mapService`, then checks the result and what was sent. `asked` and `headers` keep
 * just the latest request, so a test with several must look in between or expect the last. This
 * state is shared, so the tests rely on running one after another.
 */
import assert from "node:assert/strict";
import { after, beforeEach, test } from "node:test";
import "#core/fakeService";
import { appContext, settings } from "#core/config";
import { MapServiceError, mapService } from "#phone/map/service";

/** The query of the last request, and what the next one gets for an answer. */
let asked: Record<string, string> = {};
let headers = new Headers();
let answers: unknown[] = [];

const fetch = globalThis.fetch;
globalThis.fetch = async (address, init) => {
  const { pathname, searchParams } = new URL(String(address));
  asked = { path: pathname, ...Object.fromEntries(searchParams) };
  headers = new Headers(init?.headers);
  const answer = answers.shift();
  // An empty queue acts as a lost connection; a reply without content must be queued as `{}`.
  if (answer === undefined) throw new TypeError("Failed to fetch");
  // The queued answer is spread last, so its own `status` or `info` replaces the successful
  // default.
  return new Response(JSON.stringify({ status: "1", info: "OK", ...(answer as object) }));
};
after(() => {
  globalThis.fetch = fetch;
});

beforeEach(() => {
  Object.assign(settings, { mapServiceUrl: "https://map.example", mapServiceKey: "key1" });
  answers = [];
});

/**
 * The longitude has more than six decimals, so that rounding shows: it is sent as 117.021512.
 */
const square = { longitude: 117.02151234, latitude: 36.6612 };

test("a place keeps the service's names, and what the service doesn't know is empty", async () => {
  appContext.token = "secret";
  answers = [
    {
      count: "41",
      pois: [
        {
          id: "B1",
          name: "泉城酒行",
          address: [],
          location: "117.03,36.67",
          pname: "山东省",
          adcode: "370102",
        },
        { id: "B2", name: "无处可寻", location: [] },
      ],
    },
  ];
  const { places, total } = await mapService.search({
    keywords: "酒",
    centre: square,
    radius: 100_000,
    size: 50,
  });
  assert.equal(total, 41);
  const [shop, nowhere] = places;
  assert.deepEqual(
    [shop?.longitude, shop?.latitude, shop?.address, shop?.adcode],
    [117.03, 36.67, "", "370102"],
  );
  // Its empty list reads as "", which `pointOf` turns into undefined, so no coordinates are spread
  // into the place.
  assert.equal(nowhere?.longitude, undefined);
  assert.equal(asked["path"], "/v3/place/around");
  assert.deepEqual(
    [asked["location"], asked["radius"], asked["offset"], asked["key"]],
    ["117.021512,36.6612", "50000", "25", "key1"],
  );
  assert.equal(headers.get("token"), null, "the session is no business of the map service");
});

test("a search in a city stays there, one in the country has no limit", async () => {
  answers = [{ pois: [] }, { pois: [] }];
  await mapService.search({ keywords: "酒", city: "济南市" });
  assert.deepEqual([asked["path"], asked["city"], asked["citylimit"]], ["/v3/place/text", "济南市", "true"]);
  await mapService.search({ keywords: "酒" });
  assert.ok(!("city" in asked) && !("citylimit" in asked));
});

test("a municipality is its own city", async () => {
  const component = { province: "重庆市", city: [], district: "渝中区", adcode: "500103", streetNumber: [] };
  answers = [{ regeocode: { formatted_address: "重庆市渝中区", addressComponent: component } }];
  const { cityname, pname, street } = await mapService.addressAt(square);
  assert.deepEqual([cityname, pname, street], ["重庆市", "重庆市", ""]);
});

test("a route through more places than one request takes is put together from several", async () => {
  // A request takes 18 stops and the next starts at the last of them: indexes 0 to 17, then 17 to
  // 19.
  const stops = Array.from({ length: 20 }, (_, index) => ({ longitude: 117 + index / 100, latitude: 36 }));
  const path = (line: string) => ({ steps: [{ polyline: line }] });
  answers = [
    { route: { paths: [path("117,36;117.17,36")] } },
    { route: { paths: [path("117.17,36;117.19,36")] } },
  ];
  // Two points come from each answer; the shared 117.17,36 is kept twice.
  assert.equal((await mapService.drivingRoute(stops)).length, 4);
  assert.deepEqual(
    [asked["origin"], asked["destination"], asked["waypoints"]],
    ["117.17,36", "117.19,36", "117.18,36"],
  );
});

test("a failure says why", async () => {
  answers = [{ status: "0", info: "INVALID_USER_KEY" }];
  await assert.rejects(mapService.addressAt(square), new MapServiceError("INVALID_USER_KEY"));
  // Nothing is queued any more, so this request fails in fetch itself.
  await assert.rejects(mapService.addressAt(square), new MapServiceError("发现好像断网了～"));
});

test("a district comes with each of its borders", async () => {
  answers = [
    { districts: [{ name: "市南区", center: "120.3,36", polyline: "1,2;3,4;5,6|7,8;9,10;11,12" }] },
    {},
  ];
  // `|` parts the borders and `;` their points, giving two borders of three.
  const district = await mapService.district("市南区");
  assert.deepEqual(
    district?.borders.map(({ length }) => length),
    [3, 3],
  );
  assert.equal(await mapService.district("哪里区"), undefined);
});
