/** How promotion goods are shown in lists. */
import { html } from "lit-html";
import {
  estimatedFee,
  goodsAmount,
  type PromotionGoods,
} from "#areas/activities/promotionGoods/promotionGoods";
import { dotted } from "#core/texts";
import { grouped } from "#screen/helpers/amounts";
import type { RowOptions } from "#screen/views";

export const goodsName = (goods: PromotionGoods): string => goods.goodAbbrName || goods.goodsFullName || "";

export const goodsDescription = (goods: PromotionGoods): string =>
  dotted(goods.goodsCode, goods.goodsModel, goods.goodsSpecification);

export const goodsRow = (goods: PromotionGoods): RowOptions => ({
  title: goodsName(goods),
  after: html`<b class="num">${goodsAmount(estimatedFee(goods))}</b>`,
  lines: [
    goodsDescription(goods),
    dotted(
      `单价 ${goodsAmount(goods.price)}`,
      `预计数量 ${grouped(goods.estimateAmount ?? 0)}`,
      `已出库 ${grouped(goods.outboundAmount ?? 0)}`,
    ),
    dotted(goods.requireDate && `需求日期 ${goods.requireDate}`, goods.remark),
  ],
});
