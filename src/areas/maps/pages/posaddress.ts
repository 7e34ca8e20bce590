/** Finds a terminal's address on the web map, by shop name or by address. */
import { nothing, type TemplateResult } from "lit-html";
import { type FoundPlace, listPlaces, type MapPositionRecord, recordOf, regionAt } from "#areas/maps/place";
import { OUTSIDE_DISTRICT, PlacePickerPage } from "#areas/maps/placePicker";
import type { Listing } from "#blocks/list/source";
import { locateUser } from "#phone/map/locate";
import type { Point } from "#phone/map/point";
import { mapView } from "#phone/map/view";
import { nativeToast } from "#phone/nativeToast";
import type { Part } from "#screen/views";

/** The longest page that the map service gives. */
const SIZE = 25;

export default class PosAddressPage extends PlacePickerPage {
  static override pageName = "PosAddress";
  protected override readonly hasAddressMode = true;
  protected override readonly toastsNatively = true;

  private readonly map = mapView(this, { zoom: 16, onLocate: () => this.getLocation() });

  override pageInit(): Promise<void> {
    return this.getLocation();
  }

  protected mapView(): TemplateResult {
    return this.map.view();
  }

  /** The map has the whole page until there is a search. */
  protected override resultsView(): Part {
    return this.keyword ? super.resultsView() : nothing;
  }

  private async getLocation(): Promise<void> {
    const here = await locateUser();
    if (!here) return;
    this.map.render({ here });
    this.map.move({ centre: here });
  }

  protected listing(): Listing<FoundPlace> {
    return listPlaces(
      { keywords: this.keyword, city: this.query.district || undefined, size: SIZE },
      this.given,
    );
  }

  protected async answer(place: FoundPlace, at: Point): Promise<MapPositionRecord | undefined> {
    const region = await regionAt(at);
    const { district } = this.query;
    if (district && region.cityname !== district) return void nativeToast(OUTSIDE_DISTRICT);
    return { ...recordOf(place, region), isDrag: this.isDrag };
  }
}
