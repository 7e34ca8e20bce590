/** The user's credit-limit applications. */
import { creditKind } from "#areas/erp/credit/credit";
import { ErpBillList } from "#areas/erp/list";
import { Page } from "#screen/page";

export default class indentCredit extends Page {
  private readonly bills = new ErpBillList(this, creditKind);

  view() {
    return this.bills.view();
  }
}
