/**
 * A page's web map. It is created and destroyed with the page, and rendered wherever the view places it:
 *
 *     private readonly map = mapView(this, { zoom: 16, onLocate: () => this.locate() });
 *     …
 *     this.map.render({ markers: shops.map((shop) => ({ at: shop, picture: picture("terminal-pin"), label: shop.name })) });
 *     …
 *     view() { return html`${navbar({ title: "周边终端" })}${this.map.view()}`; }
 *
 * Its methods can be called at once: calls are queued until Leaflet has loaded and the element has a size.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { data } from "#core/data";
import { notices } from "#core/notices";
import type { Drawing, MapParts, Viewport } from "#phone/map/drawing";
import type { MapMarker } from "#phone/map/marker";
import { pointOf } from "#phone/map/point";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";

export type { MapMarker, MapParts, Viewport };

export interface MapOptions extends Partial<Viewport> {
  /** The id of the map's element. */
  id?: string;
  /** A tap outside any marker. */
  onTap?: () => void;
  /** Shows a "locate me" button with this callback. */
  onLocate?: () => void;
}

export const mapView = (host: Host, options: MapOptions = {}): MapView => new MapView(host, options);

export class MapView {
  private readonly el = document.createElement("div");
  private readonly size = new ResizeObserver(() => this.resize());
  private readonly start: Viewport;
  private loaded?: typeof Drawing;
  private drawing?: Drawing;
  /** Calls queued until the map is ready. */
  private waiting: ((drawing: Drawing) => void)[] = [];
  private destroyed = false;

  constructor(
    host: Host,
    private readonly options: MapOptions,
  ) {
    const lastSeen = pointOf({ longitude: data.originLng, latitude: data.originLat })!;
    this.start = { centre: options.centre ?? lastSeen, zoom: options.zoom ?? 14 };
    this.el.className = "map";
    if (options.id) this.el.id = options.id;
    this.size.observe(this.el);
    host.onRelease(() => this.destroy());
    void this.load();
  }

  view(): TemplateResult {
    const { onLocate } = this.options;
    return html`<div class="map-frame">${this.el}${
      onLocate
        ? html`<button type="button" class="map-locate resetmap" aria-label="定位" @click=${onLocate}>${icon("locate")}</button>`
        : nothing
    }</div>`;
  }

  /** Re-renders the given parts and keeps the others: `{ markers: [] }` removes only the markers. */
  render(parts: MapParts): void {
    this.do((drawing) => drawing.render(parts));
  }

  move(look: Partial<Viewport>): void {
    this.do((drawing) => drawing.move(look));
  }

  /** Fits the view to all content. */
  fit(): void {
    this.do((drawing) => drawing.fit());
  }

  /** Returns to the initial viewport. */
  reset(): void {
    this.move(this.start);
  }

  /** Highlights a marker as a tap would; without an argument, clears the highlight. */
  choose(marker?: MapMarker): void {
    this.do((drawing) => drawing.choose(marker));
  }

  destroy(): void {
    this.destroyed = true;
    this.waiting = [];
    this.size.disconnect();
    this.drawing?.remove();
    this.drawing = undefined;
  }

  private do(step: (drawing: Drawing) => void): void {
    if (this.destroyed) return;
    this.waiting.push(step);
    this.catchUp();
  }

  private async load(): Promise<void> {
    try {
      this.loaded = (await import("#phone/map/drawing")).Drawing;
      this.catchUp();
    } catch (failure) {
      console.error("map not loaded", failure);
      if (!this.destroyed) notices.alert("无法加载地图，请打开网络");
    }
  }

  private resize(): void {
    if (this.el.clientHeight) this.drawing?.resize();
    this.catchUp();
  }

  /** Runs the queued calls. A map on a hidden tab has no size to fit to, so it keeps waiting. */
  private catchUp(): void {
    if (this.destroyed || !this.loaded || !this.el.clientHeight) return;
    this.drawing ??= new this.loaded(this.el, this.start, () => this.options.onTap?.());
    for (const step of this.waiting.splice(0)) step(this.drawing);
  }
}
