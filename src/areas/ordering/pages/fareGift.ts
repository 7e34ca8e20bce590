/** The gifts that the order's promotions let the dealer choose. */
import { html, type TemplateResult } from "lit-html";
import { splitAttr } from "#areas/ordering/order/figures";
import { isGift, linesOf, type NewOrder, type OrderDetailLine } from "#areas/ordering/order/order";
import { type GiftOffer, getGiftOffers } from "#areas/ordering/order/orderCalls";
import { readQuantity } from "#areas/ordering/quantity";
import { quantityBox } from "#areas/ordering/quantityBox";
import { thumbnail } from "#areas/ordering/views";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerPage } from "#blocks/optionPicker/pick";
import { isOn } from "#core/nullable";
import { sum } from "#core/numbers";
import { ask, toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { bottomBar, content, listRow, navbar, type Part, rows, section } from "#screen/views";

export default class FareGiftPage extends PickerPage<
  { cOrderNo?: string; orderInfo: NewOrder },
  { order: NewOrder }
> {
  static override pageName = "fareGiftPage";

  private readonly offers = loadedRecord(this, {
    load: async () => {
      const found = await getGiftOffers(this.query.cOrderNo);
      return found.length ? found : undefined;
    },
    onLoad: (offers) => offers.forEach((offer) => void this.takeOver(offer)),
    empty: { text: "没有可选的赠品" },
  });
  /** How many of each gift, by group and SKU. */
  private readonly counts = new Map<string, string>();
  private isChanged = false;

  private takeOver(offer: GiftOffer): void {
    for (const gift of rowsOf(offer.lsGiveaways)) {
      const chosen = linesOf(this.query.orderInfo).filter(
        (line) => isOf(line, offer) && String(line.iSKUId) === String(gift.iSKUId),
      );
      const key = keyOf(offer, gift);
      if (!this.counts.has(key)) this.counts.set(key, String(sum(chosen.map((line) => line.iQuantity))));
    }
  }

  private countOf(offer: GiftOffer): number {
    return sum(rowsOf(offer.lsGiveaways).map((gift) => this.counts.get(keyOf(offer, gift))));
  }

  private set(key: string, count: string): void {
    this.counts.set(key, count);
    this.isChanged = true;
    this.render();
  }

  override backRule(): BackRule {
    return { ask: this.isChanged };
  }

  private async done(offers: GiftOffer[]): Promise<void> {
    for (const offer of offers) {
      const count = this.countOf(offer);
      if (count > Number(offer.iGiveawayNum))
        return void toast(`${offer.cPreName}：最多可选${offer.iGiveawayNum ?? 0}件赠品`);
      if (!count) return void toast(`${offer.cPreName}：请选择赠品`);
    }
    const left =
      sum(offers.map((offer) => offer.iGiveawayNum)) - sum(offers.map((offer) => this.countOf(offer)));
    if (left && !(await ask(`还可选${left}件赠品，确定不要了吗？`))) return;
    const { orderInfo } = this.query;
    // A promotion may bring fixed gifts as well. They aren't on offer here, so they stay.
    const isReplaced = (line: OrderDetailLine) =>
      offers.some(
        (offer) => isOf(line, offer) && (isOn(line.bSelectedGiveaway) || this.counts.has(keyOf(offer, line))),
      );
    const chosen = offers.flatMap((offer) =>
      rowsOf(offer.lsGiveaways).flatMap((gift) => {
        const iQuantity = Number(this.counts.get(keyOf(offer, gift)));
        return iQuantity
          ? {
              ...gift,
              iQuantity,
              // The offer holds the auxiliary quantity of one piece.
              iAuxUnitQuantity: null,
              iGroupIndex: offer.index,
              cOrderProductType: "GIFT",
              bSelectedGiveaway: true,
            }
          : [];
      }),
    );
    const kept = linesOf(orderInfo).filter((line) => !isReplaced(line));
    this.handBack({ order: { ...orderInfo, oOrderDetails: [...kept, ...chosen] } });
  }

  view(): TemplateResult {
    const offers = this.offers.value;
    return html`${navbar({ title: "选择赠品" })}
      ${content(this.offers.view((shown) => shown.map((offer) => this.offer(offer))))}
      ${offers ? bottomBar([{ text: "确定", onClick: () => this.done(offers) }]) : undefined}`;
  }

  private offer(offer: GiftOffer): Part {
    const chosen = `已选 ${this.countOf(offer)}/${offer.iGiveawayNum ?? 0}`;
    return section(
      offer.cPreName,
      rows(rowsOf(offer.lsGiveaways).map((gift) => this.gift(offer, gift))),
      chosen,
    );
  }

  private gift(offer: GiftOffer, gift: OrderDetailLine): Part {
    const key = keyOf(offer, gift);
    const value = this.counts.get(key) ?? "0";
    const box = quantityBox({
      label: `${gift.cProductName}数量`,
      value,
      isPlain: true,
      decimals: 0,
      read: readQuantity,
      onInput: (text) => this.set(key, text),
      onStep: (by) => this.set(key, String(Math.max(0, Number(value) + by))),
    });
    const specs = splitAttr(gift.cSpecDescription).join(" ");
    return listRow({
      media: thumbnail(gift.cProductImgUrl),
      title: gift.cProductName,
      lines: [specs, html`<span class="gift-count">${box}${gift.cProductUnitName}</span>`],
    });
  }
}

const keyOf = ({ index }: GiftOffer, { iSKUId }: OrderDetailLine): string => `${index}-${iSKUId}`;

/** Gifts outside any group have the index 0 or none. */
const isOf = (line: OrderDetailLine, { index }: GiftOffer): boolean =>
  isGift(line) && String(line.iGroupIndex || 0) === String(index || 0);
