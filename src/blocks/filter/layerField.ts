/** The base of filter items that show one line in the panel and open a layer over it for the choice. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type Choices, Field, type FieldSettings, namesOf } from "#blocks/filter/field";
import type { BarButton, Part } from "#screen/views";
import { content, formRow, navbar } from "#screen/views";

/** The label for "no choice", in the row and in the layer. */
export const ALL = "全部";

export interface LayerFieldSettings extends FieldSettings {
  /** The layer's title; the label by default. */
  title?: string;
}

export interface LayerParts {
  inner: Part;
  right?: BarButton[];
  /** Between the bar and the rows, such as a search field or a trail. */
  above?: Part;
  below?: Part;
  back?: () => void;
}

export abstract class LayerField<S extends LayerFieldSettings = LayerFieldSettings> extends Field<S> {
  /** Opens the layer with the row's current choice highlighted. */
  protected abstract open(): void;

  /** Without a choice the line reads "全部". */
  protected get text(): string {
    return this.chosen?.length ? namesOf(this.chosen) : ALL;
  }

  view(): TemplateResult {
    const text = html`<span class="ui-filter-item-selected">${this.text}</span>`;
    return this.frame(
      formRow({ label: this.settings.label, field: text, onClick: () => this.open() }),
      "filter-line",
    );
  }

  protected layer({ inner, right, above, below, back }: LayerParts): TemplateResult {
    const leave = back ?? (() => this.panel.uncover());
    const left = { icon: "back", label: "返回", className: "back J-back", onClick: leave };
    return html`${navbar({ title: this.settings.title ?? this.settings.label, left, right })}${above ?? nothing}${content(inner, "chose-area")}${below ?? nothing}`;
  }

  protected take(choices: Choices): void {
    this.chosen = choices;
    this.panel.uncover();
  }
}
