/** Choices to mark by a tap, all of them on show. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type Choice, type Choices, Field, type FieldSettings, type PanelItem } from "#blocks/filter/field";
import type { Panel } from "#blocks/filter/panel";
import { button, loader, type Part } from "#screen/views";

export interface ChipsSettings extends FieldSettings {
  chips: Choices | (() => Promise<Choices>);
  /** "several" unless given. "one": a second tap takes the mark back; "always one": only another chip does. */
  choose?: "several" | "one" | "always one";
  /** Values stand in the order of the chips, or in that of the taps. */
  order?: "shown" | "tapped";
  /** A value that none of the chips has counts all the same. */
  keepsUnknown?: boolean;
  /** Chips below each other, for long texts. */
  lines?: boolean;
  /** Further choices, which take the place of those on show. */
  more?: () => Promise<Choices>;
  onChoose?: (tapped: Choice, panel: Panel) => void;
}

export class Chips extends Field<ChipsSettings> {
  readonly type = "checklist";
  /** Nothing while they are on their way. */
  private shown?: Choices;
  private asked?: () => Promise<Choices>;
  private hasFailed = false;
  private hasMore = false;

  override begin(...given: Parameters<Field["begin"]>): void {
    super.begin(...given);
    const { chips } = this.settings;
    this.shown = undefined;
    if (typeof chips !== "function") this.fill(chips);
  }

  /** Unless the table says otherwise nothing is marked: the user chooses afresh. */
  protected override taken(): undefined {
    return undefined;
  }

  /** Asks for chips to put in the place of those on show; marks stay where their values come again. */
  async load(chips: () => Promise<Choices>): Promise<void> {
    this.asked = chips;
    this.hasFailed = false;
    this.panel.render();
    const loaded = await this.panel.attempt(chips);
    if (this.asked !== chips) return;
    this.hasFailed = !loaded;
    if (loaded) this.fill(loaded);
    this.hasMore = this.settings.more !== undefined && Boolean(loaded?.length);
    this.panel.render();
  }

  /** Puts other chips in the place of those on show; none is marked. */
  show(chips: Choices): void {
    if (this.chosen) this.chosen = [];
    this.fill(chips);
    this.panel.render();
  }

  private fill(chips: Choices): void {
    this.shown = chips;
    const among = (choices: Choices, value: string) => choices.some((one) => one.value === value);
    const { chosen } = this;
    if (!chosen) return;
    const strange = this.settings.keepsUnknown ? chosen.filter(({ value }) => !among(chips, value)) : [];
    this.chosen = [...chips.filter(({ value }) => among(chosen, value)), ...strange];
  }

  /** Marks the chip with this value as a tap does. */
  mark(value: string): void {
    const chip = this.shown?.find((one) => one.value === value);
    if (chip && !this.isMarked(chip)) this.tap(chip);
  }

  private isMarked(chip: Choice): boolean {
    return this.chosen?.includes(chip) ?? false;
  }

  tap(chip: Choice): void {
    const { choose = "several", order, onChoose } = this.settings;
    const others = choose === "several" ? (this.chosen ?? []).filter((one) => one !== chip) : [];
    const stays = !this.isMarked(chip) || choose === "always one";
    const chosen = stays ? [...others, chip] : others;
    this.choose(order === "tapped" ? chosen : (this.shown ?? []).filter((one) => chosen.includes(one)));
    onChoose?.(chip, this.panel);
  }

  override params(): Record<string, unknown> {
    const { choose = "several" } = this.settings;
    if (choose === "several") return super.params();
    const [only] = this.chosen ?? [];
    return only ? { [this.key]: only.value } : {};
  }

  view(): TemplateResult {
    const { label, choose = "several", lines } = this.settings;
    const { shown, hasMore } = this;
    return this.frame(
      html`<h2>${label}</h2>
        <div class="filter-chips ${lines ? "filter-lines" : ""} ui-checklist-list" role="group" aria-label=${label} data-multi=${choose === "several"}>
          ${shown?.map((chip) => this.chip(chip)) ?? this.instead()}
        </div>
        ${hasMore ? button({ text: "更多", kind: "plain", onClick: () => void this.showMore() }) : nothing}`,
      shown?.length === 0 ? "filter-bare" : "",
    );
  }

  /** Chips are asked for when their item is first on show. */
  private instead(): Part {
    const { chips } = this.settings;
    if (typeof chips !== "function") return nothing;
    const load = () => void this.load(chips);
    if (this.hasFailed) return button({ text: "重新加载", kind: "plain", onClick: load });
    queueMicrotask(() => this.asked || load());
    return loader();
  }

  private chip(chip: Choice): TemplateResult {
    const isMarked = this.isMarked(chip);
    return html`<button type="button" class="ui-checklist-item ${isMarked ? "active" : ""}" data-id=${chip.value}
      aria-pressed=${isMarked} @click=${() => this.tap(chip)}><span>${chip.name}</span></button>`;
  }

  private async showMore(): Promise<void> {
    const more = await this.panel.attempt(this.settings.more!);
    if (!more?.length) return;
    this.hasMore = false;
    this.show(more);
  }
}

export const chips =
  (settings: ChipsSettings): PanelItem =>
  (panel) =>
    new Chips(panel, settings);
