import { componentQuery, returnTo } from "#areas/activities/componentPages";
import { FeeBillDetailPage } from "#areas/activities/feeBills/feeBillDetailPage";

export default class ActivityCustomerReimbursementDetail extends FeeBillDetailPage {
  protected showList(): Promise<unknown> {
    return returnTo("pages/mkma/activityCustomerReimbursementList", componentQuery(this.query));
  }
}
