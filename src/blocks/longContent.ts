/** For long pages: a back-to-top button, and a top bar that fades in over the first picture. */
import { html, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";
import type { Part } from "#screen/views";

const FAR_DOWN = 150;

/** A page's scrolling middle, with a button that leads back to the top from far down. */
export function longContent(
  inner: Part,
  className = "",
  onScroll?: (scroller: HTMLElement) => void,
): TemplateResult {
  const scrolled = ({ currentTarget }: Event) => {
    const scroller = currentTarget as HTMLElement;
    scroller.nextElementSibling?.toggleAttribute("data-shown", scroller.scrollTop > FAR_DOWN);
    onScroll?.(scroller);
  };
  const toTop = ({ currentTarget }: Event) =>
    (currentTarget as Element).previousElementSibling?.scrollTo({ top: 0, behavior: "smooth" });
  return html`<main class="page-content ${className}" tabindex="0" @scroll=${scrolled}>${inner}</main>
    <button type="button" class="back-to-top" aria-label="回到顶部" @click=${toTop}>${icon("arrow_up")}</button>`;
}

/** Sets `--covered` on the page: from 0 at the top to 1 once it has scrolled by `distance`. */
export function coverBar(page: HTMLElement, { scrollTop }: HTMLElement, distance: number): void {
  page.style.setProperty("--covered", String(distance > 0 ? Math.min(scrollTop / distance, 1) : 1));
}
