/**
 * The filter of a list: a table of items, shown in a side panel and read as request parameters.
 *
 *     const routeFilter: FilterDefinition = {
 *       items: [
 *         chips({ key: "search_IN_type", label: "类型", chips: async () => formatChecklist(await routeTypes()) }),
 *         refer({ key: "search_IN_person", label: "人员", referType: "person", multi: true }),
 *         range({ startKey: "search_GTE_date", endKey: "search_LT_date", label: "日期" }),
 *       ],
 *     };
 *
 *     filter = listFilter(this, routeFilter, () => this.list.reloadFromTop());
 *     list = pagedList(this, { load: () => listRoutes({ sort: "ts,desc", ...this.filter.getFilterData() }), row });
 *     view = () => html`${navbar({ title: "路线" })}${listBar({ filter: this.filter })}${content(this.list.view())}`;
 *
 * Kinds of items: `chips` (chips.ts), `refer` (refer.ts), `choice` (choice.ts), `area` and `division` (places.ts),
 * `picked` (picked.ts), `date` and `range` (dates.ts), `text` and `toggle` (entries.ts).
 */
import {
  type Choices,
  type FilterData,
  type FilterOption,
  type FilterValues,
  joined,
} from "#blocks/filter/field";
import { Panel } from "#blocks/filter/panel";
import type { Host } from "#screen/page";

export interface FilterDefinition {
  items: readonly FilterOption[];
  /**
   * What the panel shows when it opens again.
   * - "applied" (default): the list's filter. Unconfirmed changes are dropped.
   * - "blank": nothing after a confirm, while the list stays filtered. Unconfirmed changes are kept.
   * - "as left": whatever it showed last. Every request reads it, confirmed or not, from the first one on.
   */
  reopens?: "applied" | "blank" | "as left";
  /** Items without a choice: all sent as "", or all left out. By default each kind of item decides. */
  empty?: "send" | "omit";
  /** Items with several choices send arrays instead of "a,b". */
  arrays?: boolean;
  /** Renames or combines parameters, where the item keys aren't the service's names. */
  request?: (data: FilterData) => FilterData;
  /** Whether the button shows the filter as set; by default, when any item has a value. */
  isSet?: (values: FilterValues) => boolean;
  onOpen?: (panel: Panel) => void;
  /** If an item's choices can't be loaded, closes the panel and goes back one page. */
  leavesOnFailure?: boolean;
}

export class Filter {
  private readonly panel: Panel;
  private applied: { values: FilterValues; data: FilterData } = { values: {}, data: {} };

  constructor(
    private readonly host: Host,
    private readonly definition: FilterDefinition,
    private readonly afterConfirm: () => unknown,
  ) {
    this.panel = new Panel(definition.items, {
      confirm: () => this.confirm(),
      clear: this.reopens === "blank" ? () => this.panel.init() : undefined,
      cachesChips: this.reopens !== "applied",
      leavesOnFailure: definition.leavesOnFailure,
    });
    host.onRelease(() => this.hide());
  }

  private get reopens(): FilterDefinition["reopens"] {
    return this.definition.reopens ?? "applied";
  }

  /** The request parameters; none before the first confirm. */
  getFilterData(): FilterData {
    return this.reopens === "as left" ? this.toRequest(this.panel) : this.applied.data;
  }

  /** The choices with their names, by item key. */
  get values(): FilterValues {
    return this.reopens === "as left" ? this.panel.values() : this.applied.values;
  }

  get isSet(): boolean {
    const { values } = this;
    return this.definition.isSet?.(values) ?? Object.values(values).some((choices) => joined(choices));
  }

  /** Applies values as a confirm would, without calling `afterConfirm`: a preset, or `{}` to drop the filter. */
  set(values: FilterValues): void {
    const panel =
      this.reopens === "as left" ? this.panel : new Panel(this.definition.items, { confirm() {} });
    panel.init(values, true);
    this.apply(panel);
  }

  /** Replaces the chips of an item for the filter's life; none of them is marked. */
  setDataSource(key: string, dataSource: Choices): void {
    this.panel.setDataSource(key, dataSource);
  }

  show(): void {
    if (this.isOpened()) return;
    if (this.reopens === "applied") this.panel.init(this.applied.values);
    this.definition.onOpen?.(this.panel);
    this.panel.open();
  }
  hide(): void {
    this.panel.close();
  }
  isOpened(): boolean {
    return this.panel.isOpen;
  }

  private confirm(): void {
    this.apply(this.panel);
    this.hide();
    if (this.reopens === "blank") this.panel.init();
    this.afterConfirm();
  }

  private apply(panel: Panel): void {
    this.applied = { values: panel.values(), data: this.toRequest(panel) };
    this.host.render();
  }

  private toRequest(panel: Panel): FilterData {
    const { empty, arrays = false, request = (data) => data } = this.definition;
    const entries = panel.filterState
      .flatMap((field) => Object.entries(field.params(arrays)))
      .map(([key, value]) => [key, empty === "send" ? (value ?? "") : value])
      .filter(([, value]) => value !== undefined && !(empty === "omit" && String(value) === ""));
    return request(Object.fromEntries(entries));
  }
}

export const listFilter = (host: Host, definition: FilterDefinition, afterConfirm: () => unknown): Filter =>
  new Filter(host, definition, afterConfirm);
