import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { ksTerminals } from "#areas/dashboards/terminals";

export default class KsTerminalsPage extends DashboardPage {
  protected readonly dashboard = ksTerminals;
}
