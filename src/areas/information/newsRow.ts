/** A message or a notice in its list: what the user has not read yet stands out. */
import { html } from "lit-html";
import type { RowOptions } from "#screen/views";

export const newsRow = ({ isRead, title, ...row }: RowOptions & { isRead: boolean }): RowOptions => ({
  ...row,
  className: isRead ? "news" : "news news-unread",
  title: isRead ? title : html`<b class="unread-dot" role="img" aria-label="未读"></b>${title}`,
  arrow: false,
});
