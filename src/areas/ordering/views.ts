/** Small pieces that several ordering pages show. */
import { html, nothing, type TemplateResult } from "lit-html";
import { appContext } from "#core/config";
import type { Maybe } from "#core/nullable";
import { shop } from "#core/shop";
import { SHORT_PROMOTIONS } from "#core/units";
import { shopImgUri } from "#screen/helpers";
import { picture } from "#screen/icons";
import type { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { openWerper, photoBrowser } from "#screen/viewer";
import { type BarButton, type Part, tag } from "#screen/views";
import { reloadShoppingCartCount } from "#session/shop";

export const productPicture = (path: Maybe<string>): string => (path ? shopImgUri(path) : picture("nopic"));

/** Nothing for dealers who have pictures switched off. */
export const thumbnail = (path: Maybe<string>): TemplateResult | undefined =>
  appContext.showImage
    ? html`<img class="shop-thumb" src=${productPicture(path)} alt="" loading="lazy" />`
    : undefined;

/** "!PM" marks the medium rendition of a stored picture, "!PL" the large one. */
export function openAlbum(paths: readonly Maybe<string>[], index = 0): void {
  const items = paths.map((path, place) => ({
    src: productPicture(path?.replace(/!PM$/, "!PL")),
    caption: place === index ? "双击放大,向上滑动返回" : undefined,
  }));
  void openWerper(items, index, photoBrowser);
}

export const PROMOTIONS: Partial<Record<number, string>> = {
  1: "打折促销",
  2: "减价促销",
  3: "赠品促销",
  4: "一口价",
};

export const promotionTag = (type: Maybe<number>, names = SHORT_PROMOTIONS): Part =>
  names[type ?? 0] ? tag(names[type ?? 0], "red") : nothing;

/** The top bar's way to the cart, with its badge. Call it once a page. */
export function cartButton(
  page: Pick<Page, "listen" | "render">,
  url: "pages/cart" | "pages/scart",
): () => BarButton {
  page.listen(document, "cartCount", () => page.render());
  void reloadShoppingCartCount();
  return () => ({
    icon: "cart",
    label: shop.cartCount ? `购物车 ${shop.cartCount}` : "购物车",
    className: "shop-cart animated",
    text: shop.cartCount ? html`<b class="badge zkShoppingCount">${shop.cartCount}</b>` : nothing,
    onClick: () => openPage(url),
  });
}
