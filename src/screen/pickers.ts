/**
 * Picker sheets: `pickDate` with wheels, `pickDay` from a month, `pickOne` from a list. Each
 * resolves once, with undefined if the user cancels.
 *
 *     const day = await pickDay({ value: this.day, title: "计划日期" });
 *     if (day) this.day = day;
 */
import KitPicker, { type Picker } from "framework7/components/picker";
import { html, nothing, type TemplateResult } from "lit-html";
import type { DateInput } from "#core/dates";
import { addWidget, myApp } from "#screen/app";
import { Calendar } from "#screen/calendar";
import {
  type DateLimits,
  type DateMode,
  dateOf,
  lastDay,
  placesOf,
  type Wheel,
  wheelsOf,
  type Years,
} from "#screen/dateWheels";
import { icon } from "#screen/icons";
import { askLayer, type Layer } from "#screen/layer";
import type { Part } from "#screen/views";

export type { DateMode };

export interface DateOptions extends DateLimits {
  mode?: DateMode;
  years?: Years;
  /** The initial value; now by default. */
  value?: DateInput;
  title?: string;
}

export interface DayOptions {
  title?: string;
  /** The day chosen so far, "2024-05-01". */
  value?: string;
  /** The month shown while no day is chosen; the current one by default. */
  opensAt?: string;
}

/** "yyyy-MM-dd", for "year" "yyyy", for "month" "yyyy-MM", for "datetime" with " HH:mm:ss", for "time" "HH:mm". */
export function pickDate(options: DateOptions = {}): Promise<string | undefined> {
  const { mode = "date", title, value } = options;
  const wheels = dateWheels(mode, () => value || Date.now(), undefined, options.years);
  return askLayer<string>({
    kind: "sheet",
    className: "picker-sheet",
    view: (answer, layer) => {
      const done = () => wheels.places && answer(dateOf(mode, wheels.places, options));
      return html`${pickerBar(layer, title, done)}${wheels.view(layer)}`;
    },
  });
}

/** Any wheels side by side, starting at `value`. Answers one value for each wheel. */
export function pickWheels(
  columns: readonly Wheel[],
  { title, value }: { title?: string; value: string[] },
): Promise<string[] | undefined> {
  // The kit writes values and texts into its markup as they are, so it gets positions and escaped texts.
  const wheels = new Wheels(
    columns.map(({ displayValues }) => ({
      values: displayValues.map((_, place) => String(place)),
      displayValues: displayValues.map(escaped),
    })),
    () => columns.map(({ values }, column) => String(Math.max(values.indexOf(value[column]!), 0))),
  );
  const valuesAt = (places: string[]) =>
    places.map((place, column) => columns[column]!.values[Number(place)]!);
  return askLayer<string[]>({
    kind: "sheet",
    className: "picker-sheet",
    view: (answer, layer) =>
      html`${pickerBar(layer, title, () => wheels.places && answer(valuesAt(wheels.places)))}${wheels.view(layer)}`,
  });
}

const escaped = (text: string): string => text.replaceAll("&", "&amp;").replaceAll("<", "&lt;");

/** One tap in the month chooses, which suits days that are near. Answers "yyyy-MM-dd". */
export function pickDay({ title, value, opensAt }: DayOptions = {}): Promise<string | undefined> {
  let calendar: Calendar | undefined;
  return askLayer<string>({
    kind: "sheet",
    className: "picker-sheet",
    view: (answer, layer) => {
      calendar ??= new Calendar(layer, { initialValue: value, opensAt, turnsYears: true });
      calendar.onDateChange = answer;
      return html`${pickerBar(layer, title)}${calendar.view()}`;
    },
  });
}

export interface Option<T> {
  value: T;
  text: Part;
}

/** One tap chooses. */
export const pickOne = <T>(
  options: readonly Option<T>[],
  { title, value }: { title?: string; value?: T } = {},
): Promise<T | undefined> =>
  askLayer<T>({
    kind: "sheet",
    className: "picker-sheet",
    view: (answer, layer) => html`${pickerBar(layer, title)}
      <ul class="picker-options" role="listbox" aria-label=${title || "请选择"}>
        ${options.map(
          (option) => html`<li role="presentation">
            <button type="button" role="option" aria-selected=${option.value === value} @click=${() => answer(option.value)}>
              <span>${option.text}</span>
              ${option.value === value ? icon("done") : nothing}
            </button>
          </li>`,
        )}
      </ul>`,
  });

const pickerBar = (layer: Layer, title: string | undefined, onDone?: () => void) => html`
  <header class="picker-bar">
    <button type="button" @click=${() => layer.close()}>取消</button>
    <h2>${title}</h2>
    ${onDone ? html`<button type="button" class="picker-done" @click=${onDone}>确定</button>` : html`<span></span>`}
  </header>`;

/* ---------- The wheels of the widget kit ---------- */

addWidget(KitPicker);

/** The kit puts the wheels into their sheet once it is open. */
class Wheels {
  private picker?: Picker.Picker;
  private isAskedFor = false;

  constructor(
    private readonly wheels: readonly Wheel[],
    private readonly start: () => string[],
    private readonly turned?: (places: string[], picker: Picker.Picker) => void,
  ) {}

  /** Undefined until then. */
  get places(): string[] | undefined {
    return this.picker?.value as string[] | undefined;
  }

  view(layer: Layer): TemplateResult {
    if (!this.isAskedFor) queueMicrotask(() => this.putInto(layer));
    this.isAskedFor = true;
    return html`<div class="picker-wheels"></div>`;
  }

  private putInto(layer: Layer): void {
    const picker = myApp.picker.create({
      containerEl: layer.el.querySelector<HTMLElement>(".picker-wheels")!,
      rotateEffect: true,
      toolbar: false,
      cols: this.wheels.map((wheel) => ({ ...wheel, textAlign: "center" })),
      value: this.start(),
      on: {
        change: (picker: Picker.Picker, places: unknown) => {
          this.turned?.(places as string[], picker);
          layer.render();
        },
      },
    });
    // With the focus, a wheel turns by the arrow keys.
    for (const wheel of layer.el.querySelectorAll<HTMLElement>(".picker-items")) wheel.tabIndex = 0;
    this.picker = picker;
    layer.onRelease(() => {
      // The kit leaves this listener on, and it throws if a wheel is still turning.
      picker.$el.find(".picker-items").off("scroll");
      picker.destroy();
    });
  }
}

/** The day wheel turns back when the month has no such day. */
function dateWheels(
  mode: DateMode,
  start: () => DateInput,
  turned?: (places: string[]) => void,
  years?: DateOptions["years"],
): Wheels {
  return new Wheels(
    wheelsOf(mode, new Date(), years),
    () => placesOf(mode, start(), new Date(), years),
    (places, picker) => {
      const last = mode === "time" ? undefined : lastDay(places);
      if (last) picker.cols[2]!.setValue(last);
      else turned?.(places);
    },
  );
}
