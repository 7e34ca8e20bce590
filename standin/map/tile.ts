/** Draws the town's map, one square picture at a time, in the usual scheme of zoom, column and row. */
import {
  areas,
  hasStreets,
  isBuilt,
  isCountryRoad,
  type Point,
  pointAt,
  river,
  type Spot,
  type Street,
  spotAt,
  streets,
  town,
} from "#standin/map/plan";

const SIZE = 256;
/** A text that stands this far outside still reaches into the picture. */
const MARGIN = 90;

const COLOURS = {
  field: "#f1f0ea",
  town: "#f7f5f0",
  house: "#ebe7df",
  water: "#b9d9ea",
  park: "#d5e8cb",
  square: "#efe6d5",
  street: "#fff",
  main: "#fdeec2",
  edge: "#e2dccf",
  text: "#7b7f88",
};

/** From this zoom on things are near enough to be drawn. */
const ZOOM = { streets: 10, names: 13, lanes: 14, houses: 16 };

const CITIES = [
  { name: "北京市", longitude: 116.41, latitude: 39.9 },
  { name: "天津市", longitude: 117.2, latitude: 39.08 },
  { name: "济南市", longitude: 117.02, latitude: 36.66 },
  { name: "青岛市", longitude: 120.38, latitude: 36.07 },
  { name: "南京市", longitude: 118.8, latitude: 32.06 },
  { name: "上海市", longitude: 121.47, latitude: 31.23 },
];

export function drawTile(zoom: number, column: number, row: number): string {
  const tile = new Tile(zoom, column, row);
  const drawn = [
    ...ground(tile),
    ...(zoom >= ZOOM.houses ? houses(tile) : []),
    ...(zoom >= ZOOM.lanes ? lanes(tile) : []),
    ...parks(tile),
    ...(zoom >= ZOOM.streets ? mainStreets(tile) : []),
    ...names(tile),
  ];
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}"
    font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif" stroke-linecap="round" stroke-linejoin="round">
    <rect width="${SIZE}" height="${SIZE}" fill="${COLOURS.field}"/>${drawn.join("")}</svg>`;
}

/** A square of the map: where a place lies in it, and which blocks it shows. */
class Tile {
  readonly west: number;
  readonly east: number;
  readonly south: number;
  readonly north: number;

  constructor(
    readonly zoom: number,
    readonly column: number,
    readonly row: number,
  ) {
    const corners = [0, 1].flatMap((right) => [0, 1].map((down) => spotAt(this.cornerAt(right, down))));
    const [east, north] = [corners.map((spot) => spot.east), corners.map((spot) => spot.north)];
    // A block more on every side, so that no line ends at the edge.
    this.west = Math.floor(Math.min(...east)) - 1;
    this.east = Math.ceil(Math.max(...east)) + 1;
    this.south = Math.floor(Math.min(...north)) - 1;
    this.north = Math.ceil(Math.max(...north)) + 1;
  }

  private cornerAt(right: number, down: number): Point {
    const scale = 2 ** this.zoom;
    const stretched = Math.PI * (1 - (2 * (this.row + down)) / scale);
    return {
      longitude: ((this.column + right) / scale) * 360 - 180,
      latitude: (Math.atan(Math.sinh(stretched)) * 180) / Math.PI,
    };
  }

  /** In pixels from the upper left corner. */
  place({ longitude, latitude }: Point): [number, number] {
    const scale = SIZE * 2 ** this.zoom;
    const stretched = Math.asinh(Math.tan((latitude * Math.PI) / 180));
    const x = ((longitude + 180) / 360) * scale - this.column * SIZE;
    const y = ((1 - stretched / Math.PI) / 2) * scale - this.row * SIZE;
    return [Math.round(x * 10) / 10, Math.round(y * 10) / 10];
  }

  path = (spots: Spot[]): string => `M${spots.map((spot) => this.place(pointAt(spot)).join(" ")).join("L")}`;

  /** How wide something is drawn that is one pixel wide at zoom 14. */
  wide = (pixels: number): number => Math.round(pixels * 1.5 ** (this.zoom - 14) * 10) / 10;

  text(at: Point, text: string, size = 11, look = ""): string {
    const [x, y] = this.place(at);
    if ([x, y].some((value) => value < -MARGIN || value > SIZE + MARGIN)) return "";
    return `<text x="${x}" y="${y}" font-size="${size}" fill="${COLOURS.text}" stroke="#fff" stroke-width="3"
      paint-order="stroke" text-anchor="middle" dominant-baseline="middle" ${look}>${text}</text>`;
  }
}

const whole = (from: number, to: number): number[] =>
  Array.from({ length: Math.max(to - from + 1, 0) }, (_, index) => from + index);
const round = ({ east, north }: Spot, reach: Spot): Spot[] =>
  whole(0, 48).map((step) => {
    const angle = (step / 24) * Math.PI;
    return { east: east + reach.east * Math.cos(angle), north: north + reach.north * Math.sin(angle) };
  });

function ground(tile: Tile): string[] {
  const houses = round({ east: 0, north: 0 }, town);
  return [
    `<path d="${tile.path(houses)}Z" fill="${COLOURS.town}"/>`,
    `<path d="${tile.path(river)}" fill="none" stroke="${COLOURS.water}" stroke-width="${Math.max(tile.wide(22), 1.5)}"/>`,
  ];
}

function parks(tile: Tile): string[] {
  return areas.map(({ kind, middle, reach }) => {
    const [west, east] = [middle.east - reach.east, middle.east + reach.east];
    const [south, north] = [middle.north - reach.north, middle.north + reach.north];
    const square = [
      { east: west, north: south },
      { east, north: south },
      { east, north },
      { east: west, north },
    ];
    return `<path d="${tile.path(kind === "square" ? square : round(middle, reach))}Z" fill="${COLOURS[kind]}"/>`;
  });
}

/** Each block holds a few houses, always the same ones. */
function houses(tile: Tile): string[] {
  const blocks = whole(tile.west, tile.east).flatMap((east) =>
    whole(tile.south, tile.north).map((north) => ({ east, north })),
  );
  const shapes = blocks.filter(isBuilt).flatMap(({ east, north }) =>
    whole(0, 5).map((index) => {
      const seed = Math.abs(Math.sin(east * 12.9 + north * 78.2 + index * 37.7)) * 1000;
      const west = east + 0.14 + (index % 3) * 0.26;
      const south = north + 0.16 + Math.floor(index / 3) * 0.38;
      const [length, width] = [0.12 + (seed % 0.09), 0.14 + ((seed * 7) % 0.15)];
      return `${tile.path([
        { east: west, north: south },
        { east: west + length, north: south },
        { east: west + length, north: south + width },
        { east: west, north: south + width },
      ])}Z`;
    }),
  );
  return [`<path d="${shapes.join("")}" fill="${COLOURS.house}"/>`];
}

function lanes(tile: Tile): string[] {
  const eastward = whole(tile.south, tile.north).map((north) => line(tile, "east", north, isBuilt));
  const northward = whole(tile.west, tile.east).map((east) => line(tile, "north", east, isBuilt));
  return twice([...eastward, ...northward].join(""), tile.wide(3), COLOURS.street);
}

function mainStreets(tile: Tile): string[] {
  const inTown = streets.filter(({ along, at }) => !isCountryRoad(along, at));
  const paths = [
    ...inTown.map(({ along, at }) => line(tile, along, at, hasStreets)),
    ...whole(tile.south, tile.north).map((at) => (isCountryRoad("east", at) ? line(tile, "east", at) : "")),
    ...whole(tile.west, tile.east).map((at) => (isCountryRoad("north", at) ? line(tile, "north", at) : "")),
  ];
  return twice(paths.join(""), Math.max(tile.wide(6), 1), COLOURS.main);
}

/** A street with its edge. */
const twice = (path: string, width: number, colour: string): string[] =>
  path
    ? [
        `<path d="${path}" fill="none" stroke="${COLOURS.edge}" stroke-width="${width + 1.4}"/>`,
        `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}"/>`,
      ]
    : [];

