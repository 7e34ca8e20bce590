/** A document's attachments: their rows, and the sheet that downloads one afresh. */
import { html, nothing, type TemplateResult } from "lit-html";
import { countDownload, type Id } from "#areas/knowledge/knowledge";
import { type KnowledgeAttachment, type KnowledgeRecord, stageOf } from "#areas/knowledge/record";
import { rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import { isOn } from "#core/nullable";
import { reportFailure } from "#core/service";
import { Downloads, type Paper } from "#phone/download";
import { downloadRow } from "#phone/downloadRow";
import { toast } from "#screen/dialogs";
import { knowledgeFileEmptytip } from "#screen/helpers";
import { icon } from "#screen/icons";
import { askMenu } from "#screen/menus";
import type { Host } from "#screen/page";
import { rows, section } from "#screen/views";

const paperOf = ({ fileName, attachmentUrl }: KnowledgeAttachment): Paper => ({
  name: fileName ?? "附件",
  url: attachmentUrl ? appContext.fileServiceUrl + attachmentUrl : "",
});

const refuseDownload = () => void toast("该知识不允许下载附件", "tips");

export class Attachments {
  private readonly downloads: Downloads;

  constructor(host: Host, knowledgeId: Id) {
    const onDone = () => void countDownload(knowledgeId).then(() => toast("下载成功", "tips"), reportFailure);
    this.downloads = new Downloads(host, { onDone });
  }

  view(knowledge: KnowledgeRecord): TemplateResult {
    const files = rowsOf(knowledge.attachments);
    const refuse = rowRefusal(knowledge);
    const row = (file: KnowledgeAttachment) =>
      downloadRow({
        ...paperOf(file),
        downloads: this.downloads,
        type: file.type,
        size: file.fileSize,
        downloadsPictures: true,
        refuse,
      });
    const download = html`<button type="button" class="know-link" @click=${() => this.choose(knowledge)}>${icon("download")}下载</button>`;
    return files.length
      ? section("附件", rows(files.map(row)), download, "know-section")
      : section("附件", knowledgeFileEmptytip(), nothing, "know-section");
  }

  private async choose({ allowDownload, attachments }: KnowledgeRecord): Promise<void> {
    if (!isOn(allowDownload)) return refuseDownload();
    const papers = rowsOf(attachments).map(paperOf);
    const entries = papers.map(({ name }, index) => [String(index), name] as const);
    const paper = papers[Number(await askMenu(entries, "", { isCancelRed: true }))];
    if (paper) await this.downloads.download(paper);
  }
}

/** Only the rows of a published document answer a tap. */
function rowRefusal(knowledge: KnowledgeRecord): (() => void) | undefined {
  if (stageOf(knowledge) !== "published") return () => {};
  return isOn(knowledge.allowDownload) ? undefined : refuseDownload;
}
