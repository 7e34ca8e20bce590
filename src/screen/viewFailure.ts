/** What stands in place of a page or layer whose view has thrown. */
import { html } from "lit-html";
import { Layer } from "#screen/layer";
import { reloadPage } from "#screen/stack";
import { surfaceHooks } from "#screen/surface";
import { content, emptytip, navbar } from "#screen/views";

export function installViewFailure(): void {
  surfaceHooks.failureView = (surface) => {
    const retry = () => {
      // Rendering again keeps what was typed; only if that fails too is the page loaded from scratch.
      if (!surface.renderNow() && !(surface instanceof Layer)) void reloadPage();
    };
    const action = { text: "重新加载", onClick: retry };
    const onLayerBack = surface instanceof Layer ? () => surface.close() : undefined;
    return html`${navbar({ title: "", onLayerBack })}${content(emptytip({ text: "加载失败", action }))}`;
  };
}
