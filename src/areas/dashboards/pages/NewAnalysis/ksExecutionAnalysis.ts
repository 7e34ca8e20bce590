import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { ksExecutions } from "#areas/dashboards/executions";

export default class KsExecutionsPage extends DashboardPage {
  protected readonly dashboard = ksExecutions;
}
