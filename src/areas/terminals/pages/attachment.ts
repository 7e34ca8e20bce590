/** The attachments of a terminal: pictures to look at and to add, documents to read. */

import { html, nothing } from "lit-html";
import {
  type Attachment,
  AttachmentChanges,
  type AttachmentGroup,
  shownFiles,
} from "#areas/terminals/attachment";
import { PickerPage } from "#blocks/optionPicker/pick";
import { Downloads } from "#phone/download";
import { downloadRow } from "#phone/downloadRow";
import { isUploadingPhoto, uploadImage } from "#phone/photos/uploadImage";
import { shell } from "#phone/shell";
import { ask } from "#screen/dialogs";
import { imgFullUri } from "#screen/helpers";
import { icon } from "#screen/icons";
import type { BackRule } from "#screen/page";
import { content, emptytip, navbar, rows, section } from "#screen/views";

interface Opening {
  files?: AttachmentGroup[];
  terminalStoreId?: string;
  readOnly?: boolean;
}

type Answer = Pick<AttachmentChanges, "files" | "selectedFile">;

export default class AttachmentPage extends PickerPage<Opening, Answer> {
  private readonly changes = new AttachmentChanges(this.query.files, this.query.terminalStoreId);
  /** Pictures on their way, which leaving would lose. */
  private adding = 0;
  private readonly downloads = new Downloads(this);

  override backRule(): BackRule {
    return { ask: this.changes.selectedFile.length > 0 || this.adding > 0 };
  }

  view() {
    const { files } = this.changes;
    const confirm = { text: "确定", className: "right", onClick: () => this.confirm() };
    return html`
      ${navbar({ title: "附件", right: this.query.readOnly ? [] : [confirm] })}
      ${content(files.length ? files.map((group) => this.group(group)) : emptytip(), "upload-content")}`;
  }

  private group(group: AttachmentGroup) {
    const files = shownFiles(group);
    const add = html`<button type="button" class="posAttachment-title-add" group-id=${group.id} @click=${() => this.add(group)}>
      ${icon("upload")}添加图片
    </button>`;
    return section(
      group.name || "附件",
      files.length
        ? rows(
            files.map((file) => this.file(file)),
            "",
            `attach-list-${group.id}`,
          )
        : html`<p class="know-imgempty">暂无数据</p>`,
      shell() && !this.query.readOnly ? add : nothing,
    );
  }

  private file(file: Attachment) {
    return downloadRow({
      downloads: this.downloads,
      name: file.orginlName || "附件",
      url: imgFullUri(file.url),
      remove: this.query.readOnly ? undefined : () => this.remove(file),
    });
  }

  private async remove(file: Attachment): Promise<void> {
    if (!(await ask("确定删除此附件"))) return;
    this.changes.remove(file);
    this.render();
  }

  private async add(group: AttachmentGroup): Promise<void> {
    this.adding++;
    const picture = await uploadImage("HTTP_UPLOAD_FILE").finally(() => this.adding--);
    if (!picture) return;
    this.changes.addPicture(group, picture.url);
    this.render();
  }

  private confirm(): void {
    if (isUploadingPhoto()) return;
    const { files, selectedFile } = this.changes;
    this.handBack({ files, selectedFile });
  }
}
