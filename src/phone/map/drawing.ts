/** The web map itself, drawn by Leaflet, which is fetched with the first map that is shown. */
import * as L from "leaflet";
import { settings } from "#core/config";
import { Crowd } from "#phone/map/crowd";
import { drawMarker, type MapMarker } from "#phone/map/marker";
import type { Point } from "#phone/map/point";
import { calm } from "#screen/app";

export interface Viewport {
  centre: Point;
  /** 3 shows the country, 18 a single house. */
  zoom: number;
}

/** The layers shown on the map. */
export interface MapParts {
  markers?: readonly MapMarker[];
  /** A polyline, such as a driving route. */
  line?: readonly Point[];
  /** The borders of areas. */
  areas?: readonly (readonly Point[])[];
  /** The user's position, with its accuracy in metres. */
  here?: Point & { accuracy?: number };
}

const [ACCENT, PAPER] = ["#1e6fe0", "#fff"];
const AREA = { interactive: false, color: ACCENT, weight: 1, fillOpacity: 0.1 };
const DOT = { interactive: false, radius: 8, weight: 3, color: PAPER, fillColor: ACCENT, fillOpacity: 1 };
const WAY = { interactive: false, lineJoin: "round", lineCap: "round" } as const;

/** Large enough to tap; anchored at the bottom centre. */
const PIN_SIZE = { iconSize: [44, 44], iconAnchor: [22, 44] } satisfies L.DivIconOptions;

const [FARTHEST, NEAREST] = [3, 18];
/** Below this zoom, marker labels would overlap. */
const NAMED_FROM = 14;
/** More markers than this are painted on a canvas, and only the chosen one is an element. */
const MOST_PINS = 50;
/** Room for a marker and its name at the edges. */
const EDGE = { paddingTopLeft: [24, 48], paddingBottomRight: [24, 24] } satisfies L.FitBoundsOptions;

const place = ({ latitude, longitude }: Point): L.LatLngTuple => [latitude, longitude];

const isPlain = ({ number, note }: MapMarker): boolean => number === undefined && !note;

export class Drawing {
  private readonly map: L.Map;
  private readonly layers: Record<keyof MapParts, L.FeatureGroup>;
  private readonly pins = new Map<MapMarker, L.Marker>();
  private crowd?: Crowd;
  private chosen?: MapMarker;

  constructor(
    private readonly el: HTMLElement,
    look: Viewport,
    onTap: () => void,
  ) {
    const moves = !calm();
    this.map = L.map(el, {
      center: place(look.centre),
      zoom: look.zoom,
      minZoom: FARTHEST,
      maxZoom: NEAREST,
      attributionControl: false,
      zoomControl: false,
      zoomAnimation: moves,
      fadeAnimation: moves,
      markerZoomAnimation: moves,
    });
    L.tileLayer(settings.mapTileUrl, { maxZoom: NEAREST }).addTo(this.map);
    L.control.zoom({ position: "bottomright", zoomInTitle: "放大", zoomOutTitle: "缩小" }).addTo(this.map);
    this.map.on("click", ({ latlng }) => {
      const marker = this.crowd?.markerAt(latlng);
      if (marker) this.tap(marker);
      else onTap();
    });
    this.map.on("zoomend", () => this.tellDistance());
    this.tellDistance();
    const layer = () => L.featureGroup().addTo(this.map);
    this.layers = { areas: layer(), line: layer(), here: layer(), markers: layer() };
  }

  private tellDistance(): void {
    this.el.classList.toggle("map-far", this.map.getZoom() < NAMED_FROM);
  }

  /** Re-renders the given parts and keeps the others. */
  render({ markers, line, areas, here }: MapParts): void {
    if (markers) {
      this.choose();
      this.pins.clear();
      const isCrowd = markers.length > MOST_PINS && markers.every(isPlain);
      this.crowd = isCrowd ? new Crowd(markers, this.map, NAMED_FROM) : undefined;
      if (!isCrowd) for (const marker of markers) this.pins.set(marker, this.pin(marker));
      this.fill("markers", this.crowd ? [this.crowd] : [...this.pins.values()]);
    }
    if (line) {
      const widths = { [PAPER]: 9, [ACCENT]: 5 };
      const strokes = Object.entries(widths).map(([color, weight]) => ({ ...WAY, color, weight }));
      this.fill("line", line.length ? strokes.map((stroke) => L.polyline(line.map(place), stroke)) : []);
    }
    if (areas) {
      this.fill(
        "areas",
        areas.map((border) => L.polygon(border.map(place), AREA)),
      );
    }
    if (here) {
      const doubt = L.circle(place(here), { ...AREA, radius: here.accuracy ?? 0 });
      this.fill("here", [doubt, L.circleMarker(place(here), DOT)]);
    }
  }

  private fill(part: keyof MapParts, things: L.Layer[]): void {
    this.layers[part].clearLayers();
    for (const thing of things) this.layers[part].addLayer(thing);
  }

  private pin(marker: MapMarker): L.Marker {
    const { at, label, number, note } = marker;
    const icon = L.divIcon({ className: "map-marker", html: drawMarker(marker), ...PIN_SIZE });
    const pin = L.marker(place(at), { icon, title: label || String(number ?? "地图标记") });
    if (note) {
      const text = Object.assign(document.createElement("div"), { textContent: note });
      pin.bindPopup(text, { offset: [0, -28], closeButton: false });
    }
    return pin.on("click", () => this.tap(marker));
  }

  private tap(marker: MapMarker): void {
    this.choose(marker);
    marker.onTap?.();
  }

  /** Takes a marker out of the crowd to show it as an element, and puts the last one back. */
  private lift(crowd: Crowd, marker?: MapMarker): void {
    for (const pin of this.pins.values()) this.layers.markers.removeLayer(pin);
    this.pins.clear();
    if (marker) this.pins.set(marker, this.pin(marker).addTo(this.layers.markers));
    crowd.lift(marker);
  }

  /** Highlights one marker, or none. */
  choose(marker?: MapMarker): void {
    if (this.crowd) this.lift(this.crowd, marker);
    for (const one of [this.chosen, marker]) {
      const pin = one && this.pins.get(one);
      const isChosen = one === marker;
      pin?.setZIndexOffset(isChosen ? 1000 : 0);
      pin?.getElement()?.classList.toggle("map-marker-chosen", isChosen);
      const image = one?.chosenPicture && pin?.getElement()?.querySelector("img");
      if (image) image.src = isChosen ? one.chosenPicture! : one.picture;
    }
    this.chosen = marker;
  }

  move({ centre, zoom = this.map.getZoom() }: Partial<Viewport>): void {
    this.map.setView(centre ? place(centre) : this.map.getCenter(), zoom);
  }

  /** Fits the view to all content, without zooming in on a single point. */
  fit(): void {
    const bounds = L.latLngBounds([]);
    for (const layer of Object.values(this.layers))
      if (layer.getLayers().length) bounds.extend(layer.getBounds());
    if (bounds.isValid()) this.map.fitBounds(bounds, { ...EDGE, maxZoom: 16 });
  }

  /** Call when the element is resized; keeps the selected marker in view. */
  resize(): void {
    this.map.invalidateSize({ animate: false });
    if (this.chosen) this.map.panInside(place(this.chosen.at), EDGE);
  }

  remove(): void {
    this.map.remove();
  }
}
