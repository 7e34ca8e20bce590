/**
 * What every browser test starts from: `import { expect, test } from "../support/app"`. A test gets `app`, the app
 * on a phone, and `server`, its stand-in. An uncaught error, a console error or a 404 fails the test, unless the
 * test expects it with `app.allow(/…/)`.
 *
 *     await app.login("sales");                            // call it again to switch accounts; saved data stays
 *     await app.openPage("pages/clientele", { type: "22" });
 *     await app.button("保存").tap();                       // also app.shown, app.rows, app.toast, app.dialog
 *     await app.expectPage("pages/clientele");             // app.opened() has its query, app.stored(key) the storage
 *
 *     server.answer(KEY, { status: 500 });                 // the next call fails
 *     server.answer(KEY, { reply: refuse("库存不足") });    // … gets this reply
 *     server.answer(KEY, "lost");                          // … is saved, but its answer never arrives
 *     const held = server.hold(KEY);                       // … waits until you `await held.release()`
 *     await app.idle();                                    // all replies have arrived and been rendered
 *     app.sent(KEY), app.lastRequest(KEY);                 // what was sent; `server.db` is what is stored
 */
import {
  test as base,
  type ConsoleMessage,
  expect,
  type Locator,
  type Page,
  type Request,
  type Response,
} from "@playwright/test";
import { type StandIn, startServer } from "#standin/server";
import { shiftClock } from "./clock";

export { expect };

/** What the start script offers to tests when the address asks for it. */
interface TestHook {
  ready: Promise<void>;
  openPage(address: string, query?: object): Promise<void>;
  currentPage(): Opened | undefined;
}

interface Opened {
  url: string;
  query: Record<string, unknown>;
}

type Endpoint = Parameters<StandIn["requestsTo"]>[0];

/** `app.shown`, for steps that have only the browser's page. */
export const shown = (page: Page): Locator => page.locator(".view-main .page-current");

export class App {
  private readonly problems: string[] = [];
  private readonly allowed: RegExp[] = [];
  private readonly pending = new Set<Request>();

  constructor(
    readonly page: Page,
    readonly server: StandIn,
  ) {
    page.on("pageerror", (error) => this.problems.push(`error: ${error.stack ?? error.message}`));
    page.on("response", (response) => this.checkResponse(response));
    page.on("console", (message) => this.checkConsole(message));
    page.on("request", (request) => this.pending.add(request));
    page.on("requestfinished", (request) => this.pending.delete(request));
    page.on("requestfailed", (request) => this.pending.delete(request));
  }

  /** The page on top. Older pages of the history are still in the DOM, so look for elements inside this. */
  get shown(): Locator {
    return shown(this.page);
  }

  /** The list rows of the shown page, without the skeleton's. */
  get rows(): Locator {
    return this.shown.locator(".rows:not(.skeleton) > .row");
  }

  /** The newest toast. */
  get toast(): Locator {
    return this.page.locator(".toast-text").last();
  }

  /** A button of the shown page by its exact name. Dialogs and sheets lie outside the page. */
  button(name: string): Locator {
    return this.shown.getByRole("button", { name, exact: true });
  }

  /** The open question or alert. */
  get dialog(): Locator {
    return this.page.getByRole("alertdialog");
  }

  /** The bodies that a service has received, oldest first. */
  sent(key: Endpoint) {
    return this.server.requestsTo(key).map(({ body }) => body);
  }

  /** The newest request to a service. */
  lastRequest(key: Endpoint) {
    return this.server.requestsTo(key).at(-1)!;
  }

  /** The address of the shown page, without its query. */
  address(): Promise<string | undefined> {
    return this.page.evaluate(
      () => (window as unknown as { __app: TestHook }).__app.currentPage()?.url.split("?")[0],
    );
  }

  /** The shown page's whole address and what it was opened with. */
  opened(): Promise<Opened> {
    return this.page.evaluate(() => {
      const { url = "", query = {} } = (window as unknown as { __app: TestHook }).__app.currentPage() ?? {};
      return { url, query };
    });
  }

