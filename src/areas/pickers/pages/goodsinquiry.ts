/** Browses the goods by category, then opens the goods picker. */

import type { Named } from "#areas/goods/goods";
import { CategoryPage } from "#areas/pickers/goods/categoryPage";
import { isPromotion, passedOn } from "#areas/pickers/goods/opening";
import { openPage } from "#screen/stack";

export default class GoodsInquiry extends CategoryPage {
  protected override get isPromotion(): boolean {
    return isPromotion(this.query);
  }

  protected choose({ id }: Named): void {
    void openPage("pages/selectGoods", { itemId: id, ...passedOn(this.query), from: "list" });
  }
}
