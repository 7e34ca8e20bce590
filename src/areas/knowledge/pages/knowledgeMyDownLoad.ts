/** The files that this phone has downloaded, from the knowledge base and from other attachments. */
import { html } from "lit-html";
import { editableList } from "#areas/knowledge/editMode";
import { pagedList } from "#blocks/list/pagedList";
import { rowsOf, unpaged } from "#blocks/list/source";
import { Downloads, openDownloaded } from "#phone/download";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { fileExtImg, formatFileSize } from "#screen/helpers";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";

const inApp = (action: () => unknown) => () => (shell() ? action() : toast("请在APP中使用该功能!"));

export default class KnowledgeMyDownloadPage extends Page {
  private readonly downloads = new Downloads(this);
  private readonly list = pagedList(this, {
    load: () => unpaged(async () => rowsOf(this.downloads.history)),
    row: ({ fileTrueName, fileName, suffix, fileSize }) => ({
      media: html`<img class="attach-kind" src=${fileExtImg(suffix?.toLowerCase())} alt="" />`,
      title: fileTrueName || fileName,
      lines: [formatFileSize(fileSize)],
      onClick: inApp(() => openDownloaded(fileName)),
    }),
    pull: false,
  });

  private async deleteTicked(): Promise<void> {
    for (const name of new Set(this.list.chosen.map(({ fileName }) => fileName))) {
      if (!(await this.downloads.remove(name))) continue;
      for (const record of this.list.rows) if (record.fileName === name) this.list.remove(record);
    }
  }

  override backRule(): BackRule {
    return { button: { action: () => goBack({ url: "pages/my", force: true }) } };
  }

  view() {
    const onClick = inApp(() => this.write(() => this.deleteTicked()));
    return editableList("我的下载", this.list, { text: "删除", onClick });
  }
}