  /** What the app keeps in local storage under a key, decoded. */
  async stored(key: string): Promise<string | null> {
    const text = await this.page.evaluate((name) => localStorage.getItem(name), key);
    return text === null ? null : Buffer.from(text, "base64").toString();
  }

  async expectPage(address: string): Promise<void> {
    await expect.poll(() => this.address(), "the shown page").toBe(address);
  }

  /** Waits until no request is under way and the replies are rendered. Use it before asserting that nothing happened. */
  async idle(): Promise<void> {
    const pendingAfterRender = async () => {
      const before = [...this.pending];
      // Digests pass the time here, as a test's fake clock would hold back a timer or a frame.
      await this.page.evaluate(async () => {
        for (let turn = 0; turn < 3; turn++) await crypto.subtle.digest("SHA-1", new Uint8Array());
      });
      return [...before, ...this.pending].map((request) => request.url());
    };
    await expect
      .poll(pendingAfterRender, { message: "unanswered requests", intervals: [20, 50] })
      .toEqual([]);
  }

  /** Opens the start page; the query is what a link or a push would add to it. */
  async open(query = ""): Promise<void> {
    // Requests that a navigation cancels are never reported as ended.
    this.pending.clear();
    await this.page.goto(`${this.server.url}/?test&${query}`);
    const started = () => this.page.evaluate(() => (window as unknown as { __app: TestHook }).__app.ready);
    await started().catch((failure: Error) => {
      // At about one start in a hundred, Chromium 150 loses the answer although the app has started.
      if (failure.message.includes("promise was garbage collected")) return started();
      throw failure;
    });
  }

  /** Starts the app with this account's session, as if it had logged in before; see `standin/data/accounts.ts`. */
  async login(account: string, query = ""): Promise<void> {
    const localStorage = Object.entries(this.server.signIn(account)).map(([name, value]) => ({
      name,
      value,
    }));
    const origins = [{ origin: this.server.url, localStorage }];
    await this.page.context().setStorageState({ cookies: [], origins });
    await this.open(query);
  }

  /** Opens a page by its address, as a tile or a row would. */
  async openPage(address: string, query: object = {}): Promise<void> {
    await this.page.evaluate(
      ([to, values]) => (window as unknown as { __app: TestHook }).__app.openPage(to, values),
      [address, query] as const,
    );
  }

  /** Takes a picture for people to look at. */
  async picture(name: string): Promise<void> {
    await this.page.screenshot({ path: `test-results/${name}.png` });
  }

  /** Expects a problem that this test provokes, such as a console error or a 404. */
  allow(problem: RegExp): void {
    this.allowed.push(problem);
  }

  get unexpected(): string[] {
    return [...this.problems, ...this.server.errors.map((error) => `stand-in: ${error}`)].filter(
      (problem) => !this.allowed.some((allowed) => allowed.test(problem)),
    );
  }

  private checkResponse(response: Response): void {
    if (response.status() === 404)
      this.problems.push(`404: ${response.request().method()} ${response.url()}`);
  }

  private checkConsole(message: ConsoleMessage): void {
    const text = message.text();
    if (/Content Security Policy/.test(text)) this.problems.push(`refused: ${text}`);
    // The browser logs each failed request itself; tests provoke those all the time.
    else if (message.type() === "error" && !text.startsWith("Failed to load resource"))
      this.problems.push(`console: ${text}`);
  }
}

export const test = base.extend<{ app: App }, { server: StandIn }>({
  server: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the wanted fixtures off this pattern.
    async ({}, use) => {
      const server = await startServer({ port: 0, appDir: process.env["TEST_APP"]! });
      await use(server);
      await server.close();
    },
    { scope: "worker" },
  ],
  context: async ({ context }, use) => {
    await context.addInitScript(shiftClock, Number(process.env["CLOCK_SHIFT"]));
    await use(context);
  },
  app: async ({ page, server }, use) => {
    server.reset();
    const app = new App(page, server);
    await use(app);
    expect(app.unexpected, "unexpected errors; allow a provoked one with app.allow(/…/)").toEqual([]);
  },
});
