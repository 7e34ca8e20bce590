/**
 * A list that loads page by page, with skeleton, empty state, retry and pull to refresh. A page declares it and
 * renders `list.view()`:
 *
 *     list = pagedList<Route>(this, {
 *       load: () => listRoutes({ sort: this.sort }),
 *       row: (route) => ({ title: route.name, onClick: () => openPage("pages/lineMaintainDetail", { id: route.id }) }),
 *     });
 *
 * To load again: `reload()` after records have changed, `reloadFromTop()` after a new filter, keyword or order,
 * `restart()` when the old rows must go at once (another tab). Another page's `refreshPage` reloads it, too.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import { guard } from "lit-html/directives/guard.js";
import { ref } from "lit-html/directives/ref.js";
import { repeat } from "lit-html/directives/repeat.js";
import { Gestures } from "#blocks/list/gestures";
import { type LoadStep, Paging, type PagingSettings } from "#blocks/list/paging";
import { Retry } from "#blocks/list/retry";
import { type RowView, swipeableRow, tickAll, tickableRow, tickCount } from "#blocks/list/row";
import { Selection } from "#blocks/list/selection";
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import { grouped } from "#screen/helpers/amounts";
import type { Host } from "#screen/page";
import {
  type ActionButton,
  bottomBar,
  type EmptyOptions,
  emptytip,
  listRow,
  loader,
  type Part,
  rows,
  skeletonRows,
} from "#screen/views";

export interface PagedListSettings<R> extends PagingSettings<R> {
  /** A record's row, or the markup of a card. Records are replaced, never changed in place. */
  row: (record: R, index: number) => RowView;
  /** Other values that rows show: a row renders again only when its record or one of these changes. */
  rowsDependOn?: () => readonly unknown[];
  /** The empty state; "暂无数据" by default. */
  empty?: EmptyOptions;
  /** "shown": loads when it is first rendered. "asked": shows `before` until someone calls `reload`. */
  start?: "shown" | "asked";
  before?: () => Part;
  /** Below the last record of a long list; "已加载全部" unless given. */
  endText?: string;
  /** A toast for an empty further page; "没有更多数据了" by default where an empty page ends the list. */
  endToast?: string;
  /** A toast for an empty first page. */
  emptyToast?: string;
  /** False: can't be pulled. A function runs before the list is pulled or refreshed, to drop a filter. */
  pull?: false | (() => void);
  /** Rows come with tick boxes; `startSelecting()` brings them later. */
  selecting?: boolean;
  /** Ticks are kept across a reload. */
  keepsSelection?: boolean;
  /** Buttons that appear when a row is swiped to the left. */
  actions?: (record: R) => ActionButton[];
  /** Runs when a first page has arrived, unless a newer request has replaced it. */
  onLoad?: (records: readonly R[]) => void;
  /** After a failed request, for a toast. The list itself shows the failure, in the service's words if it has any. */
  onFailure?: (failure: ServiceError) => void;
  id?: string;
  className?: string;
}

/** A screenful: more would hold up the frame on a slow phone. */
const RENDER_BATCH = 20;

/** A page with a `refresh` of its own decides itself what `refreshPage` reloads. */
type ListHost = Host & { refresh?(detail?: unknown): void };

export class PagedList<R> extends Paging<R> {
  readonly selection = new Selection<R>(this.keyOf, () => this.host.render());
  selecting: boolean;
  private readonly retrying: Retry;
  private gestures?: Gestures;
  /** How many rows are rendered: a long reply is rendered as the user scrolls. */
  private rendered = 0;

  constructor(
    host: ListHost,
    private readonly settings: PagedListSettings<R>,
  ) {
    super(host, settings);
    this.selecting = settings.selecting ?? false;
    this.retrying = new Retry(host, () => void this.retry());
    // A search in which nothing was searched yet keeps showing its history.
    host.refresh ??= () => void (this.hasBegun && this.refresh());
    host.onRelease(() => this.gestures?.stop());
  }

  /** Loads from the first page as a pull does. */
  refresh(): Promise<void> {
    if (this.settings.pull) this.settings.pull();
    return this.reload();
  }

  /** Loads with changed conditions and shows the result from its first row. Until then the old rows can't be tapped. */
  reloadFromTop(): Promise<void> {
    this.gestures?.scrollToTop();
    this.isOutdated = true;
    return this.reload();
  }

  /** Drops the shown records at once and loads others. */
  restart(): Promise<void> {
    this.clear();
    return this.reload();
  }

  override prepend(record: R): void {
    this.rendered++;
    super.prepend(record);
  }

  override remove(record: R): void {
    this.selection.set([record], false);
    super.remove(record);
  }

  /* ---------- Ticking rows ---------- */

  /** The ticked records in the order of the list. */
  get chosen(): R[] {
    return this.rows.filter((row) => this.selection.has(row));
  }
  startSelecting(): void {
    this.selecting = true;
    this.selection.clear();
  }
  stopSelecting(): void {
    this.selecting = false;
    this.selection.clear();
  }

