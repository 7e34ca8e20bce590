import { DashboardPage } from "#areas/dashboards/dashboardPage";
import { sdlTerminals } from "#areas/dashboards/terminals";

export default class SdlTerminalsPage extends DashboardPage {
  protected readonly dashboard = sdlTerminals;
}
