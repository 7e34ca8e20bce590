/** A one-line ticker of the company's notices; the next one slides up every few seconds. */
import { html } from "lit-html";
import type { Notice } from "#areas/dealer/dealer";
import { orDash } from "#core/texts";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { clicked } from "#session/links";

const FIRST_REST = 3000;
const REST = 2000;
/** Must match the stylesheet. */
const MOVE = 800;

const LONGEST_TITLE = 15;
const CUT_TITLE = 13;

/** Pause while the page is covered. */
let running: Ticker | undefined;

export class Ticker {
  private notices: readonly Notice[] = [];
  private isMoving = false;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly host: Host) {
    host.onRelease(() => this.stop());
  }

  /** Two are always rendered: the current one and the one sliding in. */
  show(notices: readonly Notice[], total = 0): void {
    running?.stop();
    running = this;
    this.notices = notices.length === 0 ? Array(3).fill({ cTitle: "暂无头条" }) : notices;
    if (notices.length === 1) this.notices = [...notices, ...notices];
    if (total > 0) this.after(FIRST_REST, this.move);
    this.host.render();
  }

  private stop(): void {
    clearTimeout(this.timer);
  }

  private after(ms: number, step: () => void): void {
    this.timer = setTimeout(() => {
      step();
      this.host.render();
    }, ms);
  }

  private readonly move = (): void => {
    this.isMoving = true;
    this.after(MOVE, this.rest);
  };

  private readonly rest = (): void => {
    this.isMoving = false;
    this.notices = [...this.notices.slice(1), ...this.notices.slice(0, 1)];
    this.after(REST, this.move);
  };

  view() {
    return html`<ul class="dealer-ticker ${this.isMoving ? "moving" : ""}">
      ${this.notices.map(
        (notice) =>
          html`<li><button type="button" @click=${() => open(notice)}>${shortTitle(notice)}</button></li>`,
      )}
    </ul>`;
  }
}

export function shortTitle({ cTitle }: Notice): string {
  const signs = [...orDash(cTitle)];
  return signs.length > LONGEST_TITLE ? `${signs.slice(0, CUT_TITLE).join("")}...` : signs.join("");
}

function open({ id, cUrl, cNoticeType }: Notice): void {
  if (cNoticeType === "URL") void clicked(cUrl ?? "", true);
  else if (cNoticeType) void openPage("pages/noticeDetail", { id });
}
