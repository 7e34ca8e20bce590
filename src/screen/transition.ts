/** Moves a view from one page to the next, by the widget kit's transition classes. */
import { calm } from "#screen/app";
import { withoutDoubleTap } from "#screen/doubleTap";

export type Direction = "forward" | "backward" | "none";

const LONGEST = 450;
/** Finishes a running transition, so that the next navigation needn't wait for it. */
const moving = new WeakMap<HTMLElement, () => void>();

export function moveBetween(
  view: HTMLElement,
  entering: HTMLElement,
  leaving: HTMLElement | undefined,
  direction: Direction,
): Promise<void> {
  moving.get(view)?.();
  setPlace(entering, direction === "forward" ? "page-next" : "page-previous");
  const settle = () => {
    moving.delete(view);
    view.classList.remove("router-transition-forward", "router-transition-backward");
    setPlace(entering, "page-current");
    if (leaving) setPlace(leaving, "page-previous", "page-stacked");
  };
  if (!leaving || direction === "none" || calm()) {
    settle();
    // A page that slides in takes no taps meanwhile. This one is there at once, under the finger that has opened it.
    if (direction === "forward") withoutDoubleTap(entering);
    return Promise.resolve();
  }
  return new Promise((resolve) => {
    const finish = () => {
      clearTimeout(timer);
      entering.removeEventListener("animationend", ended);
      settle();
      resolve();
    };
    const ended = (event: Event) => event.target === entering && finish();
    const timer = setTimeout(finish, LONGEST);
    moving.set(view, finish);
    entering.addEventListener("animationend", ended);
    view.classList.add(`router-transition-${direction}`);
  });
}

const PLACES = ["page-next", "page-previous", "page-current", "page-stacked"];
function setPlace(page: HTMLElement, ...places: string[]): void {
  page.classList.remove(...PLACES);
  page.classList.add(...places);
}
