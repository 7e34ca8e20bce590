/** The goods query panel, result list and selection on one page. */

import { html, type TemplateResult } from "lit-html";
import type { ChosenGoods, Goods } from "#areas/goods/goods";
import { GoodsPickerPage } from "#areas/pickers/goods/goodsPickerPage";
import { GoodsQueryPanel } from "#areas/pickers/goods/queryPanel";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";
import { navbar } from "#screen/views";

export default class SelectGoodsInSinglePageController extends GoodsPickerPage {
  private isListShown = false;
  private readonly panel = new GoodsQueryPanel(this, (conditions) => {
    this.conditions = conditions;
    this.isListShown = true;
    void this.list.restart();
  });

  /** Preload the goods of the opening query while the panel is still shown. */
  override pageInit(): void {
    void this.list.reload();
  }

  protected entryOf({ id, code: ownCode, fullName, imgUrl }: Goods): ChosenGoods {
    const code = ownCode ?? id ?? "";
    return { id: code, fullname: fullName ?? "", code, imgUrl: imgUrl ?? "" };
  }

  override backRule(): BackRule {
    return {
      ...super.backRule(),
      button: { action: () => (this.isListShown ? this.showPanel() : goBack()) },
    };
  }

  private showPanel(): void {
    this.isListShown = false;
    this.render();
  }

  view(): TemplateResult {
    if (this.isListShown) return this.listView();
    return html`${navbar({ title: "商品查询" })}${this.panel.view()}`;
  }
}
