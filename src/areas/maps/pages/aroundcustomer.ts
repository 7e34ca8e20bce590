/** The terminals around the user on the web map. */
import { html, type TemplateResult } from "lit-html";
import { aroundFilter, RADII } from "#areas/maps/aroundFilter";
import { MarkerMap } from "#areas/maps/markerMap";
import { type NearbyTerminalRecord, terminalsAround } from "#areas/maps/nearbyTerminal";
import { openDailyPatrol } from "#areas/patrols/dailyPatrol";
import { listFilter } from "#blocks/filter/filter";
import { filterButton, listBar } from "#blocks/list/listBar";
import { data } from "#core/data";
import { currentOrganization, isPatrol } from "#core/user";
import { locateUser } from "#phone/map/locate";
import type { Point } from "#phone/map/point";
import { mapView } from "#phone/map/view";
import { requestPermission } from "#phone/permission";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { picture } from "#screen/icons";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { navbar } from "#screen/views";

const NEAR = 16;

export default class AroundCustomerPage extends Page {
  static override pageName = "AroundCustomer";

  private here?: Point;
  private radius = "0.5";
  private zoom = NEAR;

  private readonly filter = listFilter(this, aroundFilter, () => this.afterConfirmFilter());
  private readonly map = mapView(this, {
    zoom: NEAR,
    onTap: () => this.terminals.hideCard(),
    onLocate: () => this.locate(),
  });
  private readonly terminals: MarkerMap<NearbyTerminalRecord> = new MarkerMap<NearbyTerminalRecord>(this, {
    map: this.map,
    load: () =>
      this.here &&
      terminalsAround(this.here, { ...this.filter.getFilterData(), search_distance: this.radius }),
    marker: ({ name }) => ({ picture: picture("img/qianjingxiaobig-ios.png"), label: name ?? "" }),
    card: (terminal) => ({
      name: terminal.name,
      addr: terminal.addr,
      phone: terminal.mobile,
      visitText: isPatrol() ? "巡查" : "拜访",
      visit: () => this.visit(terminal),
      navigate: () => this.showWay(terminal),
      openDetail: () =>
        terminal.id &&
        openPage("pages/posterminaldetail", { fromPageTag: "customerMap", posId: terminal.id }),
    }),
  });

  override pageInit(): Promise<void> {
    return this.locate();
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "周边终端", right: [filterButton(this.filter)] })}
      ${listBar({ count: this.terminals.count(`家终端（${this.radius} 公里内）`) })}
      ${this.terminals.view()}`;
  }

  private async locate(): Promise<void> {
    // A browser asks for the permission by itself.
    if (shell() && !(await requestPermission("map"))) return;
    const here = await locateUser();
    if (!here) return;
    this.here = here;
    data.originLng = String(here.longitude);
    data.originLat = String(here.latitude);
    this.map.render({ here });
    this.map.move({ centre: here, zoom: this.zoom });
    await this.terminals.search();
  }

  private afterConfirmFilter(): void {
    const chosen = RADII.find(({ value }) => value === this.filter.getFilterData()["search_distance"]);
    this.radius = chosen?.value ?? "1";
    this.zoom = chosen?.zoom ?? NEAR;
    if (this.here) this.map.move({ zoom: this.zoom });
    void this.terminals.search();
  }

  private visit(terminal: NearbyTerminalRecord): Promise<void> {
    const { id, code, name, terminalGradeId } = terminal;
    const address = terminal.addr ?? "";
    if (isPatrol()) return openDailyPatrol({ ...terminal, address }, this.page.url);
    return openPage("pages/scheduleVisitAdd", {
      terminalId: id,
      terminalCode: code,
      terminalName: name,
      address,
      organizationId: currentOrganization().organizationId,
      terminalGradeId,
    });
  }

  private showWay({ latitude, longitude, addr, name }: NearbyTerminalRecord): void {
    if (!shell()) void toast("请使用APP定位！", "error");
    else if (this.here)
      void openPage("pages/mapPath", {
        latitude: this.here.latitude,
        longitude: this.here.longitude,
        terminalLatitude: latitude,
        terminalLongitude: longitude,
        signAddress: addr,
        terminalName: name,
      });
  }
}
