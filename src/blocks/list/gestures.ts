/** Infinite scroll and pull to refresh. */

export interface GestureSettings {
  /** The end of the list has come near, by scrolling or because the rows don't fill the screen. */
  atEnd: () => void;
  mayPull: () => boolean;
  /** Resolves when the list has been loaded. */
  pulled: () => Promise<void>;
}

/** How far below the screen the end may lie to count as near. */
const NEAR = 400;
/** How far the finger has to pull the list, and where the list waits while it loads. */
const FAR_ENOUGH = 60;
const RESTING_PLACE = 48;

export class Gestures {
  private readonly scroller: HTMLElement;
  private readonly end: Element;
  private readonly observer: IntersectionObserver;
  private readonly listening = new AbortController();
  private restingAt?: number;
  private from?: Touch;
  private distance = 0;

  /** `list` is the element that moves; its last child marks the end. */
  constructor(
    private readonly list: HTMLElement,
    private readonly settings: GestureSettings,
  ) {
    this.scroller = scrollerOf(list);
    this.end = list.lastElementChild!;
    this.observer = new IntersectionObserver((entries) => this.seen(entries.at(-1)!), {
      root: this.scroller,
      rootMargin: `0px 0px ${NEAR}px 0px`,
    });
    this.observer.observe(this.end);
    const { signal } = this.listening;
    this.scroller.addEventListener("touchstart", (event) => this.begin(event), { signal, passive: true });
    this.scroller.addEventListener("touchmove", (event) => this.move(event), { signal, passive: false });
    for (const type of ["touchend", "touchcancel"])
      this.scroller.addEventListener(type, () => void this.letGo(), { signal });
  }

  stop(): void {
    this.observer.disconnect();
    this.listening.abort();
  }

  get hasScrolled(): boolean {
    return this.scroller.scrollTop > 0;
  }

  /** Scrolls up to the first row, if it is out of view. */
  scrollToTop(): void {
    const offset = this.list.getBoundingClientRect().top - this.scroller.getBoundingClientRect().top;
    if (offset < 0) this.scroller.scrollTop += offset;
  }

  /** Checks again whether the end is near, as it may be after rows were added. */
  look(): void {
    this.restingAt = undefined;
    this.observer.unobserve(this.end);
    this.observer.observe(this.end);
  }

  /** Ignores the end until the user scrolls again. */
  rest(): void {
    this.restingAt = this.scroller.scrollTop;
  }

  private seen({ isIntersecting }: IntersectionObserverEntry): void {
    // The end also leaves the viewport when another page covers this one; that isn't a scroll.
    if (this.restingAt === this.scroller.scrollTop) return;
    this.restingAt = undefined;
    if (isIntersecting) this.settings.atEnd();
  }

  private begin({ touches }: TouchEvent): void {
    // While the list is being pulled or reloaded, another finger changes nothing.
    if (this.distance) return;
    const isFree = touches.length === 1 && this.scroller.scrollTop <= 0;
    this.from = isFree && this.settings.mayPull() ? touches[0] : undefined;
  }

  private move(event: TouchEvent): void {
    const touch = event.touches[0];
    if (!this.from || !touch) return;
    const down = touch.clientY - this.from.clientY;
    const aside = Math.abs(touch.clientX - this.from.clientX);
    // The first move decides whether this is a pull; a list being pulled follows the finger back up, too.
    if (!this.distance && (down <= aside || this.scroller.scrollTop > 0)) {
      this.from = undefined;
      return;
    }
    if (event.cancelable) event.preventDefault();
    // Pushed all the way back, the list is still being pulled.
    this.place(Math.max(down, 1) ** 0.85, "pulling");
  }

  private async letGo(): Promise<void> {
    if (!this.from) return;
    this.from = undefined;
    if (this.distance > FAR_ENOUGH) {
      this.place(RESTING_PLACE, "loading");
      await this.settings.pulled();
    }
    this.place(0);
  }

  /** Moves the list without a render; `data-pull` tells the styles what goes on. */
  private place(pixels: number, state?: "pulling" | "loading"): void {
    this.distance = pixels;
    this.list.style.transform = pixels ? `translateY(${pixels}px)` : "";
    if (state) this.list.dataset["pull"] = state;
    else delete this.list.dataset["pull"];
  }
}

/** The scroll container of `el`. A page's content is one even under an open layer, where the widget kit turns scrolling off. */
function scrollerOf(el: Element): HTMLElement {
  for (let at = el.parentElement; at; at = at.parentElement) {
    if (at.matches(".page-content") || /auto|scroll/.test(getComputedStyle(at).overflowY)) return at;
  }
  return document.documentElement;
}
