import assert from "node:assert/strict";
import { test } from "node:test";
import { chinesePoint } from "#phone/map/chinesePoint";

test("a browser's position is moved to where Chinese maps have it", () => {
  const PLACES = {
    济南: [117.02, 36.66, 117.025927, 36.660318],
    上海: [121.4737, 31.2304, 121.478223, 31.228458],
    乌鲁木齐: [87.6, 43.8, 87.602839, 43.801212],
    东京: [139.7, 35.7, 139.7, 35.7],
  } as const;
  for (const [name, [longitude, latitude, ...expected]] of Object.entries(PLACES)) {
    const moved = chinesePoint({ longitude, latitude });
    const rounded = [moved.longitude, moved.latitude].map((degrees) => Math.round(degrees * 1e6) / 1e6);
    assert.deepEqual(rounded, expected, name);
  }
});
