import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlExecutions } from "#areas/dashboards/executions";

export default class SdlExecutionsPage extends DashboardPage {
  protected readonly dashboard = sdlExecutions;
}
