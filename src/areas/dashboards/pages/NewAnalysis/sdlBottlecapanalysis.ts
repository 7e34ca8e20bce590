import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlBottleCaps } from "#areas/dashboards/terminals";

export default class SdlBottleCapsPage extends DashboardPage {
  protected readonly dashboard = sdlBottleCaps;
}
