/**
 * Makes photos small before they are sent. The web view turns a photo upright by its EXIF mark whenever it draws
 * it, so nothing here looks at that mark.
 */
import { drawFitted, type Fit } from "#phone/photos/fit";

/** Bytes from which a picture is made smaller before it is sent. */
const LARGE = 524_288;
const SHORT_SIDE = 720;
/** Bytes of a photo that goes out in a few seconds on a poor network. */
const SMALL = 102_400;

/** The photo on a canvas of its new size. Rejects when the file is no picture. */
export async function scaled(photo: Blob, fit: Fit = { shortSide: SHORT_SIDE }): Promise<HTMLCanvasElement> {
  const small = await inWorker(photo, fit);
  if (small) return drawFitted(document.createElement("canvas"), small, {});
  const image = new Image();
  image.src = URL.createObjectURL(photo);
  try {
    await image.decode();
    return drawFitted(document.createElement("canvas"), image, fit);
  } finally {
    URL.revokeObjectURL(image.src);
  }
}

function inWorker(photo: Blob, fit: Fit): Promise<ImageBitmap | undefined> {
  return new Promise<ImageBitmap | undefined>((resolve) => {
    const worker = new Worker("js/shrinkWorker.js", { type: "module" });
    worker.onmessage = ({ data }) => {
      worker.terminate();
      resolve(data);
    };
    worker.onerror = () => resolve(undefined);
    worker.postMessage({ photo, fit });
  }).catch(() => undefined);
}

export async function jpegOf(canvas: HTMLCanvasElement, quality: number): Promise<File> {
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, "image/jpeg", quality));
  if (!blob) throw new Error("The picture could not be encoded");
  return new File([blob], "canvasimage.jpg", { type: "image/jpeg" });
}

/** As good as fits into the size of a small photo. */
export async function smallJpegOf(canvas: HTMLCanvasElement): Promise<File> {
  for (let quality = 0.9; ; quality -= 0.06) {
    const photo = await jpegOf(canvas, quality);
    if (photo.size <= SMALL || quality < 0.33) return photo;
  }
}

/** Makes a large picture a small JPEG; any other stays as it is. */
export async function compressImage(picture: File): Promise<File> {
  return picture.size > LARGE ? jpegOf(await scaled(picture), 0.9) : picture;
}
