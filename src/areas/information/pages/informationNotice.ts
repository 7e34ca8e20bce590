/** The notices to the staff: all of them, or those of one type. The home page opens this list, too. */
import { html } from "lit-html";
import { newsRow } from "#areas/information/newsRow";
import { listNotices, type Notice, type NoticeType, noticeTypes } from "#areas/information/notices";
import { ALL, typeHead } from "#areas/information/typeHead";
import { isUnread, lowerUnread } from "#areas/information/unread";
import { pagedList } from "#blocks/list/pagedList";
import { grouped, standdatefmt } from "#screen/helpers";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content } from "#screen/views";
import { lowerUnreadBadge } from "#session/tabs";

export default class InformationNoticePage extends Page<{ from?: string }> {
  static override pageName = "InformationNotice";

  private types: NoticeType[] = [];
  private type = ALL;

  private readonly list = pagedList(this, {
    load: () => listNotices(this.type === ALL ? {} : { search_typeId: this.type }),
    row: (notice) =>
      newsRow({
        title: notice.title,
        lines: [
          html`<small class="num">${standdatefmt(notice.creationTime)} · 阅读 ${grouped(notice.hits ?? 0)}</small>`,
        ],
        isRead: !isUnread(notice),
        onClick: () => this.open(notice),
      }),
    end: "empty",
  });

  override async pageInit(): Promise<void> {
    this.types = await noticeTypes();
    this.render();
  }

  override backRule(): BackRule {
    const url = this.query.from === "home" ? "pages/home" : "pages/information";
    return { action: () => goBack({ url, force: true }) };
  }

  private choose(type: string): void {
    this.type = type;
    void this.list.restart();
  }

  private open(notice: Notice): void {
    void openPage("pages/informationNoticeDetail", { msgId: notice.id ?? "" });
    if (!isUnread(notice)) return;
    lowerUnread("noticeNotReadNum");
    lowerUnreadBadge();
    this.list.replace(notice, { ...notice, isRead: "1" });
  }

  view() {
    return html`
      ${typeHead({
        title: "工作通知",
        types: this.types.map(({ id, typeName }) => [id, typeName]),
        chosen: this.type,
        choose: (type) => this.choose(type),
      })}
      ${content(this.list.view())}`;
  }
}
