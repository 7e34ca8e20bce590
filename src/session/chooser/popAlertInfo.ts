/**
 * The one place above all other layers for what a login may still ask: the choice of role, business unit and
 * market area, or a new password. Each takes the place of the other, and the end of a session empties it.
 */
import { type Layer, type LayerOptions, openLayer } from "#screen/layer";

let shown: Layer | undefined;

/** Only the form's own buttons and the back key close it: a tap beside it answers nothing. */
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
