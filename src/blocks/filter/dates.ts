/** Filter items for a day and for a range of days. */
import { html, nothing, type TemplateResult } from "lit-html";
import { chipButton } from "#blocks/filter/chipButton";
import { written } from "#blocks/filter/entries";
import {
  Field,
  type FieldSettings,
  type FilterData,
  type FilterOption,
  type FilterValues,
  joined,
} from "#blocks/filter/field";
import type { Panel } from "#blocks/filter/panel";
import { DAY, format, getDaysInMonth, toDate } from "#core/dates";
import { icon } from "#screen/icons";
import { pickDay } from "#screen/pickers";
import { formRow } from "#screen/views";

/** "yyyy-MM-dd", so many days from today. */
export function dayFromNow(days = 0): string {
  const now = new Date();
  return format(new Date(now.getFullYear(), now.getMonth(), now.getDate() + days), "yyyy-MM-dd");
}

/** The same day so many months ago, or the last day of a shorter month. */
export function monthsAgo(months: number, now = new Date()): string {
  const first = new Date(now.getFullYear(), now.getMonth() - months, 1);
  first.setDate(Math.min(now.getDate(), getDaysInMonth(first.getFullYear(), first.getMonth() + 1)));
  return format(first, "yyyy-MM-dd");
}

type Period = { name: string } & ({ days: number } | { months: number });
const startOf = (period: Period): string =>
  "days" in period ? dayFromNow(-period.days) : monthsAgo(period.months);

const dayAfter = (day: string): string => {
  const date = toDate(day);
  return day && format(new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1), "yyyy-MM-dd");
};

type DayFormat = (day: string) => string | number;

/** How a range sends its first and its last day. */
const FORMATS = {
  /** Local midnights in milliseconds; the end is the start of the following day. */
  times: [(day) => toDate(day).getTime(), (day) => toDate(day).getTime() + DAY],
  /** For a service that compares with "at most": the end is the last millisecond of its day. */
  timesAtMost: [(day) => toDate(day).getTime(), (day) => toDate(day).getTime() + DAY - 1],
  /** "yyyy-MM-dd" as picked. */
  days: [(day) => day, (day) => day],
  /** "yyyy-MM-dd"; the end is the following day. */
  daysEndExclusive: [(day) => day, dayAfter],
} satisfies Record<string, [DayFormat, DayFormat]>;

export interface DateSettings extends FieldSettings {
  /** Where the calendar opens while no day is chosen; today unless given. */
  opensAt?: string;
}

class DateField extends Field<DateSettings> {
  readonly type = "date";

  override params(): Partial<FilterData> {
    return { [this.key]: joined(this.chosen) || undefined };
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
  /** "times" by default; or one function for each end. */
  format?: keyof typeof FORMATS | readonly [DayFormat, DayFormat];
  /** The days that the panel opens with, counted from today; by default the applied ones. */
  starts?: readonly [number, number];
  /** Shortcut chips for periods that end today and start so many days or months ago. */
  periods?: readonly Period[];
  /** Sends the marked period's place, from 1, under this name. A second tap on its chip then empties both days. */
  periodKey?: string;
  /** The days can be changed, but not emptied. */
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
    const { startKey: key, label, hidden } = range;
    super(panel, { key, label, hidden });
  }

  override begin(values: FilterValues, exactly: boolean): void {
    const { startKey, endKey, starts } = this.range;
    if (starts && !exactly) [this.start, this.end] = [dayFromNow(starts[0]), dayFromNow(starts[1])];
    else [this.start, this.end] = [joined(values[startKey]), joined(values[endKey])];
  }
  override clear(): void {
    if (!this.range.stays) [this.start, this.end] = ["", ""];
  }

  override values(): FilterValues {
    return { [this.range.startKey]: written(this.start), [this.range.endKey]: written(this.end) };
  }
  override params(): Partial<FilterData> {
    const { startKey, endKey, format = "times", periods = [], periodKey } = this.range;
    const place = periods.findIndex((period) => this.covers(period)) + 1;
    const [first, last] = typeof format === "string" ? FORMATS[format] : format;
    return {
      [startKey]: this.start ? first(this.start) : undefined,
      [endKey]: this.end ? last(this.end) : undefined,
      ...(periodKey && { [periodKey]: place ? String(place) : undefined }),
    };
  }

  view(): TemplateResult {
    const { label, startKey, endKey, periods, stays } = this.range;
    const side = (side: "start" | "end", key: string, text: string) =>
      dayInput({
        id: `${side}date-${key}`,
        label: text,
        day: this[side],
        opensAt: this.start || this.end,
        stays,
        choose: (day) => this.set({ [side]: day }),
      });
    return this.frame(html`
      <h2>${label}</h2>
      <div class="filter-range">${side("start", startKey, "开始日期")}<span>至</span>${side("end", endKey, "结束日期")}</div>
      ${periods ? html`<div class="filter-chips changeDate">${periods.map((period) => this.period(period))}</div>` : nothing}`);
  }

  private covers(period: Period): boolean {
    return this.start === startOf(period) && this.end === dayFromNow();
  }

  private period(period: Period): TemplateResult {
    const isActive = this.covers(period);
    const days =
      isActive && this.range.periodKey
        ? { start: "", end: "" }
        : { start: startOf(period), end: dayFromNow() };
    return chipButton(period.name, isActive, () => this.set(days));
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
  stays?: boolean;
  choose: (day: string) => void;
}

const dayInput = ({ id, label, day, opensAt, stays, choose }: DayInput): TemplateResult => {
  const pick = async () => {
    const picked = await pickDay({ value: day, opensAt, title: label });
    if (picked) choose(picked);
  };
  return html`<span class="filter-day">
    <input readonly id=${id} aria-label=${label} placeholder="请选择" .value=${day} @click=${pick} />
    ${day && !stays ? html`<button type="button" aria-label="清空${label}" @click=${() => choose("")}>${icon("icon-loginclear")}</button>` : nothing}
  </span>`;
};

export const date =
  (settings: DateSettings): FilterOption =>
  (panel) =>
    new DateField(panel, settings);
export const range =
  (settings: RangeSettings): FilterOption =>
  (panel) =>
    new RangeField(panel, settings);
