/**
 * Opens every page of the app once, with the stand-in's data. Errors, refused or unanswered requests and texts
 * that ran as script fail it. A page that cannot be opened bare has its query in `QUERIES`.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "./support/app";

/** The tests' own pages are tried by the tests they belong to. */
const addresses = (
  JSON.parse(readFileSync(`${process.env["TEST_APP"]}/pages.json`, "utf8")) as string[]
).filter((address) => !address.startsWith("pages/sample"));

/** How a page is reached, where its address alone is not enough. */
const QUERIES: Record<string, object> = {
  "corpPages/newAgentOptions": { type: "customerId" },
};

/** So many pages share one start of the app. */
const BATCH = 12;

for (let first = 0; first < addresses.length; first += BATCH) {
  const batch = addresses.slice(first, first + BATCH);
  test(`${batch[0]} to ${batch.at(-1)} open`, async ({ app, page }) => {
    const waiting = new Set<string>();
    page.on("request", (request) => waiting.add(request.url()));
    page.on("requestfinished", (request) => waiting.delete(request.url()));
    page.on("requestfailed", (request) => waiting.delete(request.url()));
    await app.login("sales");

    for (const address of batch)
      await test.step(address, async () => {
        const before = app.unexpected.length;
        await app.openPage(address, QUERIES[address]);
        await expect.soft(page.locator(".view-main .page-current > *").first(), address).toBeAttached();
        await expect.soft.poll(() => [...waiting], `${address}: requests nobody answered`).toEqual([]);
        expect.soft(app.unexpected.slice(before), address).toEqual([]);
      });
    expect(await page.evaluate(() => "__hacked" in window), "a text ran as script").toBe(false);
  });
}
