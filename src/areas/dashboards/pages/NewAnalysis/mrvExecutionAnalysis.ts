import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { mrvExecutions } from "#areas/dashboards/executions";

export default class MrvExecutionsPage extends DashboardPage {
  protected readonly dashboard = mrvExecutions;
}
