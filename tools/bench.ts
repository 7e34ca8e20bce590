/**
 * `npm run bench`: what the app costs a phone, each figure beside that of a bare page on the same widget kit,
 * taken in the same run. The processor is slowed to a quarter, or the network to a phone's, as each line says.
 * Areas add lines of their own: see `benchLines.ts`.
 */
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import {
  type Browser,
  type BrowserContextOptions,
  type CDPSession,
  chromium,
  type Page,
} from "@playwright/test";
import { build as bundle } from "esbuild";
import { type StandIn, startServer } from "#standin/server";
import { type BenchLine, findBenches } from "./benchLines";
import { build } from "./build";
import { CHROMIUM_FLAGS, ensureChromium } from "./chromium";
import { iosColorsOnly } from "./kit";
import { LIMIT, weighHtml } from "./sizes";

const START = "/?test&?#login";
const LOGIN_FIELD = "#login-password";
const ACCOUNT = "sales";
const LIST = "pages/clientele";
const TILE = ".home-modules";
/**
 * Counts only rows inside a page that is the last of its element type among its siblings, so rows
 * of a page lying beneath don't end a wait early.
 */
const ROW = ".page:last-of-type .rows li";
/**
 * Must not exceed the rows that `tools/bare.ts` renders, which is 15: with 16 the wait in
 * `openAndLeave` would never end there and would throw after ten seconds.
 */
const ROWS = 15;
const SLOWED = 4;
const ROUNDS = 9;
const VISITS = 300;
/** A phone network: 150 ms latency, 1.6 Mbit/s. */
const NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 };

interface Figures {
  plain: number;
  zipped: number;
  /** Milliseconds from the address to a login field that takes a tap. */
  start: number;
  /** Milliseconds from `openPage` to the painted rows. */
  open: number;
  /** Kilobytes that stay in the heap after many pages have been opened and left. */
  kept: number;
}

/** Times are the best of several rounds, and the two apps take turns: other work of the machine counts little. */
export async function main(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), "bench-"));
  const browser = await chromium.launch({ executablePath: ensureChromium(), args: CHROMIUM_FLAGS });
  const servers: StandIn[] = [];
  // Builds one app into its own subfolder, weighs it and serves it. The server joins `servers` at
  // once, so `finally` closes it even if a later step throws. The times start at Infinity so that
  // the first measurement always wins `Math.min`.
  const prepare = async (name: string, make: (appDir: string) => Promise<void>) => {
    await make(`${folder}/${name}`);
    const { plain, zipped } = weighHtml(`${folder}/${name}`);
    const server = await startServer({ port: 0, appDir: `${folder}/${name}` });
    servers.push(server);
    return {
      server,
      figures: { plain, zipped, start: Infinity, open: Infinity, kept: 0 },
    };
  };
  try {
    // `devTools` keeps its default of true here, unlike in the delivered build, because the visits
    // below drive the app through `window.__app`.
    const ours = await prepare("app", (appDir) => build(appDir, { testPages: true }));
    const bare = await prepare("bare", buildBare);
    for (let round = 0; round < ROUNDS; round++)
      for (const { server, figures } of [ours, bare])
        figures.start = Math.min(figures.start, await timeStart(browser, server));
    for (const { server, figures } of [ours, bare]) Object.assign(figures, await visitPages(browser, server));
    printRow("", "app", "bare", "limit");
    print(compared(ours.figures, bare.figures));
    print(await dailyStart(browser, ours.server));
    print(await firstOpening(browser, ours.server));
    await runAreaBenches(browser, ours.server);
  } finally {
    await browser.close();
    for (const server of servers) await server.close();
    // Goes last, since the servers were started on the subfolders of this folder.
    rmSync(folder, { recursive: true });
  }
}

