/**
 * The panel that comes in from the right to narrow a list, made of a table of items. What is chosen lives in the
 * panel, not on the screen: it outlives closing and opening again.
 *
 * Lists use it through `openPanel`, which answers with the new filter, or through `Filter`. A page that reads its
 * filter at every request keeps a panel of its own:
 *
 *     filter = new Panel([chips({ key: "brandIds", label: "品牌", chips: brandChips }), …], { confirm: () => this.list.reload() });
 *     load: () => listTargets({ ...this.filter.params() })
 */
import { html, nothing, type TemplateResult } from "lit-html";
import type { Field, PanelItem, PanelValues } from "#blocks/filter/field";
import { reportFailure, ServiceError } from "#core/service";
import { type Layer, openLayer, openLayers } from "#screen/layer";
import type { Host } from "#screen/page";
import { goBack, mainView } from "#screen/stack";
import { bottomBar, content } from "#screen/views";

export interface PanelSettings {
  /** The filter of the list, which the panel opens over; all items take it as it is when `again` is set. */
  values?: PanelValues;
  again?: boolean;
  confirm: () => void;
  /** In place of emptying every item. */
  clear?: () => void;
  /** The panel has been left, by whatever way. */
  closed?: () => void;
  /** Without what an item offers the panel is of no use: the user is taken to the page before. */
  isAllOrNothing?: boolean;
  /** The back key closes the panel alone, even where the page has a way back of its own. */
  closesFirst?: boolean;
}

export class Panel implements Host {
  /** What a panel asks for may arrive while it is closed. */
  readonly released = false;
  fields: Field[] = [];
  private layer?: Layer;
  private above?: () => TemplateResult;
  private isAside = false;

  constructor(
    private readonly items: readonly PanelItem[],
    private readonly settings: PanelSettings,
  ) {
    this.begin();
  }

  get isWriting(): boolean {
    return this.layer?.isWriting ?? false;
  }

  async write(action: () => unknown): Promise<void> {
    await this.layer?.write(action);
  }

  /** Makes all items anew. */
  begin(): void {
    const { values = {}, again = false } = this.settings;
    this.above = undefined;
    this.fields = this.items.map((item) => item(this));
    for (const field of this.fields) field.begin(values, again);
    this.render();
  }

  field(key: string): Field | undefined {
    return this.fields.find((field) => field.key === key);
  }

  /** What is chosen. Items that are not on show answer only what the list knows of. */
  values(): PanelValues {
    const given = this.settings.values ?? {};
    const all = this.fields.flatMap((field) =>
      Object.entries(field.values()).filter(([key]) => !field.hidden || key in given),
    );
    return { ...given, ...Object.fromEntries(all) };
  }

  /** The fields of a request, for a page that shows the panel as a part of itself. */
  params(): Record<string, unknown> {
    return Object.assign({}, ...this.fields.map((field) => field.params()));
  }

  clear(): void {
    for (const field of this.fields) field.clear();
    this.render();
  }

  /* ---------- On the screen ---------- */

  /** Takes the place of any other panel. */
  open(): void {
    if (this.layer) return;
    hidePanel();
    this.layer = openLayer({
      kind: "side",
      className: "filter panel panel-right active",
      view: () => this.filterCompTpl(),
      onClose: () => this.leave(),
      onBackKey: this.settings.closesFirst ? () => this.close() : undefined,
    });
  }
  close(): void {
    this.layer?.close();
  }
  private leave(): void {
    this.layer = undefined;
    this.above = undefined;
    if (!this.isAside) this.settings.closed?.();
  }

  render(): void {
    this.layer?.render();
  }
  onRelease(): void {}

  /** Lays a view over the items, for one choice. */
  cover(view: () => TemplateResult): void {
    this.above = view;
    this.render();
  }
  uncover(): void {
    this.above = undefined;
    this.render();
  }

  /** Makes room for a page that answers an item, and returns when that page has been left for the panel's own. */
  async stepAside(openPage: () => Promise<void>): Promise<void> {
    const home = mainView()?.currentPage;
    this.isAside = true;
    this.close();
    await openPage();
    const opened = mainView()?.currentPage;
    const comeBack = () => {
      this.isAside = false;
      if (mainView()?.currentPage === home && !home?.released) this.open();
      else this.settings.closed?.();
    };
    if (opened && opened !== home) opened.onRelease(comeBack);
    else comeBack();
  }

  /* ---------- Failures ---------- */

  /** Fetches what an item offers, perhaps in a layer: nobody misses it once that has been left. */
  async attempt<T>(fetch: () => Promise<T>, layer = this.above): Promise<T | undefined> {
    try {
      return await fetch();
    } catch (failure) {
      if (layer && layer !== this.above) return undefined;
      reportFailure(failure);
      if (failure instanceof ServiceError && failure.kind !== "session") this.leavePage();
      return undefined;
    }
  }

  /** Once, however many requests fail together. */
  leavePage(): void {
    if (!this.layer || !this.settings.isAllOrNothing) return;
    this.close();
    void goBack();
  }

  /* ---------- The view ---------- */

  /** A second tap, while the panel slides away, would confirm what the first one has emptied. */
  private confirm(): void {
    if (this.layer) this.settings.confirm();
  }

  private filterCompTpl(): TemplateResult {
    const clear = this.settings.clear ?? (() => this.clear());
    return html`
      <div class="filter-body" ?inert=${this.above !== undefined}>
        ${content(
          this.fields.map((field) => (field.hidden ? nothing : field.view())),
          "filter-items ui-filter",
        )}
        ${bottomBar([
          { text: "清空", kind: "plain", className: "clear-btn", onClick: clear },
          { text: "完成", className: "confirm-btn confirm-button", onClick: () => this.confirm() },
        ])}
      </div>
      ${this.above ? html`<div class="filter-cover">${this.above()}</div>` : nothing}`;
  }
}

/** Closes whatever panel is open. */
export const hidePanel = (): void =>
  openLayers()
    .findLast(({ options }) => options.kind === "side")
    ?.close();
export const isPanelOpen = (): boolean => openLayers().some(({ options }) => options.kind === "side");
