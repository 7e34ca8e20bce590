import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlVisits } from "#areas/dashboards/visits";

export default class SdlVisitsPage extends DashboardPage {
  protected readonly dashboard = sdlVisits;
}
