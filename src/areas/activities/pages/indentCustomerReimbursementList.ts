/** All customer fee bills that the user may see. */
import type { CustomerReim } from "#areas/activities/feeBills/feeBill";
import { FeeBillListPage } from "#areas/activities/feeBills/feeBillListPage";
import type { Query } from "#screen/page";
import { openPage } from "#screen/stack";

export default class IndentCustomerReimbursementList extends FeeBillListPage<Query> {
  protected conditions() {
    return {};
  }

  protected open({ id }: CustomerReim): Promise<void> {
    return openPage("pages/indentCustomerReimbursementDetail", { id });
  }

  protected add(): Promise<void> {
    return openPage("pages/indentCustomerReimbursementEdit?isNew=true");
  }
}
