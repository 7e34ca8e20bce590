/** A filter item whose choices are all visible as chips. */
import { html, nothing, type TemplateResult } from "lit-html";
import { chipButton } from "#blocks/filter/chipButton";
import {
  type Choice,
  type Choices,
  Field,
  type FieldSettings,
  type FilterData,
  type FilterOption,
  namesOf,
} from "#blocks/filter/field";
import type { Panel } from "#blocks/filter/panel";
import { nameOrCode } from "#core/texts";
import { icon } from "#screen/icons";
import { button, loader, type Part } from "#screen/views";

const CHIPS_A_LINE = 3;
/** A longer name would wrap in a line of three chips. */
const SHORT_NAME = 6;

/** In Chinese characters; a Latin one counts half. */
const widthOf = (name: unknown): number => String(name).replace(/[ -~]{2}/g, "x").length;

type ChipSource = Choices | (() => Promise<Choices>);

export interface ChipsSettings extends FieldSettings {
  /** A function is called when the item is first shown. */
  chips: ChipSource;
  /** "several" by default. "one": a second tap unmarks the chip; "always one": only another chip does. */
  choose?: "several" | "one" | "always one";
  /** Values are sent in the order of the chips (default), or of the taps. */
  order?: "shown" | "tapped";
  /** Keeps an applied value that none of the chips has. */
  keepsUnknown?: boolean;
  /** "清空" marks the first chip, which stands for "all". */
  clearsToFirst?: boolean;
  /** With this many chips only the first line shows until the label is tapped. */
  foldsFrom?: number;
  /** One chip per line, for long texts. */
  lines?: boolean;
  /** Shown when there are no chips; without it the whole item is hidden then. */
  emptyText?: string;
  /** Loads the chips that the "更多" button shows instead. */
  more?: () => Promise<Choices>;
  /** After a tap on a chip, on or off. */
  onChoose?: (tapped: Choice, panel: Panel) => void;
}

export class Chips extends Field<ChipsSettings> {
  readonly type = "checklist";
  private source: ChipSource = [];
  /** Undefined until they have loaded. */
  private shown?: Choices;
  private isRequested = false;
  private hasFailed = false;
  private hasMore = false;
  private isUnfolded = false;

  override begin(...given: Parameters<Field["begin"]>): void {
    super.begin(...given);
    this.use(this.panel.dataSources.get(this.key) ?? this.settings.chips);
  }

  override clear(): void {
    this.chosen = this.settings.clearsToFirst ? this.shown?.slice(0, 1) : [];
  }

  /** Shows other chips, none of them marked: for an item that depends on another. */
  replace(source: ChipSource): void {
    this.hidden = false;
    this.chosen = [];
    this.use(source);
    this.panel.render();
  }

  /** Also drops the marks: a hidden choice must not narrow the list. */
  hide(): void {
    this.replace([]);
    this.hidden = true;
  }

  private use(source: ChipSource): void {
    this.source = source;
    this.shown = undefined;
    this.isRequested = false;
    this.hasFailed = false;
    this.hasMore = false;
    if (typeof source !== "function") this.fill(source);
  }

  private async load(source: () => Promise<Choices>): Promise<void> {
    this.isRequested = true;
    this.hasFailed = false;
    this.panel.render();
    const loaded = await this.panel.attempt(source);
    if (this.source !== source) return;
    this.hasFailed = !loaded;
    if (loaded) this.fill(loaded);
    if (loaded && source === this.settings.chips && !this.settings.more)
      this.panel.cacheChips(this.key, loaded);
    this.hasMore = this.settings.more !== undefined && Boolean(loaded?.length);
    this.panel.render();
  }

  private fill(chips: Choices): void {
    this.shown = chips;
    const among = (choices: Choices, value: string) => choices.some((one) => one.value === value);
    const { chosen } = this;
    if (!chosen) return;
    const unknown = this.settings.keepsUnknown ? chosen.filter(({ value }) => !among(chips, value)) : [];
    this.chosen = [...chips.filter(({ value }) => among(chosen, value)), ...unknown];
  }

  /** Marks the chip with this value, as a tap does. */
  mark(value: string): void {
    const chip = this.shown?.find((one) => one.value === value);
    if (chip && !this.isMarked(chip)) this.tap(chip);
  }

  private isMarked(chip: Choice): boolean {
    return this.chosen?.includes(chip) ?? false;
  }

