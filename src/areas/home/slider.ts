/** A carousel of at least three pictures, moved by a timer, a swipe or its dots. It wraps around. */
import { html } from "lit-html";
import { whenShown } from "#core/owner";
import { calm } from "#screen/app";
import type { Host } from "#screen/page";
import { clicked } from "#session/links";

export interface Slide {
  /** The picture's address. */
  image: string;
  /** An external page that a tap opens. */
  link?: string;
  /** What a tap does where there is no link. */
  open?: () => void;
}

const SHOWN_FOR = 2000;
/** The fraction of the width that a swipe must cover to change the picture. */
const FAR_ENOUGH = 0.15;
/** A shorter movement counts as a tap. */
const TREMBLE = 6;

export class Slider {
  private at = 0;
  /** Pictures animate to these offsets; the others jump unseen. */
  private glides: readonly number[] = [];
  private drag?: { from: number; by: number };
  private wasSwiped = false;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly host: Host,
    private readonly slides: readonly Slide[],
  ) {
    this.wait();
    host.onRelease(() => clearTimeout(this.timer));
  }

  /** No autoplay with reduced motion, nor while another page or app covers this one. */
  private wait(): void {
    clearTimeout(this.timer);
    if (calm()) return;
    const next = () => (document.hidden ? this.wait() : this.turn(1));
    this.timer = setTimeout(() => void this.host.runOwned(() => whenShown(next)), SHOWN_FOR);
  }

  private turn(by: number): void {
    const count = this.slides.length;
    if (by === 0) this.glides = [-1, 0, 1];
    else this.glides = Math.abs(by) === 1 ? [0, -by] : [];
    this.at = (this.at + by + count) % count;
    this.wait();
    this.host.render();
  }

  private readonly grab = (event: PointerEvent): void => {
    clearTimeout(this.timer);
    this.wasSwiped = false;
    this.drag = { from: event.clientX, by: 0 };
  };

  private readonly pull = (event: PointerEvent): void => {
    if (!this.drag) return;
    this.drag.by = event.clientX - this.drag.from;
    this.wasSwiped ||= Math.abs(this.drag.by) > TREMBLE;
    // Capturing the pointer at once would keep a mouse's click from the picture.
    if (this.wasSwiped) (event.currentTarget as Element).setPointerCapture(event.pointerId);
    this.host.render();
  };

  /** Also runs when the gesture turns into a page scroll, or a mouse leaves the pictures before it has swiped. */
  private readonly letGo = (event: PointerEvent): void => {
    if (!this.drag) return;
    const { by } = this.drag;
    this.drag = undefined;
    const isFar = Math.abs(by) > (event.currentTarget as Element).clientWidth * FAR_ENOUGH;
    this.turn(isFar ? -Math.sign(by) : 0);
  };

  private open({ link, open }: Slide): void {
    if (this.wasSwiped) return;
    if (link) void clicked(link, true);
    else open?.();
  }

  view(className: string) {
    const { slides, at } = this;
    return html`
      <section class="slider ${className}" aria-roledescription="carousel">
        <div class="slider-window fixed-ratio" @pointerdown=${this.grab} @pointermove=${this.pull}
          @pointerup=${this.letGo} @pointercancel=${this.letGo} @pointerleave=${this.letGo}>
          ${slides.map(
            (slide, index) => html`<img src=${slide.image} alt="" draggable="false"
              class=${!this.drag && this.glides.includes(this.offset(index)) ? "gliding" : ""} style=${this.place(index)}
              data-link=${slide.link ?? ""} @click=${() => this.open(slide)} />`,
          )}
        </div>
        <div class="slider-dots">
          ${slides.map(
            (
              _,
              index,
            ) => html`<button type="button" aria-label="第${index + 1}张" aria-current=${index === at}
              @click=${() => this.turn(index - at)}></button>`,
          )}
        </div>
      </section>`;
  }

  /** -1 is left of the shown picture, 1 right of it, and so on, wrapping around. */
  private offset(index: number): number {
    const count = this.slides.length;
    const half = Math.floor((count - 1) / 2);
    return ((index - this.at + half + count) % count) - half;
  }

  private place(index: number): string {
    return `transform:translateX(calc(${this.offset(index) * 100}% + ${this.drag?.by ?? 0}px))`;
  }
}
