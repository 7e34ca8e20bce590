import { returnTo } from "#areas/activities/componentPages";
import { FeeBillDetailPage } from "#areas/activities/feeBills/feeBillDetailPage";

export default class IndentCustomerReimbursementDetail extends FeeBillDetailPage {
  protected showList(): Promise<unknown> {
    return returnTo("pages/indentCustomerReimbursementList", {});
  }
}
