/**
 * The base page for picking one or several options of a given kind: title, search as you type, list and answer. A
 * picker declares its `kinds` and its `request`, and overrides the rest where it differs.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { createRef, ref } from "lit-html/directives/ref.js";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { tickCount } from "#blocks/list/row";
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
  recordOf,
  rowsOf,
} from "#blocks/optionPicker/kind";
import { PickerPage } from "#blocks/optionPicker/pick";
import { searchBar } from "#blocks/search/searchBar";
import { asText, dotted, nameOrCode } from "#core/texts";
import { icon } from "#screen/icons";
import { bottomBar, content, navbar, type Part, type RowOptions } from "#screen/views";

const CURRENT = html`<span class="choice-mark" role="img" aria-label="当前选择">${icon("done")}</span>`;

const nameOf = ({ text, code }: OptionEntry): string => nameOrCode(text, code);

/** Tells persons, customers or goods of one name apart. */
function detailsOf(option: OptionEntry): string {
  const { departmentName, detailAddr, address, model, specification, description } = recordOf(option);
  const goods = dotted(model, specification) || description;
  return dotted(option.code, departmentName, detailAddr || address, goods);
}

function repeated(names: readonly string[]): ReadonlySet<string> {
  const once = new Set<string>();
  return new Set(names.filter((name) => once.has(name) || !once.add(name)));
}

export abstract class OptionPickerPage<
  Query extends OptionQuery = OptionQuery,
  Kind extends OptionKind<Query> = OptionKind<Query>,
