import assert from "node:assert/strict";
import { test } from "node:test";
import { calculDistance, NO_REGION, withAddress } from "#areas/maps/place";
import type { Place } from "#phone/map/service";

const place = (id: string, more: Partial<Place> = {}): Place => ({
  ...NO_REGION,
  id,
  name: id,
  address: "",
  pcode: "",
  ...more,
});

test("places are ordered by whole metres; ties keep their order, and unknown positions come last", () => {
  const at = (latitude: number) => ({ longitude: 117, latitude });
  const places = [place("nowhere"), place("far", at(36.01)), place("b", at(36.001)), place("a", at(36.001))];
  const sorted = calculDistance(places, at(36)).map(({ id, distance }) => [id, distance]);
  assert.deepEqual(sorted, [
    ["b", 111],
    ["a", 111],
    ["far", 1113],
    ["nowhere", undefined],
  ]);
  assert.deepEqual(calculDistance(places), places);
});

test("a page without any address doesn't end the list", async () => {
  const pages = [
    [place("1"), place("2")],
    [place("3", { address: "泉城路" }), place("4")],
    [place("5", { address: "历山路" })],
  ];
  const listing = withAddress({ size: 2, fetchPage: async (index) => ({ rows: pages[index], total: 5 }) });
  assert.deepEqual(await listing.fetchPage(0), { rows: [pages[1]![0]], total: 3 });
  assert.deepEqual(await listing.fetchPage(1), { rows: pages[2], total: 3 });
});
