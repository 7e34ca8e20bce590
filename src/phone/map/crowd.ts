/** Many markers, painted on canvas tiles: an element for each would take a slow phone about a second. */
import * as L from "leaflet";
import type { MapMarker } from "#phone/map/marker";

interface Spot {
  marker: MapMarker;
  /** The foot of the picture, in pixels of the whole world. */
  at: L.Point;
  /** Left out where it would overlap another name. */
  name?: string;
}

const TILE = 256;
/** Canvas pixels per CSS pixel. */
const SCALE = devicePixelRatio > 1 ? 2 : 1;
/** Half the width of what takes a marker's taps. */
const REACH = 22;
/** How far a picture or a name may extend from its foot. */
const OVERHANG = 64;
const NAME = { longest: 8, fontSize: 12, height: 18 };

export class Crowd extends L.GridLayer {
  private readonly pictures = new Map<string, HTMLCanvasElement>();
  private readonly decoded: Promise<unknown>;
  private readonly spotsByZoom = new Map<number, Spot[]>();
  /** The marker that is shown as an element instead. */
  private lifted?: MapMarker;

  constructor(
    private readonly markers: readonly MapMarker[],
    private readonly owner: L.Map,
    /** The zoom from which names are shown. */
    private readonly namedFrom: number,
  ) {
    super({ pane: "markerPane", className: "map-crowd", tileSize: TILE, keepBuffer: 0, zIndex: -1_000_000 });
    const sources = [...new Set(markers.map(({ picture }) => picture))];
    this.decoded = Promise.allSettled(sources.map(async (src) => this.pictures.set(src, await scaled(src))));
  }

  getBounds(): L.LatLngBounds {
    return L.latLngBounds(this.markers.map(({ at }) => [at.latitude, at.longitude]));
  }

  /** The nearest marker within a finger's reach of a tap. */
  markerAt(tapped: L.LatLng): MapMarker | undefined {
    const zoom = Math.round(this.owner.getZoom());
    // The middle of a picture lies above its foot.
    const foot = this.owner.project(tapped, zoom).add([0, REACH]);
    return this.spots(zoom)
      .filter(({ at }) => Math.abs(at.x - foot.x) <= REACH && Math.abs(at.y - foot.y) <= REACH)
      .sort((one, other) => one.at.distanceTo(foot) - other.at.distanceTo(foot))[0]?.marker;
  }

  lift(marker?: MapMarker): void {
    if (marker === this.lifted) return;
    this.lifted = marker;
    this.redraw();
  }

  protected override createTile({ x, y, z }: L.Coords, done: L.DoneCallback): HTMLElement {
    const canvas = document.createElement("canvas");
    void this.decoded.then(() => {
      this.paint(canvas, L.point(x * TILE, y * TILE), z);
      done(undefined, canvas);
    });
    return canvas;
  }

  private paint(canvas: HTMLCanvasElement, corner: L.Point, zoom: number): void {
    const around = L.bounds(
      corner.subtract([OVERHANG, OVERHANG]),
      corner.add([TILE + OVERHANG, TILE + OVERHANG]),
    );
    const spots = this.spots(zoom).filter(({ at, marker }) => around.contains(at) && marker !== this.lifted);
    if (spots.length === 0) return;
    canvas.width = canvas.height = TILE * SCALE;
    const pen = canvas.getContext("2d")!;
    pen.scale(SCALE, SCALE);
    pen.translate(-corner.x, -corner.y);
    for (const { marker, at } of spots) {
      const image = this.pictures.get(marker.picture);
      if (!image) continue;
      const [width, height] = [image.width / SCALE, image.height / SCALE];
      pen.drawImage(image, at.x - Math.round(width / 2), at.y - height, width, height);
    }
    const named = spots.filter(({ name }) => name);
    if (named.length === 0) return;
    pen.font = `${NAME.fontSize}px sans-serif`;
    pen.textAlign = "center";
    pen.textBaseline = "middle";
    for (const { at, name = "" } of named) paintName(pen, name, at);
  }

  private spots(zoom: number): Spot[] {
    let spots = this.spotsByZoom.get(zoom);
    if (spots) return spots;
    spots = this.markers
      .map((marker) => ({
        marker,
        at: this.owner.project([marker.at.latitude, marker.at.longitude], zoom).round(),
      }))
      // Nearer markers, lower on the screen, cover the farther ones.
      .sort((one, other) => one.at.y - other.at.y);
    if (zoom >= this.namedFrom) placeNames(spots);
    this.spotsByZoom.set(zoom, spots);
    return spots;
  }
}

/** Scales a picture once, so that painting it only copies pixels. */
async function scaled(src: string): Promise<HTMLCanvasElement> {
  const image = Object.assign(new Image(), { src });
  await image.decode();
  const size = { width: image.naturalWidth * SCALE, height: image.naturalHeight * SCALE };
  const canvas = Object.assign(document.createElement("canvas"), size);
  canvas.getContext("2d")?.drawImage(image, 0, 0, size.width, size.height);
  return canvas;
}

const widthOf = (name: string): number => (name.length + 1) * NAME.fontSize;

/** Names the markers that have room below them, free of other markers and names. `spots` go from top to bottom. */
function placeNames(spots: Spot[]): void {
  spots.forEach((spot, index) => {
    const { label = "" } = spot.marker;
    const name = label.length > NAME.longest ? `${label.slice(0, NAME.longest - 1)}…` : label;
    const isInTheWay = ({ at, name: other = "" }: Spot) =>
      Math.abs(at.x - spot.at.x) < (widthOf(name) + widthOf(other)) / 2;
    for (let below = index + 1; spots[below] && spots[below]!.at.y < spot.at.y + NAME.height + REACH; below++)
      if (isInTheWay(spots[below]!)) return;
    for (let above = index - 1; spots[above] && spots[above]!.at.y > spot.at.y - NAME.height; above--)
      if (isInTheWay(spots[above]!)) return;
    spot.name = name;
  });
}

function paintName(pen: CanvasRenderingContext2D, name: string, { x, y }: L.Point): void {
  const middle = y + NAME.height / 2;
  pen.lineWidth = 4;
  pen.lineJoin = "round";
  pen.strokeStyle = "#fff";
  pen.strokeText(name, x, middle);
  pen.fillStyle = "#1d2433";
  pen.fillText(name, x, middle);
}
