/** Searches the user's sales target adjustment bills. */
import { saleApply } from "#areas/targets/adjustment/kinds";
import { AdjustmentSearchPage, type BillQuery } from "#areas/targets/adjustment/listPage";
import { openPage } from "#screen/stack";

export default class TargAdjustmentSearch extends AdjustmentSearchPage {
  protected readonly kind = saleApply;
  protected readonly openBill = (query: BillQuery): unknown => openPage("pages/targadjustmentdetail", query);
}
