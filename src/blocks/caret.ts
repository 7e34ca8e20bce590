/**
 * Puts the caret at the end of the text when a tap has just focused its field: values are right-aligned, so a tap beside
 * one would put it at the start. A second tap places it freely. For a form, or a single field:
 *
 *     <input @focus=${enterField} @click=${caretToEnd} />
 */
import { moveEnd } from "#phone/keyboard";

/** The field that the current tap has focused. */
let entered: EventTarget | null = null;

export const enterField = ({ target }: Event): void => {
  entered = target;
};

export function caretToEnd({ target }: Event): void {
  const isText =
    target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && target.type === "text");
  if (isText && target === entered) moveEnd(target);
  entered = null;
}
