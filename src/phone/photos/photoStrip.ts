/**
 * Photos side by side; a tap shows them large. With `add` and `remove` the user can change them:
 *
 *     photoStrip({ photos: storedPhotos(card.posters), add: () => this.addPoster(), remove: ({ path }) => this.drop(path) })
 *
 * The photo fields of forms use it through `#phone/photos/photoField`.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { repeat } from "lit-html/directives/repeat.js";
import type { StripPhoto } from "#phone/photos/stored";
import { icon } from "#screen/icons";
import { openWerper } from "#screen/viewer";

export interface PhotoStripOptions<P extends StripPhoto> {
  photos: readonly P[];
  add?: () => void;
  remove?: (photo: P) => void;
  /** Retries a failed upload. */
  retry?: (photo: P) => void;
  /** Most photos that the strip takes. */
  maximum?: number;
  /** The field whose photos these are, "<objectKey>_<key>". */
  field?: string;
}

export function photoStrip<P extends StripPhoto>(options: PhotoStripOptions<P>): TemplateResult {
  const { photos, add, maximum, field = "" } = options;
  return html`
    <div class="know-imglist editorInitImageList photo-strip ${field}">
      ${repeat(
        photos,
        ({ id }) => id,
        (photo) => tile(photo, options),
      )}
      ${
        add
          ? html`<button type="button" class="templateUploadImageArea photo-add fixed-ratio" data-field=${field} aria-label="拍照${maximum ? ` ${photos.length}/${maximum}` : ""}" @click=${add}>
              <span>${icon("upload")}${maximum ? html`<small>${photos.length}/${maximum}</small>` : "拍照"}</span>
            </button>`
          : nothing
      }
      ${photos.length ? nothing : html`<span class="ui-imageuploader-emptytip">暂无数据</span>`}
    </div>`;
}

const tile = <P extends StripPhoto>(photo: P, { remove, retry }: PhotoStripOptions<P>) => html`
  <div class="know-imgitem fixed-ratio ui-imageuploader-item" itemid=${photo.id}>
    <div class="ui-imageuploader-imgarea">
      ${photo.src ? html`<img src=${photo.src} data-src=${photo.path} alt="照片" loading="lazy" role="button" @click=${openPhotos} />` : nothing}
      ${photo.state === "uploading" ? loading(photo) : nothing}
      ${
        photo.state === "uploadError"
          ? html`<button type="button" class="ui-imageuploader-reupload J-reuploadImg" @click=${() => retry?.(photo)}>
              ${icon("refresh")}重新上传
            </button>`
          : nothing
      }
    </div>
    ${
      remove
        ? html`<button type="button" class="J-delImg" aria-label="删除图片" @click=${() => remove(photo)}>${icon("icon-clean_upx")}</button>`
        : nothing
    }
  </div>`;

/** The upload is only complete once the service has replied. */
const loading = ({ progress = 0 }: StripPhoto) => html`
  <div class="ui-imageuploader-loading" role="status">
    <span class="loader loader-small"></span>
    ${progress ? html`<span class="num">${Math.min(99, Math.floor(progress * 100))}%</span>` : nothing}
  </div>`;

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
