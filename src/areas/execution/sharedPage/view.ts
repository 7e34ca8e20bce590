/** The shared page: one card for each photo field of the bill. */
import { html, nothing, type TemplateResult } from "lit-html";
import PhotoSwipe from "photoswipe";
import { pathsOf } from "#areas/execution/sharedPage/photoChanges";
import type { PhotoItem, SharedBill } from "#areas/execution/sharedPage/services";
import { settings } from "#core/config";
import { galleryOptions, showGallery } from "#screen/gallery";

/** The https host comes first: a page on https can't show photos from http. */
const PHOTOS = settings.httpsServiceUrl || settings.fileServiceUrl;

export interface SharedPage {
  readonly items: readonly PhotoItem[];
  /** With the visitor's changes; nothing can be changed until it is there. */
  readonly bill?: SharedBill;
  readonly sharer: string;
  readonly tip?: { text: string; retry?: () => void };
  readonly isBusy: boolean;
  choosePhoto(item: PhotoItem): void;
  deletePhoto(item: PhotoItem, path: string): void;
  save(): unknown;
}

export function sharedPageView(page: SharedPage): TemplateResult {
  const { items, bill, sharer, tip } = page;
  return html`
    <header class="shared-head">
      <h1>活动执行单</h1>
      ${sharer ? html`<p>${sharer}邀请您补充活动现场照片</p>` : nothing}
    </header>
    <main id="templateImageWrap">
      ${tip ? tipBox(tip) : nothing}
      ${items.map((item) => card(page, item))}
      ${bill && items.length === 0 ? tipBox({ text: "该执行单没有需要补充的照片" }) : nothing}
      ${!bill && !tip ? html`<div class="loader-line" role="status"><span class="loader loader-small"></span>加载中</div>` : nothing}
    </main>
    ${bill ? html`<footer><button type="button" id="saveBtn" class="shared-button" @click=${() => page.save()}>保存</button></footer>` : nothing}
    ${page.isBusy ? html`<div class="shared-busy" role="status" aria-label="上传中"><span class="loader"></span></div>` : nothing}`;
}

const tipBox = ({ text, retry }: NonNullable<SharedPage["tip"]>) => html`
  <div class="tipBox" role="alert">
    <p>${text}</p>
    ${retry ? html`<button type="button" class="shared-button" @click=${retry}>重试</button>` : nothing}
  </div>`;

function card(page: SharedPage, item: PhotoItem): TemplateResult {
  const { bill } = page;
  const paths = bill ? pathsOf(bill, item.key) : [];
  const photo = (path: string) => html`
    <div class="know-imgitem">
      <img src=${PHOTOS + path} data-src=${path} alt="照片" role="button" @click=${showPhotos} />
      <button type="button" class="J-delImg" aria-label="删除图片" @click=${() => page.deletePhoto(item, path)}><span>×</span></button>
    </div>`;
  return html`
    <section class="ui-card" aria-label=${item.label ?? ""}>
      <header>
        <h2>${item.label}</h2>
        ${bill ? html`<button type="button" class="J-show-camera" @click=${() => page.choosePhoto(item)}>拍照</button>` : nothing}
      </header>
      <div class="know-imglist">${paths.map(photo)}</div>
      ${bill && paths.length === 0 ? html`<p class="ui-card-emptytip">暂无照片</p>` : nothing}
    </section>`;
}

function showPhotos({ currentTarget }: Event): void {
  const pictures = [...document.querySelectorAll<HTMLImageElement>(".know-imgitem img")];
  const items = pictures.map((el) => ({ el, src: el.src }));
  showGallery(new PhotoSwipe(galleryOptions(items, pictures.indexOf(currentTarget as HTMLImageElement))));
}
