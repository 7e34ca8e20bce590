/** Compresses photos before they are uploaded over a poor network. */
import { type JpegOptions, renderJpeg } from "#phone/photos/renderJpeg";
import { withTimeout } from "#phone/shell";

/** Pictures above this many bytes are compressed. */
const LARGE = 524_288;
export const SHORT_SIDE = 720;
/** Milliseconds; a phone that is short of memory kills the worker silently. */
const WORKER_TIMEOUT = 20_000;

/** Converts any picture to JPEG. Rejects if the file is not a picture. */
export async function toJpeg(photo: Blob, options: JpegOptions): Promise<File> {
  const file = (await inWorker(photo, options)) ?? (await onMainThread(photo, options));
  return new File([file], "canvasimage.jpg", { type: "image/jpeg" });
}

/** Makes a large picture small; any other stays as it is. */
export const compressImage = async (picture: File): Promise<File> =>
  picture.size > LARGE ? toJpeg(picture, { shortSide: SHORT_SIDE, quality: 0.9 }) : picture;

/** Twelve megapixels on the main thread would block every tap. Undefined if the worker can't draw. */
async function inWorker(photo: Blob, options: JpegOptions): Promise<Blob | undefined> {
  let worker: Worker | undefined;
  const answer = new Promise<Blob | undefined>((resolve, reject) => {
    worker = new Worker("js/jpegWorker.js", { type: "module" });
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = reject;
    worker.postMessage({ photo, options });
  });
  return withTimeout(answer, WORKER_TIMEOUT)
    .catch(() => undefined)
    .finally(() => worker?.terminate());
}

async function onMainThread(photo: Blob, options: JpegOptions): Promise<Blob> {
  const image = new Image();
  image.src = URL.createObjectURL(photo);
  try {
    await image.decode();
    return await renderJpeg(image, document.createElement("canvas"), options);
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
