/** Goods as a row of a list, with their picture. */
import { html } from "lit-html";
import type { Goods } from "#areas/goods/goods";
import { dotted, nameOrCode } from "#core/texts";
import { imgFullUri, thumbImage } from "#screen/helpers";
import { picture } from "#screen/icons";
import type { RowOptions } from "#screen/views";

const NO_PICTURE = picture("nopic");

export const goodsRow = (goods: Goods): RowOptions => {
  const { fullName, code, specification, model, basicUnitName, imgUrl } = goods;
  const [first] = (imgUrl ?? "").split(",");
  const source = first ? thumbImage(imgFullUri(first)) : NO_PICTURE;
  return {
    className: "swipeout goods-row",
    media: html`<img src=${source} alt="" loading="lazy" @error=${replace} />`,
    title: nameOrCode(fullName, code),
    lines: [dotted(model, specification, basicUnitName), code],
  };
};

/** The file service may have lost a picture. */
function replace({ currentTarget }: Event): void {
  const image = currentTarget as HTMLImageElement;
  if (image.getAttribute("src") !== NO_PICTURE) image.src = NO_PICTURE;
}
