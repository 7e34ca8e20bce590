/**
 * Browses the goods by category, for the demand plans (which go on to choose goods) and for filter panels:
 *
 *     const category = (await pick("pages/plangoodsinquiry", {}))?.category;
 */

import type { ChosenCategory, Named } from "#areas/goods/goods";
import { CategoryPage } from "#areas/pickers/goods/categoryPage";
import { type GoodsAnswer, type GoodsOpening, passedOn } from "#areas/pickers/goods/opening";
import { openPage } from "#screen/stack";

interface Opening extends GoodsOpening {
  /** "true": goods are wanted, not a category. */
  isCamterial?: string;
}

type Answer = Partial<GoodsAnswer> & { category?: ChosenCategory };

export default class PlanGoodsInquiryController extends CategoryPage<Opening, Answer> {
  private get wantsGoods(): boolean {
    return this.query.isCamterial === "true";
  }
  /** The search finds goods, which are no answer where a category is wanted. */
  protected override get isSearchable(): boolean {
    return this.wantsGoods;
  }

  protected choose({ id, name }: Named): void {
    if (this.wantsGoods) void openPage("pages/selectGoods", { itemId: id, ...passedOn(this.query) });
    else if (this.isPicking) this.handBack({ category: { code: id, id, name } });
  }
}
