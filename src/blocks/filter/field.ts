/**
 * One item of a filter panel: what it shows, what is chosen, what it answers. Each kind is a class of its own with
 * a function that declares it in a table of items: `chips`, `choice`, `date`, `range`, `text` and so on. An area
 * with an item like no other writes its own kind.
 */
import { html, type TemplateResult } from "lit-html";
import type { Panel } from "#blocks/filter/panel";
import type { Part } from "#screen/views";

/** What the user sees of a choice, and what the service gets. */
export interface Choice {
  name: string;
  value: string;
  /** Where it comes from, for pickers that take their choice back. */
  record?: object;
}
export type Choices = readonly Choice[];

/** What is chosen, by item key. No entry: never touched. */
export type PanelValues = Readonly<Partial<Record<string, Choices>>>;

/** As services take several values; a choice that stands for "all" has none. */
export const joined = (choices: Choices = []): string =>
  choices
    .map(({ value }) => value)
    .filter(Boolean)
    .join();
export const namesOf = (choices: Choices = []): string => choices.map(({ name }) => name).join();

/** Whether the values narrow the list at all. */
export const isFiltered = (values: PanelValues): boolean => Object.values(values).some((one) => joined(one));

/** One line of a table of items. */
export type PanelItem = (panel: Panel) => Field;

export interface FieldSettings {
  key: string;
  label: string;
  hidden?: boolean;
  /** What is chosen when the panel opens, in place of what the kind of item does with the list's filter. */
  starts?: (given?: Choices) => Choices | undefined;
}

export abstract class Field<S extends FieldSettings = FieldSettings> {
  abstract readonly type: string;
  hidden: boolean;
  chosen?: Choices;

  constructor(
    protected readonly panel: Panel,
    readonly settings: S,
  ) {
    this.hidden = settings.hidden ?? false;
  }

  get key(): string {
    return this.settings.key;
  }

  /** The panel opens over a list that is filtered by `values`; `exactly` so when it opens a second time. */
  begin(values: PanelValues, exactly: boolean): void {
    const given = values[this.key];
    const { starts } = this.settings;
    if (exactly) this.chosen = given;
    else this.chosen = starts ? starts(given) : this.taken(given);
  }
  protected taken(given?: Choices): Choices | undefined {
    return given;
  }

  clear(): void {
    this.chosen = [];
  }

  /** What the list gets when the panel is confirmed. */
  values(): PanelValues {
    return { [this.key]: this.chosen ?? [] };
  }

  /** What a request of a page with filter rows of its own holds. */
  params(): Record<string, unknown> {
    return { [this.key]: (this.chosen ?? []).map(({ value }) => value) };
  }

  abstract view(): TemplateResult;

  protected choose(choices: Choices): void {
    this.chosen = choices;
    this.panel.render();
  }

  protected frame(inner: Part, className = ""): TemplateResult {
    return html`<div class="filter-item ui-filter-item ${className}" data-type=${this.type} data-key=${this.key}>${inner}</div>`;
  }
}
