/**
 * Choosing from below the thumb: `pickDate` and `pickDateRange` with wheels, `pickOne` from a list. Each answers
 * once, with nothing when the user has changed his mind.
 *
 *     const day = await pickDate({ value: this.day, title: "计划日期" });
 *     if (day) this.day = day;
 */
import type { Picker } from "framework7/components/picker";
import { html, nothing } from "lit-html";
import { rest } from "#core/config";
import type { DateInput } from "#core/dates";
import { notices } from "#core/notices";
import { widget } from "#screen/app";
import {
  type DateLimits,
  type DateMode,
  dateOf,
  lastDay,
  placesOf,
  type Wheel,
  wheelsOf,
} from "#screen/dateWheels";
import { icon } from "#screen/icons";
import { askLayer, type Layer } from "#screen/layer";
import type { Part } from "#screen/views";

export type { DateMode };

export interface DateOptions extends DateLimits {
  mode?: DateMode;
  /** Where the wheels begin; now unless given. */
  value?: DateInput;
  title?: string;
}

export interface DayRange {
  start: string;
  end: string;
}

/** "yyyy-MM-dd", for "datetime" with " HH:mm:ss", for "time" "HH:mm". */
export async function pickDate(options: DateOptions = {}): Promise<string | undefined> {
  const { mode = "date", title, value } = options;
  const makeWheels = await loadWheels();
  if (!makeWheels) return undefined;
  let wheels: Wheels | undefined;
  return askLayer<string>({
    kind: "sheet",
    className: "picker-sheet",
    view: (answer, layer) => {
      queueMicrotask(() => {
        wheels ??= makeWheels(layer, mode, value || Date.now());
      });
      return html`${pickerBar(layer, title, () => wheels && answer(dateOf(mode, wheels.places, options)))}
        <div class="picker-wheels"></div>`;
    },
  });
}

/** Two days, the first never after the second. */
export async function pickDateRange(
  options: Omit<DateOptions, "mode" | "value"> & Partial<DayRange> = {},
): Promise<DayRange | undefined> {
  const makeWheels = await loadWheels();
  if (!makeWheels) return undefined;
  const today = dateOf("date", placesOf("date", Date.now()), options);
  const range: DayRange = { start: options.start || today, end: options.end || today };
  let side: keyof DayRange = "start";
  let wheels: Wheels | undefined;
  return askLayer<DayRange>({
    kind: "sheet",
    className: "picker-sheet",
    view: (answer, layer) => {
      const turned = (places: string[]) => {
        range[side] = dateOf("date", places, options);
        if (range.start > range.end) range[side === "start" ? "end" : "start"] = range[side];
        layer.draw();
      };
      queueMicrotask(() => {
        wheels ??= makeWheels(layer, "date", range.start, turned);
      });
      const show = (chosen: keyof DayRange) => {
        side = chosen;
        wheels?.turnTo(range[side]);
        layer.draw();
      };
      const end = (key: keyof DayRange, text: string) => html`
        <button type="button" role="tab" class="picker-side" aria-selected=${key === side} @click=${() => show(key)}>
          <small>${text}</small>${range[key]}
        </button>`;
      return html`${pickerBar(layer, options.title, () => answer({ ...range }))}
        <div class="picker-sides" role="tablist">${end("start", "开始日期")}${end("end", "结束日期")}</div>
        <div class="picker-wheels"></div>`;
    },
  });
}

export interface Option<T> {
  value: T;
  text: Part;
  /** A smaller line below. */
  note?: Part;
  disabled?: boolean;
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
      <ul class="picker-options" role="listbox">
        ${options.map(
          (option) => html`<li>
            <button type="button" role="option" aria-selected=${option.value === value} ?disabled=${option.disabled} @click=${() => answer(option.value)}>
              <span>${option.text}${option.note ? html`<small>${option.note}</small>` : nothing}</span>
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

interface Wheels {
  readonly places: string[];
  turnTo(date: DateInput): void;
}

type MakeWheels = (
  layer: Layer,
  mode: DateMode,
  start: DateInput,
  turned?: (places: string[]) => void,
) => Wheels;

/** Nothing when they cannot be fetched; the user has been told. */
async function loadWheels(): Promise<MakeWheels | undefined> {
  try {
    const kit = await widget(() => import("framework7/components/picker"));
    return (layer, mode, start, turned) => {
      const picker = kit.picker.create({
        containerEl: layer.el.querySelector<HTMLElement>(".picker-wheels")!,
        rotateEffect: true,
        toolbar: false,
        cols: wheelsOf(mode).map((wheel: Wheel) => ({ ...wheel, textAlign: "center" })),
        value: placesOf(mode, start),
        on: {
          change(picker: Picker.Picker, places: unknown) {
            const last = mode === "time" ? undefined : lastDay(places as string[]);
            if (last) picker.cols[2]!.setValue(last);
            else turned?.(places as string[]);
          },
        },
      });
      layer.onRelease(() => picker.destroy());
      return {
        get places() {
          return picker.value as string[];
        },
        turnTo: (date) => picker.setValue(placesOf(mode, date)),
      };
    };
  } catch (failure) {
    console.error("wheels not loaded", failure);
    notices.toast(rest.runtime.netError, "error");
    return undefined;
  }
}
