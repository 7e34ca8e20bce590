/**
 * A month to choose a day from, open on the page:
 *
 *     private readonly calendar = new Calendar(this, { initialValue: this.query.dateStr });
 *     … this.calendar.onDateChange = (day) => this.load(day);
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { format, toDate } from "#core/dates";
import { standdatefmt } from "#screen/helpers/dates";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";

export interface CalendarOptions {
  /** The day chosen at the start, "2024-05-01". */
  initialValue?: string;
  /** The month shown while no day is chosen; the current one by default. */
  opensAt?: string;
  /** Shows the year arrows too. */
  turnsYears?: boolean;
  monthFormat?: string;
  /** Sunday first. */
  weekdayFormat?: readonly string[];
  /** Offers the button that chooses today. */
  gotoday?: boolean;
}

const USUAL = { monthFormat: "YYYY年MM月", weekdayFormat: [..."日一二三四五六"], gotoday: true };

export class Calendar {
  /** Called with the day that the user chose, today again included. */
  onDateChange?: (day: string) => void;
  private readonly options: CalendarOptions & typeof USUAL;
  private day: string;
  /** The first day of the shown month. */
  private month: Date;

  constructor(
    private readonly host: Host,
    options: CalendarOptions = {},
  ) {
    this.options = this.initOptions(options);
    this.day = options.initialValue ?? "";
    this.month = monthOf(toDate(this.day || options.opensAt || Date.now()));
  }

  initOptions(options: CalendarOptions): CalendarOptions & typeof USUAL {
    return { ...USUAL, ...options } as CalendarOptions & typeof USUAL;
  }

  view(): TemplateResult {
    const { monthFormat, weekdayFormat, gotoday, turnsYears } = this.options;
    const turn = (months: number, text: string, sign: string) =>
      html`<button type="button" class="rd-turn" aria-label=${text} @click=${() => this.turn(months)}>${icon(sign)}</button>`;
    return html`<section class="rd-month">
      ${gotoday ? html`<button type="button" class="rd-gotoday" @click=${() => this.choose(new Date())}>今日</button>` : nothing}
      <header class="rd-head">
        ${turnsYears ? turn(-12, "上一年", "chevron_left_2") : nothing}${turn(-1, "上个月", "back")}
        <h2 aria-live="polite">${format(this.month, monthFormat.replaceAll("Y", "y"))}</h2>
        ${turn(1, "下个月", "forward")}${turnsYears ? turn(12, "下一年", "chevron_right_2") : nothing}
      </header>
      <div class="rd-days">
        ${weekdayFormat.map((name) => html`<span class="rd-weekday">${name}</span>`)}
        ${daysAround(this.month).map((date) => this.dayView(date))}
      </div>
    </section>`;
  }

  private dayView(date: Date): TemplateResult {
    const day = standdatefmt(date);
    const marks = [
      "rd-day",
      date.getMonth() !== this.month.getMonth() && "rd-day-other",
      day === standdatefmt(new Date()) && "rd-day-today",
      day === this.day && "rd-day-chosen",
    ];
    return html`<button type="button" class=${marks.filter(Boolean).join(" ")} data-day=${day}
      aria-pressed=${day === this.day} @click=${() => this.choose(date)}><span>${date.getDate()}</span></button>`;
  }

  private turn(months: number): void {
    this.month = new Date(this.month.getFullYear(), this.month.getMonth() + months);
    this.host.render();
  }

  private choose(date: Date): void {
    this.day = standdatefmt(date);
    this.month = monthOf(date);
    this.host.render();
    this.onDateChange?.(this.day);
  }
}

const monthOf = (date: Date): Date => new Date(date.getFullYear(), date.getMonth());

/** The month's days, filled up to whole weeks from Sunday on. */
function daysAround(month: Date): Date[] {
  const [year, index] = [month.getFullYear(), month.getMonth()];
  const before = month.getDay();
  const length = new Date(year, index + 1, 0).getDate();
  const cells = Math.ceil((before + length) / 7) * 7;
  return Array.from({ length: cells }, (_, cell) => new Date(year, index, cell - before + 1));
}
