/** The goods query panel of the stock inquiries and of forms that need goods. */
import { html, type TemplateResult } from "lit-html";
import { type GoodsAnswer, type GoodsOpening, passedOn } from "#areas/pickers/goods/opening";
import { GoodsQueryPanel } from "#areas/pickers/goods/queryPanel";
import { PickerPage } from "#blocks/optionPicker/pick";
import { openPage } from "#screen/stack";
import { navbar } from "#screen/views";

export default class goodsListquery extends PickerPage<GoodsOpening, GoodsAnswer> {
  private readonly panel = new GoodsQueryPanel(this, (conditions) =>
    openPage("pages/selectGoods", { ...conditions, ...passedOn(this.query), from: "list" }),
  );

  view(): TemplateResult {
    return html`${navbar({ title: "商品查询" })}${this.panel.view()}`;
  }
}
