/** Photos as cameras make them: the pixels lie as the sensor saw them, and an EXIF mark tells how to turn them. */
import type { Page } from "@playwright/test";

/** A JPEG whose upper left quarter, before turning, is red; all else is blue. */
export async function photoFile(
  page: Page,
  orientation: number,
  width = 1200,
  height = 900,
): Promise<Buffer> {
  const plain = await page.evaluate(
    ([w, h]) => {
      const canvas = Object.assign(document.createElement("canvas"), { width: w, height: h });
      const pen = canvas.getContext("2d")!;
      pen.fillStyle = "#00f";
      pen.fillRect(0, 0, w, h);
      pen.fillStyle = "#f00";
      pen.fillRect(0, 0, w / 2, h / 2);
      return canvas.toDataURL("image/jpeg", 0.9).split(",")[1]!;
    },
    [width, height] as const,
  );
  const jpeg = Buffer.from(plain, "base64");
  return Buffer.concat([jpeg.subarray(0, 2), exif(orientation), jpeg.subarray(2)]);
}

/** The segment with a single field, the orientation. */
function exif(orientation: number): Buffer {
  const field = [0x12, 0x01, 3, 0, 1, 0, 0, 0, orientation, 0, 0, 0];
  const directory = [0x49, 0x49, 0x2a, 0, 8, 0, 0, 0, 1, 0, ...field, 0, 0, 0, 0];
  const content = Buffer.concat([Buffer.from("Exif\0\0"), Buffer.from(directory)]);
  const head = Buffer.from([0xff, 0xe1, 0, 0]);
  head.writeUInt16BE(content.length + 2, 2);
  return Buffer.concat([head, content]);
}

/** Size of a stored picture, and which of its corners are red. */
export function look(page: Page, path: string): Promise<{ size: string; red: string }> {
  return page.evaluate(async (src) => {
    const image = Object.assign(new Image(), { src });
    await image.decode();
    const canvas = Object.assign(document.createElement("canvas"), {
      width: image.width,
      height: image.height,
    });
    const pen = canvas.getContext("2d")!;
    pen.drawImage(image, 0, 0);
    const isRed = (x: number, y: number) => pen.getImageData(x, y, 1, 1).data[0]! > 150;
    const corners = { top: 4, bottom: image.height - 5 };
    const red = Object.entries(corners).flatMap(([row, y]) => [
      ...(isRed(4, y) ? [`${row} left`] : []),
      ...(isRed(image.width - 5, y) ? [`${row} right`] : []),
    ]);
    return { size: `${image.width} × ${image.height}`, red: red.join(", ") };
  }, path);
}

/** A JPEG of grey noise, which takes several hundred kB at a good quality. */
export async function noisyPhoto(page: Page): Promise<Buffer> {
  const jpeg = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 960, height: 720 });
    const pixels = new ImageData(960, 720);
    for (let at = 0; at < pixels.data.length; at += 4)
      pixels.data.fill(100 + Math.random() * 40, at, at + 3)[at + 3] = 255;
    canvas.getContext("2d")!.putImageData(pixels, 0, 0);
    return canvas.toDataURL("image/jpeg", 0.95).split(",")[1]!;
  });
  return Buffer.from(jpeg, "base64");
}
