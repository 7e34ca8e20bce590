/**
 * Sample pages in the place of real ones, so that the page stack can be tested by itself: each notes the hooks
 * that run, shows its query and has a field to type in.
 */
import type { Page } from "@playwright/test";
import type { App } from "../support/app";

/** Addresses that the app has pages for; what those do does not matter here. */
export const A = "pages/clientele";
export const B = "pages/clienteleRetail";
export const C = "pages/externalPage";

export interface Trait {
  /** Where the file's name won't do. */
  pageName?: string;
  /** The source of the page's back rule. */
  back?: string;
}
export type Traits = Record<string, Trait>;

const source = (name: string, { pageName = name, back = "{}" }: Trait = {}): string => `
  const { Page, html, goBack, navbar } = window.__app;
  const log = (window.hooks ??= []);
  export default class extends Page {
    static get pageName() { return ${JSON.stringify(pageName)}; }
    constructor(page, kept) {
      super(page, kept);
      this.page.container.dataset.object = window.objects = (window.objects ?? 0) + 1;
      this.onRelease(() => this.note("released"));
    }
    note(step) { log.push(this.page.name + " " + step); }
    preprocess() { this.note("preprocess"); return window.waiting?.[this.page.name]; }
    pageInit() { this.note("pageInit"); }
    afterFromPageBack() {
      this.note("afterFromPageBack from " + (this.page.fromPage?.name ?? "nowhere"));
      this.render();
    }
    pageAfterBack() { this.note("pageAfterBack"); }
    backRule() { return ${back}; }
    refresh(detail) { this.note("refresh " + detail); }
    view() {
      return html\`\${navbar({ center: "" })}<main class="page-content">
        <h1>\${this.page.name}</h1><small>\${this.page.url}</small><output>\${JSON.stringify(this.page.query)}</output>
        <input aria-label="备注" /><button type="button" @click=\${() => window.__app.openPage("${B}")}>打开</button>
        <div style="height: 3000px"></div>
      </main>\`;
    }
  }`;

const nameOf = (url: string): string => /(\w+)\.js/.exec(url)![1]!;

/** Opens the app with sample pages; the home is one too. */
export async function openWithSamples(app: App, traits: Traits = {}, query = ""): Promise<void> {
  await serveSamples(app, traits);
  await app.login("sales", query);
}

export async function serveSamples(app: App, traits: Traits = {}): Promise<void> {
  await app.page.route(/\/js\/pages\/\w+\.js/, (route) => {
    const name = nameOf(route.request().url());
    return route.fulfill({ contentType: "text/javascript", body: source(name, traits[name]) });
  });
}

/** Calls what the app offers to tests, such as `goBack`. */
export function call(page: Page, step: string, ...given: unknown[]): Promise<void> {
  return page.evaluate(
    async ([name, values]) => {
      const steps = (window as unknown as { __app: Record<string, (...given: unknown[]) => unknown> }).__app;
      await steps[name]!(...values);
    },
    [step, given] as const,
  );
}

/** The hooks that have run since the last look. */
export const hooks = (page: Page): Promise<string[]> =>
  page.evaluate(() => ((window as unknown as { hooks?: string[] }).hooks ?? []).splice(0));
