import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlUnvisited } from "#areas/dashboards/visits";

export default class SdlUnvisitedPage extends DashboardPage {
  protected readonly dashboard = sdlUnvisited;
}
