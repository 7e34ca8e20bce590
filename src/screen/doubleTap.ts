/**
 * People tap twice. The second tap was meant for what the first one was on, and must neither answer nor close what
 * has come up under the finger.
 */
import { calm } from "#screen/app";

/** Milliseconds after which a tap is a new one. */
const LATER = 350;

/**
 * Keeps such a tap from `el`, which has just opened, and tells of a tap beside it whether it is one. Where nothing
 * moves, the user sees at once what he taps.
 */
export function withoutDoubleTap(el: HTMLElement): (tap: Event) => boolean {
  const opened = performance.now();
  let isFirst = true;
  const isDouble = (tap: Event): boolean => {
    const belongs = isFirst && tap.timeStamp - opened < LATER;
    isFirst = false;
    return belongs;
  };
  const swallow = (tap: Event) => {
    if (!isDouble(tap) || calm()) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  el.addEventListener("click", swallow, true);
  return isDouble;
}
