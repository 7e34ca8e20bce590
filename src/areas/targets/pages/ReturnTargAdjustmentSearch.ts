/** Searches the user's payback target adjustment bills. */
import { returnmoyApply } from "#areas/targets/adjustment/kinds";
import { AdjustmentSearchPage, type BillQuery } from "#areas/targets/adjustment/listPage";
import { openPage } from "#screen/stack";

export default class ReturnTargAdjustmentSearchController extends AdjustmentSearchPage {
  protected readonly kind = returnmoyApply;
  protected readonly openBill = (query: BillQuery): unknown =>
    openPage("pages/ReturnTargadjustmentdetail", query);
}
