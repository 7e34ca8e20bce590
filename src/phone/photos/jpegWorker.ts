/** The worker that encodes photos. Replies with undefined if the web view can't do that in a worker. */
import { type JpegOptions, renderJpeg } from "#phone/photos/renderJpeg";

const page = self as unknown as {
  onmessage: (event: MessageEvent<{ photo: Blob; options: JpegOptions }>) => void;
  postMessage(file: Blob | undefined): void;
};

page.onmessage = async ({ data: { photo, options } }) => {
  try {
    page.postMessage(await renderJpeg(await createImageBitmap(photo), new OffscreenCanvas(1, 1), options));
  } catch {
    page.postMessage(undefined);
  }
};
