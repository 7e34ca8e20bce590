/**
 * Keeps the field that is being typed in above the on-screen keyboard, on every page. Some phones shrink the
 * window for the keyboard, others lay it over the page; either way the visible part gets smaller.
 */

/** Pixels between the field and the keyboard, so that the next field can be reached as well. */
const APART = 80;
const KEYBOARD_RISES = 500;
/** Bars that come and go take less of the screen than a keyboard does. */
const OPEN_BELOW = 0.75;

const visibleHeight = (): number => window.visualViewport?.height ?? window.innerHeight;

export function watchKeyboard(): void {
  const whole = visibleHeight();
  const look = () => {
    const field = document.activeElement;
    if (visibleHeight() < whole * OPEN_BELOW && field?.matches("input, textarea")) bringIntoSight(field);
  };
  window.visualViewport?.addEventListener("resize", look);
  // From one field to the next the keyboard stays, and nothing changes its size.
  document.addEventListener("focusin", () => setTimeout(look, KEYBOARD_RISES));
}

function bringIntoSight(field: Element): void {
  const { top, bottom } = field.getBoundingClientRect();
  if (top < 0 || bottom > visibleHeight() - APART) field.scrollIntoView({ block: "center" });
}

/** Puts the caret behind the last character: who taps a filled field mostly wants to add to it. */
export function moveEnd(field: HTMLInputElement | HTMLTextAreaElement): void {
  field.focus();
  // Fields for numbers have no caret that can be set.
  if (field.selectionStart !== null) field.setSelectionRange(field.value.length, field.value.length);
}
