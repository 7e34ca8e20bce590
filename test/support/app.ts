/**
 * What every browser test starts from: `import { expect, test } from "../support/app"`. A test gets `app`, the
 * app on a phone with a stand-in server of its own worker. Whatever went wrong unseen fails the test in the end.
 */
import { test as base, type ConsoleMessage, expect, type Page, type Response } from "@playwright/test";
import { type StandIn, startServer } from "#standin/server";

export { expect };

/** What the start script offers to tests when the address asks for it. */
interface TestHook {
  ready: Promise<void>;
  openPage(address: string, query?: object): Promise<void>;
}

export class App {
  private readonly problems: string[] = [];
  private readonly allowed: RegExp[] = [];

  constructor(
    readonly page: Page,
    readonly server: StandIn,
  ) {
    page.on("pageerror", (error) => this.problems.push(`error: ${error.stack ?? error.message}`));
    page.on("response", (response) => this.note(response));
    page.on("console", (message) => this.hear(message));
  }

  /** Opens the start page; the query is what a link or a push would add to it. */
  async open(query = ""): Promise<void> {
    await this.page.goto(`${this.server.url}/?test&${query}`);
    await this.page.evaluate(() => (window as unknown as { __app: TestHook }).__app.ready);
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

  /** Names a problem that this test provokes, such as an answer 404. */
  allow(problem: RegExp): void {
    this.allowed.push(problem);
  }

  get unexpected(): string[] {
    return this.problems.filter((problem) => !this.allowed.some((allowed) => allowed.test(problem)));
  }

  private note(response: Response): void {
    if (response.status() === 404)
      this.problems.push(`404: ${response.request().method()} ${response.url()}`);
  }

  private hear(message: ConsoleMessage): void {
    if (/Content Security Policy/.test(message.text())) this.problems.push(`refused: ${message.text()}`);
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
  app: async ({ page, server }, use) => {
    server.reset();
    const app = new App(page, server);
    await use(app);
    expect(app.unexpected, "problems nobody saw during the test").toEqual([]);
  },
});
