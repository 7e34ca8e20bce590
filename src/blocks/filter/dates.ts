/** Days to pick: one, or the first and the last of a period. */
import { html, nothing, type TemplateResult } from "lit-html";
import { written } from "#blocks/filter/entries";
import { Field, type FieldSettings, joined, type PanelItem, type PanelValues } from "#blocks/filter/field";
import type { Panel } from "#blocks/filter/panel";
import { format, toDate } from "#core/dates";
import { icon } from "#screen/icons";
import { pickDay } from "#screen/pickers";
import { formRow } from "#screen/views";

/** "yyyy-MM-dd", so many days from today. */
export function dayFromNow(days = 0): string {
  const now = new Date();
  return format(new Date(now.getFullYear(), now.getMonth(), now.getDate() + days), "yyyy-MM-dd");
}
const dayAfter = (day: string): string => {
  const date = toDate(day);
  return day && format(new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1), "yyyy-MM-dd");
};

export interface DateSettings extends FieldSettings {
  /** Where the calendar opens while no day is chosen; today unless given. */
  opensAt?: string;
}

class DateField extends Field<DateSettings> {
  readonly type = "date";

  override params(): Record<string, unknown> {
    return { [this.key]: joined(this.chosen) };
  }

  view(): TemplateResult {
    const { label, opensAt } = this.settings;
    const day = dayInput({
      id: `filter-date-${this.key}`,
      label,
      day: joined(this.chosen),
      opensAt,
      choose: (day) => this.choose(written(day)),
    });
    return this.frame(formRow({ label, field: day }), "filter-line");
  }
}

export interface RangeSettings {
  startKey: string;
  endKey: string;
  label: string;
  hidden?: boolean;
  /** The item's own key, where a page's requests name it beside the two days. */
  key?: string;
  /** The days at every opening, counted from today; else those of the list's filter. */
  starts?: readonly [number, number];
  /** Chips for periods up to today, by the days they go back. */
  periods?: readonly { name: string; days: number }[];
  /** The days outlast the panel's clear button. */
  stays?: boolean;
}

class RangeField extends Field {
  readonly type = "daterange";
  private start = "";
  private end = "";

  constructor(
    panel: Panel,
    private readonly range: RangeSettings,
  ) {
    const { key = range.startKey, label, hidden } = range;
    super(panel, { key, label, hidden });
  }

  override begin(values: PanelValues, exactly: boolean): void {
    const { startKey, endKey, starts } = this.range;
    if (starts && !exactly) [this.start, this.end] = [dayFromNow(starts[0]), dayFromNow(starts[1])];
    else [this.start, this.end] = [joined(values[startKey]), joined(values[endKey])];
  }
  override clear(): void {
    if (!this.range.stays) [this.start, this.end] = ["", ""];
  }

  override values(): PanelValues {
    return { [this.range.startKey]: written(this.start), [this.range.endKey]: written(this.end) };
  }
  override params(): Record<string, unknown> {
    const { key, startKey, endKey } = this.range;
    return { ...(key && { [key]: [] }), [startKey]: this.start, [endKey]: dayAfter(this.end) };
  }

  view(): TemplateResult {
    const { label, startKey, endKey, periods } = this.range;
    const side = (side: "start" | "end", key: string, text: string) =>
      dayInput({
        id: `${side}date-${key}`,
        label: text,
        day: this[side],
        opensAt: this.start || this.end,
        choose: (day) => this.set({ [side]: day }),
      });
    return this.frame(html`
      <h2>${label}</h2>
      <div class="filter-range">${side("start", startKey, "开始日期")}<span>至</span>${side("end", endKey, "结束日期")}</div>
      ${periods ? html`<div class="filter-chips changeDate">${periods.map(({ name, days }) => this.period(name, dayFromNow(-days)))}</div>` : nothing}`);
  }

  private period(name: string, start: string): TemplateResult {
    const isActive = this.start === start && this.end === dayFromNow();
    return html`<button type="button" class="ui-checklist-item ${isActive ? "active" : ""}" aria-pressed=${isActive}
      @click=${() => this.set({ start, end: dayFromNow() })}><span>${name}</span></button>`;
  }

  private set(days: { start?: string; end?: string }): void {
    Object.assign(this, days);
    this.panel.render();
  }
}

interface DayInput {
  id: string;
  label: string;
  day: string;
  opensAt?: string;
  choose: (day: string) => void;
}

const dayInput = ({ id, label, day, opensAt, choose }: DayInput): TemplateResult => {
  const pick = async () => {
    const picked = await pickDay({ value: day, opensAt, title: label });
    if (picked) choose(picked);
  };
  return html`<span class="filter-day">
    <input readonly id=${id} aria-label=${label} placeholder="请选择" .value=${day} @click=${pick} />
    ${day ? html`<button type="button" aria-label="清空${label}" @click=${() => choose("")}>${icon("icon-loginclear")}</button>` : nothing}
  </span>`;
};

export const date =
  (settings: DateSettings): PanelItem =>
  (panel) =>
    new DateField(panel, settings);
export const range =
  (settings: RangeSettings): PanelItem =>
  (panel) =>
    new RangeField(panel, settings);
