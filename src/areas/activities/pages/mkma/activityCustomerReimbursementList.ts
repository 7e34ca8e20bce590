/** The customer fee bills of one summary. */
import { type ComponentQuery, componentQuery } from "#areas/activities/componentPages";
import type { CustomerReim } from "#areas/activities/feeBills/feeBill";
import { FeeBillListPage } from "#areas/activities/feeBills/feeBillListPage";
import { openPage } from "#screen/stack";

/**
 * The base page is given three things here: the search condition that narrows the bills to one
 * summary, the page a tapped bill opens, and the page that adds one.
 */
export default class ActivityCustomerReimbursementList extends FeeBillListPage<ComponentQuery> {
  static override pageName = "ActivityCustomerReimbursementList";

  protected conditions() {
    return { "search_EQ_sumApply.id": this.query.sumApplyId };
  }

  /**
   * The bill's id is written after the spread, so it wins over an id the component query might
   * hold.
   */
  protected open({ id }: CustomerReim): Promise<void> {
    return openPage("pages/mkma/activityCustomerReimbursementDetail", { ...componentQuery(this.query), id });
  }

  protected add(): Promise<void> {
    return openPage("pages/mkma/activityCustomerReimbursementEdit", componentQuery(this.query));
  }
}
