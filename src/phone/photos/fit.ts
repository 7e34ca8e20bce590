/** The size that a photo is scaled to: small enough for a poor network, large enough to read a price tag. */

export interface Size {
  width: number;
  height: number;
}

/** One side in pixels; the other follows. Without either the photo keeps its size. */
export interface Fit {
  shortSide?: number;
  width?: number;
}

export type Canvas = HTMLCanvasElement | OffscreenCanvas;

/** Draws the picture onto the canvas, which takes its new size. */
export function drawFitted<C extends Canvas>(canvas: C, picture: CanvasImageSource & Size, fit: Fit): C {
  const { width, height } = picture;
  const scale = fit.shortSide ? fit.shortSide / Math.min(width, height) : fit.width ? fit.width / width : 1;
  canvas.width = Math.floor(width * scale);
  canvas.height = Math.floor(height * scale);
  const pen = canvas.getContext("2d") as CanvasRenderingContext2D;
  pen.imageSmoothingQuality = "high";
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas;
}
