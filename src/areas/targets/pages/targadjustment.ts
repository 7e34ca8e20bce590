/** The user's sales target adjustment bills. */
import { billDates, targetFilter } from "#areas/targets/adjustment/filters";
import { saleApply } from "#areas/targets/adjustment/kinds";
import { AdjustmentListPage, type BillQuery } from "#areas/targets/adjustment/listPage";
import { listFilter } from "#blocks/filter/filter";
import { openPage } from "#screen/stack";

export default class TargAdjustmentController extends AdjustmentListPage {
  protected readonly kind = saleApply;
  protected readonly filter = listFilter(this, targetFilter(billDates), () => this.list.reloadFromTop());
  protected readonly openBill = (query: BillQuery): unknown => openPage("pages/targadjustmentdetail", query);
  protected readonly openSearch = (): unknown => openPage("pages/targAdjustmentSearch");
  protected readonly addBill = (): unknown =>
    openPage("pages/targadjustmentadd", { fromPageUrl: this.page.url });
}
