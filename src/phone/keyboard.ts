/**
 * Keeps the focused field above the on-screen keyboard. Some phones shrink the window for the keyboard, others overlay
 * it; either way the visual viewport gets smaller.
 */

/** Pixels between the field and the keyboard, so that the next field can be reached as well. */
const APART = 80;
const KEYBOARD_RISES = 500;
/** Browser toolbars take less of the screen than a keyboard does. */
const OPEN_BELOW = 0.75;

const visibleHeight = (): number => window.visualViewport?.height ?? window.innerHeight;

export function watchKeyboard(): void {
  const whole = visibleHeight();
  const look = () => {
    const field = document.activeElement;
    const isTyping = visibleHeight() < whole * OPEN_BELOW && field?.matches("input, textarea");
    // For forms that hide their bottom bar meanwhile.
    document.body.classList.toggle("is-typing", isTyping === true);
    if (field && isTyping) bringIntoSight(field);
  };
  window.visualViewport?.addEventListener("resize", look);
  // Moving between fields keeps the keyboard open, so no resize event fires.
  document.addEventListener("focusin", () => setTimeout(look, KEYBOARD_RISES));
}

function bringIntoSight(field: Element): void {
  const { top, bottom } = field.getBoundingClientRect();
  if (top < 0 || bottom > visibleHeight() - APART) field.scrollIntoView({ block: "center" });
}

/** Moves the caret to the end, since users who tap a filled field mostly want to append. */
export function moveEnd(field: HTMLInputElement | HTMLTextAreaElement): void {
  field.focus();
  // Fields for numbers have no caret that can be set.
  if (field.selectionStart !== null) field.setSelectionRange(field.value.length, field.value.length);
}
