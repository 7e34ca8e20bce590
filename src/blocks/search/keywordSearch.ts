/**
 * A search by keyword that remembers what was searched. The history is shown until there are results, on
 * the page itself (`results`) or on another one (`open`):
 *
 *     search = keywordSearch<Route>(this, {
 *       historyKey: router.HTTP_ROUTES_ROUTES,
 *       placeholder: "请输入路线名称",
 *       results: { load: (keyword) => listRoutes({ search_LIKE_name: like(keyword) }), row: routeRow },
 *     });
 *     view = () => this.search.pageView("搜索");
 */

import { html, type TemplateResult } from "lit-html";
import { type PagedList, type PagedListSettings, pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { SearchHistory } from "#blocks/search/history";
import { searchBar } from "#blocks/search/searchBar";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export interface KeywordSearchSettings<R> {
  /** The history's key in local storage. */
  historyKey: string;
  /** A repeated keyword moves to the top of the history, and an emptied field brings the history back. */
  dated?: boolean;
  /** Keywords aren't trimmed; an empty keyword and a deletion each show a toast. */
  exact?: boolean;
  /** When a keyword enters the history: as it is searched (the default), once the service has answered, or never. */
  remembers?: "searched" | "answered" | "never";
  placeholder?: string;
  results?: Omit<PagedListSettings<R>, "load" | "start" | "before"> & {
    /** `isTyped` until the keyword is taken from the history or the results are pulled down. */
    load: (keyword: string, isTyped: boolean) => Listing<R> | undefined;
  };
  open?: (keyword: string) => void;
  inputId?: string;
  buttonId?: string;
}

export class KeywordSearch<R> {
  /** The text in the box. */
  text = "";
  /** What was searched last; pulling the results down searches it again. */
  keyword = "";
  readonly list?: PagedList<R>;
  private readonly history: SearchHistory;
  private isTyped = false;

  constructor(
    private readonly host: Host,
    private readonly settings: KeywordSearchSettings<R>,
  ) {
    const { results, historyKey, dated = false } = settings;
    this.history = new SearchHistory(historyKey, dated);
    if (results)
      this.list = pagedList<R>(host, {
        ...results,
        load: () => (this.checkKeyword() ? this.listing() : undefined),
        pull: results.pull !== false && (() => this.pulled()),
        start: "asked",
        before: () => this.historyView(),
      });
  }

  /** The whole page: top bar, search box, and the history or the results. */
  pageView(title: string): TemplateResult {
    return html`${navbar({ title })}${this.bar()}${content(this.view())}`;
  }

  bar(): TemplateResult {
    const { placeholder, inputId, buttonId, dated } = this.settings;
    return searchBar({
      text: this.text,
      placeholder,
      inputId,
      buttonId,
      onInput: (text) => this.type(text),
      onSearch: () => this.search(),
      onClear: () => {
        this.type("");
        if (dated) this.list?.clear();
      },
      focus: true,
    });
  }

  view(): TemplateResult {
    return this.list?.view() ?? this.historyView();
  }

  private type(text: string): void {
    this.text = text;
    this.host.render();
  }

  private search(isTyped = true): void {
    this.isTyped = isTyped;
    this.keyword = this.settings.exact ? this.text : this.text.trim();
    if (!this.checkKeyword() || !this.keyword) return;
    const { remembers = "searched" } = this.settings;
    if (remembers === "searched") this.history.add(this.keyword);
    this.settings.open?.(this.keyword);
    void this.list?.restart();
    this.host.render();
  }

  private listing(): Listing<R> | undefined {
    const { keyword, settings } = this;
    const listing = settings.results?.load(keyword, this.isTyped);
    if (!listing || settings.remembers !== "answered") return listing;
    const fetchPage = async (index: number) => {
      const batch = await listing.fetchPage(index);
      if (index === 0) this.history.add(keyword);
      return batch;
    };
    return { size: listing.size, fetchPage };
  }

  private repeat(keyword: string): void {
    this.text = keyword;
    this.search(false);
  }

  private pulled(): void {
    const { pull } = this.settings.results ?? {};
    this.isTyped = false;
    if (pull) pull();
  }

  /** An empty keyword finds everything, where the kind of search allows it. */
  private checkKeyword(): boolean {
    const isMissing = this.settings.exact === true && !this.keyword;
    if (isMissing) toast("请输入搜索条件", "tips");
    return !isMissing;
  }

  private historyView(): TemplateResult {
    const { keywords } = this.history;
    if (keywords.length === 0) return emptytip({ text: "暂无搜索历史" });
    return html`
      <section class="search-history searchHistoryWrap">
        <header><h2>搜索历史</h2>
          <button type="button" class="J-clear-searchHistory" @click=${() => this.forget()}>${icon("delete")}清空</button></header>
        <ul>${keywords.map(
          (keyword) => html`<li class="search-his-item">
            <button type="button" class="search-his-item-text" @click=${() => this.repeat(keyword)}>${keyword}</button>
            <button type="button" class="J-del-seachHistory" aria-label="删除" @click=${() => this.forget(keyword)}>${icon("close")}</button></li>`,
        )}</ul>
      </section>`;
  }

  /** Takes a keyword out of the history, or all of them. */
  private forget(keyword?: string): void {
    if (keyword === undefined) this.history.clear();
    else {
      this.history.remove(keyword);
      if (this.settings.dated) this.text = "";
      if (this.settings.exact) toast("删除成功", "success");
    }
    this.host.render();
  }
}

export const keywordSearch = <R>(host: Host, settings: KeywordSearchSettings<R>): KeywordSearch<R> =>
  new KeywordSearch(host, settings);
