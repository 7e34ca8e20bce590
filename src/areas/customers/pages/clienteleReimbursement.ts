/** The customers who were reimbursed, as the customer analysis counted them. */
import { DrillListPage } from "#areas/customers/drillList";

export default class ClienteleReimbursementPage extends DrillListPage {
  protected readonly title = "报销客户";
}
