/**
 * A search box above a list on the same page. (For a search page with a history, see `keywordSearch`.)
 *
 *     search = listSearch(this, { placeholder: "请输入终端名称" }, () => this.list.reloadFromTop());
 *     list = pagedList(this, { load: () => listTerminals({ search_LIKE_name: this.search.pattern }), row });
 *     view = () => html`${navbar({ title: "终端" })}${this.search.view()}${content(this.list.view())}`;
 *
 * `this.search.bar({ filter, count })` in place of `view()` shows the list bar, and the box only after a tap.
 */
import { html, type TemplateResult } from "lit-html";
import { type ListBarOptions, listBar } from "#blocks/list/listBar";
import { type SearchBarOptions, searchBar } from "#blocks/search/searchBar";
import { like } from "#core/service";
import type { Host } from "#screen/page";

export interface ListSearchSettings {
  placeholder: string;
  /** Enter always searches. "submit" (default): so does the button; "pause": and a pause in typing; "key": every change. */
  on?: "submit" | "pause" | "key";
  /** False: the clear button only empties the box, and the list keeps its keyword. */
  clearSearches?: boolean;
  /** Closing the box of `bar()` drops the keyword and searches again. */
  cancelClears?: boolean;
  inputId?: string;
}

const PAUSE = 500;

export class ListSearch {
  /** The text in the box. */
  private text = "";
  /** The text of the last search. */
  private searched?: string;
  private isExpanded = false;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly host: Pick<Host, "render" | "onRelease">,
    private readonly settings: ListSearchSettings,
    private readonly onSearch: () => unknown,
  ) {
    host.onRelease(() => clearTimeout(this.timer));
  }

  /** What was last searched for, as typed; "" before the first search. */
  get keyword(): string {
    return this.searched ?? "";
  }

  /** The keyword as a LIKE pattern; undefined, and so not sent, before the first search. */
  get pattern(): string | undefined {
    return this.searched === undefined ? undefined : like(this.searched);
  }

  /** Empties the box and drops the keyword, without searching. */
  reset(): void {
    this.searched = undefined;
    this.setText("");
  }

  /** The box alone. */
  view(): TemplateResult {
    return searchBar(this.box());
  }

  /** The list bar, whose search control swaps it for the box until that is cancelled. The keyword stays. */
  bar(options: Omit<ListBarOptions, "search"> = {}): TemplateResult {
    if (!this.isExpanded) {
      const text = this.keyword || this.settings.placeholder;
      return listBar({ ...options, search: { text, onClick: () => this.expand(true) } });
    }
    const box = searchBar({ ...this.box(), focus: true, onCancel: () => this.cancel() });
    return html`${box}${options.count ? listBar({ count: options.count }) : ""}`;
  }

  private box(): SearchBarOptions {
    const { placeholder, inputId, on, clearSearches = true } = this.settings;
    return {
      text: this.text,
      placeholder,
      inputId,
      hasButton: on !== "key",
      onInput: (text) => this.type(text),
      onSearch: () => this.search(),
      onClear: () => {
        this.setText("");
        if (clearSearches) this.search();
      },
    };
  }

  private cancel(): void {
    this.expand(false);
    if (!this.settings.cancelClears) return;
    const wasNarrowed = this.keyword !== "";
    this.reset();
    if (wasNarrowed) this.onSearch();
  }

  private expand(isExpanded: boolean): void {
    this.isExpanded = isExpanded;
    this.host.render();
  }

  private setText(text: string): void {
    clearTimeout(this.timer);
    this.text = text;
    this.host.render();
  }

  private type(text: string): void {
    const { on } = this.settings;
    this.setText(text);
    if (on === "key") this.search();
    else if (on === "pause" && text !== this.keyword) this.timer = setTimeout(() => this.search(), PAUSE);
  }

  private search(): void {
    clearTimeout(this.timer);
    this.searched = this.text;
    this.onSearch();
  }
}

export const listSearch = (
  host: Pick<Host, "render" | "onRelease">,
  settings: ListSearchSettings,
  onSearch: () => unknown,
): ListSearch => new ListSearch(host, settings, onSearch);
