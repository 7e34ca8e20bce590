/**
 * The filter of a list page, built from a plain list of items and read as one map of request keys:
 *
 *     filter = new Filter([{ type: "checklist", label: "终端类型", key: "typeIds", multi: true, dataSource: [] }], () => {
 *       this.conditions = this.filter.getFilterData();
 *       void this.list.reload();
 *     });
 *     // … when the types have come: filter.setDataSource("typeIds", Filter.formatChecklist(types));
 *     // … the filter button: filter.show();
 *
 * After a confirmation it stands empty again, while the list keeps the map it was given.
 */

import { Chips, chips } from "#blocks/filter/chips";
import { date, range } from "#blocks/filter/dates";
import { text } from "#blocks/filter/entries";
import { type Choice, type Choices, type Field, joined, type PanelItem } from "#blocks/filter/field";
import { hidePanel, isPanelOpen, Panel } from "#blocks/filter/panel";
import { type ReferSettings, refer } from "#blocks/filter/refer";
import { toDate } from "#core/dates";
import type { Maybe } from "#core/nullable";

interface Item {
  label: string;
  hidden?: boolean;
}
interface KeyedItem extends Item {
  key: string;
}

export type FilterOption =
  | (KeyedItem & {
      type: "checklist";
      dataSource: Choices;
      multi?: boolean;
      /** After a tap on one of the chips, on or off. */
      onChoose?: (tapped: Choice) => void;
    })
  | ({ type: "refer" } & ReferSettings)
  | (KeyedItem & { type: "date"; default?: string })
  | (Item & { type: "daterange"; startKey: string; endKey: string })
  | (KeyedItem & { type: "manualInput"; placeholder?: string; isLikeSearch?: boolean });

/** A key without a choice is missing, an emptied one holds "". */
export type FilterData = Record<string, string | number>;

const DAY = 86_400_000;

export class Filter {
  /** A screen's own list, with the chips that have come since. */
  readonly initOptions: FilterOption[];
  private readonly panel: Panel;

  constructor(options: readonly FilterOption[], afterConfirm: () => void) {
    this.initOptions = [...options];
    const items = options.map(
      (_, index): PanelItem =>
        (panel) =>
          itemOf(this.initOptions[index]!)(panel),
    );
    this.panel = new Panel(items, {
      confirm: () => {
        afterConfirm();
        this.hide();
        this.init();
      },
      clear: () => this.init(),
      closesFirst: true,
    });
  }

  /** Makes all items anew, with nothing chosen. */
  init(): void {
    this.panel.begin();
  }

  show(): void {
    this.panel.open();
  }
  hide(): void {
    this.panel.close();
  }
  /** Closes whatever panel is open. */
  static hide(): void {
    hidePanel();
  }
  isOpened(): boolean {
    return isPanelOpen();
  }

  /** Puts other chips into the item, for good; none of them is marked. */
  setDataSource(key: string, dataSource: Choices): void {
    const index = this.initOptions.findIndex((option) => "key" in option && option.key === key);
    const option = this.initOptions[index];
    const field = this.panel.fields[index];
    if (option?.type !== "checklist" || !(field instanceof Chips)) return;
    this.initOptions[index] = { ...option, dataSource };
    field.show(dataSource);
  }

  /** Until the panel stands empty again. */
  showItem(key: string, isShown: boolean): void {
    const field = this.panel.field(key);
    if (field) field.hidden = !isShown;
    this.panel.render();
  }

  /** Marks a chip as a tap does. */
  mark(key: string, value: string): void {
    const field = this.panel.field(key);
    if (field instanceof Chips) field.mark(value);
  }

  getFilterData(): FilterData {
    return Object.assign(
      {},
      ...this.initOptions.map((option, index) => read(option, this.panel.fields[index]!)),
    );
  }

  static formatChecklist<R extends object>(
    rows: readonly R[],
    nameKey: keyof R = "name" as keyof R,
    valueKey: keyof R = "id" as keyof R,
  ): Choices {
    return rows.map((row) => ({ name: String(row[nameKey] ?? ""), value: String(row[valueKey] ?? "") }));
  }

  /** Grades bear the same names in every channel; "A级（核心）" becomes "A级(餐饮)". */
  static formatChecklistToGrades<R extends { canalTypeName?: Maybe<string> }>(
    rows: readonly R[],
    nameKey?: keyof R,
    valueKey?: keyof R,
  ): Choices {
    return Filter.formatChecklist(rows, nameKey, valueKey).map(({ name, value }, index) => ({
      name: `${name.split("（")[0]}${rows[index]?.canalTypeName ? `(${rows[index].canalTypeName})` : ""}`,
      value,
    }));
  }
}

function itemOf(option: FilterOption): PanelItem {
  switch (option.type) {
    case "checklist":
      return chips({ ...option, chips: option.dataSource, choose: option.multi ? "several" : "one" });
    case "refer":
      return refer(option);
    case "date":
      return date({ ...option, opensAt: option.default });
    case "daterange":
      return range(option);
    case "manualInput":
      return text(option);
  }
}

function read(option: FilterOption, field: Field): FilterData {
  if (option.type === "daterange") {
    const { [option.startKey]: start, [option.endKey]: end } = field.values();
    return { ...instant(option.startKey, start), ...instant(option.endKey, end, DAY) };
  }
  const value = joined(field.chosen);
  if (option.type === "checklist" || (option.type === "refer" && field.chosen))
    return { [option.key]: value };
  const isPattern = option.type === "manualInput" && option.isLikeSearch;
  return value ? { [option.key]: isPattern ? `%${value}%` : value } : {};
}

/** The day's first moment on this phone, and `later`. */
const instant = (key: string, day?: Choices, later = 0): FilterData =>
  joined(day) ? { [key]: toDate(joined(day)).getTime() + later } : {};
