/** The photos of a customer, one slot for each kind of picture. */

import { html, type TemplateResult } from "lit-html";
import {
  type CustomerPhotoKind,
  CustomerPhotos,
  type PhotoGroup,
  type PhotoSlot,
  type PictureRecord,
} from "#areas/customers/customerPhotos";
import { PickerPage } from "#blocks/optionPicker/pick";
import { openPhotos } from "#phone/photos/photoStrip";
import { isUploadingPhoto, uploadImage } from "#phone/photos/uploadImage";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { BackRule } from "#screen/page";
import { content, emptytip, navbar, requiredStar, section } from "#screen/views";

interface UploadPicQuery {
  files?: PictureRecord[];
  customerType?: CustomerPhotoKind;
}
interface UploadPicAnswer {
  files: PictureRecord[];
}

export default class UploadPicController extends PickerPage<UploadPicQuery, UploadPicAnswer> {
  private isChanged = false;
  /** How many photos are being uploaded. Leaving the page would lose them. */
  private adding = 0;
  private readonly photos = new CustomerPhotos(this.query.files, this.query.customerType);

  override backRule(): BackRule {
    return { ask: this.isChanged || this.adding > 0 };
  }

  view(): TemplateResult {
    const { groups, files } = this.photos;
    const leave = () => isUploadingPhoto() || this.handBack({ files });
    const confirm = () => {
      const missing = this.photos.missing();
      if (missing) toast(missing, "tips");
      else leave();
    };
    return html`
      ${navbar({
        title: "附件",
        left: { text: "取消", onClick: leave },
        right: [{ text: "完成", onClick: confirm }],
      })}
      ${content(groups.length ? groups.map((group) => this.group(group)) : emptytip())}`;
  }

  private group(group: PhotoGroup): TemplateResult {
    const star = requiredStar(group.required);
    const cells = group.slots.map((slot) => {
      const photo = this.photos.at(slot);
      return photo ? this.photo(photo, slot) : this.addTile(slot, group);
    });
    return section(html`${group.title} ${star}`, html`<div class="photo-slots know-imglist">${cells}</div>`);
  }

  private photo(photo: PictureRecord, { label }: PhotoSlot): TemplateResult {
    const remove = () => {
      this.photos.remove(photo);
      this.changed();
    };
    return html`<div class="know-imgitem fixed-ratio">
      <img src=${photo.displayUrl} alt=${label} role="button" @click=${openPhotos} />
      <button type="button" class="J-delImg" aria-label="删除${label}" @click=${remove}>${icon("icon-clean_upx")}</button>
    </div>`;
  }

  /** Only the phone can take photos. */
  private addTile(slot: PhotoSlot, group: PhotoGroup): TemplateResult {
    return html`<button type="button" class="photo-add fixed-ratio" ?disabled=${!shell()} @click=${() => this.add(slot, group)}>
      <span>${icon("upload")}${slot.label}</span>
    </button>`;
  }

  private async add(slot: PhotoSlot, group: PhotoGroup): Promise<void> {
    this.adding++;
    const photo = await uploadImage("HTTP_UPLOAD_FILE").finally(() => this.adding--);
    if (!photo) return;
    this.photos.add(slot, group, photo);
    this.changed();
  }

  /** After a change the back key asks first. */
  private changed(): void {
    this.isChanged = true;
    this.render();
  }
}
