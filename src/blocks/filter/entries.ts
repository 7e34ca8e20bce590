/** What is typed into the panel itself, or switched there. */
import { html, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { type Choices, Field, type FieldSettings, joined, type PanelItem } from "#blocks/filter/field";
import { formRow, switchField } from "#screen/views";

/** A text as a choice; an empty one is none. */
export const written = (text: string): Choices => (text ? [{ name: text, value: text }] : []);

export interface TextSettings extends FieldSettings {
  placeholder?: string;
}

class Text extends Field<TextSettings> {
  readonly type = "manualInput";

  override params(): Record<string, unknown> {
    return { [this.key]: joined(this.chosen) };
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
  override params(): Record<string, unknown> {
    const { on, off } = this.settings;
    return { [this.key]: this.isOn ? on : off };
  }

  view(): TemplateResult {
    const { label, on, off } = this.settings;
    const turn = () => this.choose(written(this.isOn ? off : on));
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
  (settings: TextSettings): PanelItem =>
  (panel) =>
    new Text(panel, settings);
export const toggle =
  (settings: SwitchSettings): PanelItem =>
  (panel) =>
    new Switch(panel, settings);
