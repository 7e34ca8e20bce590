/**
 * The base of every filter item: its view, its choice and its request parameters. Each kind is a subclass with a
 * function that declares it (`chips`, `choice`, `range` …). An area that needs a special item adds its own subclass.
 */
import { html, type TemplateResult } from "lit-html";
import type { Panel } from "#blocks/filter/panel";
import type { Part } from "#screen/views";

/** A choice's label and the value that is sent. */
export interface Choice {
  name: string;
  value: string;
  /** The source record, for pickers that reopen with it selected. */
  record?: object;
}
export type Choices = readonly Choice[];

/** The choices by item key. */
export type FilterValues = Readonly<Partial<Record<string, Choices>>>;

/** Request parameters by name. */
export type FilterData = Record<string, string | number | string[]>;

/** The values joined by ","; an "all" choice has no value. */
export const joined = (choices: Choices = []): string =>
  choices
    .map(({ value }) => value)
    .filter(Boolean)
    .join();
export const namesOf = (choices: Choices = []): string => choices.map(({ name }) => name).join();

/** For a filter's `request`: gives parameters the service's names. */
export const renamed =
  (names: Readonly<Record<string, string>>) =>
  (data: FilterData): FilterData =>
    Object.fromEntries(Object.entries(data).map(([key, value]) => [names[key] ?? key, value]));

/** One item of a filter definition. */
export type FilterOption = (panel: Panel) => Field;

export interface FieldSettings {
  /** The name of the request parameter. */
  key: string;
  label: string;
  hidden?: boolean;
  /** The choice that the panel opens with, given the applied one. */
  starts?: (applied?: Choices) => Choices | undefined;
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

  /** Presets the item from the applied values; `exactly` ignores `starts`. */
  begin(values: FilterValues, exactly: boolean): void {
    const applied = values[this.key];
    const { starts } = this.settings;
    this.chosen = starts && !exactly ? starts(applied) : applied;
  }

  clear(): void {
    this.chosen = [];
  }

  values(): FilterValues {
    return { [this.key]: this.chosen ?? [] };
  }

  /** Whether the item takes more than one choice. */
  protected get isMulti(): boolean {
    return false;
  }

  /** The item's request parameters; an undefined one is left out. */
  params(arrays: boolean): Partial<FilterData> {
    const values = (this.chosen ?? []).map(({ value }) => value).filter(Boolean);
    return { [this.key]: arrays && this.isMulti ? values : values.join() };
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
