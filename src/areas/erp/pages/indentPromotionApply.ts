/** The user's promotional-goods applications. */

import { ErpBillList } from "#areas/erp/list";
import { promotionKind } from "#areas/erp/promotion/promotion";
import { backToModules } from "#blocks/backToModules";
import { type BackRule, Page } from "#screen/page";

export default class indentPromotion extends Page {
  static override pageName = "indentPromotion";
  private readonly bills = new ErpBillList(this, promotionKind);

  override backRule(): BackRule {
    return { action: backToModules };
  }

  view() {
    return this.bills.view();
  }
}