function compared(ours: Figures, bare: Figures): BenchLine[] {
  // The start's limit moves with the machine: if the bare page takes 400 ms, the app may take 600.
  // The heap line has no limit, so it is never marked.
  const lines: [text: string, figure: keyof Figures, limit?: number][] = [
    ["scripts and styles before login, kB", "plain", LIMIT.plain],
    ["the same, zipped, kB", "zipped", LIMIT.zipped],
    [`start to login, processor ÷${SLOWED}, ms`, "start", 1.5 * bare.start],
    [`page with ${ROWS} rows rendered, processor ÷${SLOWED}, ms`, "open", 100],
    [`heap kept after ${VISITS} pages, kB`, "kept"],
  ];
  return lines.map(([text, figure, limit]) => ({ text, value: ours[figure], bare: bare[figure], limit }));
}

/**
 * Compares the exact value, not the rounded one: 100.4 against a limit of 100 prints as 100 and
 * 100, yet is marked OVER. The mark is only printed; nothing here makes the run fail.
 */
function print(lines: BenchLine[]): void {
  const rounded = (figure?: number) => (figure === undefined ? "–" : Math.round(figure));
  for (const { text, value, bare, limit } of lines)
    printRow(text, rounded(value), rounded(bare), rounded(limit), value > (limit ?? Infinity) ? "OVER" : "");
}

const printRow = (text: string, ...cells: unknown[]): void =>
  console.log(text.padEnd(50) + cells.map((cell) => String(cell).padStart(8)).join(""));

/** A new phone each time: nothing is cached. */
async function timeStart(browser: Browser, server: StandIn): Promise<number> {
  const { page } = await openPhone(browser);
  await page.goto(server.url + START);
  // Polls until the function returns something truthy. `performance.now()` counts from the start
  // of the navigation, so no starting time has to be taken, and reading it in the page leaves out
  // the way back to this process.
  const time = await page.waitForFunction((selector) => {
    const field = document.querySelector(selector);
    const { x = 0, y = 0, width = 0, height = 0 } = field?.getBoundingClientRect() ?? {};
    // The field must be the topmost element at its own centre. At x 20, y 300, 350 wide and 44
    // high, the point asked for is (195, 322); anything still covering it keeps the wait going.
    const takesTaps = field !== null && document.elementFromPoint(x + width / 2, y + height / 2) === field;
    return takesTaps && performance.now();
  }, LOGIN_FIELD);
  const milliseconds = Math.round(Number(await time.jsonValue()));
  await page.context().close();
  return milliseconds;
}

async function visitPages(browser: Browser, server: StandIn): Promise<Pick<Figures, "open" | "kept">> {
  const { page, devtools } = await openSignedIn(browser, server);
  const visit = (times: number) =>
    page.evaluate(openAndLeave, { times, address: LIST, row: ROW, rows: ROWS });
  // A warm-up whose times are dropped: the first visit may still have to load the page's code,
  // which would distort both the times and the heap.
  await visit(ROUNDS);
  const open = Math.round(Math.min(...(await visit(ROUNDS))));
  // The heap figure doesn't depend on speed, so the many visits run unslowed.
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  const before = await heap(devtools);
  await visit(VISITS);
  const kept = Math.round(((await heap(devtools)) - before) / 1000);
  await page.context().close();
  return { open, kept };
}

/** From the address to the home's tiles, with a stored login, on a phone whose cache is empty. */
async function dailyStart(browser: Browser, server: StandIn): Promise<BenchLine[]> {
  let [time, size] = [Infinity, 0];
  // Half of 9 is 4.5, so this runs five times, for rounds 0 to 4.
  for (let round = 0; round < ROUNDS / 2; round++) {
    const { page, devtools } = await openPhone(browser, { storageState: sessionOn(server) });
    await devtools.send("Network.enable");
    await devtools.send("Network.emulateNetworkConditions", NETWORK);
    // Starts afresh each round, so the size reported is the last round's, while the time is the
    // best of all rounds.
    size = 0;
    devtools.on("Network.loadingFinished", ({ encodedDataLength }) => {
      size += encodedDataLength / 1000;
    });
    // Returns as soon as the navigation is committed, so the wait for the tiles begins without
    // waiting for the load event.
    await page.goto(server.url, { waitUntil: "commit" });
    const shown = await page.waitForFunction(
      (tile) => document.querySelector(tile)?.getBoundingClientRect().height && performance.now(),
      TILE,
    );
    time = Math.min(time, Number(await shown.jsonValue()));
    await page.context().close();
  }
  return [
    { text: "daily start to the home's tiles, phone network, ms", value: time, limit: 2500 },
    { text: "the same, fetched by then, kB", value: size, limit: 260 },
  ];
}

