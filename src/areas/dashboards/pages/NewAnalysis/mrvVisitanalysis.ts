import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { mrvVisits } from "#areas/dashboards/visits";

export default class MrvVisitsPage extends DashboardPage {
  protected readonly dashboard = mrvVisits;
}
