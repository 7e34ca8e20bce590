/**
 * The tab views of the home: which tabs there are, their root pages, and the tab bar. The shown tab is the
 * main view, into which every other page opens. Showing a tab makes a fresh view over its root page.
 */

import { html, nothing, render } from "lit-html";
import { appContext, rest } from "#core/config";
import { may, type Right, shop } from "#core/shop";
import { countText } from "#core/texts";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { hasPage } from "#screen/loader";
import { isOutdated } from "#screen/manifest";
import { closePageOverlays } from "#screen/overlays";
import { mainView, setMainView, stackHooks, View } from "#screen/stack";
import { emptytip } from "#screen/views";
import { localText } from "#session/localText";

export interface Tab {
  id: string;
  /** The root page's address, as it stands in the view's `data-url`. */
  url: string;
  text: string;
  icon: string;
  /** The link's id, where others tap it. */
  linkId?: string;
  /** A tab of the ordering side: with this permission it takes another tab's place. */
  ordering?: { right: Right; replaces: string };
}

const TABS: Tab[] = [
  { id: "view-3", url: "pages/home?cache", text: "首页", icon: "house" },
  { id: "view-1", url: "pages/scheduleVisitIndex", text: "日程", icon: "calendar", linkId: "toMy" },
  {
    id: "view-2",
    url: "pages/category",
    text: "分类",
    icon: "square_grid_2x2",
    ordering: { right: "agentProductMenu", replaces: "view-5" },
  },
  { id: "view-5", url: "pages/adjustsearchfx", text: "分析", icon: "chart_bar_alt_fill" },
  {
    id: "view-4",
    url: "pages/cart?ref=index",
    text: "购物车",
    icon: "cart",
    linkId: "toolBarShoppingCartCount",
    ordering: { right: "agentBuyProduct", replaces: "view-6" },
  },
  { id: "view-6", url: "pages/knowledgeIndex", text: "知识", icon: "book" },
  { id: "view-7", url: "pages/information", text: "信息", icon: "bell" },
  { id: "view-8", url: "pages/my", text: "我的", icon: "person" },
];

/** The ordering side's restrictions on tabs, by tab index. */
export interface TabRules {
  /** Why a tab is not shown; asked at each tap. */
  refusal?: (place: number) => string;
  isHidden?: boolean;
}

let unread = 0;
let rules: TabRules = {};
const container = (): HTMLElement => document.getElementById("zkContentViews")!;

/** The tab that the user is on stays in the bar until another one is shown. */
function shownTabs(): Tab[] {
  const active = mainView()?.el.id;
  const granted = TABS.filter(
    ({ ordering }) => ordering && may(ordering.right) && ordering.replaces !== active,
  );
  return TABS.filter((tab) =>
    tab.ordering ? granted.includes(tab) : !granted.some(({ ordering }) => ordering?.replaces === tab.id),
  );
}

/** The unread count on the tab 信息; 0 hides it. */
export function setUnreadBadge(count: number): void {
  unread = count;
  renderTabBar();
}

/** For something read without passing that tab, which counts anew whenever it is shown. */
export const lowerUnreadBadge = (): void => setUnreadBadge(Math.max(0, unread - 1));

/** Replaces the earlier rules; a new home has none. */
export function ruleTabs(next: TabRules): void {
  rules = next;
  renderTabBar();
}

/** The pages of a session that has ended below a form, and whose they are. */
let held: { view: View; user: string } | undefined;

/** If a form is in use, its pages stay below the login. Until they are resumed, they send and open nothing. */
export function holdPages(user: string): void {
  const view = mainView();
  if (held || !view) return;
  // A popup keeps what was typed when it closes.
  closePageOverlays();
  if (!view.isInUse) return;
  held = { view, user };
  setMainView(undefined);
  renderTabBar();
}

export const hasHeldPages = (): boolean => held !== undefined;

/** Shows the held pages again; false if there are none or they belong to another user. */
export function resumePages(user: string): boolean {
  if (held?.user !== user) return false;
  const { view } = held;
  held = undefined;
  // The page for a forgotten password may have been opened meanwhile.
  mainView()?.clear();
  activate(view);
  view.resume();
  renderTabBar();
  arriveHome();
  return true;
}

/** Puts fresh tab views into the home: every page of every tab goes with the old ones. */
export function initApp(isCorp = false): void {
  mainView()?.clear();
  held?.view.clear();
  held = undefined;
  setMainView(undefined);
  rest.setJSUrl(isCorp);
  // The count belonged to the previous user.
  unread = 0;
  rules = {};
  render(nothing, container());
  render(
    html`${TABS.map(({ id, url }) => html`<div class="view tab" id=${id} data-url=${url}></div>`)}
      <nav class="tab-bar homeNavBar"></nav>`,
    container(),
  );
  renderTabBar();
}

