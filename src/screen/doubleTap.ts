/**
 * The second tap of a double tap must not hit what the first one has brought under the finger: the next row's button,
 * a key that took the place of another, or the layer or dialog that has just opened.
 */
import { calm } from "#screen/app";

declare const APP_HAS_DEV_TOOLS: boolean;

/** Milliseconds after opening in which a tap counts as the second one. */
const DOUBLE_TAP = 350;
/** Milliseconds; what opens later than this after a tap was not opened by it. */
const OPENED_BY_TAP = 1000;

/** Pixels; a finger hits the same spot no better. */
const SAME_SPOT = 24;
const CONTROLS =
  "a, button, input, label, select, summary, textarea, [role=button], [role=tab], [role=option]";

interface Touch {
  control: Element | null;
  isDeletion: boolean;
  x: number;
  y: number;
  time: number;
}

let touched: Touch | undefined;
let isStray = false;

/** A row that was deleted makes room for the next, whose button may even be the same element. */
const deletes = (control: Element | null): boolean =>
  (control?.getAttribute("aria-label") ?? control?.textContent ?? "").trim().startsWith("删除");

function hitsWhatMoved(first: Touch, second: Touch): boolean {
  const isDouble =
    second.time - first.time < DOUBLE_TAP && Math.hypot(second.x - first.x, second.y - first.y) < SAME_SPOT;
  if (!isDouble || !first.control || !second.control) return false;
  if (first.isDeletion && second.isDeletion) return true;
  return first.control !== second.control && !isTested();
}

/** Browser tests tap two controls faster than any person could, and mean both. They run with reduced motion. */
const isTested = (): boolean =>
  APP_HAS_DEV_TOOLS && calm() && new URLSearchParams(location.search).has("test");

globalThis.document?.addEventListener(
  "pointerdown",
  ({ target, clientX: x, clientY: y, timeStamp: time }) => {
    const control = (target as Element).closest(CONTROLS);
    const touch = { control, isDeletion: deletes(control), x, y, time };
    isStray = touched !== undefined && hitsWhatMoved(touched, touch);
    touched = touch;
  },
  true,
);
globalThis.document?.addEventListener(
  "click",
  (tap) => {
    // A key press clicks too, without a tap.
    if (!isStray || tap.detail === 0) return;
    tap.preventDefault();
    tap.stopImmediatePropagation();
  },
  true,
);

const NEVER = Number.NEGATIVE_INFINITY;
let lastTap = NEVER;
globalThis.document?.addEventListener("click", () => (lastTap = performance.now()), true);

/**
 * Swallows such a tap on `el`, which has just opened, and returns the same test for taps on its backdrop. It also swallows
 * those that follow at once: impatient users tap on until they see what has opened.
 */
export function withoutDoubleTap(el: HTMLElement): (tap: Event) => boolean {
  const opened = performance.now();
  let latest = opened - lastTap < OPENED_BY_TAP ? opened : NEVER;
  const isDouble = (tap: Event): boolean => {
    const isSecond = !isTested() && tap.timeStamp - latest < DOUBLE_TAP;
    latest = isSecond ? tap.timeStamp : NEVER;
    return isSecond;
  };
  const swallow = (tap: Event) => {
    if (!isDouble(tap)) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  el.addEventListener("click", swallow, true);
  // A user who has typed into it has seen it.
  el.addEventListener("input", () => (latest = NEVER), true);
  return isDouble;
}
