/** The side panel behind a `Filter`: it holds the items with their unconfirmed choices. Pages use `listFilter`. */
import { html, nothing, type TemplateResult } from "lit-html";
import { Chips } from "#blocks/filter/chips";
import type { Choices, Field, FilterOption, FilterValues } from "#blocks/filter/field";
import { ServiceError } from "#core/service";
import { report } from "#screen/failures";
import { type Layer, openLayer, openLayers } from "#screen/layer";
import type { Host } from "#screen/page";
import { goBack, mainView } from "#screen/stack";
import { bottomBar, content } from "#screen/views";

interface PanelSettings {
  confirm: () => void;
  /** Replaces what the clear button does. */
  clear?: () => void;
  /** Loaded chips outlive `init`. */
  cachesChips?: boolean;
  leavesOnFailure?: boolean;
}

export class Panel implements Host {
  /** Replies may arrive while the panel is closed. */
  readonly released = false;
  filterState: Field[] = [];
  /** Chips that replace those of the definition, by item key. */
  readonly dataSources = new Map<string, Choices>();
  private layer?: Layer;
  private above?: () => TemplateResult;

  constructor(
    private readonly initOptions: readonly FilterOption[],
    private readonly settings: PanelSettings,
  ) {
    this.init();
  }

  runOwned<T>(action: () => T): T {
    return action();
  }

  get isWriting(): boolean {
    return this.layer?.isWriting ?? false;
  }

  async write(action: () => unknown): Promise<void> {
    await this.layer?.write(action);
  }

  /** Rebuilds all items with these values; `exactly` ignores their `starts`. */
  init(values: FilterValues = {}, exactly = false): void {
    this.above = undefined;
    this.filterState = this.initOptions.map((option) => option(this));
    for (const field of this.filterState) field.begin(values, exactly);
    this.render();
  }

  /** The chips item with this key, for items that depend on each other. */
  chips(key: string): Chips {
    const field = this.filterState.find((one) => one.key === key);
    if (!(field instanceof Chips)) throw new Error(`The filter has no chips "${key}"`);
    return field;
  }

  /** Empties the item with this key, for one that another choice replaces. */
  empty(key: string): void {
    this.filterState.find((one) => one.key === key)?.clear();
    this.render();
  }

  setDataSource(key: string, dataSource: Choices): void {
    this.dataSources.set(key, dataSource);
    const field = this.filterState.find((one) => one.key === key);
    if (field instanceof Chips) field.replace(dataSource);
  }

  cacheChips(key: string, chips: Choices): void {
    if (this.settings.cachesChips) this.dataSources.set(key, chips);
  }

  values(): FilterValues {
    return Object.assign({}, ...this.filterState.map((field) => field.values()));
  }

  clear(): void {
    for (const field of this.filterState) field.clear();
    this.render();
  }

  /* ---------- Opening and closing ---------- */

  get isOpen(): boolean {
    return this.layer !== undefined;
  }

  /** Replaces any other open panel. */
  open(): void {
    if (this.layer) return;
    hidePanel();
    this.layer = openLayer({
      kind: "side",
      className: "filter",
      view: () => this.filterCompTpl(),
      onClose: () => this.leave(),
      onBackKey: () => this.close(),
    });
  }
  close(): void {
    this.layer?.close();
  }
  private leave(): void {
    this.layer = undefined;
    this.above = undefined;
  }

  render(): void {
    this.layer?.render();
  }
  onRelease(): void {}

  /** Shows a picker view over the items. */
  cover(view: () => TemplateResult): void {
    this.above = view;
    this.render();
  }
  uncover(): void {
    this.above = undefined;
    this.render();
  }

  /** Closes the panel while a picker page is open, and reopens it on return. */
  async hideWhile(openPage: () => Promise<void>): Promise<void> {
    const home = mainView()?.currentPage;
    this.close();
    await openPage();
    const opened = mainView()?.currentPage;
    const reopen = () => {
      if (mainView()?.currentPage === home && !home?.released) this.open();
    };
    if (opened && opened !== home) opened.onRelease(reopen);
    else reopen();
  }

  /* ---------- Failures ---------- */

  /** Loads an item's choices. A failed request is reported unless the user has left the layer that made it. */
  async attempt<T>(fetch: () => Promise<T>, layer = this.above): Promise<T | undefined> {
    try {
      return await fetch();
    } catch (failure) {
      if (layer && layer !== this.above && failure instanceof ServiceError) return undefined;
      report(failure);
      if (failure instanceof ServiceError && failure.kind !== "session") this.leavePage();
      return undefined;
    }
  }

  /** Goes back once, even if several requests fail together. */
  leavePage(): void {
    if (!this.layer || !this.settings.leavesOnFailure) return;
    this.close();
    void goBack();
  }

  /* ---------- The view ---------- */

  /** A second tap, while the panel slides away, would confirm the values that the first one cleared. */
  private confirm(): void {
    if (this.layer) this.settings.confirm();
  }

  private filterCompTpl(): TemplateResult {
    const clear = this.settings.clear ?? (() => this.clear());
    return html`
      <div class="filter-body" ?inert=${this.above !== undefined}>
        ${content(
          this.filterState.map((field) => (field.hidden ? nothing : field.view())),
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

const hidePanel = (): void =>
  openLayers()
    .findLast(({ options }) => options.kind === "side")
    ?.close();
