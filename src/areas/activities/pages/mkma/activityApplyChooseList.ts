/** Chooses which promotion goods to claim, and opens the ERP system's form with them. */
import { html, type TemplateResult } from "lit-html";
import { goodsRow } from "#areas/activities/promotionGoods/goodsRow";
import { claimDraft, type PromotionGoods } from "#areas/activities/promotionGoods/promotionGoods";
import { tickAll, tickableRow, tickCount } from "#blocks/list/row";
import { Selection } from "#blocks/list/selection";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar, rows } from "#screen/views";

export default class ActivityApplyChooseListPage extends Page<{ listData?: PromotionGoods[] }> {
  static override pageName = "ActivityApplyChooseList";

  /** Rows of the same goods are ticked together. */
  private readonly selection = new Selection<PromotionGoods>(
    (goods) => goods.goodsId ?? goods,
    () => this.render(),
  );

  view(): TemplateResult {
    const { selection } = this;
    const all = this.query.listData ?? [];
    const chosen = all.filter((goods) => selection.has(goods));
    const row = (goods: PromotionGoods) =>
      tickableRow(goodsRow(goods), selection.has(goods), () => selection.toggle(goods));
    const claim = () =>
      openPage("pages/indentPromotionAdded?isNew=false&isActivity=true", { promoData: claimDraft(chosen) });
    return html`
      ${navbar({ title: "选择助促销品" })}
      ${content(all.length ? rows(all.map(row)) : emptytip())}
      ${bottomBar([{ text: "确定", onClick: claim }], [tickAll(selection, all), tickCount({ count: chosen.length })])}`;
  }
}
