/** Makes a photo ready for a form's field: small, upright and with its watermark. */
import { getUrl } from "#core/address";
import { exchange } from "#core/exchange";
import { notices } from "#core/notices";
import { router } from "#core/router";
import { dataUrlOf, jpegFile } from "#phone/photos/base64";
import { scaled, smallJpegOf } from "#phone/photos/picture";
import { drawWatermark, fieldLayout, type WatermarkLine, watermarkLines } from "#phone/photos/watermark";

export interface Caption {
  title: string;
  place: Promise<string>;
}

/** Answers nothing for a photo that can't be used; the user knows. Without a caption it gets no watermark. */
export async function develop(photo: File, caption?: Caption): Promise<File | undefined> {
  const lines = caption && watermarkLines({ title: caption.title, place: await caption.place });
  try {
    const canvas = await scaled(photo);
    if (lines) await drawWatermark(canvas, lines, fieldLayout);
    return await smallJpegOf(canvas);
  } catch (failure) {
    console.error("photo not drawn", failure);
    if (lines) return developByService(photo, lines);
    notices.toast("请尝试重新拍照");
    return undefined;
  }
}

/** For photos in a format that the web view can't read. */
async function developByService(photo: File, lines: WatermarkLine[]): Promise<File | undefined> {
  const [name, , addr, pic] = lines.map(({ text }) => text);
  const { ending, text } = await exchange({
    method: "POST",
    address: getUrl(router.HTTP_UPLOAD_BASE64_pic),
    params: { type: "jpg", url: await dataUrlOf(photo), name, addr, pic },
  });
  try {
    if (ending === "success") return jpegFile(text.replaceAll('"', ""));
  } catch {
    // A refusal is no picture.
  }
  notices.toast(ending === "timeout" ? "水印处理超时,请重新拍照" : "水印处理失败,请重新拍照");
  return undefined;
}
