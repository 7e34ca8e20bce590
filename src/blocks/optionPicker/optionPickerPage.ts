/**
 * The page on which the user chooses one option, or several, of a kind that the opener names: a title, a search
 * that answers while one types, the options, and the way back with the answer. A picker says which kinds it has
 * (`kinds`) and how it asks the services (`request`); the rest it overrides where it differs.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { createRef, ref } from "lit-html/directives/ref.js";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import {
  type Extent,
  FULL,
  isSet,
  type ReferPickerResult,
  several,
  texts,
} from "#blocks/optionPicker/answer";
import {
  type OptionEntry,
  type OptionKind,
  type OptionKindTable,
  type OptionQuery,
  type OptionRequest,
  optionsOf,
  rowsOf,
} from "#blocks/optionPicker/kind";
import { PickerPage } from "#blocks/optionPicker/pick";
import { searchBar } from "#blocks/search/searchBar";
import { bottomBar, content, navbar, type Part } from "#screen/views";

export abstract class OptionPickerPage<
  Query extends OptionQuery = OptionQuery,
  Kind extends OptionKind<Query> = OptionKind<Query>,
> extends PickerPage<Query, ReferPickerResult> {
  protected abstract readonly kinds: OptionKindTable<Query, Kind>;
  /** What to ask for; `keyword` is missing until something has been typed. Nothing: the list stays as it is. */
  protected abstract request(keyword: string | undefined): OptionRequest | undefined;

  /** The kind as the address names it: an opener's own query may hold another `type`. */
  readonly type = this.page.addressQuery["type"] ?? "";
  protected readonly isMulti = Boolean(this.query.mulit);
  protected keyword?: string;
  /** What stands in the search field. */
  private text = "";
  /** Ids chosen before this opening. They count as long as the user has not ticked them himself. */
  private readonly earlier = new Set(
    String(this.earlierIds() ?? "")
      .split(",")
      .filter(Boolean),
  );
  private newest?: OptionRequest;
  /** An empty list says nothing. */
  private isSilent = false;
  private mayConfirm = false;
  private readonly top = createRef<HTMLElement>();

  protected readonly list: PagedList<OptionEntry> = pagedList<OptionEntry>(this, {
    load: () => this.load(),
    row: (option) => ({
      ...(this.kind.row?.(option) ?? { title: String(option.text ?? "") }),
      arrow: false,
      onClick: () => this.answer(this.single(option)),
    }),
    // Options without an id are all different.
    key: (option) => (isSet(option.id) ? option.id : option),
    end: "total",
    endText: "",
    endToast: "没有更多数据了",
    pull: this.canRefresh && (() => this.forgetKeyword()),
    selecting: this.isMulti,
    keepsSelection: true,
    className: "options",
  });

  protected get kind(): Partial<Kind> {
    return this.kinds[this.type] ?? {};
  }
  protected get title(): string {
    return this.kind.title ?? "";
  }
  protected get canRefresh(): boolean {
    return false;
  }

  /** The ids chosen before, joined by ",": most openers hand over the earlier answer. */
  protected earlierIds(): unknown {
    return (this.query.selectValue as OptionEntry | undefined)?.id;
  }

  /* ---------- Loading ---------- */

  private load(): Listing<OptionEntry> | undefined {
    const request = this.request(this.keyword);
    if (!request) return undefined;
    const { fetch, pageSize = 0 } = request;
    const kind = this.kind as OptionKind<never>;
    const isNewest = () => this.newest === request;
    this.newest = request;
    /** The service page at which each list page starts; a dropped reply must not move it on. */
    const starts = [0];
    return {
      size: pageSize,
      fetchPage: async (page) => {
        let next = starts[page] ?? page;
        let options: OptionEntry[];
        let isLast: boolean;
        do {
          const records = rowsOf(await fetch(next, isNewest), kind.rowsAt);
          next++;
          options = optionsOf(kind, records);
          // No service tells how many there are, and the kind may leave some out: only the records tell the end.
          isLast = !pageSize || records.length < pageSize;
          // The only option that the kind lets through may be on a later page.
        } while (options.length === 0 && !isLast && isNewest());
        starts[page + 1] = next;
        if (page === 0 && isNewest()) this.prepare(options, request);
        const isKept = options.length === 0 && request.whenEmpty === "kept";
        return { rows: isKept ? this.list.rows : options, total: isLast ? 0 : Number.POSITIVE_INFINITY };
      },
    };
  }

  /** These options are about to be shown in place of the others. */
  private prepare(options: OptionEntry[], { whenEmpty }: OptionRequest): void {
    this.isSilent = whenEmpty === "blank";
    if (options.length > 0 || this.isSilent) this.mayConfirm = true;
    if (!this.kind.ticked) return;
    for (const option of options) option["selected"] = this.isChosen(option);
    this.list.selection.set(
      options.filter(({ selected }) => selected),
      true,
    );
  }

  private typed(text: string): void {
    this.text = text;
    this.search(text);
  }

  protected search(keyword: string): void {
    this.keyword = keyword;
    this.top.value?.scrollIntoView();
    void this.list.reload();
  }

  /** The field keeps its text: the next stroke searches again. */
  protected forgetKeyword(): void {
    this.keyword = undefined;
  }

  /* ---------- The answer ---------- */

  /** How much the opener learns of several options. */
  protected get extent(): Extent {
    return FULL;
  }

  /** What the opener learns of a single option. */
  protected single(option: OptionEntry): Partial<ReferPickerResult> {
    const fields = option as Partial<ReferPickerResult>;
    return { ...fields, ...texts(option), name: String(option.text ?? ""), ext: "" };
  }

  private isChosen(option: OptionEntry): boolean {
    return isSet(option.id) && (this.list.selection.has(option) || this.earlier.has(String(option.id)));
  }

  private confirm(): void {
    const chosen = this.list.rows.filter((option) => this.isChosen(option));
    this.answer(several(chosen, this.extent));
  }

  private answer(chosen: Partial<ReferPickerResult>): void {
    const { selectedTag } = this.page.addressQuery;
    this.handBack({ ...chosen, type: this.type, ...(selectedTag !== undefined && { selectedTag }) });
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    // From its first tick on, an option is the user's own matter.
    for (const { id } of this.list.selection.records) this.earlier.delete(String(id));
    const { isEmpty, loading, failed } = this.list;
    const isBlank = this.isSilent && isEmpty && !loading && !failed;
    return html`
      ${this.head()}
      ${content(html`<div ${ref(this.top)}></div>${isBlank ? nothing : this.list.view()}`)}
      ${this.isMulti && this.mayConfirm ? bottomBar([{ text: "确定", onClick: () => this.confirm() }]) : nothing}`;
  }

  protected head(): Part {
    return html`
      ${navbar({ title: this.title })}
      ${searchBar({
        text: this.text,
        placeholder: this.kind.placeholder ?? this.placeholder,
        onInput: (text) => this.typed(text),
      })}`;
  }
  protected get placeholder(): string {
    return "搜索";
  }
}
