/**
 * Records around the user as markers, on the web map or the phone's own, with a card about the tapped one. It loads
 * as a list of one page does: only the newest reply counts, and a failure offers a retry.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { type MapCard, mapCard } from "#areas/maps/card";
import { Paging } from "#blocks/list/paging";
import { Retry } from "#blocks/list/retry";
import { ServiceError } from "#core/service";
import { pointOf, type StoredPoint } from "#phone/map/point";
import type { MapMarker } from "#phone/map/view";
import { report } from "#screen/failures";
import type { Host } from "#screen/page";

interface MarkerMapSettings<R> {
  map: { view(): TemplateResult; render(parts: { markers: MapMarker[] }): void; choose?(): void };
  /** Nothing while the user's position is unknown. */
  load: () => Promise<R[]> | undefined;
  marker: (record: R) => Omit<MapMarker, "at" | "onTap">;
  card: (record: R) => MapCard;
  /** Which of the loaded records are shown; all by default. Call `draw` when that changes. */
  shows?: (record: R) => boolean;
}

export class MarkerMap<R extends StoredPoint> extends Paging<R> {
  /** The record of the last tapped marker. */
  selected?: R;
  private hasCard = false;
  private shown = 0;
  private readonly retrying: Retry;

  constructor(
    host: Host,
    private readonly settings: MarkerMapSettings<R>,
  ) {
    super(host, {
      load: () => {
        const request = settings.load();
        return request && { size: 0, fetchPage: async () => ({ rows: await request }) };
      },
    });
    this.retrying = new Retry(host, () => void this.search());
  }

  search(): Promise<void> {
    this.clear();
    this.draw();
    return this.reload();
  }

  draw(): void {
    const { map, marker, shows = () => true } = this.settings;
    const markers = this.rows.filter(shows).flatMap((record): MapMarker[] => {
      const at = pointOf(record);
      return at ? [{ ...marker(record), at, onTap: () => this.select(record) }] : [];
    });
    this.shown = markers.length;
    map.render({ markers });
    this.hideCard();
  }

  hideCard(): void {
    this.hasCard = false;
    this.settings.map.choose?.();
    this.host.render();
  }

  /** For the list bar: "附近 12 家终端". */
  count(unit: string): string {
    if (this.loading) return "正在加载…";
    if (this.failed) return "";
    return this.hasEnded ? `附近 ${this.shown} ${unit}` : "等待定位";
  }

  view(): TemplateResult {
    const { map, card } = this.settings;
    return html`
      ${this.failed ? this.retrying.line(this.failure) : nothing}
      ${map.view()}
      ${this.hasCard && this.selected ? mapCard(card(this.selected)) : nothing}`;
  }

  private select(record: R): void {
    this.selected = record;
    this.hasCard = true;
    this.host.render();
  }

  protected override onBatch(): void {
    this.draw();
  }

  protected override onFailure(failure: unknown): void {
    if (!(failure instanceof ServiceError)) report(failure);
  }
}
