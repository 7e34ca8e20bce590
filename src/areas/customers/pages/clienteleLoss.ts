/** The customers who were lost, as the customer analysis counted them. */
import { DrillListPage } from "#areas/customers/drillList";

export default class ClienteleLossPage extends DrillListPage {
  protected readonly title = "流失客户";
}
