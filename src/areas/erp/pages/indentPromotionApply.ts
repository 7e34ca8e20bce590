/** The user's promotional-goods applications. */

import { ErpBillList } from "#areas/erp/list";
import { promotionKind } from "#areas/erp/promotion/promotion";
import { Page } from "#screen/page";

export default class indentPromotion extends Page {
  static override pageName = "indentPromotion";
  private readonly bills = new ErpBillList(this, promotionKind);

  view() {
    return this.bills.view();
  }
}
