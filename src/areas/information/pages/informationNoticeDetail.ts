/** One notice with its text and its files. */

import { html, nothing } from "lit-html";
import { getNotice, type Notice, type NoticeFile, nameOfFile } from "#areas/information/notices";
import { article } from "#blocks/article";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { appContext } from "#core/config";
import { Downloads } from "#phone/download";
import { downloadRow } from "#phone/downloadRow";
import { toast } from "#screen/dialogs";
import { grouped, minutefmt } from "#screen/helpers";
import { Page } from "#screen/page";
import { content, navbar, rows, section } from "#screen/views";

export default class InforNoticeDetailPage extends Page<{ msgId: string }> {
  static override pageName = "InforNoticeDetail";

  private readonly notice = loadedRecord(this, { load: () => getNotice(this.query.msgId) });
  private readonly downloads = new Downloads(this, {
    historyKey: "key_store_notice_file_json",
    onDone: () => toast("下载成功"),
  });

  view() {
    return html`
      ${navbar({ title: "通知详情" })}
      ${content(this.notice.view((notice) => this.whole(notice)))}`;
  }

  private whole({ title, creationTime, hits, content: text, attachments }: Notice) {
    const files = rowsOf(attachments);
    return html`
      <section class="block news-detail">
        <h2>${title}</h2>
        <p class="news-facts num">${minutefmt(creationTime)}<span>阅读 ${grouped(hits ?? 0)}</span></p>
        ${article(text)}
      </section>
      ${files.length ? section("附件", rows(files.map((file) => this.file(file)))) : nothing}`;
  }

  private file(file: NoticeFile) {
    const url = file.attachmentUrl ? appContext.fileServiceUrl + file.attachmentUrl : "";
    return downloadRow({ downloads: this.downloads, name: nameOfFile(file), url, downloadsPictures: true });
  }
}