function line(tile: Tile, along: Street["along"], at: number, isThere = (_: Spot) => true): string {
  const [from, to] = along === "east" ? [tile.west, tile.east] : [tile.south, tile.north];
  // From afar a street bends less than a pixel from one block to the next.
  const step = Math.max(1, Math.round((to - from) / 60));
  const spots = whole(0, Math.ceil((to - from) / step))
    .map((index) => from + index * step)
    .map((place) => (along === "east" ? { east: place, north: at } : { east: at, north: place }))
    .filter(isThere);
  return spots.length > 1 ? tile.path(spots) : "";
}

function names(tile: Tile): string[] {
  if (tile.zoom < ZOOM.streets) return CITIES.map((city) => tile.text(city, city.name, 12));
  if (tile.zoom < ZOOM.names) return [tile.text(pointAt({ east: 0, north: 0 }), "济南市", 15)];
  const places = areas.map(({ name, middle }) => tile.text(pointAt(middle), name, 12, 'font-weight="500"'));
  return [...places, ...streetNames(tile)];
}

function streetNames(tile: Tile): string[] {
  const distance = tile.zoom > 15 ? 3.5 : 14;
  return streets.flatMap(({ name, along, at }) => {
    const [from, to] = along === "east" ? [tile.west, tile.east] : [tile.south, tile.north];
    const first = Math.floor(from / distance) - 1;
    return whole(first, Math.ceil(to / distance) + 1).map((index) => {
      const place = (index + 0.4) * distance;
      const spot = along === "east" ? { east: place, north: at } : { east: at, north: place };
      const upright = along === "north" ? 'writing-mode="vertical-rl"' : "";
      return isBuilt(spot) ? tile.text(pointAt(spot), name, 11, upright) : "";
    });
  });
}
