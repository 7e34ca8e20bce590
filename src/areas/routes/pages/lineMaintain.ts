/** The user's routes. */
import type { TemplateResult } from "lit-html";
import { listView, ROUTES } from "#areas/routes/kinds";
import { getRoute, listRoutes, type Route, stopsOf } from "#areas/routes/route";
import { listBar } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { type BackRule, Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { type RowOptions, tag } from "#screen/views";

export default class LineMaintainPage extends Page {
  private isDescending = true;
  private readonly list: PagedList<Route> = pagedList(this, {
    load: () => listRoutes({ sort: this.isDescending ? "ts,desc" : "ts,asc" }),
    row: (route) => this.row(route),
    end: "loaded",
  });

  override backRule(): BackRule {
    return this.list.selecting ? { action: () => this.list.stopSelecting() } : {};
  }

  view(): TemplateResult {
    const { list, isDescending } = this;
    const bar = listBar({
      search: { text: "搜索路线", onClick: () => openPage("pages/clienteleSearch?listType=lineListType") },
      sort: { text: "时间", isDescending, onClick: () => this.reverse() },
      count: list.countText("条路线"),
    });
    return listView(this, ROUTES, { title: "路线维护", bar, list });
  }

  private row(route: Route): RowOptions {
    const { id, name, code, description, type } = route;
    return {
      title: name,
      after: type === "public" ? tag("被分配", "orange") : "",
      lines: [code, description],
      onClick: () => openPage("pages/lineMaintainDetail", { id, formPageUrl: this.page.url }),
      button: this.list.selecting ? undefined : { text: "地图", onClick: () => this.showOnMap(route) },
    };
  }

  private reverse(): void {
    this.isDescending = !this.isDescending;
    void this.list.reloadFromTop();
  }

  private async showOnMap({ id }: Route): Promise<void> {
    const stops = stopsOf(await getRoute(id, { showPreloader: true }));
    const line = stops.map((stop) => ({
      longitude: stop.terminalLongitude,
      latitude: stop.terminalLatitude,
    }));
    await openPage("pages/lineAroundcustomer", { line });
  }
}
