/** Products in two columns, each with its picture and its price. */
import { html } from "lit-html";
import type { Product } from "#areas/dealer/dealer";
import { isPresent } from "#core/nullable";
import { money } from "#core/shop";
import { shopImgUri, yuan } from "#screen/helpers";
import { openPage } from "#screen/stack";

const price = ({ lsProductSkus }: Product) => {
  const amount = lsProductSkus?.[0]?.fSalePrice;
  return isPresent(amount) ? yuan(money(amount)) : "";
};

export const productGrid = (products: readonly Product[]) => html`
  <div class="product-grid">
    ${products.map(
      (product) => html`
        <button type="button" @click=${() => product.id && openPage("pages/productDetail", { pid: product.id })}>
          <picture class="fixed-ratio"><img src=${shopImgUri(product.imgUrl)} alt="" loading="lazy" /></picture>
          <span>${product.cName}</span><b class="num">${price(product)}</b>
        </button>`,
    )}
  </div>`;
