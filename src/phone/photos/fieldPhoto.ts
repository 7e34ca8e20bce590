/** Makes a photo ready for a form's field: small, upright and with its watermark. */

import { getUrl } from "#core/address";
import { exchange } from "#core/exchange";
import { router } from "#core/router";
import { person } from "#core/user";
import { dataUrlOf, jpegFile } from "#phone/photos/base64";
import { captionLines, captionTexts } from "#phone/photos/caption";
import { SHORT_SIDE, toJpeg } from "#phone/photos/compress";
import { usesPageCamera } from "#phone/photos/take";
import { toast } from "#screen/dialogs";

export interface Caption {
  title: string;
  place: Promise<string>;
}

/** Bytes, for photos of the in-page camera. Those of the shell's camera keep their quality. */
const LIMIT = 102_400;
/** How every JPEG begins in Base64. */
const JPEG_START = "/9j/";

/** Resolves with undefined (after a toast) if the photo is unusable. Without a caption it gets no watermark. */
export async function fieldPhoto(photo: File, caption?: Caption): Promise<File | undefined> {
  const texts =
    caption && captionTexts({ name: person().name ?? "", title: caption.title, place: await caption.place });
  const watermark = texts && { lines: await captionLines(texts), layout: "field" as const };
  const limit = usesPageCamera() ? LIMIT : undefined;
  try {
    return await toJpeg(photo, { shortSide: SHORT_SIDE, watermark, quality: 0.9, limit });
  } catch (failure) {
    console.error("photo not drawn", failure);
    if (texts) return markedByService(photo, texts);
    toast("请尝试重新拍照");
    return undefined;
  }
}

/** For photos in a format that the web view can't read. */
async function markedByService(photo: File, [name, , addr, pic]: string[]): Promise<File | undefined> {
  let isLate = false;
  try {
    const params = { type: "jpg", url: await dataUrlOf(photo), name, addr, pic };
    const address = getUrl(router.HTTP_UPLOAD_BASE64_pic);
    const { ending, text } = await exchange({ method: "POST", address, params });
    const base64 = text.replaceAll('"', "").trim();
    if (ending === "success" && base64.startsWith(JPEG_START)) return jpegFile(base64);
    isLate = ending === "timeout";
  } catch {
    // The file is no longer readable, or the reply is not valid Base64.
  }
  toast(isLate ? "水印处理超时,请重新拍照" : "水印处理失败,请重新拍照");
  return undefined;
}
