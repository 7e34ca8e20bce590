/**
 * The topmost layer, for prompts during login: the role chooser or the new-password form. Each replaces the other, and
 * it closes when the session ends.
 */
import { type Layer, type LayerOptions, openLayer } from "#screen/layer";

let shown: Layer | undefined;

/** Only its own buttons and the back key close it; backdrop taps are ignored. */
export function fillPopAlertInfo(
  options: Pick<LayerOptions, "view" | "className" | "onBackKey" | "onClose">,
) {
  emptyPopAlertInfo();
  shown = openLayer({
    kind: "box",
    id: "pop-alert-info",
    closeByBackdrop: false,
    outlivesPage: true,
    ...options,
  });
  return shown;
}

export function emptyPopAlertInfo(): void {
  shown?.close();
  shown = undefined;
}
