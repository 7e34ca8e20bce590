/**
 * `npm run bench`: what the app costs a phone, each figure beside that of a bare page on the same widget kit,
 * taken in the same run. The processor is slowed to a quarter for everything that takes time.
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
import { build as bundle, type Metafile } from "esbuild";
import { type StandIn, startServer } from "#standin/server";
import { type FormFigures, timeForm } from "./benchForm";
import { build, iosColorsOnly } from "./build";
import { CHROMIUM_FLAGS, ensureChromium } from "./chromium";
import { LIMIT, weigh } from "./sizes";

const START = "/?test&?#login";
const LOGIN_FIELD = "#login-password";
const ACCOUNT = "sales";
const LIST = "pages/clientele";
const ROW = ".page:last-of-type .rows li";
const ROWS = 15;
const SLOWED = 4;
const ROUNDS = 9;
const VISITS = 300;

interface Figures extends FormFigures {
  plain: number;
  zipped: number;
  /** Milliseconds from the address to a login field that takes a tap. */
  start: number;
  /** Milliseconds from the wish for a page to its painted rows. */
  open: number;
  /** Kilobytes that stay in the heap after many pages have been opened and left. */
  kept: number;
}

/** Times are the best of several rounds, and the two apps take turns: other work of the machine counts little. */
export async function main(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), "bench-"));
  const browser = await chromium.launch({ executablePath: ensureChromium(), args: CHROMIUM_FLAGS });
  const servers: StandIn[] = [];
  const prepare = async (name: string, make: (appDir: string) => Promise<Metafile>) => {
    const { plain, zipped } = weigh(await make(`${folder}/${name}`));
    const server = await startServer({ port: 0, appDir: `${folder}/${name}` });
    servers.push(server);
    return {
      server,
      figures: { plain, zipped, start: Infinity, open: Infinity, kept: 0, form: NaN, key: NaN },
    };
  };
  try {
    const ours = await prepare("app", (appDir) => build(appDir, { testPages: true }));
    const bare = await prepare("bare", buildBare);
    for (let round = 0; round < ROUNDS; round++)
      for (const { server, figures } of [ours, bare])
        figures.start = Math.min(figures.start, await timeStart(browser, server));
    for (const { server, figures } of [ours, bare]) Object.assign(figures, await visitPages(browser, server));
    Object.assign(ours.figures, await fillForms(browser, ours.server));
    print(ours.figures, bare.figures);
  } finally {
    await browser.close();
    for (const server of servers) await server.close();
    rmSync(folder, { recursive: true });
  }
}

function print(ours: Figures, bare: Figures): void {
  const lines: [text: string, figure: keyof Figures, limit: number][] = [
    ["scripts before login, kB", "plain", LIMIT.plain],
    ["the same, zipped, kB", "zipped", LIMIT.zipped],
    [`start to login, processor ÷${SLOWED}, ms`, "start", 1.5 * bare.start],
    [`page with ${ROWS} rows drawn, processor ÷${SLOWED}, ms`, "open", 100],
    [`large form drawn, processor ÷${SLOWED}, ms`, "form", 150],
    [`keystroke in it, processor ÷${SLOWED}, ms`, "key", 16],
    [`heap kept after ${VISITS} pages, kB`, "kept", Number.POSITIVE_INFINITY],
  ];
  const row = (text: string, ...cells: unknown[]) =>
    console.log(text.padEnd(46) + cells.map((cell) => String(cell).padStart(8)).join(""));
  row("", "app", "bare", "limit");
  for (const [text, figure, limit] of lines) {
    const over = ours[figure] > limit ? "OVER" : "";
    row(text, ours[figure], bare[figure] || "–", Number.isFinite(limit) ? Math.round(limit) : "", over);
  }
}

/** A new phone each time: nothing is cached. */
async function timeStart(browser: Browser, server: StandIn): Promise<number> {
  const { page } = await openPhone(browser);
  await page.goto(server.url + START);
  const time = await page.waitForFunction((selector) => {
    const field = document.querySelector(selector);
    const { x = 0, y = 0, width = 0, height = 0 } = field?.getBoundingClientRect() ?? {};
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
  await visit(ROUNDS);
  const open = Math.round(Math.min(...(await visit(ROUNDS))));
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  const before = await heap(devtools);
  await visit(VISITS);
  const kept = Math.round(((await heap(devtools)) - before) / 1000);
  await page.context().close();
  return { open, kept };
}

async function fillForms(browser: Browser, server: StandIn): Promise<FormFigures> {
  const { page } = await openSignedIn(browser, server);
  const figures = await timeForm(page, server, ROUNDS);
  await page.context().close();
  return figures;
}

async function openSignedIn(browser: Browser, server: StandIn): Promise<Phone> {
  const localStorage = Object.entries(server.signIn(ACCOUNT)).map(([name, value]) => ({ name, value }));
  const session = { cookies: [], origins: [{ origin: server.url, localStorage }] };
  const phone = await openPhone(browser, { storageState: session });
  await phone.page.goto(server.url + START);
  return phone;
}

interface Phone {
  page: Page;
  devtools: CDPSession;
}

async function openPhone(browser: Browser, options: BrowserContextOptions = {}): Promise<Phone> {
  const viewport = { width: 390, height: 844 };
  const phone = { viewport, isMobile: true, hasTouch: true, reducedMotion: "reduce" } as const;
  const context = await browser.newContext({ ...phone, ...options });
  // The TypeScript loader wraps named functions in a helper that the browser doesn't have.
  await context.addInitScript("globalThis.__name = (value) => value");
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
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
    const opened = openPage!(wish.address);
    while (document.querySelectorAll(wish.row).length < wish.rows) {
      if (performance.now() - start > 10_000) throw new Error(`${wish.address} shows no ${wish.rows} rows`);
      await frame();
    }
    // What is in the document when a frame begins is painted once the next one begins.
    await frame();
    times.push(performance.now() - start);
    await opened;
    await goBack!();
  }
  return times;
}

async function heap(devtools: CDPSession): Promise<number> {
  await devtools.send("HeapProfiler.collectGarbage");
  return (await devtools.send("Runtime.getHeapUsage")).usedSize;
}

async function buildBare(folder: string): Promise<Metafile> {
  const { metafile } = await bundle({
    entryPoints: { "js/app": "tools/bare.ts", "css/app": "framework7/css/bundle" },
    outdir: folder,
    bundle: true,
    format: "esm",
    minify: true,
    metafile: true,
    plugins: [iosColorsOnly],
  });
  const head = '<link rel="stylesheet" href="css/app.css"><script type="module" src="js/app.js"></script>';
  writeFileSync(`${folder}/index.html`, `<!doctype html><head>${head}</head><div id="app"></div>`);
  return metafile;
}
