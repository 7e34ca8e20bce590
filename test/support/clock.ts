/** Pauses the page's clock, so that a countdown can't advance between two steps on a busy machine. */
import type { Page } from "@playwright/test";

/** The clock has to be installed; from now on only `page.clock.runFor` moves it, until it is resumed. */
export async function holdClock(page: Page): Promise<void> {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
}
