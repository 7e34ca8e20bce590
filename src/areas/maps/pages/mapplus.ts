/** Picks a place on the phone's own map: a terminal on record nearby, or what a search finds. */

import { html, type TemplateResult } from "lit-html";
import { NativeMap } from "#areas/maps/nativeMap";
import { listRecorded, type NearbyTerminalRecord, type RecordedPlace } from "#areas/maps/nearbyTerminal";
import {
  listPlaces,
  type MapPositionRecord,
  recordOf,
  regionAt,
  searchedCity,
  withAddress,
} from "#areas/maps/place";
import { OUTSIDE_DISTRICT, PlacePickerPage, type PlaceQuery } from "#areas/maps/placePicker";
import type { PagedListSettings } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { locateUser } from "#phone/map/locate";
import type { Point } from "#phone/map/point";
import { nativeToast } from "#phone/nativeToast";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { type BarButton, content, loader, navbar, type Part, type RowOptions, tag } from "#screen/views";

export interface PickedPosition extends MapPositionRecord {
  isDrag: boolean;
  /** The terminal on record that was picked; an empty list for any other place. */
  backTerminalList: NearbyTerminalRecord | [];
}

/** What the terminal form sends along; the radius is fixed. */
type Query = PlaceQuery & { county?: string; isNew?: unknown; distance?: number };

const ZOOM = 16;

export default class MapPlusPage extends PlacePickerPage<RecordedPlace, PickedPosition, Query> {
  static override pageName = "MapPlusController";
  protected override readonly toastsNatively = true;

  private readonly map = new NativeMap(this, { isReused: true });
  /** Where the user is. */
  private pcenter?: Point;
  private isLocating = false;

  override async pageInit(): Promise<void> {
    if (shell()) await this.locate();
  }

  override view(): TemplateResult {
    return shell() ? super.view() : html`${navbar({ title: this.title })}${content(this.map.view())}`;
  }

  protected mapView(): TemplateResult {
    return this.map.view();
  }

  protected override buttons(): BarButton[] {
    return [{ icon: "locate", label: "定位", onClick: () => this.locate() }];
  }

  protected override resultsView(): Part {
    const text = this.keyword ? "正在加载终端信息，请稍后..." : "正在加载附近的终端，请稍后...";
    return this.list.loading === "first" ? content(loader(text), "place-list") : super.resultsView();
  }

  protected override row(place: RecordedPlace): RowOptions {
    return { ...super.row(place), footer: place.terminal && tag("已建档") };
  }

  protected override listSettings(): Partial<PagedListSettings<RecordedPlace>> {
    return { onFailure: () => this.keyword || toast("请返回上个页面，重试一下！") };
  }

  private async locate(): Promise<void> {
    if (this.isLocating) return;
    if (!this.pcenter) {
      this.isLocating = true;
      this.pcenter = await locateUser(nativeToast);
      this.isLocating = false;
      if (!this.keyword) void this.list.reload();
    }
    if (this.pcenter) this.map.move({ centre: this.pcenter, zoom: ZOOM });
  }

  protected override searchPositionMethod(): void {
    if (this.isLocating && !this.formsRegion) nativeToast("正在定位请稍后！");
    else super.searchPositionMethod();
  }

  /** The terminal form says where to search. */
  private get formsRegion() {
    const { fromPageUrl = "", district, county = "" } = this.query;
    if (!district || !fromPageUrl.includes("pages/posterminaladd")) return undefined;
    return { cityname: district, adname: county };
  }

  protected async listing(): Promise<Listing<RecordedPlace> | undefined> {
    const { keyword, pcenter } = this;
    if (!keyword) return pcenter && listRecorded(pcenter);
    const region = this.formsRegion ?? (pcenter && (await regionAt(pcenter).catch(() => undefined)));
    const city = region && searchedCity(region);
    const places = withAddress(listPlaces({ keywords: keyword, city }, pcenter ?? this.given));
    const recorded = pcenter && listRecorded(pcenter, keyword);
    return {
      size: places.size,
      async fetchPage(index) {
        if (index > 0) return places.fetchPage(index);
        // The places are of use without the terminals on record.
        const [found, known] = await Promise.all([
          places.fetchPage(0),
          recorded?.fetchPage(0).catch(() => undefined),
        ]);
        const rows = [...(known?.rows ?? []), ...(found.rows ?? [])];
        if (rows.length === 0) void toast("抱歉，没有找到你想要的，换个关键词试试呢！");
        return { rows, total: found.total };
      },
    };
  }

  protected async answer(place: RecordedPlace, at: Point): Promise<PickedPosition | undefined> {
    const region = await regionAt(at);
    const { district } = this.query;
    if (district && region.cityname && region.cityname !== district)
      return void nativeToast(OUTSIDE_DISTRICT);
    return { ...recordOf(place, region), isDrag: false, backTerminalList: place.terminal ?? [] };
  }
}
