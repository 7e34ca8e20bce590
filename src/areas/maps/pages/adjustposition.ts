/** Picks a customer's position on the web map, by shop name or by address. */
import type { TemplateResult } from "lit-html";
import { offerOutline } from "#areas/maps/district";
import { type FoundPlace, listPlaces, type MapPositionRecord, recordOf, regionAt } from "#areas/maps/place";
import { PlacePickerPage, type PlaceQuery } from "#areas/maps/placePicker";
import type { Listing } from "#blocks/list/source";
import { locateUser } from "#phone/map/locate";
import { mapView } from "#phone/map/view";
import { toast } from "#screen/dialogs";
import { picture } from "#screen/icons";

type Query = PlaceQuery & { locationCity?: string; isNew?: unknown };

const RADIUS = 100_000;

export default class AdjustPositionPage extends PlacePickerPage<FoundPlace, MapPositionRecord, Query> {
  static override pageName = "AdjustPosition";
  protected override readonly hasAddressMode = true;

  private readonly stored = this.query.isAdjust ? undefined : this.given;
  /** Distances are measured from here. */
  private own = this.stored;
  /** The centre of the search, and the city that it lies in. */
  private cpoint = this.stored;
  private locationCity = this.query.locationCity;
  /** The fix that is on its way. */
  private fix?: ReturnType<typeof locateUser>;

  private readonly map = mapView(this, {
    centre: this.stored,
    zoom: 14,
    onLocate: () => {
      this.clearSearch();
      void this.locate();
    },
  });

  override async pageInit(): Promise<void> {
    if (this.stored) this.map.render({ markers: [{ at: this.stored, picture: picture("terminal-pin") }] });
    else await this.locate();
  }

  protected mapView(): TemplateResult {
    return this.map.view();
  }

  private async locate(): Promise<void> {
    this.fix = locateUser();
    const here = await this.fix;
    this.fix = undefined;
    if (!here) return;
    this.map.render({ here });
    this.map.move({ centre: here, zoom: 16 });
    this.own = here;
    this.cpoint = here;
    this.locationCity = "";
    // The city's name matters only beside a district.
    if (this.query.district)
      this.locationCity = (await regionAt(here).catch(() => undefined))?.cityname ?? "";
  }

  protected listing(): Listing<FoundPlace> {
    const city = this.query.district || undefined;
    const centre = city === this.locationCity ? this.cpoint : undefined;
    const places = listPlaces({ keywords: this.keyword, city, centre, radius: RADIUS }, this.own);
    const fetchPage = async (index: number) => {
      if (index > 0 && this.fix && !this.cpoint) {
        void toast("地图正在定位中，请稍后");
        await this.fix;
      }
      return places.fetchPage(index);
    };
    return { ...places, fetchPage };
  }

  protected async answer(place: FoundPlace): Promise<MapPositionRecord | undefined> {
    const { district } = this.query;
    if (!district || place.cityname === district) return { ...recordOf(place), isDrag: this.isDrag };
    const centre = await offerOutline(this.map, district);
    if (!centre) return undefined;
    this.cpoint = centre;
    this.locationCity = district;
    void this.list.restart();
    return undefined;
  }
}
