/** What the built files do in a browser: how pages are fetched, on old phones, from a file, and without the app. */
import { pathToFileURL } from "node:url";
import { chromium, type Page } from "@playwright/test";
import { CHROMIUM_FLAGS, findChromium } from "../../tools/chromium";
import { expect, shown, test } from "../support/app";

function requestedFiles(page: Page): string[] {
  const files: string[] = [];
  page.on("request", (request) => {
    const { pathname } = new URL(request.url());
    // The blocks' own script is fetched ahead, at any time.
    if (/\.(js|css)$/.test(pathname) && pathname !== "/js/blocks.js") files.push(pathname);
  });
  return files;
}

async function logIn(page: Page): Promise<void> {
  await page.locator("[name=username]").fill("sales");
  await page.locator("[name=password]").fill("demo");
  await page.locator("[name=password]").press("Enter");
  await expect(page.locator(".home-head")).toBeVisible();
}

test("a page's files are fetched side by side and once, and it waits for its styles", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  const files = requestedFiles(page);
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route(/\.css$/, (route) => held.then(() => route.fallback()));
  const script = page.waitForEvent("requestfinished", (request) => request.url().endsWith("posterminal.js"));
  const opened = app.openPage("pages/posterminal");
  await script;
  await page.evaluate(() => new Promise((done) => setTimeout(done, 200)));
  await expect(page.locator(".view-main .page")).toHaveCount(1);

  const atOnce = [...files];
  release();
  await opened;
  await expect(shown(page).locator(".terminal-row").first()).toBeVisible();
  expect(files).toEqual(atOnce);
  expect(files).toEqual([...new Set(files)]);
  expect(files.length).toBeLessThanOrEqual(4);
});

test("the blocks are fetched during the login, and again if that failed", async ({ app }) => {
  const { page } = app;
  app.allow(/ERR_FAILED/);
  // Time stands still, so the prefetch starts only once the network is down.
  await page.clock.install({ time: 0 });
  await page.clock.pauseAt(Date.now());
  await app.open("?#login");
  const failed = page.waitForEvent("requestfailed", (request) => request.url().endsWith("blocks.css"));
  await page.route(/\.(js|css)$/, (route) => route.abort());
  await page.clock.resume();
  await failed;
  await page.unrouteAll({ behavior: "wait" });
  await logIn(page);
  const stylesheets = await page.evaluate(() => [...document.styleSheets].flatMap(({ href }) => href ?? []));
  expect(stylesheets.map((href) => href.split("/css/")[1])).toEqual([
    "app.css",
    "blocks.css",
    "areas/home.css",
  ]);
});

test("after an update on the server, an open form stays and new pages ask to reopen the app", async ({
  app,
}) => {
  app.allow(/page not loaded/);
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/clientTransferAdd?isNew=true");
  await app.shown.getByLabel("备注").fill("两箱");
  // The new version of a page imports a new core, whose name tells its content.
  const core = await page.locator("link[rel=modulepreload]").first().getAttribute("href");
  const name = core!.split("/").at(-1)!;
  await page.route(/(posterminal|knowledgeIndex)\.js|index\.html/, async (route) => {
    const response = await route.fetch();
    const body = (await response.text())
      .replaceAll(name, `${name}?new`)
      .replace('"blocks":[', '$&"new.css",');
    await route.fulfill({ response, body });
  });
  await app.page.evaluate(() => {
    const { __app } = window as unknown as { __app: Record<string, (url: string) => unknown> };
    return __app["openPage"]!("pages/posterminal");
  });
  await expect(app.toast).toHaveText("应用已更新，请重新打开");
  await expect(app.shown.getByLabel("备注")).toHaveValue("两箱");

  await app.button("返回").tap();
  await page.getByText("确定", { exact: true }).tap();
  await page.getByText("知识", { exact: true }).tap();
  await page.getByRole("button", { name: "重试" }).tap();
  await expect(app.shown).toHaveAttribute("data-page", "HomePage");
});

test("after an update that leaves the core as it was, an open form still takes what is picked", async ({
  app,
}) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/clientTransferAdd?isNew=true");
  // New versions of pages bring a copy of the blocks along, under a new name.
  const { blocks } = JSON.parse((await page.locator("#manifest").textContent())!) as { blocks: string[] };
  await page.route(/\.js/, async (route) => {
    const response = await route.fetch();
    let body = await response.text();
    for (const file of blocks) body = body.replaceAll(file.split("/").at(-1)!, "$&?new");
    await route.fulfill({ response, body });
  });
  await app.shown.getByText("接收人").tap();
  await app.shown.getByText("韩秀英").tap();
  await app.expectPage("pages/clientTransferAdd");
  await expect(app.shown).toContainText("韩秀英");
});

test("the app runs without the built-ins that old phones lack", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => {
    const lacking: [object, string][] = [
      [Array.prototype, "at findLast findLastIndex toSorted toReversed toSpliced with"],
      [String.prototype, "at"],
      [Object, "hasOwn groupBy"],
      [Promise, "withResolvers"],
      [AbortSignal, "timeout any"],
      [HTMLElement.prototype, "inert"],
      [window, "structuredClone reportError requestIdleCallback"],
    ];
    for (const [owner, names] of lacking)
      for (const name of names.split(" ")) Reflect.deleteProperty(owner, name);
  });
  await app.open("?#login");
  await expect(page.locator("#zkContentViews")).toHaveAttribute("inert");
  await logIn(page);
  await app.openPage("pages/posterminal");
  await shown(page).locator(".terminal-row .row-title").first().tap();
  await expect(shown(page).locator(".terminal-head")).toBeVisible();

  const results = await page.evaluate(() => {
    const record = { rows: [{ id: 1 }], day: new Date(0) };
    const copy = structuredClone(record);
    copy.rows[0]!.id = 2;
    const odd = (number: number) => number % 2;
    return [
      record.rows[0]!.id,
      copy.day.getTime(),
      [1, 2, 3, 4].findLast(odd),
      [2].findLast(odd),
      "ab".at(-1),
    ];
  });
  expect(results).toEqual([1, 0, 3, undefined, "b"]);
});

test("the app starts and opens a page from a file, where file access is allowed", async () => {
  const args = [...CHROMIUM_FLAGS, "--allow-file-access-from-files"];
  const browser = await chromium.launch({ executablePath: findChromium(), args });
  try {
    const page = await browser.newPage();
    await page.goto(`${pathToFileURL(`${process.env["TEST_APP"]}/index.html`)}?#login`);
    await page.getByText("忘记密码").click();
    await expect(page.locator(".page-current .password-form")).toBeVisible();
  } finally {
    await browser.close();
  }
});

test("a standalone page loads only its own files, and no page runs an injected script", async ({ app }) => {
  const { page, server } = app;
  const files = requestedFiles(page);
  await page.goto(`${server.url}/pages/external/sample.html?name=品鉴会`);
  await expect(page.getByText("品鉴会")).toHaveCSS("font-size", "31px");
  await expect(page.getByAltText("标志")).not.toHaveJSProperty("naturalWidth", 0);
  expect(files.sort()).toEqual(["/pages/external/sample.css", "/pages/external/sample.js"]);

  app.allow(/Content Security Policy/);
  const runsInjectedScript = () => {
    document.body.append(Object.assign(document.createElement("script"), { text: "window.hasRun = true" }));
    return "hasRun" in window;
  };
  expect(await page.evaluate(runsInjectedScript)).toBe(false);
  await app.open();
  expect(await page.evaluate(runsInjectedScript)).toBe(false);
});
