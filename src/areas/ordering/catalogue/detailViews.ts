/** The parts of a product's detail that hold no state of the page. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { CombinationOffer } from "#areas/ordering/cart/cartCalls";
import { combinationsOf, type ProductPromotions } from "#areas/ordering/catalogue/promotions";
import { unitPrice } from "#areas/ordering/prices";
import type { Id, ProductRecord } from "#areas/ordering/product";
import { openAlbum, productPicture } from "#areas/ordering/views";
import { rowsOf } from "#blocks/list/source";
import { emptytip, fact, type Part, section, tag } from "#screen/views";

export function carousel({ lsAlbums, imgUrl }: ProductRecord): TemplateResult {
  const album = rowsOf(lsAlbums).map((one) => one.imgUrl);
  const markDot = ({ currentTarget }: Event) => {
    const { scrollLeft, clientWidth, nextElementSibling } = currentTarget as Element;
    const shown = Math.round(scrollLeft / clientWidth);
    for (const [index, dot] of [...(nextElementSibling?.children ?? [])].entries())
      dot.classList.toggle("active", index === shown);
  };
  return html`<div class="product-carousel">
    <div class="product-swiper" @scroll=${markDot}>${(album.length ? album : [imgUrl]).map(
      (path, index) =>
        html`<button type="button" class="fixed-ratio" aria-label="第${index + 1}张图片" @click=${() => openAlbum(album, index)}><img src=${productPicture(path)} alt="" loading="lazy" /></button>`,
    )}</div>
    <div class="product-dots">${album.length > 1 ? album.map((_, index) => html`<i class=${index ? "" : "active"}></i>`) : nothing}</div>
  </div>`;
}

export function parameters({ lsProductParameters }: ProductRecord): Part {
  const facts = rowsOf(lsProductParameters).map((one) => fact(one.oParameter?.cName, one.cParamValue));
  return facts.length ? facts : emptytip({ text: "暂无商品参数" });
}

export function combinationRows(promotions: ProductPromotions): TemplateResult[] {
  const names = (members: { oProduct?: ProductRecord | null }[]) =>
    members.map((one) => one.oProduct?.cName).join(" + ");
  return combinationsOf(promotions).map(
    ({ pName, products, gifts }) => html`<li class="promotion">
      ${tag("组合", "red")}<p>${pName}<small>${names(products)}${gifts.length ? `，赠${names(gifts)}` : ""}</small></p>
    </li>`,
  );
}

/** The first offer, with this product in front; nothing if it isn't a member. */
export function offerView([offer]: CombinationOffer[], productId: Id): Part {
  const members = rowsOf(offer?.lsProes);
  const own = members.find(({ oProduct }) => String(oProduct?.id) === String(productId));
  if (!own) return nothing;
  return section(
    "组合优惠",
    html`<div class="product-offer">${[own, ...members.filter((member) => member !== own)].map(
      ({ oProduct, consumerSpending }) => html`<div>
        <img src=${productPicture(oProduct?.imgUrl)} alt="" loading="lazy" /><span>${oProduct?.cName}</span>
        <small class="num">${unitPrice(oProduct?.lsProductSkus?.[0]?.fSalePrice)} ×${consumerSpending}</small>
      </div>`,
    )}</div>`,
  );
}
