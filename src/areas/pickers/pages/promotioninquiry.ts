/** Browses the goods by category, then opens the promotional stock list, to which the filter applies. */

import type { Named } from "#areas/goods/goods";
import { productFilter } from "#areas/goods/goodsFilter";
import { CategoryPage } from "#areas/pickers/goods/categoryPage";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { openPage } from "#screen/stack";
import type { BarButton } from "#screen/views";

export default class PromotionInquiryController extends CategoryPage {
  protected override readonly title = "促销品分类";
  private readonly filter = listFilter(this, productFilter, () => this.render());

  protected override get isSearchable(): boolean {
    return false;
  }
  protected override get canPull(): boolean {
    return false;
  }
  protected override buttons(): BarButton[] {
    return [filterButton(this.filter)];
  }

  protected choose({ id }: Named): void {
    const conditions = this.filter.getFilterData();
    void openPage("pages/selectGoods", { itemId: id, type: "promotion", from: "list", ...conditions });
  }
}
