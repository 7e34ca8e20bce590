/**
 * The page stack: one history of pages a tab view. Every page in it stays alive, with its elements, its
 * state and its scroll position, until it is left by back or replaced.
 *
 * Pages use the functions at the end: `openPage`, `goBack`, `reloadPage`, `removePage`, `refreshPage`.
 */

import { render } from "lit-html";
import { rest } from "#core/config";
import { notices } from "#core/notices";
import {
  currentOwner,
  currentWriter,
  disownTask,
  navigated,
  type Owner,
  outlivePage,
  runTask,
  whenShown,
} from "#core/owner";
import { parseAddress, samePage } from "#screen/address";
import { report } from "#screen/failures";
import { type CheckedUrl, type PageUrl, type QueryArgument, type QueryOf, unchecked } from "#screen/links";
import { hasPage, knownPage, loadPage } from "#screen/loader";
import { isOutdated } from "#screen/manifest";
import { closePageOverlays } from "#screen/overlays";
import { type Page, type PageClass, type PageRecord, type Query, waitingView } from "#screen/page";
import { surfaceHooks } from "#screen/surface";
import { type Direction, moveBetween } from "#screen/transition";

interface ForcedBack<U> {
  url: CheckedUrl<U>;
  force: true;
  query?: NoInfer<QueryOf<U>>;
}

interface Entry {
  record: PageRecord;
  page: Page;
  /** False while `preprocess` has not resolved: the other hooks wait for it. */
  ready: boolean;
  /** A call got no answer since the page was loaded, so that records may have changed. */
  isOutdated?: boolean;
}

/** Filled in by the session. */
export const stackHooks = {
  /** Before a page starts, such as taking the position. */
  beforeInit: (_record: PageRecord): void => {},
  shown: (_view: View): void => {},
  /** Shows the tab whose root page has this address; undefined if there is none. */
  switchToTab: (_url: PageUrl, _query: Query): Promise<void> | undefined => undefined,
};

export class View {
  private entries: Entry[] = [];
  /** The page that is being fetched. A later request to open a page supersedes it. */
  private pending?: { url: string };
  /** Settles when a page that takes another one's place stands there. */
  private replacing: Promise<void> = Promise.resolve();
  /** The latest page to be opened after that. */
  private next?: { url: string };

  constructor(readonly el: HTMLElement) {}

  get current(): PageRecord | undefined {
    return this.entries.at(-1)?.record;
  }
  get previous(): PageRecord | undefined {
    return this.entries.at(-2)?.record;
  }
  get currentPage(): Page | undefined {
    return this.entries.at(-1)?.page;
  }
  get history(): readonly PageRecord[] {
    return this.entries.map((entry) => entry.record);
  }

  /** True while ending the tab's pages would lose input or a write. */
  get isInUse(): boolean {
    return this.entries.some(({ page }) => run(() => page.isInUse, page));
  }

  /** Puts the tab's root page into the empty view. */
  showRoot(url: string, query: Query = {}): Promise<void> {
    return this.replace(url, query, "none");
  }

  /**
   * Waits for a page that takes another one's place: the one to be closed may be a form that has saved, and must not
   * be found again below a page that a push has opened meanwhile.
   */
  async open(url: string, query: Query = {}): Promise<void> {
    const next = { url };
    this.next = next;
    await this.replacing;
    if (this.next === next) await this.load(url, query, "forward");
  }

  /** Cancels opening a page that is still being fetched; false when none is. */
  cancelOpening(): boolean {
    const waiting = this.pending !== undefined;
    this.pending = undefined;
    if (waiting) this.next = undefined;
    return waiting;
  }

  /** Goes back; false when there is nothing to go back to. */
  async back(target?: { url: PageUrl; query?: object }): Promise<boolean> {
    this.cancelOpening();
    return target ? this.backByForce(target.url, target.query) : this.backTo(this.entries.length - 2);
  }

