import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlAtmosphere } from "#areas/dashboards/terminals";

export default class SdlAtmospherePage extends DashboardPage {
  protected readonly dashboard = sdlAtmosphere;
}
