/** Picks payback targets for an adjustment bill. */
import { productLines, targetFilter } from "#areas/targets/adjustment/filters";
import { returnmoyApply } from "#areas/targets/adjustment/kinds";
import { TargetReferPage } from "#areas/targets/adjustment/referPage";
import { listFilter } from "#blocks/filter/filter";

export default class ReturnTargAdjustmentReferController extends TargetReferPage<{
  returnmoyTargetRangeId?: string;
}> {
  protected readonly kind = returnmoyApply;
  protected readonly rangeId = this.query.returnmoyTargetRangeId;
  protected readonly filter = listFilter(this, targetFilter(productLines), () => this.list.reloadFromTop());
}
