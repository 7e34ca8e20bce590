/** The cover of the start page: it stands from the first paint until the start has something to show. */
import { html, render } from "lit-html";
import { button } from "#screen/views";

const cover = (): HTMLElement | null => document.getElementById("start-cover");

export function uncover(): void {
  cover()?.remove();
}

/** Says why the start goes no further, and lets the user try again. */
export function offerRetry(text: string, retry: () => void): void {
  const state = cover()?.querySelector<HTMLElement>(".start-cover-state");
  if (!state) return;
  state.querySelector(":scope > .loader")?.remove();
  const show = (busy: boolean) => {
    const tryAgain = () => {
      show(true);
      retry();
    };
    render(html`<p role="alert">${text}</p>${button({ text: "重试", busy, onClick: tryAgain })}`, state);
  };
  show(false);
}
