/**
 * Decodes and scales a photo in a thread of its own: twelve megapixels on the page's thread would hold up every
 * tap. Answers nothing where the web view can't do it here.
 */
import { drawFitted, type Fit } from "#phone/photos/fit";

const page = self as unknown as {
  onmessage: (order: MessageEvent<{ photo: Blob; fit: Fit }>) => void;
  postMessage(answer: ImageBitmap | undefined, transfer?: Transferable[]): void;
};

page.onmessage = async ({ data: { photo, fit } }) => {
  try {
    const picture = await createImageBitmap(photo);
    const small = drawFitted(new OffscreenCanvas(1, 1), picture, fit).transferToImageBitmap();
    page.postMessage(small, [small]);
  } catch {
    page.postMessage(undefined);
  }
};
