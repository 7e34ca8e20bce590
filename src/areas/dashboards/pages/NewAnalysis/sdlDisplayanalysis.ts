import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlDisplays } from "#areas/dashboards/terminals";

export default class SdlDisplaysPage extends DashboardPage {
  protected readonly dashboard = sdlDisplays;
}
