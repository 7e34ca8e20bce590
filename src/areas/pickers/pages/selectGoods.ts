/** The list of goods that the inquiry pages and the search by keyword lead to. */

import type { TemplateResult } from "lit-html";
import type { ChosenGoods, Goods } from "#areas/goods/goods";
import { GoodsPickerPage } from "#areas/pickers/goods/goodsPickerPage";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";

export default class SelectGoodsController extends GoodsPickerPage {
  protected entryOf({ id, code, imgUrl, fullName, ...goods }: Goods): ChosenGoods {
    return {
      id: code ?? id ?? "",
      imgUrl: imgUrl ?? "",
      fullname: fullName ?? "",
      model: goods.model ?? "",
      basicUnitName: goods.basicUnitName ?? "",
      specification: goods.specification ?? "",
    };
  }

  override backRule(): BackRule {
    const isPlain = this.query.type === "DeliveryPlanController";
    return { ...super.backRule(), button: isPlain ? { action: () => goBack() } : {} };
  }

  view(): TemplateResult {
    return this.listView();
  }
}
