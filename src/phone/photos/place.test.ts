import assert from "node:assert/strict";
import { mock, test } from "node:test";
import { photoPlace } from "#phone/photos/place";
import { globalPosition } from "#phone/position";

const here = { latitude: 36, longitude: 117 };

test("a photo names the store where it is taken, not the one before", async () => {
  const answer = mock.fn(async (): Promise<object> => ({ ...here, addresses: "泉城广场" }));
  Object.assign(globalThis, {
    phoneShell: { os: { name: "iOS" }, geolocation: { getCurrentPosition: answer } },
  });
  mock.method(console, "error", () => {});
  mock.timers.enable({ apis: ["Date"], now: Date.now() });
  globalPosition.update({ ...here, address: "万达广场" });
  assert.equal(await photoPlace("merSumInspect_photos"), "万达广场");

  mock.timers.tick(10 * 60_000);
  assert.equal(await photoPlace("visitDisplayCheck_photos"), "万达广场", "the visit's sign-in");
  answer.mock.mockImplementationOnce(() => Promise.reject({ code: 2 }));
  assert.equal(await photoPlace("merSumInspect_photos"), "未获取到水印地址");
  assert.equal(await photoPlace("merSumInspect_photos"), "泉城广场");
});
