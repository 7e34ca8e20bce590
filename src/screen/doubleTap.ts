/** The second tap of a double tap must neither answer nor close the layer or dialog that the first one opened. */
import { calm } from "#screen/app";

/** Milliseconds after opening in which a tap counts as the second one. */
const DOUBLE_TAP = 350;
/** Milliseconds; what opens later than this after a tap was not opened by it. */
const OPENED_BY_TAP = 1000;

let lastTap = Number.NEGATIVE_INFINITY;
globalThis.document?.addEventListener("click", () => (lastTap = performance.now()), true);

/**
 * Swallows such a tap on `el`, which has just opened, and returns the same test for taps on its backdrop. With reduced
 * motion `el` is visible at once, so its taps pass.
 */
export function withoutDoubleTap(el: HTMLElement): (tap: Event) => boolean {
  const opened = performance.now();
  let isExpected = opened - lastTap < OPENED_BY_TAP;
  const isDouble = (tap: Event): boolean => {
    const isSecond = isExpected && tap.timeStamp - opened < DOUBLE_TAP;
    isExpected = false;
    return isSecond;
  };
  const swallow = (tap: Event) => {
    if (!isDouble(tap) || calm()) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  el.addEventListener("click", swallow, true);
  // A user who has typed into it has seen it.
  el.addEventListener("input", () => (isExpected = false), true);
  return isDouble;
}
