/** The form of a payback target adjustment bill. It always ends on the list. */
import type { AdjustmentLine } from "#areas/targets/adjustment/bill";
import { AdjustmentFormPage } from "#areas/targets/adjustment/formPage";
import { returnmoyApply } from "#areas/targets/adjustment/kinds";
import { pick } from "#blocks/optionPicker/pick";
import { goBack } from "#screen/stack";

export default class ReturnTargAdjustmentAddController extends AdjustmentFormPage {
  protected readonly kind = returnmoyApply;

  protected pickTargets(returnmoyTargetRangeId: string): Promise<AdjustmentLine[] | undefined> {
    return pick("pages/ReturnTargAdjustmentRefer", { returnmoyTargetRangeId });
  }

  protected leaveSaved(): Promise<unknown> {
    return goBack({ url: "pages/returnTargetAdjustment", force: true });
  }
}
