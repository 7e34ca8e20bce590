/**
 * Draws the watermark (who, when, where, what) onto a photo. The white text is on a translucent dark band, to stay
 * readable on a bright window or a busy shelf.
 */
import type { Canvas, Size } from "#phone/photos/renderJpeg";

export interface WatermarkLine {
  text: string;
  icon?: ImageBitmap;
}

export interface Watermark {
  lines: WatermarkLine[];
  layout: keyof typeof LAYOUTS;
}

/** Pixels of the photo. */
interface Layout {
  font: number;
  /** From one baseline to the next. */
  step: number;
  iconX: number;
  iconSize: number;
  textX: number;
  /** The baseline of the first row. */
  top: (rows: number) => number;
}

const LAYOUTS = {
  /** For the fields of forms: at the bottom, in letters as large as the phone's own when the photo fills its screen. */
  field({ width, height }: Size): Layout {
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
  },

  /** For the photos of cards, 960 pixels wide: from the lower middle down. */
  card: ({ width, height }: Size): Layout => ({
    font: 28,
    step: 36,
    iconX: 20,
    iconSize: 26,
    textX: 54,
    top: () => height * (width > height ? 0.55 : 0.7),
  }),
};

export function drawWatermark(
  context: CanvasRenderingContext2D,
  canvas: Canvas,
  { lines, layout }: Watermark,
): void {
  const { font, step, iconX, iconSize, textX, top } = LAYOUTS[layout](canvas);
  context.font = `${font}px "PingFangSC-Regular", "PingFang SC", "Microsoft YaHei", sans-serif`;
  const width = canvas.width - textX - iconX;
  const blocks = lines.map(({ text }) => rowsOf(text, width, (row) => context.measureText(row).width));

  const rowCount = blocks.flat().length;
  let y = top(rowCount);
  context.fillStyle = "rgba(0, 0, 0, 0.5)";
  context.fillRect(0, y - font * 1.4, canvas.width, (rowCount - 1) * step + font * 2.1);

  context.fillStyle = "#FFF";
  context.shadowColor = "rgba(0, 0, 0, 0.8)";
  context.shadowBlur = font / 3;
  blocks.forEach((rows, index) => {
    const { icon } = lines[index]!;
    if (icon) context.drawImage(icon, iconX, y - iconSize * 0.86, iconSize, iconSize);
    for (const row of rows) {
      context.fillText(row, textX, y);
      y += step;
    }
  });
}

/** Wraps at any character, as Chinese allows. An empty line still takes a row. */
export function rowsOf(text: string, width: number, measure: (row: string) => number): string[] {
  const rows = [""];
  for (const sign of text) {
    const row = rows.at(-1) + sign;
    if (row.length > 1 && measure(row) > width) rows.push(sign);
    else rows[rows.length - 1] = row;
  }
  return rows;
}
