/** Promotions on screen: in a product's detail, and behind the promotion marks of the carts and the order. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  describePromotions,
  type ProductPromotions,
  type Promotion,
  type Words,
} from "#areas/ordering/catalogue/promotions";
import type { Id } from "#areas/ordering/product";
import { promotionTag } from "#areas/ordering/views";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { report } from "#screen/failures";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { loader, type Part, titleOf } from "#screen/views";
import { shopGet } from "#session/shop";

export const getPromotions = async (iProductId: Maybe<Id>): Promise<ProductPromotions> =>
  (await shopGet<ProductPromotions>("HTTP_PRODUCT_GETPROMOTIONSBYID", { iProductId })) ?? {};

function wordsView(words: Words): Part {
  if (typeof words === "string") return words;
  const { text, pid } = words;
  if (!pid) return html`<b>${text}</b>`;
  return html`<button type="button" class="shop-link" @click=${() => openPage("pages/productDetail", { pid })}>${titleOf(text)}</button>`;
}

export const promotionRow = ({ type, words, period }: Promotion): TemplateResult =>
  html`<li class="promotion">${promotionTag(type)}<p>${words.map(wordsView)}${period ? html`<small>${period}</small>` : nothing}</p></li>`;

/** A product's promotion marks, which unfold into the promotions' texts. */
export class PromotionHints {
  private readonly open = new Map<Maybe<Id>, Promotion[] | "loading">();

  constructor(private readonly host: Host) {}

  stateOf(id: Maybe<Id>): unknown {
    return this.open.get(id);
  }

  view(id: Maybe<Id>, flags: Maybe<number[]>, unit: Maybe<string>): Part {
    if (!flags?.length) return nothing;
    const state = this.open.get(id);
    return html`
      <button type="button" class="promotion-hint" aria-expanded=${Boolean(state)} @click=${() => this.toggle(id, unit ?? "")}>
        ${rowsOf(flags).map((flag) => promotionTag(flag))}促销详情${icon(state ? "icon-dropup" : "icon-dropdown")}
      </button>
      ${state === "loading" ? loader() : state && html`<ul class="promotions">${state.length ? state.map(promotionRow) : html`<li class="promotion">暂无促销信息</li>`}</ul>`}`;
  }

  private async toggle(id: Maybe<Id>, unit: string): Promise<void> {
    this.host.render();
    if (this.open.delete(id)) return;
    this.open.set(id, "loading");
    try {
      const promotions = describePromotions(await getPromotions(id), { id, unit });
      if (this.open.has(id)) this.open.set(id, promotions);
    } catch (failure) {
      this.open.delete(id);
      report(failure);
    }
    this.host.render();
  }
}
