import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { ksVisits } from "#areas/dashboards/visits";

export default class KsVisitsPage extends DashboardPage {
  protected readonly dashboard = ksVisits;
}
