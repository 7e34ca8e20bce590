/**
 * A strip of photos: stored ones, those on their way with their progress, failed ones to send again, and a tile that
 * takes another. The photos themselves are kept by `#phone/photos/imageUploader`.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { repeat } from "lit-html/directives/repeat.js";
import { fieldPhoto } from "#phone/photos/fieldPhoto";
import type { ImageItem, ImageUploader } from "#phone/photos/imageUploader";
import { photoPlace } from "#phone/photos/place";
import { takePhoto } from "#phone/photos/take";
import { ask, toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { openWerper } from "#screen/viewer";

export interface PhotoFieldOptions {
  photos: ImageUploader;
  /** What the photos show: the last line of their watermark. */
  title: string;
  /** Most photos that the field takes. */
  maximum?: number;
  /** On unless it is false. */
  needWatermark?: boolean;
  /** Shows the photos and takes no others. */
  readOnly?: boolean;
}

/** Whatever a field's own maximum says. */
const MOST = 9;

export function photoField(options: PhotoFieldOptions): TemplateResult {
  const { photos, maximum, readOnly } = options;
  const { imageItems, field } = photos;
  return html`
    <div class="know-imglist editorInitImageList photo-strip ${field}">
      ${repeat(
        imageItems,
        ({ id }) => id,
        (item) => tile(item, readOnly ? undefined : photos),
      )}
      ${
        readOnly
          ? nothing
          : html`<button type="button" class="templateUploadImageArea photo-add" data-field=${field} aria-label="拍照" @click=${() => take(options)}>
              ${icon("upload")}${maximum ? html`<small>${imageItems.length}/${maximum}</small>` : "拍照"}
            </button>`
      }
      ${imageItems.length ? nothing : html`<span class="ui-imageuploader-emptytip">暂无数据</span>`}
    </div>`;
}

const tile = (item: ImageItem, photos?: ImageUploader) => html`
  <div class="know-imgitem ui-imageuploader-item" itemid=${item.id}>
    <div class="ui-imageuploader-imgarea">
      ${item.src ? html`<img src=${item.src} data-src=${item.path} alt="照片" loading="lazy" role="button" @click=${openPhotos} />` : nothing}
      ${item.state === "uploading" ? progress(item) : nothing}
      ${
        item.state === "uploadError"
          ? html`<button type="button" class="ui-imageuploader-reupload J-reuploadImg" @click=${() => photos?.upload(item)}>
              ${icon("refresh")}重新上传
            </button>`
          : nothing
      }
    </div>
    ${
      photos
        ? html`<button type="button" class="J-delImg" aria-label="删除图片" @click=${() => remove(photos, item)}>${icon("icon-clean_upx")}</button>`
        : nothing
    }
  </div>`;

const progress = ({ progress: share }: ImageItem) => html`
  <div class="ui-imageuploader-loading" role="status">
    <span class="loader loader-small"></span>${share ? html`<span class="num">${Math.floor(share * 100)}%</span>` : nothing}
  </div>`;

async function take({ photos, title, maximum, needWatermark = true }: PhotoFieldOptions): Promise<void> {
  if (maximum && photos.imageItems.length >= Math.min(maximum, MOST)) {
    toast(`最多能上传${maximum}张图片`, "error");
    return;
  }
  // The place is looked up while the user aims.
  const caption = needWatermark ? { title, place: photoPlace() } : undefined;
  const photo = await takePhoto();
  if (photo) await photos.add(fieldPhoto(photo, caption));
}

async function remove(photos: ImageUploader, item: ImageItem): Promise<void> {
  if (await ask("确定删除此图片")) photos.removeImageItem(item);
}

/** Shows all photos of the form, or of a strip that stands alone, beginning with the tapped one. */
export function openPhotos({ currentTarget }: Event): void {
  const tapped = currentTarget as HTMLImageElement;
  const around = tapped.closest(".ui-template-form") ?? tapped.closest(".know-imglist");
  const pictures = [...(around?.querySelectorAll<HTMLImageElement>(".know-imgitem img") ?? [])];
  void openWerper(
    pictures.map((el) => ({ el, src: el.src })),
    pictures.indexOf(tapped),
  );
}
