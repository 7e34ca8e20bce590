/** The browser tests: a phone of the field force, in the Chromium of this machine. */
import { availableParallelism } from "node:os";
import { defineConfig } from "@playwright/test";
import { shiftClock } from "./test/support/clock";
import { CHROMIUM_FLAGS, findChromium } from "./tools/chromium";

// Several runs may go on side by side in one work tree: each keeps its own results.
process.env["TEST_RUN"] ??= `run-${process.pid}`;

// The tests and the stand-in work out days in the same time zone as the browser, whatever the machine's is.
const TIME_ZONE = "Asia/Shanghai";
process.env["TZ"] = TIME_ZONE;

// Without a UTF-8 locale, as on a bare server, Chromium drops the Chinese name of a download.
if (process.platform === "linux") process.env["LC_ALL"] = "C.UTF-8";

// The tests run on a fixed day, so their result doesn't depend on the calendar; `TODAY` sets another. Choose a day in the
// future: the browser checks cookies against the real clock, so those set in the past would have expired.
const today = new Date(process.env["TODAY"] ?? "2035-03-14T10:00");
process.env["CLOCK_SHIFT"] ??= String(today.getTime() - Date.now());
if (process.env["TEST_WORKER_INDEX"]) shiftClock(Number(process.env["CLOCK_SHIFT"]));

export default defineConfig({
  testDir: "test",
  outputDir: `test-results/${process.env["TEST_RUN"]}`,
  globalSetup: "./test/support/build.ts",
  fullyParallel: true,
  forbidOnly: Boolean(process.env["CI"]),
  workers: availableParallelism(),
  // A landing is not refused for one slow moment of the machine; the report still names the test as flaky.
  retries: process.env["CI"] ? 2 : 0,
  reporter: [["dot"]],
  // Generous, for a machine that does other work besides.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    actionTimeout: 15_000,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    isMobile: true,
    hasTouch: true,
    locale: "zh-CN",
    timezoneId: TIME_ZONE,
    geolocation: { latitude: 31.2304, longitude: 121.4737, accuracy: 10 },
    permissions: ["geolocation"],
    // Pages then change without sliding: pictures are steady and nothing has to wait.
    contextOptions: { reducedMotion: "reduce" },
    screenshot: "only-on-failure",
    launchOptions: { executablePath: findChromium(), args: CHROMIUM_FLAGS },
  },
});
