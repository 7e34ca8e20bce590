/** What pages and layers have in common: a view to render, one write at a time, and clean-up when they go. */

import { nothing, render, type TemplateResult } from "lit-html";
import { currentOwner, currentWriter, type Owner, ownEvents, runTask } from "#core/owner";
import { report } from "#screen/failures";
import { hideToast } from "#screen/toast";

/** What a block needs of the page or layer it stands in. */
export interface Host {
  /** Renders the view again, once for all changes made in the same turn. */
  render(): void;
  /** Runs `release` when the host is destroyed: listeners, timers, widgets, maps. */
  onRelease(release: () => void): void;
  /** True once the host is destroyed. */
  readonly released: boolean;
  /**
   * Runs one write and all that follows from it:
   *
   *     private save = () =>
   *       this.write(async () => {
   *         await saveRoute(this.route);
   *         await toast("保存成功", "success");
   *         await goBack();
   *       });
   *
   * Until it has ended, the host shows a progress bar and ignores taps, keys, back and other writes. A dialog, layer
   * or picker that it opens stays usable. A failure is reported and frees the host: the promise never rejects.
   * A write called from within a write is part of it.
   */
  write(action: () => unknown): Promise<void>;
  readonly isWriting: boolean;
  /** Runs `action` as the host's own work, whoever calls: for a block's loads, which another page may trigger. */
  runOwned<T>(action: () => T): T;
}

/** Filled in by modules that depend on this one. */
export const surfaceHooks = {
  failureView: (_surface: Surface): unknown => nothing,
  writeEnded: (): void => {},
};

/** Writes that are under way, by page: its own and those of its layers, which a push may have closed. */
const writes = new WeakMap<Owner, number>();

const USER_INPUT = ["click", "keydown", "keyup", "beforeinput", "submit"];

function ignore(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

export abstract class Surface implements Host {
  released = false;
  isWriting = false;
  private releases: (() => void)[] = [];
  private isRenderQueued = false;
  /** The page itself or, for a layer, the page that opened it. */
  private readonly creator = currentOwner();

  protected get owner(): Owner | undefined {
    return this.creator;
  }

  /** The element into which the view is rendered. */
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

  /** Renders at once, for code that measures or focuses an element right after. False if the view has thrown. */
  renderNow(): boolean {
    ownEvents(this.root, () => this.owner);
    try {
      this.runOwned(() => render(this.view(), this.root));
      return true;
    } catch (failure) {
      report(failure);
      render(surfaceHooks.failureView(this), this.root);
      return false;
    }
  }

  runOwned<T>(action: () => T): T {
    return runTask({ owner: this.owner }, action);
  }

  async write(action: () => unknown): Promise<void> {
    if (this.isWriting && currentWriter() === this) return void (await action());
    if (this.isWriting || this.released) return;
    // A toast about a failed try may still be there, and would seem to be about this one.
    hideToast();
    this.setWriting(true);
    this.countWrite(1);
    try {
      await runTask({ owner: this.owner, writer: this }, action);
    } catch (failure) {
      report(failure);
    } finally {
      this.countWrite(-1);
      this.setWriting(false);
      surfaceHooks.writeEnded();
    }
  }

  /** True while the page, or a layer that it has opened, is writing. */
  get hasWrites(): boolean {
    return this.owner !== undefined && Boolean(writes.get(this.owner));
  }

  private countWrite(by: 1 | -1): void {
    if (this.owner) writes.set(this.owner, (writes.get(this.owner) ?? 0) + by);
  }

  private setWriting(isWriting: boolean): void {
    this.isWriting = isWriting;
    this.root.classList.toggle("is-writing", isWriting);
    this.root.setAttribute("aria-busy", String(isWriting));
    for (const type of USER_INPUT) {
      if (isWriting) this.root.addEventListener(type, ignore, true);
      else this.root.removeEventListener(type, ignore, true);
    }
    this.render();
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
