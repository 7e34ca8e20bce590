/**
 * Picks a place near the user, on the phone's own map, which lies above the page until `destroyMap`:
 *
 *     private readonly picker = new SignMap(this, { distance: 1000 });
 *     confirm() { const place = this.picker.getSelectedPoiData(); if (place) { this.picker.destroyMap(); … } }
 */

import { html, nothing, type TemplateResult } from "lit-html";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { searchBar } from "#blocks/search/searchBar";
import { ServiceError } from "#core/service";
import { hideWhileCovered, type PhoneMap } from "#phone/map/native";
import type { Point } from "#phone/map/point";
import { MapServiceError, mapService, type Place } from "#phone/map/service";
import { getUserLocation, type PositionFailure } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { Page } from "#screen/page";

/** As strings, the way sign-ins are stored. */
export interface PickedPlace {
  lng: string;
  lat: string;
  address: string;
}

/** The default keyword: the company sells spirits. */
const TRADE = "酒";
const USUAL_DISTANCE = 1000;
/** The native map can't slide in with its page. */
const AFTER_SLIDING = 300;

export class SignMap {
  private readonly el = Object.assign(document.createElement("div"), { id: "positionMap" });
  private signMap?: PhoneMap;
  /** Where the user is; all searches are made around it. */
  private pcenter?: Point;
  private text = "";
  private wanted = { keywords: TRADE, radius: USUAL_DISTANCE };
  private selected?: Place;
  private readonly places;

  constructor(
    private readonly host: Page<object>,
    private readonly options: { distance?: number } = {},
  ) {
    this.places = pagedList<Place>(host, {
      load: async () => placesAround(await this.locate(), this.wanted),
      row: (place) => this.rowView(place),
      rowsDependOn: () => [this.selected],
      start: "asked",
      pull: false,
      onFailure: (failure) =>
        shell()?.nativeUI.toast(
          (failure instanceof MapServiceError ? "高德地图搜索异常！" : "") + failure.text,
        ),
    });
    const opening = setTimeout(() => void this.initMapView(), AFTER_SLIDING);
    host.onRelease(() => {
      clearTimeout(opening);
      this.destroyMap();
    });
  }

  /** Without a keyword it searches for the default one. */
  searchNearBy(keywords = "", distance = USUAL_DISTANCE): void {
    this.wanted = { keywords: keywords.trim() || TRADE, radius: distance };
    void this.places.restart();
  }

  /** The picked place; without one the user is told to pick. */
  getSelectedPoiData(): PickedPlace | false {
    const { longitude, latitude, address = "" } = this.selected ?? {};
    if (longitude && latitude) return { lng: String(longitude), lat: String(latitude), address };
    shell()?.nativeUI.toast("请选择地址！");
    return false;
  }

  resetMap(): void {
    this.signMap?.reset();
  }

  destroyMap(): void {
    this.signMap?.close();
    this.signMap = undefined;
  }

  view(): TemplateResult {
    return html`<div class="sign-map">
      ${this.el}
      ${searchBar({
        text: this.text,
        placeholder: "搜索附近的地点",
        inputId: "tipinput",
        buttonId: "search-btn",
        onInput: (text) => {
          this.text = text;
          this.host.render();
        },
        onSearch: () => this.searchNearBy(this.text, this.options.distance),
      })}
      <div class="map-sign-poi-Wrap">${this.places.view()}</div>
    </div>`;
  }

  private rowView(place: Place): TemplateResult {
    const { name, address, longitude, latitude } = place;
    const isSelected = place === this.selected;
    return html`<button type="button" class="row-tap sign-map-place" aria-pressed=${isSelected}
      data-addr=${address} data-lng=${longitude ?? nothing} data-lat=${latitude ?? nothing} @click=${() => this.pick(place)}>
      <span class="row-body"><span class="row-title">${name}</span><span class="row-line">${address}</span></span>
      ${isSelected ? icon("done") : nothing}
    </button>`;
  }

  private pick(place: Place): void {
    if (place.longitude && place.latitude) this.selected = place;
    else toast("该地址没有经纬度，请选择其他地址", "error");
    this.host.render();
  }

  private async initMapView(): Promise<void> {
    const map = shell()?.maps.create(this.el);
    if (!map) return;
    this.signMap = map;
    hideWhileCovered(this.host, () => this.signMap);
    map.showUserLocation();
    try {
      await this.locate();
    } catch {
      // The map shows its failure state; the next search retries.
      return;
    }
    if (!this.host.released) this.searchNearBy();
  }

  private async locate(): Promise<Point> {
    if (!this.pcenter) {
      this.pcenter = await getUserLocation().catch(({ message }: PositionFailure) => {
        throw new ServiceError("business", { message });
      });
      this.signMap?.centerAndZoom(this.pcenter, 14);
    }
    return this.pcenter;
  }
}

const placesAround = (centre: Point, wanted: { keywords: string; radius: number }): Listing<Place> => ({
  size: 15,
  async fetchPage(index) {
    const { places, total } = await mapService.search({ ...wanted, centre, page: index + 1, size: 15 });
    return { rows: places, total };
  },
});