  /** Loads the shown page again where it stands, or another one in its place. */
  async reload(
    url: string | undefined = this.current?.url,
    query: Query = this.currentPage?.query ?? {},
  ): Promise<void> {
    if (url) await this.replace(url, query, "replace");
  }

  /** Takes an earlier page out of the history, unless it is the tab's root. */
  remove(url: PageUrl): void {
    const index = this.entries.findLastIndex(
      (entry, i) => i > 0 && i < this.entries.length - 1 && samePage(entry.record.url, url),
    );
    if (index < 0) return;
    const wasGone = currentOwner()?.isGone;
    this.drop(this.entries.splice(index, 1)[0]!);
    if (!wasGone && currentOwner()?.isGone) disownTask();
  }

  /** Tells the pages with that address, at any depth, that what they show has changed. */
  refresh(url: PageUrl, detail?: unknown): void {
    for (const { record, page } of this.entries)
      if (samePage(record.url, url)) run(() => page.refresh?.(detail), page);
  }

  /**
   * A call from a write got no answer. What it was to store may show on any of the pages, and each is refreshed when it
   * is next shown.
   */
  private answerLost(): void {
    for (const entry of this.entries) entry.isOutdated = true;
    this.refreshOutdated();
  }

  /** During a write or without a network the refresh waits, as the page would lose what it shows. */
  refreshOutdated(): void {
    const top = this.entries.at(-1);
    if (!top?.isOutdated || !top.ready || top.page.hasWrites || main !== this || !navigator.onLine) return;
    top.isOutdated = false;
    run(() => top.page.refresh?.(), top.page);
  }

  clear(): void {
    disownTask();
    this.pending = undefined;
    if (this.current) run(closePageOverlays);
    for (const entry of this.entries.splice(0).reverse()) this.drop(entry);
  }

  /** The user sees the pages again, which were held below the login. */
  resume(): void {
    // While nobody was logged in, they may have rendered without the user's data.
    for (const { ready, page } of this.entries) if (ready) run(() => page.render(), page);
    const top = this.entries.at(-1);
    if (top?.ready) run(() => top.page.afterFromPageBack?.(), top.page);
    stackHooks.shown(this);
    this.refreshOutdated();
  }

  /** Shows an earlier page as it was left. */
  private async backTo(index: number): Promise<boolean> {
    const below = this.entries[index];
    const leaving = this.entries.at(-1);
    if (!below || !leaving) return false;
    run(closePageOverlays);
    const skipped = this.entries.splice(index + 1).slice(0, -1);
    for (const entry of skipped) this.drop(entry);
    await this.appear(below, leaving, "backward");
    return true;
  }

  /**
   * A push may have brought its page over a form, and that page's way back must not drop the form or end its write.
   * So a forced back stops at the first page that is in use.
   */
  private async backByForce(url: PageUrl, query: object = {}): Promise<boolean> {
    const index = this.entries.findLastIndex((entry) => samePage(entry.record.url, url));
    const covered = this.entries.slice(0, -1);
    const inUse = covered.findLastIndex(({ page }, i) => i > index && run(() => page.isInUse, page));
    if (inUse >= 0) {
      this.refresh(url);
      return this.backTo(inUse);
    }
    if (index >= 0) await this.replace(url, query as Query, "backward", index);
    else await this.backToNewPage(url, query as Query);
    return true;
  }

  /**
   * A target that isn't in the history takes the place of the previous page, but never of the tab's root. Another
   * tab's root is shown in its own tab: stacked here it would have neither a tab bar nor a back button.
   */
  private backToNewPage(url: PageUrl, query: Query): Promise<void> {
    const leaving = this.entries.at(-1);
    const switched = stackHooks.switchToTab(url, { ...parseAddress(url).query, ...query });
    if (switched && leaving) this.leave(leaving);
    return switched ?? this.replace(url, query, "backward", Math.max(this.entries.length - 2, 1));
  }

  private replace(...page: Parameters<View["load"]>): Promise<void> {
    const loaded = this.load(...page);
    this.replacing = loaded.catch(() => {});
    return loaded;
  }

