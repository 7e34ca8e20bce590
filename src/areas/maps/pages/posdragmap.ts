/** Picks a terminal's position from the places around a point, which are also marked on the map. */
import { html, nothing, type TemplateResult } from "lit-html";
import { offerOutline } from "#areas/maps/district";
import { type FoundPlace, listPlaces, type MapPositionRecord, recordOf } from "#areas/maps/place";
import { PlacePickerPage } from "#areas/maps/placePicker";
import type { Listing } from "#blocks/list/source";
import { locateUser } from "#phone/map/locate";
import { numberedMarkers } from "#phone/map/marker";
import type { Point } from "#phone/map/point";
import { mapView } from "#phone/map/view";
import { picture } from "#screen/icons";
import { listRow, type Part, rows } from "#screen/views";

const RADIUS = 100_000;
/** What is looked for without a name: the trade is in spirits. */
const TRADE = "酒";
/** In a longer list, the tapped marker's row is repeated at the top. */
const SHORT_LIST = 7;

export default class POSDrapMapPage extends PlacePickerPage {
  static override pageName = "POSDrapMap";

  private readonly start = this.query.isAdjust ? undefined : this.given;
  private readonly map = mapView(this, { centre: this.start, zoom: 14, onLocate: () => this.locate() });
  private centre = this.start;
  private hasFix = false;
  /** The place whose marker was tapped. */
  private selected?: FoundPlace;
  private marked?: readonly FoundPlace[];

  override pageInit(): Promise<void> {
    return this.start ? this.list.reload() : this.locate();
  }

  protected mapView(): TemplateResult {
    if (this.marked !== this.list.rows) this.mark(this.list.rows);
    return html`${this.map.view()}<img class="place-pin" alt="" src=${picture("terminal-pin")} />`;
  }

  protected override resultsView(): Part {
    const { selected } = this;
    return html`${selected ? rows(listRow(this.row(selected)), "place-selected") : nothing}${super.resultsView()}`;
  }

  private mark(places: readonly FoundPlace[]): void {
    this.marked = places;
    this.selected = undefined;
    const markers = numberedMarkers(places, (place) => this.select(place));
    if (this.start) markers.push({ at: this.start, picture: picture("terminal-pin") });
    this.map.render({ markers });
    if (places.length > 0) this.map.fit();
  }

  private select(place: FoundPlace): void {
    if (this.list.rows.length > SHORT_LIST) this.selected = place;
    this.render();
  }

  private async locate(): Promise<void> {
    const here = await locateUser();
    if (!here) return;
    this.hasFix = true;
    this.map.render({ here });
    this.map.move({ centre: here });
    await this.listAround(here);
  }

  private listAround(centre: Point): Promise<void> {
    this.centre = centre;
    this.clearSearch();
    return this.list.restart();
  }

  protected listing(): Listing<FoundPlace> {
    // A typed keyword is looked for in the whole country, and has no further pages.
    if (this.keyword) return { ...listPlaces({ keywords: this.keyword, size: 20 }), size: 0 };
    const { posName, district } = this.query;
    const centre = posName && !this.hasFix ? undefined : this.centre;
    return listPlaces({ keywords: posName || TRADE, city: district || undefined, centre, radius: RADIUS });
  }

  protected async answer(place: FoundPlace): Promise<MapPositionRecord | undefined> {
    const { district } = this.query;
    if (!district || place.cityname === district) return recordOf(place);
    const centre = await offerOutline(this.map, district);
    if (centre) void this.listAround(centre);
    return undefined;
  }
}
