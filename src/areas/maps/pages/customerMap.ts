/** The customers around the user on the phone's own map. */
import { html, type TemplateResult } from "lit-html";
import { isProspectTemplate } from "#areas/customers/lookupTables";
import { customerFilter, reachOf, USUAL_REACH } from "#areas/maps/customerFilter";
import { MarkerMap } from "#areas/maps/markerMap";
import { NativeMap } from "#areas/maps/nativeMap";
import { customersAround, iconsOf, type MapCustomer } from "#areas/maps/nearbyCustomer";
import { customerSearch, type MapOperation, type MapOperations } from "#areas/maps/subViews";
import type { FilterValues } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { locateUser } from "#phone/map/locate";
import { type Point, pointOf } from "#phone/map/point";
import { nativeToast } from "#phone/nativeToast";
import { shell } from "#phone/shell";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class CustomerMapPage extends Page implements MapOperations {
  static override pageName = "CustomerMap";

  /** Where the user is. */
  private currentPoi?: Point;
  private reach = USUAL_REACH;
  private keyword = "";

  private readonly filter = listFilter(this, customerFilter, () => this.loadNearByList());
  private readonly search = customerSearch(this, (keyword) => this.searchMap(keyword));
  private readonly map = new NativeMap(this, { onTap: () => this.customers.hideCard() });
  private readonly customers: MarkerMap<MapCustomer> = new MarkerMap<MapCustomer>(this, {
    map: this.map,
    load: () => this.currentPoi && customersAround(this.currentPoi, this.conditions),
    shows: ({ name }) => (name ?? "").includes(this.keyword),
    marker: ({ kind }) => iconsOf(kind, shell()?.os.name === "iOS"),
    card: ({ name, addr, mobile }) => ({
      name,
      addr,
      phone: mobile,
      tell: nativeToast,
      visit: () => this.visit(),
      navigate: () => this.navigateWithMap(),
      openDetail: () => this.goCustomerDetail(),
    }),
  });

  override async pageInit(): Promise<void> {
    if (shell()) await this.userLocation();
  }

  override refresh(operation?: unknown): void {
    if (typeof operation === "function") (operation as MapOperation)(this);
    else void this.customers.search();
  }

  view(): TemplateResult {
    if (!shell()) return html`${navbar({ title: "客户地图" })}${content(this.map.view())}`;
    const count = this.customers.count(`位客户（${this.reach.radius} 公里内）`);
    return html`
      ${navbar({ title: "客户地图", right: [{ icon: "locate", label: "定位", onClick: () => this.resetMap() }] })}
      ${this.search.bar({ filter: this.filter, count })}
      ${this.customers.view()}`;
  }

  private get conditions(): object {
    const { agentType = "", othersType } = this.filter.getFilterData();
    return {
      "search_EQ_channelType.id": agentType,
      search_distance: this.reach.radius,
      search_type: othersType || "0",
    };
  }

  private async userLocation(): Promise<void> {
    this.currentPoi = await locateUser(nativeToast);
    await this.loadNearByList();
  }

  private async loadNearByList(): Promise<void> {
    const reach = reachOf(this.filter.getFilterData());
    if (typeof reach === "string") nativeToast(reach);
    else this.reach = reach;
    if (this.currentPoi) this.map.move({ centre: this.currentPoi, zoom: this.reach.zoom });
    await this.customers.search();
  }

  applyFilter(values: FilterValues): void {
    this.filter.set(values);
    void this.loadNearByList();
  }

  searchMap(keyword: string): void {
    this.keyword = keyword.trim();
    this.customers.draw();
  }

  resetMap(): void {
    if (this.currentPoi) this.map.move({ centre: this.currentPoi, zoom: USUAL_REACH.zoom });
    else void this.userLocation();
  }

  private selected(): MapCustomer | undefined {
    if (!this.customers.selected) nativeToast("请选中要拜访的客户");
    return this.customers.selected;
  }

  visit(): void {
    const { kind, ...customer } = this.selected() ?? {};
    if (!customer.id) return;
    const mapCustDetail = JSON.stringify(customer);
    void openPage("pages/scheduleVisitAdd", { plannedTime: null, mapCustDetail, fromPageUrl: this.page.url });
  }

  navigateWithMap(): void {
    if (!this.currentPoi) return void nativeToast("稍等正在定位");
    const customer = this.selected();
    const to = customer && pointOf(customer);
    if (to) shell()?.maps.navigate(this.currentPoi, to, customer.name ?? "");
  }

  goCustomerDetail(): void {
    const { id, kind } = this.selected() ?? {};
    if (!id) return;
    const query = { fromPageTag: "customerMap", customerId: id };
    void (isProspectTemplate(kind)
      ? openPage("pages/clienteleProspectiveMessage", query)
      : openPage("pages/clienteleMessage", query));
  }
}
