/** A preview of the promotion goods list with one sample row. No screen opens it. */
import { html, type TemplateResult } from "lit-html";
import { goodsRow } from "#areas/activities/promotionGoods/goodsRow";
import type { PromotionGoods } from "#areas/activities/promotionGoods/promotionGoods";
import { planFilter } from "#areas/plans/planFilter";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { bottomBar, content, listRow, navbar, rows } from "#screen/views";

const SAMPLE: PromotionGoods = {
  goodsCode: "2222",
  goodAbbrName: "洗衣粉",
  goodsModel: "500g/",
  goodsSpecification: "袋",
  price: "20.00",
  estimateAmount: "500",
  outboundAmount: "0",
  requireDate: "2018-06-17",
  remark: "1231",
};

export default class ActivityApplyPromotionListPage extends Page<{ applyId?: string }> {
  private readonly filter = planFilter(this, "PlanClientType");

  view(): TemplateResult {
    // The sample must not get into a real ERP bill.
    const notYet = () => toast("敬请期待", "tips");
    return html`
      ${navbar({ title: "助促销品申请", right: [{ icon: "search", label: "搜索", onClick: () => this.filter.show() }] })}
      ${content(rows(listRow(goodsRow(SAMPLE))))}
      ${bottomBar([{ text: "领用", onClick: notYet }])}`;
  }
}
