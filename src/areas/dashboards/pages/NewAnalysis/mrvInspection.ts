import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { mrvPatrols } from "#areas/dashboards/terminals";

export default class MrvPatrolsPage extends DashboardPage {
  protected readonly dashboard = mrvPatrols;
}