/** The first opening of the terminal list from the home, on a new phone each time. */
async function firstOpening(browser: Browser, server: StandIn): Promise<BenchLine[]> {
  const rounds = [];
  for (let round = 0; round < ROUNDS / 2; round++) {
    const { page, devtools } = await openSignedIn(browser, server);
    await devtools.send("Emulation.setCPUThrottlingRate", { rate: 1 });
    // Lets whatever the home still fetches finish first at full network speed. Otherwise those
    // files would compete with the opening, or be counted as part of it.
    await page.waitForLoadState("networkidle");
    await devtools.send("Network.enable");
    await devtools.send("Network.emulateNetworkConditions", NETWORK);
    rounds.push(
      await page.evaluate(openOnce, { address: "pages/posterminal", row: ".terminal-row", rows: 1 }),
    );
    await page.context().close();
  }
  // Picks the round that painted soonest and takes all four figures from it, so they belong
  // together.
  const [best] = rounds.sort((a, b) => a.shown - b.shown);
  const { files, trips, shown, filled } = best!;
  return [
    { text: "first opening of a page, files", value: files, limit: LIMIT.filesPerPage },
    { text: "the same, round trips for them", value: trips, limit: 1 },
    { text: "the same, painted, phone network, ms", value: shown, limit: 400 },
    { text: "the same, with the service's rows, ms", value: filled },
  ];
}

/** Runs in the browser. */
async function openOnce(wish: { address: string; row: string; rows: number }) {
  const { openPage } = (window as unknown as { __app: Record<string, (address: string) => unknown> }).__app;
  const frame = () => new Promise(requestAnimationFrame);
  const start = performance.now();
  // Both calls measure from the same `start`, so `filled` includes `shown`. The extra frame after
  // the condition holds gives the browser time to paint.
  const paintedWhen = async (isThere: () => boolean) => {
    while (!isThere()) {
      if (performance.now() - start > 10_000) throw new Error(`${wish.address} did not open`);
      await frame();
    }
    await frame();
    return performance.now() - start;
  };
  const home = document.querySelector(".view-main .page-current");
  // Forgets the files fetched for the home, so that the list read below holds only what this
  // opening asked for.
  performance.clearResourceTimings();
  // Not awaited: the measurement follows what is on the screen, whenever the promise settles.
  void openPage!(wish.address);
  const shown = await paintedWhen(() => document.querySelector(".view-main .page-current") !== home);
  const filled = await paintedWhen(() => document.querySelectorAll(wish.row).length >= wish.rows);

  const fetched = performance.getEntriesByType("resource").filter(({ name }) => /\.(js|css)$/.test(name));
  // A file that is asked for only after another has arrived begins a further round trip.
  let [trips, firstArrival] = [0, 0];
  // Say A runs from 1000 to 1160, B from 1005 to 1170 and C from 1165 to 1330. A begins trip 1 and
  // sets the first arrival to 1160; B starts before that and shares the trip; C starts after it
  // and begins trip 2, whose first arrival is 1330. This relies on the entries being sorted by
  // start time, as the browser returns them.
  for (const { startTime, duration } of fetched) {
    const isNewTrip = startTime >= firstArrival;
    if (isNewTrip) trips++;
    firstArrival = Math.min(isNewTrip ? Infinity : firstArrival, startTime + duration);
  }
  return { files: fetched.length, trips, shown, filled };
}

