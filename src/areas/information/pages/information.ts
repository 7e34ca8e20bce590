/** The information centre's first page: what is new among the messages, the warnings and the notices. */

import { html, nothing } from "lit-html";
import { type CatalogName, catalogs, countUnread, newestUnread } from "#areas/information/messages";
import { keptNotices, type Notice, newestNotices } from "#areas/information/notices";
import { type Counter, unread, unreadInAll } from "#areas/information/unread";
import type { Maybe } from "#core/nullable";
import { reportFailure } from "#core/service";
import { countText } from "#core/texts";
import { standdatefmt } from "#screen/helpers";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { Page } from "#screen/page";
import { plainText } from "#screen/plainText";
import { hideNewPreloader, showNewPreloader } from "#screen/preloader";
import { openPage, previousPage } from "#screen/stack";
import { content, listRow, navbar, rows } from "#screen/views";
import { setUnreadBadge } from "#session/tabs";

type RowName = CatalogName | "notice";

interface RowKind {
  title: string;
  glyph: string;
  page: PageUrl;
  counter: Counter;
  /** Shown when there is nothing new. */
  none: string;
}

const MESSAGES = "pages/informationMess";
const ROWS: Record<RowName, RowKind> = {
  info: {
    title: catalogs.info.name,
    glyph: "bubble_left_fill",
    page: MESSAGES,
    counter: catalogs.info.counter,
    none: "暂无消息",
  },
  warning: {
    title: catalogs.warning.name,
    glyph: "exclamationmark_triangle_fill",
    page: MESSAGES,
    counter: catalogs.warning.counter,
    none: "暂无预警消息",
  },
  notice: {
    title: "工作通知",
    glyph: "speaker_2_fill",
    page: "pages/informationNotice",
    counter: "noticeNotReadNum",
    none: "暂无消息",
  },
};

interface Newest {
  date: Maybe<string>;
  text: Maybe<string>;
  isUnread?: boolean;
}

export default class InformationPage extends Page<{ ref?: string }> {
  static override pageName = "Information";

  /** True as a tab's root; opened by a push over another page, it has a back button. */
  private isTab = true;
  /** There is no entry while it is loading. */
  private readonly newest: Partial<Record<RowName, Newest>> = {};

  override preprocess(): void {
    this.isTab = !previousPage();
  }

  override pageInit(): void {
    this.showCounts();
    void this.count();
    for (const name of ["info", "warning"] as const)
      void this.show(name, async () => {
        const message = await newestUnread(name);
        return message && { date: standdatefmt(message.sendTime), text: message.content, isUnread: true };
      });
    void this.showNotices();
  }

  private async count(): Promise<void> {
    const area = this.page.container.querySelector(".page-content");
    showNewPreloader(area, 5000);
    try {
      await countUnread();
      this.showCounts();
    } catch (failure) {
      // Keep the previous counts.
      console.info("unread messages not counted", failure);
    } finally {
      hideNewPreloader(area);
    }
  }

  private async showNotices(): Promise<void> {
    const shown = ([newest]: Notice[]): Newest | undefined =>
      newest && { date: standdatefmt(newest.creationTime), text: newest.title };
    this.newest.notice = shown(await keptNotices());
    await this.show("notice", async () => shown(await newestNotices()));
    this.showCounts();
  }

  private async show(name: RowName, find: () => Promise<Newest | undefined>): Promise<void> {
    try {
      this.newest[name] = (await find()) ?? { date: standdatefmt(Date.now()), text: ROWS[name].none };
    } catch (failure) {
      this.newest[name] ??= { date: "", text: "加载失败" };
      reportFailure(failure);
    }
    this.render();
  }

  private showCounts(): void {
    setUnreadBadge(unreadInAll());
    this.render();
  }

  view() {
    const search = () => openPage("pages/informationSearch");
    return html`
      ${navbar({ title: "信息", back: !this.isTab, right: [{ icon: "search", label: "搜索", onClick: search }] })}
      ${content(rows((Object.keys(ROWS) as RowName[]).map((name) => this.row(name))), "information")}`;
  }

  private row(name: RowName) {
    const { title, glyph, page, counter } = ROWS[name];
    const { date, text, isUnread } = this.newest[name] ?? {};
    const count = unread(counter);
    const isMarked = name === "notice" ? count > 0 : isUnread;
    return listRow({
      className: `information-${name}`,
      media: html`${icon(glyph)}${isMarked ? html`<b class="unread-dot" role="img" aria-label="有未读"></b>` : nothing}`,
      title,
      after: date,
      lines: [
        html`<span class="information-text">${plainText(text)}</span>
          <b class="badge ${count ? "" : "badge-none"}">${countText(count)}</b>`,
      ],
      arrow: false,
      onClick: () => openPage(page, { msgCatalog: name }),
    });
  }
}
