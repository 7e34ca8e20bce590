/** What pages and layers have in common: a view that is drawn anew, and things that go with it. */

import { nothing, render, type TemplateResult } from "lit-html";

/** What a block needs of the page or layer it stands in. */
export interface Host {
  /** Draws the view anew, once for all changes made in the same turn. */
  render(): void;
  /** Runs `release` when the host goes for good: listeners, timers, widgets, maps. */
  onRelease(release: () => void): void;
  /** True once the host is gone: late answers have nobody to show themselves to. */
  readonly released: boolean;
}

export abstract class Surface implements Host {
  released = false;
  private releases: (() => void)[] = [];
  private isRenderQueued = false;

  /** The element in which the view is drawn. */
  protected abstract get root(): HTMLElement;
  abstract view(): TemplateResult;

  render(): void {
    if (this.isRenderQueued || this.released) return;
    this.isRenderQueued = true;
    queueMicrotask(() => {
      this.isRenderQueued = false;
      if (!this.released) this.renderNow();
    });
  }

  /** Draws at once, for code that measures or focuses an element right after. */
  renderNow(): void {
    render(this.view(), this.root);
  }

  onRelease(release: () => void): void {
    if (this.released) release();
    else this.releases.push(release);
  }

  release(): void {
    if (this.released) return;
    this.released = true;
    for (const release of this.releases.splice(0).reverse()) release();
    render(nothing, this.root);
  }
}
