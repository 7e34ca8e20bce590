import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { mrvTerminals } from "#areas/dashboards/terminals";

export default class MrvTerminalsPage extends DashboardPage {
  protected readonly dashboard = mrvTerminals;
}
