/**
 * Burns into a photo who took it, when, where and of what: one text, laid out as each kind of photo has it. The
 * letters have a dark rim, so that they can be read on a white wall and in a dark store room alike.
 */
import { format } from "#core/dates";
import { person } from "#core/user";
import type { Size } from "#phone/photos/fit";
import { withTimeout } from "#phone/shell";
import { picture } from "#screen/icons";

export interface WatermarkLine {
  icon: "person" | "time" | "location" | "title" | "poi";
  text: string;
}

/** Pixels of the photo. */
export interface WatermarkLayout {
  font: number;
  /** From one baseline to the next. */
  step: number;
  textX: number;
  iconX: number;
  iconSize: number;
  /** The baseline of the first line, given the number of rows. */
  top: (rows: number) => number;
}

const DAYS = "天一二三四五六";

export function watermarkLines({ place = "", title = "" }, now = new Date()): WatermarkLine[] {
  const day = `星期${DAYS[now.getDay()]}`;
  return [
    { icon: "person", text: person().name ?? "" },
    { icon: "time", text: [format(now, "yyyy-MM-dd"), day, format(now, "HH:mm")].join("  ") },
    { icon: "location", text: place },
    { icon: "title", text: title },
  ];
}

/** At the bottom, in letters as large as the phone's own when the photo fills its screen. */
export function fieldLayout({ width, height }: Size): WatermarkLayout {
  const [screen, font] = width > height ? [640, 18] : [360, 14];
  const unit = width / screen;
  const step = (font + 5) * unit;
  return {
    font: font * unit,
    step,
    iconX: 20 * unit,
    iconSize: font * unit,
    textX: (25 + font) * unit,
    top: (rows) => height - 23 * unit - (rows - 1) * step,
  };
}

/** For photos 960 pixels wide that are looked at in full size: small letters from the lower middle down. */
export const cardLayout = ({ width, height }: Size): WatermarkLayout => ({
  font: 14,
  step: 14,
  iconX: 26,
  iconSize: 14,
  textX: 44,
  top: () => height * (width > height ? 0.55 : 0.7),
});

export async function drawWatermark(
  canvas: HTMLCanvasElement,
  lines: WatermarkLine[],
  layoutOf: (size: Size) => WatermarkLayout,
): Promise<void> {
  const icons = await Promise.all(lines.map(({ icon }) => loadIcon(icon)));
  const { font, step, textX, iconX, iconSize, top } = layoutOf(canvas);
  const pen = canvas.getContext("2d")!;
  pen.font = `${font}px "PingFangSC-Regular", "PingFang SC", "Microsoft YaHei", sans-serif`;
  pen.fillStyle = "#FFF";
  pen.strokeStyle = "rgb(0 0 0 / 60%)";
  pen.lineWidth = font / 9;
  pen.lineJoin = "round";
  pen.shadowColor = "rgb(0 0 0 / 80%)";
  pen.shadowBlur = font / 3;
  const width = canvas.width - textX - iconX;
  const blocks = lines.map(({ text }) => rowsOf(text, width, (row) => pen.measureText(row).width));

  let y = top(blocks.flat().length);
  blocks.forEach((rows, index) => {
    const icon = icons[index];
    if (icon) pen.drawImage(icon, iconX, y - iconSize * 0.86, iconSize, iconSize);
    for (const row of rows) {
      pen.strokeText(row, textX, y);
      pen.fillText(row, textX, y);
      y += step;
    }
  });
}

/** Chinese text may break after any sign. An empty line keeps its place. */
export function rowsOf(text: string, width: number, measure: (row: string) => number): string[] {
  const rows = [""];
  for (const sign of text) {
    const row = rows.at(-1) + sign;
    if (row.length > 1 && measure(row) > width) rows.push(sign);
    else rows[rows.length - 1] = row;
  }
  return rows;
}

const icons = new Map<string, HTMLImageElement>();

/** A photo without its signs is better than none. */
async function loadIcon(name: WatermarkLine["icon"]): Promise<HTMLImageElement | undefined> {
  const known = icons.get(name);
  if (known) return known;
  const image = new Image();
  image.src = picture(`watermark-${name}`);
  try {
    await withTimeout(image.decode(), 3000);
    icons.set(name, image);
    return image;
  } catch {
    return undefined;
  }
}
