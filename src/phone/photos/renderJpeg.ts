/**
 * Scales a photo, adds the watermark and encodes it as JPEG. Runs in a worker if the web view has OffscreenCanvas, else
 * on the main thread. The web view applies the EXIF orientation when drawing, so it needs no handling here.
 */
import { drawWatermark, type Watermark } from "#phone/photos/watermark";

export interface Size {
  width: number;
  height: number;
}

export type Canvas = HTMLCanvasElement | OffscreenCanvas;

export interface JpegOptions {
  /** Target size of one side in pixels, keeping the aspect ratio. With neither, the size is unchanged. */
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
