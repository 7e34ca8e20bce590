/**
 * The base class of every screen: a view and a few hooks. The page stack creates a new instance each time an address is
 * loaded, so plain class fields are the page's state and nothing leaks from an earlier visit or user. State that must
 * survive a reload in its place (a forced back from the page above) goes into `this.kept`.
 *
 *     export default class CustomerPage extends Page<{ id: string }> {
 *       private readonly customer = loadedRecord(this, { load: () => getCustomer(this.query.id) });
 *
 *       view() {
 *         return html`${navbar({ title: "客户" })}${content(this.customer.view(({ name }) => html`<h2>${name}</h2>`))}`;
 *       }
 *     }
 */
import { html, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";
import type { UncheckedUrl } from "#screen/links";
import { Surface } from "#screen/surface";

export type Query = Record<string, unknown>;

/** A page's entry in the history: its address, its query and the page shown before it. */
export interface PageRecord<Q = Query> {
  /** The address as it was opened, query string included. */
  readonly url: UncheckedUrl;
  /** The class's `pageName`. */
  readonly name: string;
  /** The query string merged with the opener's object. */
  query: Q;
  /** The query string alone: approver mode is read from them. */
  readonly addressQuery: Record<string, string>;
  fromPage?: { name: string; url: string };
  /** The page's element, into which the view is rendered. */
  readonly container: HTMLElement;
}

/**
 * How a page is left. While the page is writing, back is ignored.
 *
 *     override backRule(): BackRule {
 *       return { ask: this.isChanged, caution: true, action: () => goBack({ url: "pages/clientele", force: true }) };
 *     }
 *
 * A drill-down page whose button climbs a level while the key leaves:
 *
 *     return this.level > 0 ? { button: { action: () => this.climb() } } : {};
 */
export interface BackRule {
  /** Asks "是否取消？" first. */
  ask?: boolean;
  /** Asks with the warning "请谨慎操作". */
  caution?: boolean;
  /** In place of the plain `goBack()`. */
  action?: () => unknown;
  /** What the navbar's button does differently from the key. */
  button?: Omit<BackRule, "button">;
}

export type { Host } from "#screen/surface";

export abstract class Page<Q extends object = Query> extends Surface {
  /** The page's `data-page`, for a page whose file is named otherwise. Nothing is compared with it but in tests. */
  static pageName = "";
  /** For a page that stores a record as soon as it opens. Links from outside don't open it. */
  static writesOnOpening = false;
  private readonly backDefaults: (() => BackRule)[] = [];

  /** What the page was opened with, for as long as it lives. */
  readonly query: Q;

  constructor(
    readonly page: PageRecord<Q>,
    readonly kept: Record<string, unknown>,
  ) {
    super();
    this.query = page.query;
  }

  protected get root(): HTMLElement {
    return this.page.container;
  }

  /** Fetches what the page cannot render without; a spinner is shown until it resolves. */
  preprocess?(): void | Promise<void>;
  pageInit?(): void | Promise<void>;
  /** Runs before every showing, the first one included. */
  afterFromPageBack?(): void | Promise<void>;
  /** The page has been left by back and will not return. */
  pageAfterBack?(): void;
  /** What the back key and the navbar's back button do; read at each press. Without it they go one page back. */
  backRule?(): BackRule;
  /**
   * What the page shows has changed: another page has saved something, or a call got no answer and may have. Keep what
   * the user has typed.
   */
  refresh?(detail?: unknown): void;

  /** For blocks, such as a form that has unsaved input: what holds wherever the page's `backRule` says nothing. */
  addBackDefaults(rule: () => BackRule): void {
    this.backDefaults.push(rule);
  }

  currentBackRule(): BackRule {
    const defaults = this.backDefaults.map((rule) => rule());
    return Object.assign({}, ...defaults, { ask: defaults.some((rule) => rule.ask) }, this.backRule?.());
  }

  /** True while leaving would lose input or a write. A form counts even if its page turns the question off. */
  get isInUse(): boolean {
    return this.hasWrites || this.backDefaults.some((rule) => rule().ask) || Boolean(this.backRule?.().ask);
  }

  /** Listens for as long as the page lives. */
  listen(target: EventTarget, type: string, handler: (event: Event) => void): void {
    const listener = (event: Event) => this.runOwned(() => handler(event));
    target.addEventListener(type, listener);
    this.onRelease(() => target.removeEventListener(type, listener));
  }

  /** Repeats for as long as the page lives. */
  every(ms: number, step: () => void): void {
    const timer = setInterval(() => this.runOwned(step), ms);
    this.onRelease(() => clearInterval(timer));
  }
}

export type PageClass = {
  new (page: PageRecord<never>, kept: Record<string, unknown>): Page<never>;
  pageName: string;
  writesOnOpening: boolean;
  /** For an address that serves two unrelated pages: the class to make instead, chosen by the query. */
  variantFor?(query: Query): PageClass | undefined;
};

/** Shown while `preprocess` is pending. */
export const waitingView = (goBack: () => void): TemplateResult => html`
  <header class="topbar"><div class="topbar-left">
    <button type="button" class="topbar-button back" aria-label="返回" @click=${goBack}>${icon("back")}</button>
  </div></header>
  <div class="page-content page-waiting"><div class="loader" role="status" aria-label="加载中"></div></div>`;
