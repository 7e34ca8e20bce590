/** The user's messages or warnings: all, or those of one type. */
import { html } from "lit-html";
import {
  catalogName,
  catalogs,
  listCatalog,
  listType,
  type Message,
  type MessageType,
  messageTypes,
} from "#areas/information/messages";
import { newsRow } from "#areas/information/newsRow";
import { ALL, typeHead } from "#areas/information/typeHead";
import { isUnread } from "#areas/information/unread";
import { pagedList } from "#blocks/list/pagedList";
import { minutefmt } from "#screen/helpers/dates";
import { type BackRule, Page } from "#screen/page";
import { plainText } from "#screen/plainText";
import { goBack, openPage } from "#screen/stack";
import { content } from "#screen/views";

/** To the minute. */
const timeOf = ({ sendTime }: Message): string => minutefmt(sendTime);

export default class InformationMessPage extends Page<{ msgCatalog?: string }> {
  static override pageName = "InformationMess";

  private readonly catalog = catalogName(this.query.msgCatalog);
  private types: MessageType[] = [];
  private type = ALL;

  private readonly list = pagedList(this, {
    load: () => (this.type === ALL ? listCatalog(this.catalog) : listType(this.type)),
    row: (message) =>
      newsRow({
        title: this.titleOf(message),
        after: timeOf(message),
        lines: [html`<span class="news-text">${plainText(message.content)}</span>`],
        isRead: !isUnread(message),
        onClick: () => this.open(message),
      }),
    rowsDependOn: () => [this.types],
    end: "empty",
  });

  override async pageInit(): Promise<void> {
    this.types = await messageTypes(this.catalog);
    this.render();
  }

  override backRule(): BackRule {
    return { action: () => goBack({ url: "pages/information", force: true }) };
  }

  private titleOf({ title, msgTypeId }: Message): string {
    const type = this.types.find((one) => one.msgTypeId === msgTypeId);
    return title || type?.msgTypeName || catalogs[this.catalog].name;
  }

  private choose(type: string): void {
    this.type = type;
    void this.list.restart();
  }

  private open(message: Message): void {
    const { id, content, isRead, msgTypeId, params = null } = message;
    void openPage("pages/informationMessDetail", {
      title: this.titleOf(message),
      ...{ time: timeOf(message), content, msgId: id, isRead, msgTypeId, inforParam: params },
      msgCatalog: this.query.msgCatalog,
    });
  }

  /** The message's own page tells the id once the service has marked it as read. */
  override refresh(readId?: unknown): void {
    const message = this.list.rows.find(({ id }) => id === readId);
    if (message) this.list.replace(message, { ...message, isRead: "1" });
    else void this.list.refresh();
  }

  view() {
    const subscribe = () => openPage("pages/informationSubscriptions");
    return html`
      ${typeHead({
        title: catalogs[this.catalog].name,
        types: this.types.map(({ msgTypeId, msgTypeName }) => [msgTypeId, msgTypeName]),
        chosen: this.type,
        choose: (type) => this.choose(type),
        right: [{ text: "订阅", hidden: this.catalog !== "info", onClick: subscribe }],
      })}
      ${content(this.list.view())}`;
  }
}