  private async load(
    url: string,
    query: Query,
    direction: Direction | "replace",
    from?: number,
  ): Promise<void> {
    if (!hasPage(url)) return void notices.toast("敬请期待", "tips");
    if (this.pending?.url === url) return;
    const pending = { url };
    this.pending = pending;
    const pageClass = knownPage(url) ?? (await this.fetch(url));
    if (this.pending !== pending) return;
    this.pending = undefined;
    if (!pageClass) {
      if (direction === "forward") return;
      // The page that was to be closed may be a form that has saved, and must not save its record again.
      if (currentWriter()) notices.toast("已保存，但页面没有打开");
      await this.backTo(this.entries.length - 2);
      return;
    }
    if (this.current) run(closePageOverlays);
    const leaving = this.entries.at(-1);
    const replaced =
      direction === "replace" ? this.entries.slice(-1) : this.entries.slice(from ?? this.entries.length);
    const reloaded = replaced.find(({ record }) => samePage(record.url, unchecked(url)));
    const entry = this.make(pageClass.variantFor?.(query) ?? pageClass, url, query, reloaded?.page.kept);
    this.entries.splice(this.entries.length - replaced.length, replaced.length, entry);
    for (const old of replaced) if (old !== leaving) this.drop(old);
    this.start(entry, leaving?.record);
    await this.show(entry, leaving, direction === "replace" ? "none" : direction);
    if (!leaving || !replaced.includes(leaving)) return;
    if (direction === "backward") this.leave(leaving);
    this.drop(leaving);
  }

  private async fetch(url: string): Promise<PageClass | undefined> {
    this.el.classList.add("view-loading");
    try {
      return await loadPage(url);
    } catch (failure) {
      console.error("page not loaded", url, failure);
      notices.toast((await isOutdated()) ? "应用已更新，请重新打开" : rest.runtime.netError, "error");
      return undefined;
    } finally {
      this.el.classList.remove("view-loading");
    }
  }

  private make(pageClass: PageClass, url: string, query: Query, kept: Page["kept"] = {}): Entry {
    const container = document.createElement("div");
    container.className = "page";
    const { path, query: addressQuery } = parseAddress(url);
    const name = pageClass.pageName || path.slice(path.lastIndexOf("/") + 1);
    container.dataset["page"] = name;
    const record: PageRecord = {
      url: unchecked(url),
      name,
      addressQuery,
      query: { ...addressQuery, ...withoutNulls(query) },
      container,
    };
    // While its constructor runs, the page is not in the history yet.
    let isMade = false;
    const isInHistory = () => this.history.includes(record);
    const isHeld = () => main !== this;
    const owner: Owner = {
      get isGone() {
        return isMade && !isInHistory();
      },
      get isShown() {
        return currentPage() === record;
      },
      get isHeld() {
        return isHeld();
      },
      answerLost: () => this.answerLost(),
    };
    const page = runTask({ owner }, () => new pageClass(record as PageRecord<never>, kept) as Page);
    isMade = true;
    return { record, page, ready: false };
  }

  /** Renders the new page and runs its first hooks, in their order. */
  private start(entry: Entry, from?: PageRecord): void {
    const { page, record } = entry;
    if (from) record.fromPage = { name: from.name, url: from.url };
    this.el.append(record.container);
    const waiting = run(() => page.preprocess?.(), page);
    const begin = () => {
      if (page.released) return;
      entry.ready = true;
      run(() => page.renderNow());
      stackHooks.beforeInit(record);
      run(() => page.pageInit?.(), page);
      run(() => page.afterFromPageBack?.(), page);
    };
    if (!(waiting instanceof Promise)) {
      begin();
      return;
    }
    render(
      waitingView(() => void this.back()),
      record.container,
    );
    void waiting.then(begin);
  }

