/** Picks sales targets for an adjustment bill. */
import { months, targetFilter } from "#areas/targets/adjustment/filters";
import { saleApply } from "#areas/targets/adjustment/kinds";
import { TargetReferPage } from "#areas/targets/adjustment/referPage";
import { listFilter } from "#blocks/filter/filter";

export default class TargAdjustmentReferController extends TargetReferPage<{ saleTargetRangeId?: string }> {
  protected readonly kind = saleApply;
  protected readonly rangeId = this.query.saleTargetRangeId;
  protected readonly filter = listFilter(this, targetFilter(months(this.rangeId)), () =>
    this.list.reloadFromTop(),
  );
}
