/**
 * The topmost layer, for prompts during login: the role chooser or the new-password form. Each replaces the other, and
 * it closes when the session ends.
 */

import { html, type TemplateResult } from "lit-html";
import { type Layer, type LayerOptions, openLayer } from "#screen/layer";
import { button } from "#screen/views";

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

/** A prompt's two buttons; neither takes a tap while the layer is saving. */
export const promptButtons = (layer: Layer, confirm: () => unknown): TemplateResult => html`
  <footer class="box-buttons">
    ${button({ text: "取消", kind: "plain", disabled: layer.isWriting, onClick: () => layer.close() })}
    ${button({ text: "确定", busy: layer.isWriting, onClick: confirm })}
  </footer>`;
