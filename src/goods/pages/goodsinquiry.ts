/** Browses the goods by category on the way to the list they are chosen from. */
import { CategoryPage } from "#goods/categoryPage";
import type { Named } from "#goods/goods";
import { isPromotion, passedOn } from "#goods/opening";
import { openPage } from "#screen/stack";

export default class GoodsInquiry extends CategoryPage {
  static override pageName = "goodsinquiry";

  protected override get isPromotion(): boolean {
    return isPromotion(this.query);
  }

  protected choose({ id }: Named): void {
    void openPage("pages/selectGoods", { itemId: id, ...passedOn(this.query), from: "list" });
  }
}
