/** The seven days above the schedule: a tap chooses a day, a swipe the same weekday of the next or the last week. */
import { html, type TemplateResult } from "lit-html";
import { keyed } from "lit-html/directives/keyed.js";
import { isToday } from "#areas/visits/visit";
import { type DateInput, format, getWeek, toDate, weekdayOf } from "#core/dates";
import { standdatefmt } from "#screen/helpers";

const WEEKDAYS = "日一二三四五六";
const WEEK = 7 * 86_400_000;
/** Milliseconds: days nearer to now than this are marked like today. */
const NEAR = 84_399_999;

/** How far the finger has to go, and how much farther aside than up or down. */
const SWIPE = 40;
const ASIDE = 1.5;

/** Keeps the browser from scrolling during a swipe: it would take the next tap as a wish to stop the scrolling. */
const NO_SCROLLING = { handleEvent: (event: Event) => event.preventDefault(), passive: false };

export class WeekStrip {
  private pressedAt?: { x: number; y: number };
  private hasSwiped = false;
  /** The side from which the shown week slides in. */
  private side = "";

  /** A moment within the chosen day, in milliseconds. */
  selected: number;

  /** Begins today unless told otherwise. */
  constructor(
    day: DateInput | undefined,
    private readonly choose: () => void,
  ) {
    this.selected = toDate(day ?? "").getTime() || Date.now();
  }

  view(): TemplateResult {
    const days = getWeek(this.selected);
    return html`
      <div id="scheduledateWrap" class="week-strip" @pointerdown=${this.press} @pointerup=${this.letGo} @touchmove=${NO_SCROLLING}>
        ${keyed(standdatefmt(days[0]!), html`<div class="slide-sale-list ${this.side}">${days.map((day) => this.cell(day))}</div>`)}
      </div>`;
  }

  select(day: number): void {
    const isLater = day > this.selected;
    this.selected = day;
    this.side = isLater ? "from-right" : "from-left";
    this.choose();
  }

  protected mark(day: number): string {
    return Math.abs(day - Date.now()) > NEAR ? "date-Otherlist-active" : "date-list-active";
  }

  private cell(day: number): TemplateResult {
    const isSelected = day === this.selected;
    const date = new Date(day);
    return html`
      <button type="button" class="date-list ${isSelected ? this.mark(day) : ""} ${isToday(day) ? "date-today" : ""}" data-dayid=${day}
        title="${format(day, "M月d日")} ${weekdayOf(day)}" aria-pressed=${isSelected}
        @click=${() => this.hasSwiped || this.select(day)}>
        <small>${isToday(day) ? "今" : WEEKDAYS[date.getDay()]}</small>
        <span class="d-box ${isSelected ? "small-box" : ""}">${date.getDate()}</span>
      </button>`;
  }

  private readonly press = ({ clientX: x, clientY: y }: PointerEvent): void => {
    this.pressedAt = { x, y };
  };

  private readonly letGo = ({ clientX, clientY }: PointerEvent): void => {
    const { x = clientX, y = clientY } = this.pressedAt ?? {};
    this.pressedAt = undefined;
    const aside = clientX - x;
    if (Math.abs(aside) < Math.max(SWIPE, ASIDE * Math.abs(clientY - y))) return;
    // After a swipe with a mouse, the browser also reports a click on the day below it.
    this.hasSwiped = true;
    setTimeout(() => {
      this.hasSwiped = false;
    });
    this.select(this.selected + (aside < 0 ? WEEK : -WEEK));
  };
}
