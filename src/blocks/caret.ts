/**
 * Puts the caret at the end of the text when a tap enters its field: values are right-aligned, so a tap beside one would
 * put it at the start. In a field that has the focus already, a tap places it freely. For a form, or a single field:
 *
 *     <input @click=${caretToEnd} />
 */
import { moveEnd } from "#phone/keyboard";

/** What had the focus when the current tap began. */
let focused: Element | null = null;
globalThis.document?.addEventListener("pointerdown", () => (focused = document.activeElement), true);

export function caretToEnd({ target }: Event): void {
  const isText =
    target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && target.type === "text");
  // With a mouse, entering the field may also have selected a part of the text.
  if (isText && target !== focused && target.selectionStart === target.selectionEnd) moveEnd(target);
}
