/**
 * Layers over the pages: popups, bottom sheets, the side panel, full-screen covers. A layer renders its view as a page
 * does and is destroyed when it closes. It belongs to the current page and closes with it: see `#screen/overlays`.
 */

import type { TemplateResult } from "lit-html";
import { type Owner, owned, whenShown } from "#core/owner";
import { calm, myApp } from "#screen/app";
import { withoutDoubleTap } from "#screen/doubleTap";
import { addOverlay, type Overlay, removeOverlay, takeFocus } from "#screen/overlays";
import { Surface } from "#screen/surface";

export interface LayerOptions {
  view: (layer: Layer) => TemplateResult;
  /** "popup" fills the screen from below, "sheet" takes the height it needs, "side" comes from the right, "box" stands in the middle, "cover" appears in place. */
  kind?: "popup" | "sheet" | "side" | "box" | "cover";
  id?: string;
  className?: string;
  /** A tap beside the layer closes it; on unless the layer must be answered. */
  closeByBackdrop?: boolean;
  /** What the back key and Escape do instead of closing; with false they skip the layer. */
  onBackKey?: (() => void) | false;
  /** For layers of the app itself, such as the login: they stay open when the page changes. */
  outlivesPage?: boolean;
  onClose?: () => void;
}

/** Milliseconds after which a closing layer has slid out for certain. */
const SLIDE_OUT = 600;

const open: Layer[] = [];
/** The open layers, the topmost last. */
export const openLayers = (): readonly Layer[] => open;

export class Layer extends Surface implements Overlay {
  readonly el = document.createElement("div");
  private wasShown = false;
  private popup: {
    readonly backdropEl?: HTMLElement;
    open(animate?: boolean): void;
    close(animate?: boolean): void;
    destroy(): void;
  };

  constructor(readonly options: LayerOptions) {
    super();
    const { kind = "popup", id, className = "" } = options;
    this.el.className = `popup popup-tablet-fullscreen layer layer-${kind} ${className}`;
    if (id) this.el.id = id;
    this.renderNow();
    this.popup = myApp.popup.create({
      el: this.el,
      backdrop: kind !== "cover",
      backdropUnique: true,
      closeByBackdropClick: false,
      on: { close: () => this.leave(), closed: () => this.release() },
    });
    // A page that is covered opens its layer when it is shown again.
    void this.runOwned(() => whenShown(() => this.released || this.show()));
  }

  private show(): void {
    const { kind, closeByBackdrop } = this.options;
    this.wasShown = true;
    open.push(this);
    this.popup.open(!calm() && kind !== "cover");
    addOverlay(this);
    takeFocus(this.el);
    const isDoubleTap = withoutDoubleTap(this.el);
    this.popup.backdropEl?.addEventListener("click", (tap) => {
      if (!isDoubleTap(tap) && !this.isWriting && closeByBackdrop !== false) this.close();
    });
  }

  protected override get owner(): Owner | undefined {
    return this.outlivesPage ? undefined : super.owner;
  }
  protected get root(): HTMLElement {
    return this.el;
  }
  view(): TemplateResult {
    return this.options.view(this);
  }

  /** False from the moment it starts to close. */
  get isOpen(): boolean {
    return open.includes(this);
  }

  get outlivesPage(): boolean {
    return this.options.outlivesPage === true;
  }

  /** What the back key does. */
  dismiss(): void {
    if (this.isWriting) return;
    if (this.options.onBackKey) this.options.onBackKey();
    else this.close();
  }

  onEscape(): void {
    const { onBackKey } = this.options;
    // On the login and its like, the back key leaves the app.
    if (onBackKey !== false && !(onBackKey && this.outlivesPage)) this.dismiss();
  }

  close(): void {
    if (!this.wasShown) this.release();
    if (this.isOpen) this.popup.close(!calm() && this.options.kind !== "cover");
  }

  /** Leaves the list at once, so that a second press of the back key reaches what lies below. */
  private leave(): void {
    const index = open.indexOf(this);
    if (index < 0) return;
    open.splice(index, 1);
    removeOverlay(this);
    // Ignore taps while it slides out.
    this.el.addEventListener("click", (tap) => tap.stopPropagation(), true);
    // Closed before it has begun to slide in, it has no transition, and the kit would never report "closed".
    setTimeout(() => this.release(), SLIDE_OUT);
    this.options.onClose?.();
  }

  override release(): void {
    if (this.released) return;
    super.release();
    setTimeout(() => {
      this.popup.backdropEl?.remove();
      this.popup.destroy();
      this.el.remove();
    });
  }
}

export const openLayer = (options: LayerOptions): Layer => new Layer(options);

/** Resolves with the value that `view` passes to `answer`, or with undefined if the layer is closed otherwise. */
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
