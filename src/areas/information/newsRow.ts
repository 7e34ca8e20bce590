/** The list row of a message or notice; unread ones are highlighted. */
import { html } from "lit-html";
import type { RowOptions } from "#screen/views";

export const newsRow = ({ isRead, title, ...row }: RowOptions & { isRead: boolean }): RowOptions => ({
  ...row,
  className: isRead ? "news" : "news news-unread",
  title: isRead ? title : html`<b class="unread-dot" role="img" aria-label="未读"></b>${title}`,
  arrow: false,
});
