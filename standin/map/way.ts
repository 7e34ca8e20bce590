/** The map service's page for phones: the way on foot, drawn over the town's map. */
import { toFixed } from "#core/numbers";
import { metresBetween } from "#standin/map/places";
import { drive, type Point } from "#standin/map/plan";

const TILE = 256;
const [WIDTH, HEIGHT, MARGIN] = [390, 640, 60];

export interface End extends Point {
  name: string;
}

/** Where a point lies on the map of this zoom, in pixels from its corner. */
function pixel({ longitude, latitude }: Point, zoom: number): [x: number, y: number] {
  const size = TILE * 2 ** zoom;
  const sine = Math.sin((latitude * Math.PI) / 180);
  return [(longitude / 360 + 0.5) * size, (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size];
}

export function drawWay(from: End, to: End): string {
  const line = drive(from, to);
  const metres = line.slice(1).reduce((sum, point, index) => sum + metresBetween(line[index]!, point), 0);
  const { zoom, left, top } = lookAt(line);
  const place = (point: Point) => {
    const [x, y] = pixel(point, zoom);
    return [Math.round(x - left), Math.round(y - top)] as const;
  };
  const end = (point: Point, text: string, colour: string) => {
    const [x, y] = place(point);
    return `<circle cx="${x}" cy="${y}" r="14" fill="${colour}" stroke="#fff" stroke-width="3"/>
      <text x="${x}" y="${y + 5}" text-anchor="middle" font-size="13" fill="#fff">${text}</text>`;
  };
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
    <style>body{margin:0;font:16px/1.6 sans-serif;color:#1d2433}svg{display:block;width:100%}div{padding:14px 16px}small{color:#5b6575}</style>
    <svg viewBox="0 0 ${WIDTH} ${HEIGHT}">${tiles(zoom, left, top)}
      <polyline points="${line.map((point) => place(point).join()).join(" ")}" fill="none" stroke="#1e6fe0" stroke-width="6" stroke-linejoin="round" stroke-linecap="round"/>
      ${end(from, "起", "#178a55")}${end(to, "终", "#d4380d")}</svg>
    <div><b>步行约 ${Math.ceil(metres / 78)} 分钟</b>　${toFixed(metres / 1000, 1)} 公里<br><small>到 ${plain(to.name)}</small></div></html>`;
}

/** The nearest look at the whole line, by the zoom and the upper left corner. */
function lookAt(line: Point[]) {
  for (let zoom = 17; ; zoom--) {
    const pixels = line.map((point) => pixel(point, zoom));
    const [low, high] = [Math.min, Math.max].map((most) =>
      [0, 1].map((axis) => most(...pixels.map((one) => one[axis]!))),
    );
    const [width, height] = [0, 1].map((axis) => high![axis]! - low![axis]!);
    if (zoom > 3 && (width! > WIDTH - 2 * MARGIN || height! > HEIGHT - 2 * MARGIN)) continue;
    return { zoom, left: low![0]! - (WIDTH - width!) / 2, top: low![1]! - (HEIGHT - height!) / 2 };
  }
}

function tiles(zoom: number, left: number, top: number): string {
  const [column, row] = [Math.floor(left / TILE), Math.floor(top / TILE)];
  const shown = Array.from(
    { length: 12 },
    (_, index) => [column + (index % 3), row + Math.floor(index / 3)] as const,
  );
  return shown
    .map(
      ([x, y]) =>
        `<image href="/map/tiles/${zoom}/${x}/${y}" x="${x * TILE - left}" y="${y * TILE - top}" width="${TILE}" height="${TILE}"/>`,
    )
    .join("");
}

const plain = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
