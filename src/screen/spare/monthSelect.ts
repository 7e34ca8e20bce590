/**
 * Chooses a run of months within a year, from a sheet that a tap on the input opens:
 *
 *     pageInit() { monthSelect({ input: this.monthsInput, onClose: ({ year, startMonth, endMonth }) => … }); }
 *
 * The input then reads "2019-03~2019-11".
 */
import { html, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";
import { type Layer, openLayer } from "#screen/layer";

/** The months count from 1. */
export interface MonthRange {
  year?: number;
  startMonth?: number;
  endMonth?: number;
}

interface Head extends Required<MonthRange> {
  count: number;
}

export interface MonthSelectParams {
  input?: HTMLInputElement;
  /** What the sheet shows while nothing is chosen; the current month unless given. */
  defaultYear?: number;
  defaultStartMonth?: number;
  defaultEndMonth?: number;
  /** The initial value; it is updated with the user's changes. */
  value?: MonthRange;
  cssClass?: string;
  format?: string;
  headbarTemplate?: (head: Head) => TemplateResult;
  /** After every change of the input. */
  onChange?: (picker: MonthSelect, selection: MonthRange) => void;
  onClose?: (selection: MonthRange) => void;
}

const MONTHS = Array.from({ length: 12 }, (_, index) => index + 1);

export class MonthSelect {
  readonly input?: HTMLInputElement;
  private readonly defaults: Required<MonthRange>;
  private selection: MonthRange;
  /** The text above the months; the selection may be ahead of it or not begun. */
  private head: Head;
  private layer?: Layer;

  constructor(readonly params: MonthSelectParams) {
    const today = new Date();
    const month = today.getMonth() + 1;
    const { defaultYear = today.getFullYear(), defaultStartMonth = month, defaultEndMonth = month } = params;
    this.defaults = { year: defaultYear, startMonth: defaultStartMonth, endMonth: defaultEndMonth };
    this.selection = params.value ?? {};
    this.head = this.headOf(this.selection);
    this.input = params.input;
    if (!this.input) return;
    // Don't bring up the keyboard.
    this.input.readOnly = true;
    this.input.addEventListener("click", () => this.open());
  }

  /** The sheet while it is open. */
  get container(): HTMLElement | undefined {
    return this.layer?.el;
  }

  open(): void {
    if (this.layer) return;
    const { value, cssClass = "" } = this.params;
    this.head = this.headOf({ ...value, ...this.selection });
    this.layer = openLayer({
      kind: "sheet",
      className: `calendar pick-calendar picker-modal ${cssClass}`,
      view: () => this.layout(),
      onClose: () => {
        this.layer = undefined;
      },
    });
  }

  setValue(selection?: MonthRange): void {
    this.updateValue(selection);
  }

  updateValue(selection?: MonthRange): void {
    if (!selection) return;
    const { format = "yyyy-MM~yyyy-MM", onChange } = this.params;
    const { year, startMonth, endMonth } = selection;
    const months = [startMonth, endMonth].map((month) => String(month).padStart(2, "0"));
    const text = format.replaceAll("yyyy", String(year)).replace(/MM/g, () => months.shift() ?? "MM");
    if (this.input) this.input.value = text;
    onChange?.(this, selection);
  }

  /** The confirm button: a start without an end is a range of one month. */
  onPickClose(): void {
    const { selection } = this;
    selection.year ??= this.head.year;
    selection.startMonth ??= this.defaults.startMonth;
    selection.endMonth ??= selection.startMonth;
    this.setValue(selection);
    this.params.onClose?.(selection);
    this.layer?.close();
  }

  layout(): TemplateResult {
    const { head } = this;
    const { headbarTemplate = headbar } = this.params;
    const turn = (years: number, text: string, glyph: string) =>
      html`<button type="button" aria-label=${text} @click=${() => this.turn(years)}>${icon(glyph)}</button>`;
    return html`
      <header class="months-head">${headbarTemplate(head)}</header>
      <div class="months-year">${turn(-1, "上一年", "back")}<b class="num">${head.year}年</b>${turn(1, "下一年", "forward")}</div>
      <div class="months-grid">
        ${MONTHS.map(
          (
            month,
          ) => html`<button type="button" class=${this.marks(month)} data-month=${month} @click=${() => this.tap(month)}>
            <span>${month}月</span></button>`,
        )}
      </div>
      <footer class="bottom-bar"><button type="button" class="action action-main" @click=${() => this.onPickClose()}>确定</button></footer>`;
  }

  private turn(years: number): void {
    this.selection.year = this.head.year + years;
    this.head = this.headOf(this.selection);
    this.layer?.render();
  }

  private tap(month: number): void {
    const { startMonth, endMonth, year = this.head.year } = this.selection;
    if (!startMonth) this.selection.startMonth = month;
    // A tap on a complete range only clears it.
    else if (endMonth) this.selection = {};
    else {
      const [first, last] = [Math.min(startMonth, month), Math.max(startMonth, month)];
      Object.assign(this.selection, { year, startMonth: first, endMonth: last });
      this.head = this.headOf(this.selection);
      this.setValue(this.selection);
    }
    this.layer?.render();
  }

  private marks(month: number): string {
    const { startMonth = 0, endMonth = startMonth } = this.selection;
    const isRun = startMonth !== endMonth && month >= startMonth && month <= endMonth;
    return [
      startMonth === month && "month-start",
      startMonth !== endMonth && endMonth === month && "month-end",
      isRun && "month-through",
    ]
      .filter(Boolean)
      .join(" ");
  }

  private headOf(range: MonthRange): Head {
    const { year, startMonth, endMonth } = { ...this.defaults, ...range };
    const [first, last] = [Math.min(startMonth, endMonth), Math.max(startMonth, endMonth)];
    return { year, startMonth: first, endMonth: last, count: last - first + 1 };
  }
}

export const monthSelect = (params: MonthSelectParams): MonthSelect => new MonthSelect(params);

const headbar = ({ year, startMonth, endMonth, count }: Head) => html`
  <div><small>开始月份</small><b class="num">${year}年${startMonth}月</b></div>
  <span class="num">（共${count}个月）</span>
  <div><small>结束月份</small><b class="num">${year}年${endMonth}月</b></div>`;
