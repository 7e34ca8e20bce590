/** The documents attached to a form field. The back button hands them back to the form. */

import { html, type TemplateResult } from "lit-html";
import { PickerPage } from "#blocks/optionPicker/pick";
import { getSuffix } from "#core/texts";
import { chooseFile } from "#phone/photos/take";
import { type Enclosure, type StoredPaper, uploadPaper } from "#phone/uploadPaper";
import { fileExtImg } from "#screen/helpers";
import type { BackRule } from "#screen/page";
import { bottomBar, content, emptytip, listRow, navbar, rows } from "#screen/views";

interface Enclosures {
  files?: Enclosure[];
}

export default class UploadEnclosureController extends PickerPage<Enclosures, Required<Enclosures>> {
  private isChanged = false;
  private files: readonly Enclosure[] = this.query.files ?? [];

  override backRule(): BackRule {
    return {
      ask: this.isChanged,
      button: { ask: false, action: () => this.handBack({ files: [...this.files] }) },
    };
  }

  view(): TemplateResult {
    const { files } = this;
    return html`
      ${navbar({ title: "上传附件" })}
      ${content(files.length ? rows(files.map((file) => this.row(file))) : emptytip())}
      ${bottomBar([{ text: "上传", busy: this.isWriting, onClick: () => this.upload() }])}`;
  }

  private row(file: Enclosure): TemplateResult {
    const { cFileName, cOriginalName, cFileSize, type = typeOf(file) } = file;
    return listRow({
      className: "attach-item",
      media: html`<img class="attach-kind" src=${fileExtImg(type)} alt="" />`,
      title: cOriginalName || cFileName,
      lines: [cFileSize === undefined ? "" : `${cFileSize}k`],
      aside: html`<button type="button" class="enclosure-delete" aria-label="删除${cOriginalName}"
        @click=${() => this.mount(this.files.filter((one) => one !== file))}>删除</button>`,
    });
  }

  private async upload(): Promise<void> {
    const paper = await chooseFile();
    if (!paper) return;
    await this.write(async () => {
      const stored = await uploadPaper("HTTP_UPLOAD_FILE", paper);
      if (stored) this.mount([...this.files, { ...stored, type: typeOf(stored) }]);
    });
  }

  private mount(files: readonly Enclosure[]): void {
    this.files = files;
    // From now on the back key would lose changes.
    this.isChanged = true;
    this.render();
  }
}

const typeOf = ({ cFileName }: StoredPaper): string => getSuffix(cFileName).toLowerCase();
