/** The splash screen, shown from the first paint until the app has something to show. */
import { html, render } from "lit-html";
import { button } from "#screen/views";

const cover = (): HTMLElement | null => document.getElementById("start-cover");

export function uncover(): void {
  cover()?.remove();
}

/** Shows why the start failed, with a retry button. */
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
