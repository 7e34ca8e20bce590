/** Browsers cut a text at the `maxlength` of its field without a word, so this tells the user. */
import { toast } from "#screen/dialogs";

export function watchCutTexts(): void {
  // Unlike "paste", this event also comes for a copied text that the phone's keyboard offers.
  document.addEventListener("beforeinput", ({ target, data, isComposing }) => {
    if (!(target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) || isComposing) return;
    const { value, maxLength, selectionStart, selectionEnd } = target;
    // A cell copied from a table ends with a line break, which nobody misses.
    const added = data?.trimEnd().replaceAll("\r\n", "\n").length ?? 0;
    const length = value.length - (Number(selectionEnd) - Number(selectionStart)) + added;
    // A single key in a full field does nothing, as users know it.
    if (maxLength >= 0 && length > maxLength && added > 1)
      void toast(`最多输入${maxLength}个字，多出的文字没有输入`, "tips");
  });
}