async function runAreaBenches(browser: Browser, server: StandIn): Promise<void> {
  const signIn = async (account: string) => (await openSignedIn(browser, server, account)).page;
  // The benches run one after another, since side by side they would slow each other and share the
  // server's data.
  for (const bench of await findBenches()) {
    server.reset();
    print(await bench({ server, signIn, rounds: ROUNDS }));
    // A bench gets only the page from `signIn`, so the phones it opened are closed here, before
    // the next bench measures.
    for (const context of browser.contexts()) await context.close();
  }
}

async function openSignedIn(browser: Browser, server: StandIn, account = ACCOUNT): Promise<Phone> {
  const phone = await openPhone(browser, { storageState: sessionOn(server, account) });
  await phone.page.goto(server.url + START);
  // If the expression yields a promise, `evaluate` waits for it, so callers get the page only once
  // it has settled.
  await phone.page.evaluate("window.__app.ready");
  return phone;
}

/**
 * Signs in at the server and hands what it returns to the new context as local storage, so the app
 * finds a stored login at its first load.
 */
function sessionOn(server: StandIn, account = ACCOUNT) {
  const localStorage = Object.entries(server.signIn(account)).map(([name, value]) => ({ name, value }));
  return { cookies: [], origins: [{ origin: server.url, localStorage }] };
}

interface Phone {
  page: Page;
  devtools: CDPSession;
}

async function openPhone(browser: Browser, options: BrowserContextOptions = {}): Promise<Phone> {
  const viewport = { width: 390, height: 844 };
  const phone = { viewport, isMobile: true, hasTouch: true, reducedMotion: "reduce" } as const;
  // The caller's options come last and win over the phone's defaults.
  const context = await browser.newContext({ ...phone, ...options });
  // The TypeScript loader wraps named functions in a helper that the browser doesn't have.
  await context.addInitScript("globalThis.__name = (value) => value");
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  // Every phone starts out slowed; measurements that want full speed set the rate back to 1
  // themselves.
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: SLOWED });
  return { page, devtools };
}

/** Runs in the browser. Answers how long each page took until its rows were painted. */
async function openAndLeave(wish: {
  times: number;
  address: string;
  row: string;
  rows: number;
}): Promise<number[]> {
  const { openPage, goBack } = (window as unknown as { __app: Record<string, (address?: string) => unknown> })
    .__app;
  const frame = () => new Promise(requestAnimationFrame);
  const times: number[] = [];
  for (let visit = 0; visit < wish.times; visit++) {
    const start = performance.now();
    // The promise is kept but awaited only after the time is taken, so the figure ends at the
    // painted rows. Awaiting it before `goBack` keeps an opening from overlapping with the
    // leaving.
    const opened = openPage!(wish.address);
    while (document.querySelectorAll(wish.row).length < wish.rows) {
      if (performance.now() - start > 10_000) throw new Error(`${wish.address} shows no ${wish.rows} rows`);
      await frame();
    }
    // The DOM at the start of a frame is painted by the start of the next.
    await frame();
    times.push(performance.now() - start);
    await opened;
    await goBack!();
  }
  return times;
}

async function heap(devtools: CDPSession): Promise<number> {
  // Without this, garbage not yet collected would count as kept.
  await devtools.send("HeapProfiler.collectGarbage");
  return (await devtools.send("Runtime.getHeapUsage")).usedSize;
}

async function buildBare(folder: string): Promise<void> {
  // Uses the kit's colour plugin and minifies, so that the comparison shows the app's own cost and
  // not a difference in bundling.
  await bundle({
    entryPoints: { "js/app": "tools/bare.ts", "css/app": "framework7/css/bundle" },
    outdir: folder,
    bundle: true,
    format: "esm",
    minify: true,
    plugins: [iosColorsOnly],
  });
  const head = '<link rel="stylesheet" href="css/app.css"><script type="module" src="js/app.js"></script>';
  writeFileSync(`${folder}/index.html`, `<!doctype html><head>${head}</head><div id="app"></div>`);
}
