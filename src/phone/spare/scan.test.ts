import assert from "node:assert/strict";
import { test } from "node:test";
import { barCode } from "#phone/spare/scan";

test("a scanned code comes with its kind; without a code nothing does", async () => {
  assert.equal(await barCode(), undefined, "no chat app");
  for (const [resultStr, scanned] of [
    ["EAN_13,6901234567892", { type: "EAN_13", code: "6901234567892" }],
    ["QR_CODE,a,b", { type: "QR_CODE", code: "a" }],
    ["6901234567892", undefined],
    [",6901234567892", undefined],
  ] as const) {
    const scanQRCode = ({ success }: { success(result: object): void }) => success({ resultStr });
    Object.assign(globalThis, { wx: { scanQRCode } });
    assert.deepEqual(await barCode(), scanned, resultStr);
  }
  Object.assign(globalThis, {
    wx: { scanQRCode: ({ fail }: { fail(reason: string): void }) => fail("no camera") },
  });
  await assert.rejects(barCode(), (reason) => reason === "no camera");
});
