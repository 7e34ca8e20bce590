/** The user's payback target adjustment bills. The list is loaded again at every return. */
import { billDates, productLines, targetFilter } from "#areas/targets/adjustment/filters";
import { returnmoyApply } from "#areas/targets/adjustment/kinds";
import { AdjustmentListPage, type BillQuery } from "#areas/targets/adjustment/listPage";
import { listFilter } from "#blocks/filter/filter";
import { openPage } from "#screen/stack";

export default class ReturnTargetAdjustmentController extends AdjustmentListPage {
  private wasShown = false;
  protected readonly kind = returnmoyApply;
  protected readonly filter = listFilter(this, targetFilter(productLines, billDates), () =>
    this.list.reloadFromTop(),
  );
  protected readonly openBill = (query: BillQuery): unknown =>
    openPage("pages/ReturnTargadjustmentdetail", query);
  protected readonly openSearch = (): unknown => openPage("pages/ReturnTargAdjustmentSearch");
  protected readonly addBill = (): unknown => openPage("pages/ReturnTargAdjustmentAdd");

  override afterFromPageBack(): void {
    if (this.wasShown) void this.list.reload();
    this.wasShown = true;
  }
}
