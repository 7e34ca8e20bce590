/** A route with its terminals in order. */
import { html, type TemplateResult } from "lit-html";
import { detailMenu, ROUTES } from "#areas/routes/kinds";
import { getRoute, type Route, stopsOf } from "#areas/routes/route";
import { stopRow } from "#areas/routes/stopList";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { samePage } from "#screen/address";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, emptytip, fact, listRow, navbar, type Part, rows, section } from "#screen/views";

export default class LineMaintainDetailPage extends Page<{ id: Maybe<string>; formPageUrl?: string }> {
  private readonly route = loadedRecord(this, { load: () => getRoute(this.query.id) });

  override refresh(): void {
    void this.route.load();
  }

  view(): TemplateResult {
    const { id, formPageUrl = "" } = this.query;
    const edit = () => openPage("pages/lineMaintainAdd", { id, isedit: true });
    const offersEdit = this.route.value && samePage(formPageUrl, ROUTES.list);
    return html`
      ${navbar({ title: "路线详情", right: detailMenu(this, ROUTES, this.route.value, edit) })}
      ${content(this.route.view(routeView))}
      ${bottomBar([{ text: "编辑", hidden: !offersEdit, onClick: edit }])}`;
  }
}

function routeView(route: Route): Part {
  const stops = stopsOf(route).map((stop, index) => listRow(stopRow(stop, index)));
  return [
    section("", [
      fact("路线名称", route.name),
      fact("路线编码", route.code),
      route.description && fact("备注", route.description),
    ]),
    section("拜访顺序", stops.length ? rows(stops) : emptytip(), `${stops.length} 家终端`),
  ];
}
