/** How promotion goods are shown in lists. */
import { html } from "lit-html";
import {
  estimatedFee,
  goodsAmount,
  type PromotionGoods,
} from "#areas/activities/promotionGoods/promotionGoods";
import type { RowOptions } from "#screen/views";

export const goodsName = (goods: PromotionGoods): string => goods.goodAbbrName || goods.goodsFullName || "";

const joined = (...parts: unknown[]) => parts.filter(Boolean).join(" · ");

export const goodsDescription = (goods: PromotionGoods): string =>
  joined(goods.goodsCode, goods.goodsModel, goods.goodsSpecification);

export const goodsRow = (goods: PromotionGoods): RowOptions => ({
  title: goodsName(goods),
  after: html`<b class="num">${goodsAmount(estimatedFee(goods))}</b>`,
  lines: [
    goodsDescription(goods),
    joined(
      `单价 ${goodsAmount(goods.price)}`,
      `预计数量 ${goods.estimateAmount ?? 0}`,
      `已出库 ${goods.outboundAmount ?? 0}`,
    ),
    joined(goods.requireDate && `需求日期 ${goods.requireDate}`, goods.remark),
  ],
});