> extends PickerPage<Query, ReferPickerResult> {
  protected abstract readonly kinds: OptionKindTable<Query, Kind>;
  /** The request to make; `keyword` is undefined until something is typed. Undefined leaves the list as it is. */
  protected abstract request(keyword: string | undefined): OptionRequest | undefined;

  /** The kind from the address: the caller's query may hold another `type`. */
  readonly type = this.page.addressQuery["type"] ?? "";
  protected readonly isMulti = Boolean(this.query.mulit);
  protected keyword?: string;
  /** The text in the search box. */
  private text = "";
  /** The ids selected before this opening. Each stays selected until the user toggles it. */
  private readonly earlier = new Set(
    String(this.earlierIds() ?? "")
      .split(",")
      .filter(Boolean),
  );
  private earlierLoad?: Promise<void>;
  private newest?: OptionRequest;
  private mayConfirm = false;
  private readonly top = createRef<HTMLElement>();
  /** The names that several options have: their rows say more. */
  private sharedNames: ReadonlySet<string> = new Set();

  protected readonly list: PagedList<OptionEntry> = pagedList<OptionEntry>(this, {
    load: () => this.load(),
    row: (option) => this.row(option),
    end: "total",
    endText: "",
    endToast: "没有更多数据了",
    // An option on a later page may have the name of one above.
    rowsDependOn: () => [[...this.sharedNames].join()],
    pull: this.canRefresh && (() => this.forgetKeyword()),
    selecting: this.isMulti,
    keepsSelection: true,
    className: "options",
  });

  protected get kind(): Partial<Kind> {
    return this.kinds[this.type] ?? {};
  }
  protected get title(): string {
    return this.kind.title ?? "请选择";
  }
  protected get canRefresh(): boolean {
    return false;
  }

  /** Whether to mark this option as the one chosen before. Only asked for a single choice; several have tick boxes. */
  protected isCurrent(_option: OptionEntry): boolean {
    return false;
  }

  /** The ids chosen before, joined by ",": most openers hand over the earlier answer. */
  protected earlierIds(): unknown {
    return (this.query.selectValue as OptionEntry | undefined)?.id;
  }

  /* ---------- Loading ---------- */

  private load(): Listing<OptionEntry> | undefined {
    // The compact pickers lack kinds that pages of the full build ask for.
    if (!this.kinds[this.type]) return { size: 0, fetchPage: async () => ({ rows: [], total: 0 }) };
    const request = this.request(this.keyword);
    if (!request) return undefined;
    const { fetch, pageSize = 0 } = request;
    const kind = this.kind as OptionKind<never>;
    const isSearch = this.keyword !== undefined;
    const isNewest = () => this.newest === request;
    this.newest = request;
    /** The service page at which each list page starts; a dropped reply must not move it on. */
    const starts = [0];
    return {
      size: pageSize,
      fetchPage: async (page) => {
        if (isSearch) await this.loadEarlier();
        let next = starts[page] ?? page;
        let options: OptionEntry[];
        let isLast: boolean;
        do {
          const records = rowsOf(await fetch(next, isNewest), kind.rowsAt);
          next++;
          options = optionsOf(kind, records);
          // No service sends a total, and the kind may filter options out, so the end is judged by the raw records.
          isLast = !pageSize || records.length < pageSize;
          // The only option that the kind lets through may be on a later page.
        } while (options.length === 0 && !isLast && isNewest());
        starts[page + 1] = next;
        if (isNewest()) this.prepare(options, request);
        const isKept = options.length === 0 && request.whenEmpty === "kept";
        return { rows: isKept ? this.list.rows : options, total: isLast ? 0 : Number.POSITIVE_INFINITY };
      },
    };
  }

  /**
   * The earlier choice is known by its ids only, and the answer needs the whole options. If the user searches before the
   * full list has arrived, fetch that list too.
   */
  private async loadEarlier(): Promise<void> {
    if (!this.isMulti || this.earlier.size === 0 || this.mayConfirm) return;
    const tickEarlier = async () => {
      const kind = this.kind as OptionKind<never>;
      const options = optionsOf(
        kind,
        rowsOf(await this.request(undefined)?.fetch(0, () => true), kind.rowsAt),
      );
      this.list.selection.set(
        options.filter((option) => this.isChosen(option)),
        true,
      );
    };
    this.earlierLoad ??= tickEarlier();
    try {
      await this.earlierLoad;
    } catch (failure) {
      this.earlierLoad = undefined;
      throw failure;
    }
  }

  /** Called before these options replace the shown ones. */
  private prepare(options: OptionEntry[], { whenEmpty }: OptionRequest): void {
    if (options.length > 0 || whenEmpty === "confirmable") this.mayConfirm = true;
    const chosen = options.filter((option) => this.isChosen(option));
    if (this.kind.ticked) for (const option of options) option["selected"] = chosen.includes(option);
    // Also those chosen before this opening: what isn't shown as ticked mustn't be in the answer.
    if (chosen.length > 0) this.list.selection.set(chosen, true);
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

  /** The box keeps its text; the next keystroke searches again. */
  protected forgetKeyword(): void {
    this.keyword = undefined;
  }

  /* ---------- The answer ---------- */

  /** The fields of a multiple answer. */
  protected get extent(): Extent {
    return FULL;
  }

  /** The answer for a single option. */
  protected single(option: OptionEntry): Partial<ReferPickerResult> {
    const fields = option as Partial<ReferPickerResult>;
    return { ...fields, ...texts(option), name: asText(option.text), ext: option["ext"] ?? "" };
  }

  private isChosen(option: OptionEntry): boolean {
    return isSet(option.id) && (this.list.selection.has(option) || this.earlier.has(String(option.id)));
  }

  /** With what a search has hidden since it was ticked; the bar counts it. */
  private confirm(): void {
    const { rows, selection } = this.list;
    const shown = rows.filter((option) => this.isChosen(option));
    const ids = new Set(rows.map(({ id }) => id));
    const hidden = selection.records.filter(({ id }) => isSet(id) && !ids.has(id));
    this.answer(several([...hidden, ...shown], this.extent));
  }

  private answer(chosen: Partial<ReferPickerResult>): void {
    const { selectedTag } = this.page.addressQuery;
    this.handBack({ ...chosen, type: this.type, ...(selectedTag !== undefined && { selectedTag }) });
  }

  /* ---------- The view ---------- */

  private row(option: OptionEntry): RowOptions {
    const title = nameOf(option);
    const row: RowOptions = {
      title,
      lines: this.sharedNames.has(title) ? [detailsOf(option)] : [],
      ...this.kind.row?.(option),
    };
    const isMarked = !this.isMulti && this.isCurrent(option);
    return {
      ...row,
      after: isMarked ? html`${row.after} ${CURRENT}` : row.after,
      arrow: false,
      onClick: () => this.answer(this.single(option)),
    };
  }

  view(): TemplateResult {
    // Once toggled, an option no longer follows the previous selection.
    for (const { id } of this.list.selection.records) this.earlier.delete(String(id));
    this.sharedNames = repeated(this.list.rows.map(nameOf));
    return html`
      ${this.head()}
      ${content(html`<div ${ref(this.top)}></div>${this.list.view()}`)}
      ${this.isMulti && this.mayConfirm ? bottomBar([{ text: "确定", onClick: () => this.confirm() }], tickCount(this.list.selection)) : nothing}`;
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
