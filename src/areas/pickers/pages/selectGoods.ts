/** The list of goods that the inquiry pages and the search by keyword lead to. */

import type { TemplateResult } from "lit-html";
import type { ChosenGoods, Goods } from "#areas/goods/goods";
import { GoodsPickerPage, idsOf } from "#areas/pickers/goods/goodsPickerPage";
import { getValueFromLocalStorage } from "#core/storage";
import { unchecked } from "#screen/links";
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

  /** The asking form is loaded afresh, in the mode it was left in: it has put its own query aside. */
  protected handBack(chosen: ChosenGoods[]): void {
    const { type, selectId } = this.query;
    const query = {
      pk_materials: idsOf(chosen),
      selectedNames: chosen.map(({ fullname }) => fullname).join(),
      selectId,
      selectedGoodsJson: JSON.stringify(chosen),
    };
    const mode = getValueFromLocalStorage("selectGoodsOtherParam");
    // Opened from the menu the list has nobody to answer: it goes back to where it was opened.
    void goBack(
      type ? { url: unchecked(`pages/${type}${mode ? `?${mode}` : ""}`), force: true, query } : { query },
    );
  }

  protected leave(): void {
    if (this.query.type === "DeliveryPlanController") void goBack();
    else this.pageBackAction();
  }

  view(): TemplateResult {
    return this.listView();
  }
}