  private async appear(entry: Entry, leaving: Entry, direction: Direction): Promise<void> {
    entry.record.fromPage = { name: leaving.record.name, url: leaving.record.url };
    if (entry.ready) run(() => entry.page.afterFromPageBack?.(), entry.page);
    await this.show(entry, leaving, direction);
    this.leave(leaving);
    this.drop(leaving);
  }

  private leave({ page }: Entry): void {
    run(() => page.pageAfterBack?.());
  }

  private async show(entry: Entry, leaving: Entry | undefined, direction: Direction): Promise<void> {
    const field = document.activeElement;
    // Somebody may be typing in a layer above.
    if (field instanceof HTMLElement && this.el.contains(field)) field.blur();
    this.el.dataset["page"] = entry.record.name;
    this.el.classList.toggle("view-deep", this.entries.length > 1);
    stackHooks.shown(this);
    queueMicrotask(navigated);
    this.refreshOutdated();
    await moveBetween(this.el, entry.record.container, leaving?.record.container, direction);
  }

  private drop(entry: Entry): void {
    run(() => entry.page.release());
    entry.record.container.remove();
  }
}

function withoutNulls(query: Query): Query {
  const copy = { ...query };
  for (const key of Object.keys(copy)) if (copy[key] === null) delete copy[key];
  return copy;
}

/** An error in a page's hook must not leave the stack half updated. */
function run<T>(hook: () => T, page?: Page): T | undefined {
  try {
    const result = page ? page.runOwned(hook) : outlivePage(hook);
    if (result instanceof Promise) return result.catch(report) as T;
    return result;
  } catch (failure) {
    report(failure);
    return undefined;
  }
}

let main: View | undefined;
surfaceHooks.writeEnded = () => main?.refreshOutdated();
/** The view of the shown tab, into which pages are opened. */
export const mainView = (): View | undefined => main;
export const setMainView = (view: View | undefined): void => {
  disownTask();
  main = view;
  queueMicrotask(navigated);
};

/**
 * Opens a page for the caller. A call from a covered page is dropped, as after a double tap; only a write, which
 * has to reach its end, waits until its page is shown again.
 */
function forward(open: () => Promise<void> | undefined): Promise<void> {
  const owner = currentOwner();
  if (owner && !owner.isShown && !owner.isGone && !currentWriter()) return Promise.resolve();
  return whenShown(() => outlivePage(open));
}

/** Closes the caller's page, never one that has come over it. The caller's code goes on afterwards. */
const leave = <T>(close: () => T | Promise<T>): Promise<T> =>
  whenShown(() => {
    disownTask();
    return close();
  });

/** Opens a page over the current one. Address and query are checked by the compiler: see `#screen/links`. */
export function openPage<U extends PageUrl>(url: CheckedUrl<U>, ...[query]: QueryArgument<U>): Promise<void> {
  return forward(() => main?.open(url, query as Query));
}

/**
 * `goBack()` returns to the previous page as it was left; to hand it something, use `pick` or `refreshPage`.
 * `goBack({ url, force: true, query })` loads `url` afresh, in
 * place of its last occurrence in the history and all that came after it (see `backToNewPage` if there is none).
 */
export function goBack<U extends PageUrl>(target?: ForcedBack<U>): Promise<boolean> {
  // Used as an event handler, it is called with the event.
  const forced = target?.url ? (target as { url: PageUrl; query?: object }) : undefined;
  return leave(() => main?.back(forced) ?? false);
}

/** Loads the current page again, or another one in its place. */
export function reloadPage<U extends PageUrl>(url?: CheckedUrl<U>, query?: QueryOf<U>): Promise<void> {
  return leave(() => main?.reload(url, query as Query));
}

/** Takes an earlier page out of the history, so that back skips it. */
export const removePage = (url: PageUrl): void => main?.remove(url);
/** Calls `refresh` on the pages in the history that have this address, whatever their query. */
export const refreshPage = (url: PageUrl, detail?: unknown): void => main?.refresh(url, detail);
export const currentPage = (): PageRecord | undefined => main?.current;
export const previousPage = (): PageRecord | undefined => main?.previous;
