/**
 * Layers over the pages: popups, bottom sheets, the panel from the right, covers of the whole screen. A
 * layer's view is drawn like a page's; it goes for good when it closes. The back key closes the topmost.
 */

import type { TemplateResult } from "lit-html";
import { type Owner, owned, whenShown } from "#core/owner";
import { calm, myApp } from "#screen/app";
import { withoutDoubleTap } from "#screen/doubleTap";
import { Surface } from "#screen/surface";

export interface LayerOptions {
  view: (layer: Layer) => TemplateResult;
  /** "popup" fills the screen from below, "sheet" takes the height it needs, "side" comes from the right, "box" stands in the middle, "cover" appears in place. */
  kind?: "popup" | "sheet" | "side" | "box" | "cover";
  id?: string;
  className?: string;
  /** A tap beside the layer closes it; on unless the layer must be answered. */
  closeByBackdrop?: boolean;
  /** What the back key does instead of closing; false leaves the layer out of its sight. */
  onBackKey?: (() => void) | false;
  onClose?: () => void;
}

const open: Layer[] = [];
/** The open layers, the topmost last. */
export const openLayers = (): readonly Layer[] => open;

export class Layer extends Surface {
  readonly el = document.createElement("div");
  private popup: {
    readonly backdropEl?: HTMLElement;
    open(animate?: boolean): void;
    close(animate?: boolean): void;
    destroy(): void;
  };

  constructor(readonly options: LayerOptions) {
    super();
    const { kind = "popup", id, className = "" } = options;
    this.el.className = `popup layer layer-${kind} ${className}`;
    if (id) this.el.id = id;
    this.renderNow();
    this.popup = myApp.popup.create({
      el: this.el,
      backdrop: kind !== "cover",
      backdropUnique: true,
      closeByBackdropClick: false,
      on: { close: () => this.leave(), closed: () => this.release() },
    });
    open.push(this);
    this.popup.open(!calm() && kind !== "cover");
    const isDoubleTap = withoutDoubleTap(this.el);
    this.popup.backdropEl?.addEventListener("click", (tap) => {
      if (!isDoubleTap(tap) && !this.isWriting && options.closeByBackdrop !== false) this.close();
    });
  }

  /** A layer that survives its opener, as the login does, belongs to no page. */
  protected override get owner(): Owner | undefined {
    return super.owner?.isGone ? undefined : super.owner;
  }
  protected get root(): HTMLElement {
    return this.el;
  }
  view(): TemplateResult {
    return this.options.view(this);
  }

  close(): void {
    if (open.includes(this)) this.popup.close(!calm() && this.options.kind !== "cover");
  }

  /** Out of the list at once, so that a second press of the back key reaches what lies below. */
  private leave(): void {
    const index = open.indexOf(this);
    if (index < 0) return;
    open.splice(index, 1);
    // A second tap still reaches it while it slides away.
    this.el.addEventListener("click", (tap) => tap.stopPropagation(), true);
    this.options.onClose?.();
  }

  override release(): void {
    if (this.released) return;
    super.release();
    setTimeout(() => {
      this.popup.destroy();
      this.el.remove();
    });
  }
}

export const openLayer = (options: LayerOptions): Layer => new Layer(options);

/** Opens a layer that answers: `view` gets the function that closes it with an answer; closed otherwise it answers nothing. */
export function askLayer<T>(
  options: Omit<LayerOptions, "view" | "onClose"> & {
    view: (answer: (value: T) => void, layer: Layer) => TemplateResult;
  },
): Promise<T | undefined> {
  const open = () =>
    new Promise<T | undefined>((resolve) => {
      openLayer({
        ...options,
        view: (layer) =>
          options.view((value) => {
            resolve(value);
            layer.close();
          }, layer),
        onClose: () => resolve(undefined),
      });
    });
  return owned(() => whenShown(open));
}
