/** The customers who took deliveries, as the customer analysis counted them. */
import { DrillListPage } from "#areas/customers/drillList";

export default class ClienteleDeliveryPage extends DrillListPage {
  protected readonly title = "发货客户";
}
