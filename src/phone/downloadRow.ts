/** A row of an attachment list: a picture opens in the viewer, a document through `Downloads`. */
import { html, nothing, type TemplateResult } from "lit-html";
import { getSuffix } from "#core/texts";
import type { Downloads, Paper } from "#phone/download";
import { fileExtImg, thumbImage } from "#screen/helpers";
import { icon } from "#screen/icons";
import { openWerper } from "#screen/viewer";
import { listRow } from "#screen/views";

const PICTURES = ["jpg", "png", "jpeg", "svg", "gif"];
export const isPicture = (name: string): boolean => PICTURES.includes(getSuffix(name).toLowerCase());

export interface DownloadRowOptions extends Paper {
  downloads: Downloads;
  /** The pictures to swipe through in the viewer; only this one by default. */
  album?: string[];
  /** Pictures are downloaded and recorded like documents, instead of opening in the viewer. */
  downloadsPictures?: boolean;
  /** The extension that chooses the icon; the URL's by default. */
  type?: string | null;
  /** Shown below the name. */
  size?: string | null;
  /** For a file that the user may not have: runs instead of opening it, and the row shows no preview. */
  refuse?: () => void;
  /** Shows a remove button with this callback. */
  remove?: () => void;
}

export function downloadRow(options: DownloadRowOptions): TemplateResult {
  const { downloads, name, url, album = [url], type, size, refuse, remove } = options;
  const paper = { name, url };
  const isImage = isPicture(url) && !refuse;
  const openPicture = () =>
    openWerper(
      album.map((src) => ({ src })),
      album.indexOf(url),
    );
  return listRow({
    className: "attach-item",
    media: isImage
      ? html`<img class="attach-picture" src=${thumbImage(url)} data-type="img" alt="" loading="lazy" />`
      : html`<img class="attach-kind" src=${fileExtImg((type || getSuffix(url)).toLowerCase())} alt="" />`,
    title: html`<span class="attach-item-name" data-url=${url}>${name}</span>`,
    lines: [size],
    footer: downloads.isRunning(paper) ? progress(downloads.share(paper)) : nothing,
    arrow: false,
    onClick:
      refuse ?? (() => (isImage && !options.downloadsPictures ? openPicture() : downloads.open(paper))),
    aside: remove
      ? html`<button type="button" class="attach-remove J-del-seachHistory" aria-label="删除${name}" @click=${remove}>${icon("delete")}</button>`
      : nothing,
  });
}

const progress = (share: number | undefined) => {
  const percent = share === undefined ? undefined : Math.floor(share * 100);
  return html`<span class="downloadProcess">
    <span class="enclosure-progressbar-m"><span class="enclosure-progressbar-p" style="width: ${percent ?? 0}%"></span></span>
    <span class="enclosure-text num">${percent === undefined ? "下载中" : `${percent}%`}</span>
  </span>`;
};
