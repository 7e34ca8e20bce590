/**
 * Choosing from the records of a service: one by a tap, or several by ticks and a button.
 *
 *     people = choiceList<Person>(this, {
 *       load: (keyword) => listPersons({ search_LIKE_name: like(keyword) }),
 *       row: (person) => ({ title: person.name, lines: [person.postName] }),
 *       search: "请输入姓名",
 *       many: true,
 *       done: (chosen) => this.handBack(chosen),
 *     });
 *     view = () => html`${navbar({ title: "选择人员" })}${this.people.field()}${content(this.people.view())}${this.people.bar()}`;
 *
 * Records are told apart by their id. What is ticked stays so over searches and pages, whether it is listed or not.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { PagedList, type PagedListSettings } from "#blocks/list/pagedList";
import { tickAll, tickCount } from "#blocks/list/row";
import type { Listing } from "#blocks/list/source";
import { type ListSearch, listSearch } from "#blocks/search/listSearch";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { bottomBar, button, type Part, type RowOptions } from "#screen/views";

export interface ChoiceListSettings<R> {
  /** `keyword` is what was searched for, "" without one. */
  load: (keyword: string) => Listing<R>;
  row: (record: R) => RowOptions;
  /** `id` unless given. */
  key?: (record: R) => unknown;
  /** Ticks and a button; else a tap answers. */
  many?: boolean;
  /** Offers a tick for all loaded rows. */
  all?: boolean;
  /** Ticked at the start. */
  chosen?: readonly R[];
  /** The search box's placeholder; without one there is no box. */
  search?: string;
  searchId?: string;
  /** Further pages come by a button, not by scrolling. */
  moreByButton?: boolean;
  moreText?: string;
  /** Waits for `begin()`, for a list that is shown more than once. */
  later?: boolean;
  onFailure?: PagedListSettings<R>["onFailure"];
  done: (chosen: R[]) => void;
}

export class ChoiceList<R> {
  private readonly list: PagedList<R> | ButtonList<R>;
  private readonly search?: ListSearch;
  /** The selection when the list was shown. */
  private before: ReadonlyMap<unknown, R>;

  constructor(
    host: Host,
    private readonly settings: ChoiceListSettings<R>,
  ) {
    const { key = (record: R) => (record as { id?: unknown }).id, search, searchId } = settings;
    if (search !== undefined)
      this.search = listSearch(host, { placeholder: search, inputId: searchId, on: "pause" }, () =>
        this.list.reloadFromTop(),
      );
    const List = settings.moreByButton ? ButtonList<R> : PagedList<R>;
    this.list = new List(host, {
      load: () => settings.load(this.search?.keyword ?? ""),
      row: (record) => this.row(record),
      rowsDependOn: () => [this.list.selection.chosen],
      key: (record) => String(key(record)),
      selecting: settings.many,
      keepsSelection: true,
      start: settings.later ? "asked" : "shown",
      pull: false,
      onFailure: settings.onFailure,
    });
    this.list.selection.set(settings.chosen ?? [], true);
    this.before = this.list.selection.chosen;
  }

  get chosen(): R[] {
    return this.list.selection.records;
  }

  /** Reloads with the last keyword and remembers the current choice. */
  begin(): void {
    this.before = this.list.selection.chosen;
    void this.list.reload();
  }
  /** Restores the choice that the list was opened with. */
  giveUp(): void {
    this.list.selection.chosen = this.before;
  }

  field(): Part {
    return this.search?.view() ?? nothing;
  }

  view(): TemplateResult {
    const more = this.list instanceof ButtonList ? this.list.button(this.settings.moreText) : nothing;
    return html`${this.list.view()}${more}`;
  }

  /** The selection count and the confirm button. */
  bar(className = ""): Part {
    const { many, all, done } = this.settings;
    if (!many) return nothing;
    const { rows, selection } = this.list;
    return bottomBar(
      [{ text: "确定", className, onClick: () => done(this.chosen) }],
      html`${all ? tickAll(selection, rows) : nothing}${tickCount(selection)}`,
    );
  }

  private row(record: R): RowOptions {
    const row = this.settings.row(record);
    if (this.settings.many) return row;
    const { selection } = this.list;
    return {
      ...row,
      arrow: false,
      after: selection.has(record) ? html`<span class="choice-mark">${icon("done")}</span>` : row.after,
      onClick: () => {
        selection.clear();
        selection.set([record], true);
        this.settings.done([record]);
      },
    };
  }
}

/** A list whose next page waits for a tap. */
class ButtonList<R> extends PagedList<R> {
  private next(): Promise<void> {
    return super.more();
  }
  /** Scrolling loads nothing. */
  override async more(): Promise<void> {}
  override retry(): Promise<void> {
    return this.failed === "more" ? this.next() : super.retry();
  }

  /** Offered up to the last page. */
  button(text = "加载更多"): Part {
    const isHidden = this.rows.length === 0 || this.hasEnded;
    return button({
      text,
      kind: "plain",
      className: `choice-more ui-filterRefer-morebtn ${isHidden ? "hide" : ""}`,
      disabled: this.loading !== undefined || this.failed === "more",
      onClick: () => void this.next(),
    });
  }
}

export const choiceList = <R>(host: Host, settings: ChoiceListSettings<R>): ChoiceList<R> =>
  new ChoiceList(host, settings);