  /** The selection bar: select all, the count and the actions. */
  selectionBar(...buttons: ActionButton[]): Part {
    if (!this.selecting || this.rows.length === 0) return nothing;
    return bottomBar(buttons, html`${tickAll(this.selection, this.rows)}${tickCount(this.selection)}`);
  }

  /* ---------- The view ---------- */

  /** For the list bar: `countText("家终端")` is "共 23 家终端", and "" until the total is known. */
  countText(unit: string, word = "共"): string {
    return this.total === undefined || this.isOutdated ? "" : `${word} ${grouped(this.total)} ${unit}`;
  }

  view(): TemplateResult {
    if (!this.hasBegun && this.settings.start !== "asked") queueMicrotask(() => this.begin());
    const isReloading = this.loading === "first" && this.rows.length > 0;
    return html`
      <div class="paged-list ${this.settings.className ?? ""}" aria-busy=${isReloading}
        ?inert=${this.isOutdated && isReloading} ${ref(this.attach)}>
        <div class="list-pull"><span class="loader loader-small"></span></div>
        ${this.rows.length > 0 ? this.records() : this.placeholder()}
        <div class="list-end">${this.end()}</div>
      </div>`;
  }

  private begin(): void {
    if (!this.hasBegun) void this.reload();
  }

  private records(): TemplateResult {
    const { selecting, selection } = this;
    const shown = this.settings.rowsDependOn?.() ?? [];
    const list = guard([this.rows, this.rendered, selecting, selection.chosen, ...shown], () =>
      repeat(this.rows.slice(0, this.rendered), this.keyOf, (record, index) =>
        guard([record, index, selecting, selection.has(record), ...shown], () => this.row(record, index)),
      ),
    );
    return html`${this.failed === "first" ? html`<div class="retry-pinned">${this.retrying.line(this.failure)}</div>` : nothing}
      ${rows(html`${list}`, "", this.settings.id)}`;
  }

  private row(record: R, index: number): TemplateResult {
    try {
      const row = this.settings.row(record, index);
      return this.selecting
        ? tickableRow(row, this.selection.has(record), () => this.selection.toggle(record))
        : swipeableRow(row, this.settings.actions?.(record));
    } catch (error) {
      // One odd record must not take the other rows with it.
      report(error);
      return listRow({ title: "这条记录无法显示", className: "row-broken" });
    }
  }

  /** Shown while there are no rows. */
  private placeholder(): Part {
    if (this.loading) return skeletonRows();
    if (this.failed) return this.retrying.block(this.failure);
    return this.isEmpty ? emptytip(this.settings.empty) : this.settings.before?.();
  }

  private end(): Part {
    if (this.rendered < this.rows.length) return nothing;
    if (this.loading === "more") return loader();
    if (this.failed === "more") return this.retrying.line(this.failure);
    const text = this.hasEnded && this.isLong ? (this.settings.endText ?? "已加载全部") : "";
    return text && html`<p class="list-end-text">${text}</p>`;
  }

  /* ---------- Events ---------- */

  private readonly attach = (el?: Element): void => {
    this.gestures?.stop();
    this.gestures = undefined;
    // A popup is rendered before it is in the document. Finding the scroll container forces a layout, so wait for the
    // next frame instead of delaying the first request.
    if (el) requestAnimationFrame(() => el.isConnected && this.listen(el as HTMLElement));
  };

  private listen(el: HTMLElement): void {
    this.gestures = new Gestures(el, {
      mayPull: () => this.settings.pull !== false && !this.loading,
      pulled: () => this.refresh(),
      atEnd: () => this.grow(),
    });
  }

  private grow(): void {
    if (this.rendered >= this.rows.length) return void this.more();
    this.rendered += RENDER_BATCH;
    this.host.render();
    this.gestures?.look();
  }

  protected override onBatch(step: LoadStep, added: number): void {
    if (step === "first" && !this.settings.keepsSelection) this.selection.clear();
    if (step === "first") this.settings.onLoad?.(this.rows);
    this.rendered = (step === "first" ? 0 : this.rendered) + Math.min(added, RENDER_BATCH);
    if (added > 0) {
      this.gestures?.look();
      return;
    }
    const { end, emptyToast = "", endToast = end === "empty" ? "没有更多数据了" : "" } = this.settings;
    if (step === "first") toast(emptyToast);
    // A list that fits the screen loaded more by itself, and the user already sees its end.
    else if (this.gestures?.hasScrolled) toast(endToast);
    if (step === "more") this.gestures?.rest();
  }

  protected override onFailure(failure: unknown): void {
    if (failure instanceof ServiceError) this.settings.onFailure?.(failure);
    else report(failure);
  }
}

/** A list of the host. Its records' type follows from `load`. */
export const pagedList = <R>(host: ListHost, settings: PagedListSettings<R>): PagedList<R> =>
  new PagedList(host, settings);
