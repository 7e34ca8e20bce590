/**
 * Makes a small JPEG of a photo: scaled, marked, encoded. It runs in a thread of its own wherever the web view can
 * draw there, else on the page's. The web view turns a photo upright by its EXIF mark whenever it draws it, so nothing
 * here looks at that mark.
 */
import { drawWatermark, type Watermark } from "#phone/photos/watermark";

export interface Size {
  width: number;
  height: number;
}

export type Canvas = HTMLCanvasElement | OffscreenCanvas;

export interface JpegOptions {
  /** One side in pixels, the other follows; the photo's own size without either. */
  shortSide?: number;
  width?: number;
  watermark?: Watermark;
  /** From 0 to 1. */
  quality: number;
  /** Bytes. The quality is lowered until the file is that small, though no further than to 0.3. */
  limit?: number;
}

export async function renderJpeg(
  photo: CanvasImageSource & Size,
  canvas: Canvas,
  { shortSide, width, watermark, quality, limit = Number.POSITIVE_INFINITY }: JpegOptions,
): Promise<Blob> {
  const scale = shortSide
    ? shortSide / Math.min(photo.width, photo.height)
    : (width ?? photo.width) / photo.width;
  canvas.width = Math.floor(photo.width * scale);
  canvas.height = Math.floor(photo.height * scale);
  const context = canvas.getContext("2d") as CanvasRenderingContext2D;
  context.imageSmoothingQuality = "high";
  context.drawImage(photo, 0, 0, canvas.width, canvas.height);
  if (watermark) drawWatermark(context, canvas, watermark);

  let file = await encode(canvas, quality);
  for (let lower = quality - 0.06; file.size > limit && lower > 0.29; lower -= 0.06)
    file = await encode(canvas, lower);
  return file;
}

async function encode(canvas: Canvas, quality: number): Promise<Blob> {
  const type = "image/jpeg";
  if ("convertToBlob" in canvas) return canvas.convertToBlob({ type, quality });
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, type, quality));
  if (!blob) throw new Error("The photo could not be encoded");
  return blob;
}
