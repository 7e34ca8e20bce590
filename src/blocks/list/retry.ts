/** The way on after a failure: a button that asks again and then rests, however soon the next failure comes. */
import { html, type TemplateResult } from "lit-html";
import type { Host } from "#screen/page";
import { type ActionButton, button, emptytip } from "#screen/views";

const REST = 5000;

export class Retry {
  private isResting = false;

  constructor(
    private readonly host: Host,
    private readonly again: () => void,
  ) {}

  /** In place of what could not be loaded. */
  block(): TemplateResult {
    return emptytip({ text: "加载失败，请检查网络后重试", picture: "no-network", action: this.button() });
  }

  /** Beside what is there already. */
  line(): TemplateResult {
    return html`<div class="retry-line" role="alert">加载失败${button({ ...this.button(), kind: "plain" })}</div>`;
  }

  private button(): ActionButton {
    return { text: "重新加载", disabled: this.isResting, onClick: () => this.tapped() };
  }

  private tapped(): void {
    this.isResting = true;
    const timer = setTimeout(() => {
      this.isResting = false;
      this.host.render();
    }, REST);
    this.host.onRelease(() => clearTimeout(timer));
    this.again();
  }
}
