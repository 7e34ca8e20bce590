/** What tests do to the clock. */
import type { Page } from "@playwright/test";

/** Moves the clock of this process or, as an init script, that of a page. Time goes on from there. */
export function shiftClock(by: number): void {
  const realNow = Date.now;
  Date.now = () => realNow() + by;
  globalThis.Date = new Proxy(Date, {
    construct: (target, args) => Reflect.construct(target, args.length > 0 ? args : [target.now()]),
  });
}

/**
 * Pauses the clock, so that a countdown can't advance between two steps on a busy machine. It has to be installed; from now
 * on only `page.clock.runFor` moves it, until it is resumed.
 */
export async function holdClock(page: Page): Promise<void> {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
}

/** The user comes back at this time to the app, which has stayed open in the background. */
export async function reopenAt(page: Page, time: number): Promise<void> {
  await page.clock.setFixedTime(time);
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
}
