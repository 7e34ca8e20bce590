/** Browses the goods by category on the way to the stocks of promotional goods. The filter narrows the list to come. */
import { CategoryPage } from "#goods/categoryPage";
import type { Named } from "#goods/goods";
import { GoodsFilter, productFilter } from "#goods/goodsFilter";
import { openPage } from "#screen/stack";
import type { BarButton } from "#screen/views";

export default class PromotionInquiryController extends CategoryPage {
  static override pageName = "promotioninquiry";
  protected override readonly title = "促销品分类";
  private readonly filter = new GoodsFilter(productFilter, () => this.draw());

  protected override get isSearchable(): boolean {
    return false;
  }
  protected override buttons(): BarButton[] {
    return [this.filter.button()];
  }

  protected choose({ id }: Named): void {
    void openPage("pages/selectGoods", { itemId: id, type: "promotion", ...this.filter.conditions });
  }
}
