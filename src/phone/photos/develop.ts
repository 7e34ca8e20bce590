/** Makes photos small, before they go out on a poor network. */
import { developPhoto, type Order } from "#phone/photos/darkroom";
import { withTimeout } from "#phone/shell";

/** Bytes from which a picture is made smaller. */
const LARGE = 524_288;
export const SHORT_SIDE = 720;
/** Milliseconds; a phone short of memory ends the thread without a word. */
const PATIENCE = 20_000;

/** A JPEG of any picture. Rejects when the file is none. */
export async function develop(photo: Blob, order: Order): Promise<File> {
  const file = (await inOwnThread(photo, order)) ?? (await onPage(photo, order));
  return new File([file], "canvasimage.jpg", { type: "image/jpeg" });
}

/** Makes a large picture small; any other stays as it is. */
export const compressImage = async (picture: File): Promise<File> =>
  picture.size > LARGE ? develop(picture, { shortSide: SHORT_SIDE, quality: 0.9 }) : picture;

/** Twelve megapixels on the page's own thread would hold up every tap. Answers nothing where that thread can't draw. */
async function inOwnThread(photo: Blob, order: Order): Promise<Blob | undefined> {
  let worker: Worker | undefined;
  const answer = new Promise<Blob | undefined>((resolve, reject) => {
    worker = new Worker("js/darkroomWorker.js", { type: "module" });
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = reject;
    worker.postMessage({ photo, order });
  });
  return withTimeout(answer, PATIENCE)
    .catch(() => undefined)
    .finally(() => worker?.terminate());
}

async function onPage(photo: Blob, order: Order): Promise<Blob> {
  const image = new Image();
  image.src = URL.createObjectURL(photo);
  try {
    await image.decode();
    return await developPhoto(image, document.createElement("canvas"), order);
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
