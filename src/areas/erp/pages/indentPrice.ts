/** The user's price-adjustment applications. */

import { ErpBillList } from "#areas/erp/list";
import { priceKind } from "#areas/erp/price/price";
import { Page } from "#screen/page";

export default class indentPrice extends Page {
  private readonly bills = new ErpBillList(this, priceKind);

  view() {
    return this.bills.view();
  }
}
