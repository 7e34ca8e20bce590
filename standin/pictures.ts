/** Drawn stand-ins for stored photos. The label says what is in the picture; the seed varies its colours. */

type Scene = (hue: number, label: string) => string;

const repeat = (count: number, part: (index: number) => string): string =>
  Array.from({ length: count }, (_, index) => part(index)).join("");

const rect = (x: number, y: number, width: number, height: number, fill: string, radius = 0): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;

/** Every character is escaped: the label comes from the address. */
const text = (y: number, size: number, fill: string, label: string): string =>
  `<text x="50" y="${y}" font-size="${size}" font-weight="600" fill="${fill}" text-anchor="middle">${[
    ...label,
  ]
    .map((sign) => `&#${sign.codePointAt(0)};`)
    .join("")}</text>`;

const bottle = (x: number, y: number, hue: number, scale = 1): string =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${rect(3, -22, 3, 8, "#c9a24a")}${rect(0, -15, 9, 15, `hsl(${hue} 55% 42%)`, 2)}${rect(1.5, -11, 6, 7, "#f6efdd")}</g>`;

const shopFront: Scene = (hue, label) =>
  rect(0, 0, 100, 100, "#d9d2c7") +
  rect(4, 10, 92, 22, `hsl(${hue} 55% 38%)`, 1) +
  text(26, 13, "#fff6dc", [...label].slice(0, 6).join("")) +
  repeat(8, (i) => rect(4 + i * 11.5, 34, 11.5, 9, i % 2 ? "#fff" : `hsl(${hue} 55% 55%)`)) +
  rect(8, 47, 52, 36, "#bcd7e3", 1) +
  repeat(4, (i) => bottle(12 + i * 12, 81, hue + i * 40)) +
  rect(66, 47, 26, 43, "#6b4f3a", 1) +
  rect(70, 51, 18, 22, "#bcd7e3") +
  rect(0, 90, 100, 10, "#9aa0a6");

const shelves: Scene = (hue) =>
  rect(0, 0, 100, 100, "#efe6d6") +
  repeat(
    3,
    (row) =>
      repeat(7, (i) => bottle(7 + i * 13, 29 + row * 31, hue + row * 70 + (i > 3 ? 150 : 0))) +
      rect(0, 29 + row * 31, 100, 4, "#8a6544"),
  );

const paper: Scene = (_hue, label) =>
  rect(0, 0, 100, 100, "#b9a58c") +
  rect(18, 6, 64, 88, "#fffdf7", 1) +
  text(22, 8, "#333", [...label].slice(0, 7).join("")) +
  repeat(6, (i) => rect(26, 31 + i * 7, i === 5 ? 26 : 48, 2, "#c8c8c8")) +
  `<circle cx="65" cy="79" r="8" fill="none" stroke="#c0392b" stroke-width="1.5"/>`;

const product: Scene = (hue) => rect(0, 0, 100, 100, `hsl(${hue} 35% 92%)`) + bottle(34, 88, hue, 3.5);

const portrait: Scene = (hue, [initial = ""]) =>
  rect(0, 0, 100, 100, `hsl(${hue} 45% 45%)`) + text(67, 48, "#fff", initial);

/** The first match wins; any other label is the name on a shop's sign. */
const SCENES: [label: RegExp, scene: Scene][] = [
  [/^头像/, (hue, label) => portrait(hue, label.slice(2))],
  [/^商品/, product],
  [/执照|证|协议|合同|单据|发票|移交|资料/, paper],
  [/^.$|陈列|货架|物料|氛围/u, shelves],
];

export function drawPicture(seed: number, label: string): string {
  const scene = SCENES.find(([pattern]) => pattern.test(label))?.[1] ?? shopFront;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="800" viewBox="0 0 100 100">${scene((seed * 47) % 360 || 0, label)}</svg>`;
}

/** Where the stand-in serves such a picture. */
export const pictureUrl = (seed: number, label = "商品"): string =>
  `/standin/picture/${seed}/${encodeURIComponent(label)}`;
