/** Some lines of the cart, or entries that the opener hands over, to read only. */

import { html, type TemplateResult } from "lit-html";
import { type CartLine, getCartLines } from "#areas/ordering/cart/cartCalls";
import { unitPrice } from "#areas/ordering/prices";
import { type Id, specTexts } from "#areas/ordering/product";
import { productPicture } from "#areas/ordering/views";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { rowsOf, unpaged } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { grouped } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";
import { shopSettings } from "#session/shop";

type CartListEntry = Nullable<{
  title: string;
  code: string;
  price: Numeric;
  quantity: Numeric;
  imageUrl: string;
  property: string;
}>;

const entryOf = ({ oSKU, fSalePrice, iQuantity }: CartLine): CartListEntry => ({
  title: oSKU?.oProduct?.cName,
  code: oSKU?.oProduct?.cCode,
  price: fSalePrice,
  quantity: iQuantity,
  imageUrl: oSKU?.oProduct?.imgUrl,
  property: specTexts(oSKU).join(" "),
});

export default class ListProductController extends Page<{ cartId?: Id[]; data?: CartListEntry[] }> {
  private readonly list = pagedList(this, {
    load: () => unpaged(() => this.entries()),
    row: ({ title, code, price, quantity, imageUrl, property }) => ({
      media: html`<img src=${productPicture(imageUrl)} alt="" loading="lazy" />`,
      title,
      after: `×${quantity ?? 0}`,
      lines: [code, property, html`<b class="shop-price">${unitPrice(price)}</b>`],
    }),
  });

  private async entries(): Promise<CartListEntry[]> {
    const { cartId, data } = this.query;
    await shopSettings();
    if (!Array.isArray(cartId)) return rowsOf(data);
    const ids = cartId.map(String);
    return (await getCartLines()).filter(({ id }) => ids.includes(String(id))).map(entryOf);
  }

  view(): TemplateResult {
    const { length } = this.list.rows;
    return html`${navbar({ title: "商品清单" })}${length ? listBar({ count: `共 ${grouped(length)} 种商品` }) : ""}${content(this.list.view())}`;
  }
}
