import assert from "node:assert/strict";
import { test } from "node:test";

type Platform = typeof import("#core/platform");

test("the user agent tells the phone and the chat app's browser", async () => {
  const cases: [userAgent: string, maxTouchPoints: number, heard: string][] = [
    ["Mozilla/5.0 (Linux; Android 13) Chrome/120 Mobile micromessenger/8.0", 5, "android chat"],
    ["Mozilla/5.0 (iPhone; CPU iPhone OS 16_3 like Mac OS X)", 5, "ios"],
    ["Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Safari", 5, "ios"],
    ["Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Safari", 0, ""],
  ];
  for (const [index, [userAgent, maxTouchPoints, expected]] of cases.entries()) {
    const value = { userAgent, maxTouchPoints };
    Object.defineProperty(globalThis, "navigator", { value, configurable: true });
    const fresh = new URL(`platform.ts?load=${index}`, import.meta.url).href;
    const { isAndroid, isIOS, isWeiXin }: Platform = await import(fresh);
    const heard = [isAndroid && "android", isIOS && "ios", isWeiXin() && "chat"].filter(Boolean).join(" ");
    assert.equal(heard, expected);
  }
});
