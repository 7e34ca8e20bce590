/** The form of a sales target adjustment bill. It returns to the page that opened it. */
import type { AdjustmentLine } from "#areas/targets/adjustment/bill";
import { AdjustmentFormPage } from "#areas/targets/adjustment/formPage";
import { saleApply } from "#areas/targets/adjustment/kinds";
import { pick } from "#blocks/optionPicker/pick";
import { unchecked } from "#screen/links";
import { goBack, refreshPage } from "#screen/stack";

const LIST = "pages/targadjustment";

export default class TargAdjustmentAddController extends AdjustmentFormPage<{
  fromPageUrl?: string;
  fromPageQuery?: object;
}> {
  static override pageName = "TargAdjustmentAdd";

  protected readonly kind = saleApply;

  protected pickTargets(saleTargetRangeId: string): Promise<AdjustmentLine[] | undefined> {
    return pick("pages/targadjustmentRefer", { saleTargetRangeId });
  }

  protected leaveSaved(): Promise<unknown> {
    const { fromPageUrl = LIST, fromPageQuery, saleApplyId } = this.query;
    // The list below the bill's detail shows its state too.
    if (saleApplyId) refreshPage(LIST);
    return goBack({ url: unchecked(fromPageUrl), query: fromPageQuery, force: true });
  }
}