/** The session whose home was last shown; the pages of an earlier one stay below the login until the next. */
let homeOf: string | null | undefined;
const arrivals = new Set<() => void>();
const isHome = (): boolean => Boolean(appContext.token) && homeOf === appContext.token;

/** Resolves once a signed-in user's home is shown: at once, or after the next login. */
export const whenHome = (): Promise<void> =>
  isHome() ? Promise.resolve() : new Promise((arrive) => arrivals.add(arrive));

/** Makes a tab the main view and loads its root page again. */
export async function showTab(id: string, query?: object): Promise<void> {
  const el = makeActive(id);
  if (!el) return;
  renderTabBar();
  const view = mainView()!;
  const url = el.dataset["url"]!;
  if (!hasPage(url)) return showTip(el, { text: "敬请期待", picture: "building" });
  await view.showRoot(url, query as Record<string, unknown>);
  if (view === mainView() && !view.current) offerRetry(el, () => void showTab(id, query));
  arriveHome();
}

function arriveHome(): void {
  homeOf = appContext.token;
  if (!isHome()) return;
  for (const arrive of arrivals) arrive();
  arrivals.clear();
}

/** Shows the tab at an index, optionally changing its root page. */
export async function showTabAt(place: number, url?: string): Promise<void> {
  const { id = "" } = shownTabs()[place] ?? {};
  if (url) document.getElementById(id)?.setAttribute("data-url", url);
  await showTab(id);
}

/** A root page has no page to fall back on if it fails to load, so show a retry. */
function offerRetry(el: HTMLElement, retry: () => void): void {
  const again = async () => {
    // After an update on the server only a new start helps, and here it loses nothing.
    if (await isOutdated()) return location.reload();
    render(nothing, el);
    retry();
  };
  showTip(el, {
    text: rest.runtime.netError,
    picture: "no-network",
    action: { text: "重试", onClick: again },
  });
}

function showTip(el: HTMLElement, tip: Parameters<typeof emptytip>[0]): void {
  render(html`<div class="page page-current">${emptytip(tip)}</div>`, el);
}

/** Opens a page for a signed-out user, with no pages of an earlier session around it but those that are held. */
export async function openWithoutTab(url: string, query?: object): Promise<void> {
  if (!held) initApp();
  makeActive(held?.view.el.id === "view-1" ? "view-3" : "view-1");
  await mainView()!.open(url, query as Record<string, unknown>);
}

/** The tab whose root page an address names. */
export const tabOf = (url: PageUrl): Tab | undefined => shownTabs().find((tab) => samePage(tab.url, url));

function makeActive(id: string): HTMLElement | undefined {
  const el = document.getElementById(id);
  if (!el) return undefined;
  mainView()?.clear();
  render(nothing, el);
  activate(new View(el));
  return el;
}

function activate(view: View): void {
  for (const el of container().querySelectorAll(".view.tab")) {
    el.classList.toggle("active", view.el === el);
    el.classList.toggle("view-main", view.el === el);
  }
  setMainView(view);
}

export function renderTabBar(): void {
  const bar = container().querySelector<HTMLElement>(".homeNavBar");
  const active = mainView()?.el.id;
  if (!bar) return;
  // Hide the tab bar until a tab is active.
  const tabs = active && !rules.isHidden ? shownTabs() : [];
  const tap = (id: string, place: number) => {
    const refusal = rules.refusal?.(place);
    if (refusal) toast(refusal);
    else void showTab(id);
  };
  render(
    tabs.map(
      ({ id, text, icon: glyph, linkId }, place) => html`
        <a href="#${id}" id=${linkId ?? nothing} class="tab-link ${id === active ? "active" : ""}"
          @click=${(event: Event) => {
            event.preventDefault();
            tap(id, place);
          }}>
          ${icon(glyph)}<span>${localText(`Index_tabs_0000${id.slice(-1)}0`, text)}</span>
          ${id === "view-7" && unread ? html`<b class="badge news-num-tip">${countText(unread)}</b>` : nothing}
          ${id === "view-4" && shop.cartCount ? html`<b class="badge zkShoppingCount">${shop.cartCount}</b>` : nothing}
        </a>`,
    ),
    bar,
  );
}

/** The tab bar belongs to the root pages; deeper ones have the whole screen. */
stackHooks.shown = (view) => container().classList.toggle("without-tab-bar", view.history.length > 1);
stackHooks.switchToTab = (url, query) => {
  const views = shownTabs().map(({ id }) => document.getElementById(id));
  const place = views.findIndex((el) => samePage(el?.dataset["url"], url));
  if (place < 0 || rules.isHidden || rules.refusal?.(place)) return undefined;
  return showTab(views[place]!.id, query);
};
appContext.initApp = initApp;
