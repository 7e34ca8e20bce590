/** One message or warning. Opening it marks it as read; an approval message links to its bill. */

import { html, nothing } from "lit-html";
import { APPROVAL, type ApprovalParams, catalogName, catalogs, markRead } from "#areas/information/messages";
import { isUnread, lowerUnread } from "#areas/information/unread";
import { article } from "#blocks/article";
import { outlivePage, owned } from "#core/owner";
import { Page } from "#screen/page";
import { refreshPage } from "#screen/stack";
import { button, content, navbar } from "#screen/views";
import { openMessageBill, openMessageTask } from "#session/billRoutes";
import { lowerUnreadBadge } from "#session/tabs";

/** A push also opens this page, without the type and the approval fields. */
interface Opening {
  title?: string;
  time?: string;
  content?: string;
  msgId?: string;
  isRead?: string;
  msgCatalog?: string;
  msgTypeId?: string;
  inforParam?: ApprovalParams | null;
}

/** The list shows the message as read even if the user has gone back before the answer. */
async function mark(msgId: string): Promise<void> {
  await markRead(msgId);
  refreshPage("pages/informationMess", msgId);
}

export default class InforMessDetailPage extends Page<Opening> {
  static override pageName = "InforMessDetail";

  private readonly catalog = catalogs[catalogName(this.query.msgCatalog)];
  private state: "unread" | "asking" | "read" = isUnread(this.query) ? "unread" : "read";

  override async pageInit(): Promise<void> {
    const { msgId } = this.query;
    if (this.state === "read" || !msgId) return;
    this.enter("asking");
    try {
      await owned(() => outlivePage(() => mark(msgId)));
      lowerUnread(this.catalog.counter);
      lowerUnreadBadge();
      this.enter("read");
    } catch (failure) {
      this.enter("unread");
      throw failure;
    }
  }

  private enter(state: typeof this.state): void {
    this.state = state;
    this.render();
  }

  view() {
    const { title, time, content: text } = this.query;
    return html`
      ${navbar({ title: `${this.catalog.name}详情` })}
      ${content(
        html`<section class="block news-detail">
          <h2>${title}</h2>
          <p class="news-facts"><span class="num">${time}</span>${this.mark()}</p>
          ${article(text)}
          ${this.billEntry()}
        </section>`,
      )}`;
  }

  private mark() {
    if (this.state === "asking") return html`<span class="loader loader-small" role="status"></span>`;
    return this.state === "unread" ? html`<b class="unread-dot" role="img" aria-label="未读"></b>` : nothing;
  }

  private billEntry() {
    const { msgTypeId, inforParam } = this.query;
    if (msgTypeId !== APPROVAL || !inforParam?.oper) return nothing;
    const open = { "1": openMessageTask, "2": openMessageBill }[String(inforParam.oper)];
    return button({ text: "查看单据", kind: "plain", onClick: () => open?.(inforParam, this.page.url) });
  }
}
