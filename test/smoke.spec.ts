/** Opens every page, and every compact variant, with real data. `support/smoke.ts` says how to give a page its query. */
import { filesBelow, findPages, type PageFile } from "../tools/pages";
import { type App, expect, test } from "./support/app";
import { faultsOf } from "./support/faults";
import type { SmokeEntries, SmokeEntry } from "./support/smoke";

/** So many pages share one start of the app. */
const BATCH = 8;

interface Opening extends SmokeEntry {
  url: string;
  area: string;
  isCompact: boolean;
}

const pathOf = (url: string) => url.split("?")[0]!;
const nameOf = (url: string) => url.replace(/^\w+\//, "");

const pages = findPages("src");
const entries: [string, SmokeEntry][] = [];
for (const file of filesBelow("test", /^(?!support\/)[^/]+\/smoke\.ts$/))
  entries.push(...Object.entries((await import(`./${file}`)).default as SmokeEntries));

test("every smoke entry names a page", () => {
  const addresses = [...pages.live, ...pages.compact].map(({ address }) => address);
  expect(entries.map(([url]) => url).filter((url) => !addresses.includes(pathOf(url)))).toEqual([]);
});

const openings = [
  ...pages.live.flatMap((page) => openingsOf(page, false)),
  ...pages.compact.flatMap((page) => openingsOf(page, true)),
];
const groupOf = ({ area, account = "sales", isCompact }: Opening) =>
  `${area}: as ${account}${isCompact ? ", compact" : ""}`;

for (const group of new Set(openings.map(groupOf))) {
  const all = openings.filter((opening) => groupOf(opening) === group);
  for (let first = 0; first < all.length; first += BATCH) {
    const batch = all.slice(first, first + BATCH);
    test(`${group}: ${batch.map(({ url }) => nameOf(url)).join(" ")}`, async ({ app, page }) => {
      test.slow();
      await app.login(batch[0]!.account ?? "sales", "phone");
      await app.idle();
      // A dealer's first start is covered by a guide, which would hide the pages in the screenshots.
      for (const guide of await page.locator(".dealer-guide button").all()) await guide.tap();
      if (batch[0]!.isCompact) await page.evaluate("__app.rest.isMin = true");
      for (const opening of batch) await test.step(opening.url, () => check(app, opening));
      expect(await page.evaluate(() => "__hacked" in window), "a text ran as script").toBe(false);
    });
  }
}

function openingsOf({ address, file }: PageFile, isCompact: boolean): Opening[] {
  const area = /^src\/(?:areas\/)?([^/]+)/.exec(file)![1]!;
  const own = entries.filter(([url]) => pathOf(url) === address);
  if (own.length === 0) own.push([address, {}]);
  return own.map(([url, entry]) => ({ ...entry, url, area, isCompact }));
}

async function check(app: App, opening: Opening): Promise<void> {
  const { url, query, area, isCompact } = opening;
  const earlierErrors = app.unexpected.length;
  await opening.before?.(app);
  await app.openPage(url, typeof query === "function" ? query(app.server.db) : query);
  const faultsWhenIdle = async () => {
    await app.idle();
    return faultsOf(app, opening.forwardsTo ?? pathOf(url), opening.shows);
  };
  await expect.soft.poll(faultsWhenIdle, url).toEqual([]);
  expect.soft(app.unexpected.slice(earlierErrors), `errors of ${url}`).toEqual([]);

  const folder = process.env["SHOTS"];
  const name = nameOf(url).replace(/\W+/g, "-") + (isCompact ? "-compact" : "");
  if (folder) await app.page.screenshot({ path: `${folder}/${area}/${name}.png`, scale: "css" });
}
