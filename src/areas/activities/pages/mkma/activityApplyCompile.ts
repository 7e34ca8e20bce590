/** Edits how many of each promotion good an application expects to need. */

import { html, type TemplateResult } from "lit-html";
import { goodsDescription, goodsName } from "#areas/activities/promotionGoods/goodsRow";
import {
  estimatedFee,
  goodsAmount,
  goodsTotal,
  listPromotionGoods,
  type PromotionGoods,
  savePromotionGoods,
} from "#areas/activities/promotionGoods/promotionGoods";
import { type RowCard, rowEditor, totalLine } from "#blocks/rowEditor/rowEditor";
import { Page } from "#screen/page";
import { pickDay } from "#screen/pickers";
import { goBack } from "#screen/stack";
import { bottomBar, content, formRow, navbar } from "#screen/views";

export default class ActivityApplyCompilePage extends Page<{
  listData?: PromotionGoods[];
  applyId?: string;
}> {
  private readonly editor = rowEditor(this, {
    rows: this.query.listData,
    product: { quantity: "estimateAmount", price: "price", amount: "estimateTotalFee" },
    sends: "all",
    isStored: ({ merApplyId }) => Boolean(merApplyId),
    stamp: { merApplyId: this.query.applyId },
    uniqueBy: "goodsId",
    read: () => listPromotionGoods(this.query.applyId),
  });

  view(): TemplateResult {
    const { editor } = this;
    const save = { text: "保存", disabled: editor.rows.length === 0, onClick: () => this.save() };
    return html`
      ${navbar({ title: "编辑助促销品" })}
      ${content(editor.cards((goods) => this.card(goods)))}
      ${bottomBar([save], totalLine({ 合计: goodsAmount(goodsTotal(editor.rows)) }))}`;
  }

  private card(goods: PromotionGoods): RowCard {
    const { editor } = this;
    const chooseDay = async () => {
      const requireDate = await pickDay({ title: "需求日期", value: goods.requireDate || undefined });
      if (requireDate) editor.update(goods, { requireDate });
    };
    return {
      title: goodsName(goods),
      body: [
        editor.valueRow("规格", goodsDescription(goods)),
        editor.valueRow("单价", goodsAmount(goods.price)),
        editor.numberRow(goods, "estimateAmount", "预计数量", { digits: 6 }),
        editor.valueRow("金额", goodsAmount(estimatedFee(goods))),
        formRow({ label: "需求日期", field: goods.requireDate, onClick: chooseDay }),
        editor.textRow(goods, "remark", "备注"),
      ],
    };
  }

  private save = () =>
    this.editor.save(async (goods) => {
      await savePromotionGoods(goods);
      await goBack({
        url: "pages/mkma/activityApplyGenreList",
        force: true,
        query: { applyId: this.query.applyId },
      });
    });
}