  tap(chip: Choice): void {
    const { choose, order, onChoose } = this.settings;
    const others = this.isMulti ? (this.chosen ?? []).filter((one) => one !== chip) : [];
    const stays = !this.isMarked(chip) || choose === "always one";
    const chosen = stays ? [...others, chip] : others;
    this.choose(order === "tapped" ? chosen : (this.shown ?? []).filter((one) => chosen.includes(one)));
    onChoose?.(chip, this.panel);
  }

  protected override get isMulti(): boolean {
    return (this.settings.choose ?? "several") === "several";
  }

  override params(arrays: boolean): Partial<FilterData> {
    // Services that take arrays expect no parameter for an unset single choice.
    return arrays && !this.isMulti && !this.chosen?.length ? { [this.key]: undefined } : super.params(arrays);
  }

  view(): TemplateResult {
    const { label, lines, emptyText, foldsFrom = Number.POSITIVE_INFINITY } = this.settings;
    const { hasMore } = this;
    const folds = (this.shown?.length ?? 0) >= foldsFrom;
    const shown = folds && !this.isUnfolded ? this.shown?.slice(0, CHIPS_A_LINE) : this.shown;
    const isWide = !folds && shown?.some(({ name }) => widthOf(name) > SHORT_NAME);
    const layout = lines ? "filter-lines" : isWide ? "filter-pairs" : "";
    return this.frame(
      html`<h2>${folds ? this.foldButton() : label}</h2>
        <div class="filter-chips ${layout} ui-checklist-list" role="group" aria-label=${label} data-multi=${this.isMulti}>
          ${shown?.map((chip) => this.chip(chip)) ?? this.placeholder()}
          ${shown?.length === 0 && emptyText ? html`<span class="filter-none">${emptyText}</span>` : nothing}
        </div>
        ${hasMore ? button({ text: "更多", kind: "plain", onClick: () => void this.showMore() }) : nothing}`,
      shown?.length === 0 && !emptyText ? "filter-bare" : "",
    );
  }

  /** Names the choice too, since its chip may be folded away. */
  private foldButton(): Part {
    const toggle = () => {
      this.isUnfolded = !this.isUnfolded;
      this.panel.render();
    };
    return html`<button type="button" class="filter-fold" aria-expanded=${this.isUnfolded} @click=${toggle}>
      ${this.settings.label}<span>${namesOf(this.chosen)}</span>${icon(this.isUnfolded ? "arrow_up" : "arrow_down")}
    </button>`;
  }

  private placeholder(): Part {
    const { source } = this;
    if (typeof source !== "function") return nothing;
    const load = () => void this.load(source);
    if (this.hasFailed) return button({ text: "重新加载", kind: "plain", onClick: load });
    queueMicrotask(() => this.isRequested || this.source !== source || load());
    return loader();
  }

  private chip(chip: Choice): TemplateResult {
    const isMarked = this.isMarked(chip);
    return chipButton(chip.name, isMarked, () => this.tap(chip));
  }

  private async showMore(): Promise<void> {
    const { source } = this;
    const more = await this.panel.attempt(this.settings.more!);
    // Another choice may have brought other chips meanwhile.
    if (!more?.length || this.source !== source) return;
    this.use(more);
    this.panel.render();
  }
}

export const chips =
  (settings: ChipsSettings): FilterOption =>
  (panel) =>
    new Chips(panel, settings);

/** For `starts`: the chips open unmarked, even over a filtered list. */
export const unmarked = (): undefined => undefined;

/** Chips from their texts and values: `fixedChips({ 停用: "2", 启用: "1" })`. */
export const fixedChips = (values: Readonly<Record<string, string>>): Choices =>
  Object.entries(values).map(([name, value]) => ({ name, value }));

type Rows = readonly object[] | null | undefined;
const textOf = (row: object | undefined, key: string) =>
  String((row as Record<string, unknown>)?.[key] ?? "");

/** Chips from a service's records. */
export const formatChecklist = (rows: Rows, nameKey = "name", valueKey = "id"): Choices =>
  (rows ?? []).map((row) => ({
    name: nameOrCode(textOf(row, nameKey), textOf(row, "code")),
    value: textOf(row, valueKey),
  }));

/** Grades have the same names in every channel, so "A级（核心）" becomes "A级(餐饮)". */
export const formatChecklistToGrades = (rows: Rows, nameKey?: string, valueKey?: string): Choices =>
  formatChecklist(rows, nameKey, valueKey).map(({ name, value }, index) => {
    const channel = textOf(rows?.[index], "canalTypeName");
    return { name: name.split("（")[0] + (channel && `(${channel})`), value };
  });
