/** Filter items that are edited in the panel itself: a text field and a switch. */
import { html, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import {
  type Choices,
  Field,
  type FieldSettings,
  type FilterData,
  type FilterOption,
  joined,
} from "#blocks/filter/field";
import { formRow, switchField } from "#screen/views";

/** Wraps a text as a choice; an empty text is no choice. */
export const written = (text: string): Choices => (text ? [{ name: text, value: text }] : []);

export interface TextSettings extends FieldSettings {
  placeholder?: string;
  /** Sends "%text%", which a `search_LIKE_…` parameter needs to find the text anywhere. */
  isLikeSearch?: boolean;
}

class Text extends Field<TextSettings> {
  readonly type = "manualInput";

  override params(): Partial<FilterData> {
    const text = joined(this.chosen);
    if (!text) return { [this.key]: undefined };
    return { [this.key]: this.settings.isLikeSearch ? `%${text}%` : text };
  }

  view(): TemplateResult {
    const { label, placeholder = "请输入" } = this.settings;
    return this.frame(
      html`<h2>${label}</h2>
        <input class="filter-text" id="manualInputId-${this.key}" aria-label=${label} placeholder=${placeholder} autocomplete="off"
          .value=${live(joined(this.chosen))} @input=${(event: Event) => this.choose(written((event.target as HTMLInputElement).value))} />`,
    );
  }
}

export interface SwitchSettings extends FieldSettings {
  on: string;
  off: string;
}

class Switch extends Field<SwitchSettings> {
  readonly type = "switch";

  private get isOn(): boolean {
    return joined(this.chosen) === this.settings.on;
  }
  /** A switch has no state to clear. */
  override clear(): void {}
  override params(): Partial<FilterData> {
    const { on, off } = this.settings;
    return { [this.key]: this.isOn ? on : off };
  }

  view(): TemplateResult {
    const { label, on } = this.settings;
    const turn = () => this.choose(written(this.isOn ? "" : on));
    return this.frame(
      formRow({
        label,
        field: switchField({ label, isOn: this.isOn, turn }),
      }),
      "filter-line",
    );
  }
}

export const text =
  (settings: TextSettings): FilterOption =>
  (panel) =>
    new Text(panel, settings);
export const toggle =
  (settings: SwitchSettings): FilterOption =>
  (panel) =>
    new Switch(panel, settings);
