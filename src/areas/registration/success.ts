/** The success screen of the registration, with a countdown to the automatic redirect. */
import { html } from "lit-html";
import { icon } from "#screen/icons";
import { openLayer } from "#screen/layer";
import type { Host } from "#screen/page";
import type { Part } from "#screen/views";
import { Countdown } from "#session/password/countdown";

export interface NextStep {
  /** The text after the number of seconds. */
  text: string;
  start: () => unknown;
  /** Shown once the countdown ends, in case the redirect is slow or fails. */
  started: Part;
}

export function showSuccess(page: Host, { text, start, started }: NextStep): void {
  let wait: Countdown | undefined;
  const layer = openLayer({
    kind: "box",
    className: "registered",
    closeByBackdrop: false,
    onBackKey: () => {},
    view: (self) => {
      wait ??= startCount(self, start);
      return html`
        ${icon("icon-cart-ok")}
        <h2>注册成功</h2>
        <p role="status"><b class="num">${wait.left + 1}</b>${text}</p>
        ${wait.left ? "" : started}`;
    },
  });
  page.onRelease(() => layer.close());
}

function startCount(host: Host, done: () => unknown): Countdown {
  const wait = new Countdown(host, 2, done);
  wait.start();
  return wait;
}
