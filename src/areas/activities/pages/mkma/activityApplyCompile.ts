/** Edits how many of each promotion good an application expects to need. */

import { html, type TemplateResult } from "lit-html";
import { refuseLockedGoods } from "#areas/activities/lockedBill";
import { goodsDescription, goodsName } from "#areas/activities/promotionGoods/goodsRow";
import {
  estimatedFee,
  goodsAmount,
  goodsTotal,
  listPromotionGoods,
  type PromotionGoods,
  savePromotionGoods,
} from "#areas/activities/promotionGoods/promotionGoods";
import { refuseIfRowsChanged, sendChange } from "#blocks/changedRecord";
import { type RowCard, rowEditor, totalLine } from "#blocks/rowEditor/rowEditor";
import { LostSaves } from "#core/lostSaves";
import { Page } from "#screen/page";
import { pickDay } from "#screen/pickers";
import { goBack } from "#screen/stack";
import { bottomBar, content, formRow, navbar } from "#screen/views";

const EDITED_FIELDS = ["goodsId", "estimateAmount", "requireDate", "remark"];
/** The save sends whole rows, also what has been shipped meanwhile. */
const SENT_FIELDS = [...EDITED_FIELDS, "price", "outboundAmount"];

const isOffered = ({ merApplyId }: PromotionGoods): boolean => !merApplyId;
const isNew = ({ persistStatus }: PromotionGoods): boolean => persistStatus === "new";

/** Goods that are only offered may come with an id, even another one each time. They are stored under their own. */
const withoutId = (goods: PromotionGoods[], which: typeof isOffered): PromotionGoods[] =>
  goods.map((one) => (which(one) ? { ...one, id: null } : one));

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

  private readonly lost = new LostSaves<{ rows: PromotionGoods[] }>();
  private readonly opened = withoutId(this.query.listData ?? [], isOffered);

  private save = () =>
    this.write(async () => {
      await refuseLockedGoods(this.query.applyId);
      const latest = withoutId(await listPromotionGoods(this.query.applyId), isOffered);
      refuseIfRowsChanged(this.lost, this.opened, latest, SENT_FIELDS);
      const rows = this.lost.any ? await this.repeatedRows() : this.editor.toSave();
      await sendChange(this.lost, { rows }, () => savePromotionGoods(rows));
      await goBack({
        url: "pages/mkma/activityApplyGenreList",
        force: true,
        query: { applyId: this.query.applyId },
      });
    });

  private async repeatedRows(): Promise<PromotionGoods[]> {
    const stored = (await listPromotionGoods(this.query.applyId)).filter(({ merApplyId }) => merApplyId);
    return this.lost.repeatedRows(withoutId(this.editor.toSave(), isNew), stored, {
      fields: EDITED_FIELDS,
      before: this.opened,
      rows: ({ rows }) => withoutId(rows, isNew),
    });
  }
}
