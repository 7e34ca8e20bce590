/**
 * Browses the goods by category for the demand plans and for filter panels. Plans choose goods of the category;
 * for the others the category itself joins those chosen before:
 *
 *     openPage("pages/plangoodsinquiry", { selectedDatas: this.categories, afterConfirmSelection: (chosen) => … });
 */

import type { Named } from "#areas/goods/goods";
import { CategoryPage } from "#areas/pickers/goods/categoryPage";
import { type GoodsOpening, passedOn } from "#areas/pickers/goods/opening";
import { currentPage, goBack, openPage } from "#screen/stack";

export interface ChosenCategory extends Named {
  code: string;
}

interface Opening extends GoodsOpening {
  /** "true": goods are wanted. */
  isCamterial?: string;
  /** The opener's own list; the new category is added to it. */
  selectedDatas?: ChosenCategory[];
  afterConfirmSelection?: (chosen: ChosenCategory[]) => void;
}

export default class PlanGoodsInquiryController extends CategoryPage<Opening> {
  static override pageName = "plangoodsinquiry";

  protected choose({ id, name }: Named): void {
    const { isCamterial, selectedDatas, afterConfirmSelection } = this.query;
    if (isCamterial === "true") {
      void openPage("pages/selectGoods", { itemId: id, ...passedOn(this.query) });
      return;
    }
    // A second tap while the page slides away chooses nothing.
    if (!selectedDatas || !afterConfirmSelection || currentPage() !== this.page) return;
    selectedDatas.push({ code: id, id, name });
    afterConfirmSelection(selectedDatas);
    void goBack();
  }
}
