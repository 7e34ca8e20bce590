/** The failure state with its retry button, which is disabled for a while after each tap. */
import { html, type TemplateResult } from "lit-html";
import { rest } from "#core/config";
import { ServiceError } from "#core/service";
import type { Host } from "#screen/page";
import { type ActionButton, button, emptytip } from "#screen/views";

const REST = 5000;

/** The reason to show; empty where the network is to blame. */
function reasonOf(failure: unknown): string {
  if (failure instanceof ServiceError)
    return failure.text || (failure.kind === "server" ? rest.runtime.noport : "");
  return failure === undefined ? "" : "页面出错了";
}

export class Retry {
  private isResting = false;

  constructor(
    private readonly host: Host,
    private readonly again: () => void,
  ) {}

  /** Shown instead of the content that failed to load. */
  block(failure?: unknown): TemplateResult {
    const reason = reasonOf(failure);
    const text = reason ? `加载失败：${reason}` : "加载失败，请检查网络后重试";
    return emptytip({ text, picture: "no-network", action: this.button() });
  }

  /** Shown next to content that is already there. */
  line(failure?: unknown): TemplateResult {
    const reason = reasonOf(failure);
    return html`<div class="retry-line" role="alert">加载失败${reason && `：${reason}`}${button({ ...this.button(), kind: "plain" })}</div>`;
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
