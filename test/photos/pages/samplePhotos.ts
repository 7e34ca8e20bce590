/** Photo fields and photo buttons by themselves, to try and to look at. */
import { html } from "lit-html";
import { ImageUploader } from "#phone/photos/imageUploader";
import { photoField } from "#phone/photos/photoField";
import { chooseFile } from "#phone/photos/take";
import { uploadImage, uploadWatermarkImage } from "#phone/photos/uploadImage";
import { uploadPaper } from "#phone/uploadPaper";
import { Page } from "#screen/page";
import { button, content, navbar } from "#screen/views";

export default class SamplePhotos extends Page<{ stored?: string }> {
  static override pageName = "SamplePhotos";
  private readonly shelf = this.photos("visitDisplayCheck_shelf", this.query.stored);
  private readonly door = this.photos("terminalBase_door");
  private answer = "";

  view() {
    return html`
      ${navbar({ title: "拍照", right: [{ text: "保存", onClick: () => this.save() }] })}
      ${content(html`
        <form class="ui-template-form block">
          <div class="form-row form-row-wide" id="shelf">
            <span class="form-label">陈列照片</span>
            ${photoField({ photos: this.shelf, title: "陈列照片", maximum: 3 })}
          </div>
          <div class="form-row form-row-wide" id="door">
            <span class="form-label">门头照</span>
            ${photoField({ photos: this.door, title: "门头照", needWatermark: false })}
          </div>
          <div class="form-row form-row-wide" id="read">
            <span class="form-label">上次陈列</span>
            ${photoField({ photos: this.photos("visitDisplayCheck_last", this.query.stored), title: "", readOnly: true })}
          </div>
        </form>
        <div class="block">
          ${button({ text: "头像", onClick: () => this.show(uploadImage("HTTP_UPLOAD_FILE")) })}
          ${button({ text: "卡片照片", onClick: () => this.show(uploadWatermarkImage("HTTP_UPLOAD_FILE", { title: "海报" })) })}
          ${button({ text: "文档", onClick: () => this.show(this.uploadDocument()) })}
          <output>${this.answer}</output>
        </div>`)}`;
  }

  private photos(field: string, stored?: string): ImageUploader {
    return new ImageUploader(field, stored, () => this.render());
  }

  private save(): void {
    this.shelf.saved();
    this.door.saved();
  }

  private async uploadDocument() {
    const paper = await chooseFile();
    return paper && uploadPaper("HTTP_UPLOAD_FILE", paper);
  }

  private async show(answer: Promise<unknown>): Promise<void> {
    this.answer = "";
    this.render();
    this.answer = JSON.stringify((await answer) ?? null);
    this.render();
  }
}
