/**
 * A day's route: numbered places on the map, joined by the driving route. Tapping a place shows its time, address and
 * remark below the map.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import { Retry } from "#blocks/list/retry";
import { orNone } from "#core/texts";
import { numberedMarkers } from "#phone/map/marker";
import { type Point, pointOf, type StoredPoint } from "#phone/map/point";
import { mapService } from "#phone/map/service";
import { type MapView, mapView } from "#phone/map/view";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { loader } from "#screen/views";

export interface RoutePoint extends StoredPoint {
  title?: string;
  address?: string;
  /** The remark. */
  declare?: string;
}

export interface RouteMapOptions {
  /** Called with each tapped place. */
  markClickCallBack?: (point: RoutePoint) => void;
  /** False for places that have nothing to tell. */
  hasCard?: boolean;
  /** The toasts for a route without places and for a drawn one, and what precedes the reason of a failure. */
  texts?: typeof TEXTS;
  /** Shows a "locate me" button. */
  onLocate?: () => void;
}

const TEXTS = { empty: "没有路线信息", done: "", failed: "获取数据失败：" };

export class RouteMap {
  private readonly map: MapView;
  private lineArray: readonly RoutePoint[] = [];
  private selected?: RoutePoint;
  /** The latest route search; earlier replies are stale. */
  private search?: Promise<unknown>;
  private hasFailed = false;
  private readonly retry: Retry;

  constructor(
    private readonly host: Host,
    private readonly options: RouteMapOptions = {},
  ) {
    this.retry = new Retry(host, () => this.reSetRouter(this.lineArray));
    this.map = mapView(host, {
      id: "container",
      zoom: 8,
      onLocate: options.onLocate,
      onTap: () => options.hasCard === false && this.map.choose(),
    });
  }

  /** Replaces the shown places. */
  reSetRouter(lines: readonly RoutePoint[]): void {
    this.lineArray = lines;
    this.selected = undefined;
    this.search = undefined;
    this.hasFailed = false;
    this.map.render({ markers: [], line: [] });
    this.host.render();
    if (lines.length === 1) this.renderMark();
    else void this.renderRouter();
  }

  /** Marks where the user is. */
  showUser(here: Point): void {
    this.map.render({ here });
  }

  destroyMap(): void {
    this.search = undefined;
    this.map.destroy();
  }

  view(): TemplateResult {
    return html`<div class="route-map">
      ${this.hasFailed ? this.retry.line() : nothing}
      ${this.map.view()}
      ${this.search ? html`<div class="route-map-wait">${loader("正在规划路线")}</div>` : nothing}
      ${this.options.hasCard === false ? nothing : this.cardView()}
    </div>`;
  }

  private cardView(): TemplateResult {
    const { title, address, declare } = this.selected ?? {};
    return html`<div class="mapBottom ${this.selected ? "" : "hide"}">
      <div id="J-jump-customer">
        <h2 class="mapBottom-tit num">${title}</h2>
        <p class="map-address-span">${icon("icon-customer_locationx")}${orNone(address)}</p>
        <p class="map-declare-span">${orNone(declare)}</p>
      </div>
    </div>`;
  }

  private async renderRouter(): Promise<void> {
    const { lineArray } = this;
    const { texts = TEXTS } = this.options;
    if (!lineArray.length) return void toast(texts.empty);
    const places = lineArray.map(pointOf);
    if (!places[0]) return void toast("起始地点的经纬度为空,请重新维护该地点的信息");
    if (!places.at(-1)) return void toast("结束地点的经纬度为空,请重新维护该地点的信息");
    // A place without coordinates can't be routed to.
    const search = mapService.drivingRoute(places.flatMap((place) => place ?? []));
    const isLatest = () => this.search === search;
    this.search = search;
    this.map.move({ centre: places[0] });
    this.host.render();
    try {
      const line = await search;
      if (!isLatest()) return;
      this.map.render({ line });
      this.renderMark();
      void toast(texts.done);
    } catch (failure) {
      if (!isLatest()) return;
      this.hasFailed = true;
      toast(`${texts.failed}${(failure as Error).message}`, "error");
    }
    this.search = undefined;
    this.host.render();
  }

  private renderMark(): void {
    const markers = numberedMarkers(this.lineArray, (point) => this.renderCustomerInfo(point));
    this.map.render({ markers });
    this.map.fit();
  }

  private renderCustomerInfo(point: RoutePoint): void {
    this.options.markClickCallBack?.(point);
    this.selected = point;
    this.host.render();
  }
}
