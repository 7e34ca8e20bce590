/** The thread that photos are developed in. Answers nothing where the web view can't do it here. */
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
