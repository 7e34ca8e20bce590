/** What a map of 500 markers costs a phone, and whether maps outlive their pages. */
import type { Page } from "@playwright/test";
import { chinesePoint } from "#phone/map/chinesePoint";
import type { Bench } from "../../tools/benchLines";
import { SQUARE } from "./steps";

const MARKERS = 500;
const OPENINGS = 50;

export default (async ({ server, signIn, rounds }) => {
  const page = await signIn("sales");
  await page.context().grantPermissions(["geolocation"]);
  await page.context().setGeolocation(SQUARE);
  const here = chinesePoint(SQUARE);
  // All within the first search's 500 metres.
  server.db.outlets = Array.from({ length: MARKERS }, (_, index) => ({
    id: `outlet${index}`,
    name: `第${index + 1}烟酒店`,
    longitude: here.longitude + ((index % 25) - 12) * 0.00025,
    latitude: here.latitude + (Math.floor(index / 25) - 10) * 0.00025,
  }));
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) times.push(await page.evaluate(openAndLeave, MARKERS));

  server.db.outlets.length = 1;
  for (let opening = 0; opening < OPENINGS; opening++) await page.evaluate(openAndLeave, 1);
  return [
    { text: "500 markers shown after the reply, processor ÷4, ms", value: Math.min(...times), limit: 300 },
    { text: "maps left after 50 openings", value: await countMaps(page), limit: 0 },
  ];
}) satisfies Bench;

/** Runs in the browser. Gives the time from the service's reply to the painted markers. */
async function openAndLeave(markers: number): Promise<number> {
  interface Sample {
    __app: { openPage(address: string): Promise<void>; goBack(): Promise<unknown> };
    maps?: WeakRef<Element>[];
  }
  const app = window as unknown as Sample;
  const frame = () => new Promise(requestAnimationFrame);
  performance.clearResourceTimings();
  const opening = app.__app.openPage("pages/aroundcustomer");
  const isPainted = () =>
    document.querySelector(".map-marker, .map-crowd canvas") &&
    !document.querySelector(".map-crowd canvas:not(.leaflet-tile-loaded)") &&
    document.querySelector(".map")?.closest(".page")?.textContent?.includes(`附近 ${markers} 家`);
  while (!isPainted()) await frame();
  await frame();
  const shown = performance.now();
  const reply = performance.getEntriesByType("resource").findLast(({ name }) => name.includes("find-around"));
  app.maps = [...(app.maps ?? []), new WeakRef(document.querySelector(".map")!)];
  await opening;
  await app.__app.goBack();
  while (document.querySelector(".map")) await frame();
  return shown - (reply as PerformanceResourceTiming).responseEnd;
}

async function countMaps(page: Page): Promise<number> {
  await page.requestGC();
  return page.evaluate("maps.filter((map) => map.deref()).length");
}
