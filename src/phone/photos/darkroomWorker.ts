/** The thread that photos are developed in. Answers nothing where the web view can't do it here. */
import { developPhoto, type Order } from "#phone/photos/darkroom";

const page = self as unknown as {
  onmessage: (event: MessageEvent<{ photo: Blob; order: Order }>) => void;
  postMessage(file: Blob | undefined): void;
};

page.onmessage = async ({ data: { photo, order } }) => {
  try {
    page.postMessage(await developPhoto(await createImageBitmap(photo), new OffscreenCanvas(1, 1), order));
  } catch {
    page.postMessage(undefined);
  }
};
