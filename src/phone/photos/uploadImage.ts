/**
 * Takes or picks one photo for a page's own button, uploads it and returns its stored path. Photo fields of forms use
 * `#phone/photos/photoField` instead.
 */

import { html } from "lit-html";
import { data } from "#core/data";
import { currentOwner, type Owner, outlivePage, owned } from "#core/owner";
import type { Endpoint } from "#core/service";
import { person } from "#core/user";
import { requestPermission } from "#phone/permission";
import { jpegFile } from "#phone/photos/base64";
import { captionLines, captionTexts } from "#phone/photos/caption";
import { compressImage, toJpeg } from "#phone/photos/compress";
import { getUserLocation, type LocationResult, type PositionFailure } from "#phone/position";
import { shell } from "#phone/shell";
import { type StoredFile, uploadBase64, uploadFile } from "#phone/upload";
import { ask, hideToast, toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";

const SOURCES = { camera: html`<b>拍照</b>`, photo: "从相册选择" };
export type PhotoSource = keyof typeof SOURCES;

/** The pages that are uploading photos, one entry for each photo. */
const uploading: (Owner | undefined)[] = [];

/**
 * True, after a toast, while a photo of the caller's page is still uploading: saved now, the record would lack it.
 * Forms ask this themselves; call it wherever else a page sends or hands back its photos.
 */
export function isUploadingPhoto(): boolean {
  const isBusy = uploading.includes(currentOwner());
  if (isBusy) void toast("请等待图片上传完成后重试", "error");
  return isBusy;
}

/** Resolves with undefined if cancelled or failed, after telling the user. Without `source`, the user chooses it. */
export async function uploadImage(
  endpoint: Endpoint,
  source?: PhotoSource,
  failureText?: string,
): Promise<StoredFile | undefined> {
  const chosen = await choosePhoto(source);
  return chosen && sendCompressed(endpoint, chosen.photo, failureText);
}

/**
 * Like `uploadImage`, but camera photos get a watermark whose last line is `title`. Resolves with the stored path.
 * `endpoint` is used for album pictures, which have no watermark.
 */
export async function uploadWatermarkImage(
  endpoint: Endpoint,
  { source, title }: { source?: PhotoSource; title?: string } = {},
): Promise<string | undefined> {
  const chosen = await choosePhoto(source);
  if (!chosen) return undefined;
  const { photo, from } = chosen;
  const known = positionOf === currentOwner() ? data.waterImgPosition : null;
  if (from === "photo") return (await sendCompressed(endpoint, photo))?.path;
  return sendUntilStored(
    () => withWatermark(photo, known, title),
    (marked) =>
      uploadBase64(marked).catch(() => {
        toast("网络异常，请重新拍照上传", "error");
        return undefined;
      }),
  );
}

/** The page that prefetched the position. Another page may be about the next store, so it gets a new position. */
let positionOf: Owner | undefined;

/** Prefetches the position so that the photos of this page don't have to wait for it. */
export async function getCurrentPositionForWater(): Promise<void> {
  positionOf = currentOwner();
  data.waterImgPosition = null;
  data.waterImgPosition = await getUserLocation().catch(() => null);
}

/** Puts a picture into the phone's album; false when that failed. */
export async function saveBase64ToGallery(name: string, base64: string): Promise<boolean> {
  try {
    const picture = await toJpeg(jpegFile(base64), { quality: 1 });
    await shell()!.gallery.save(new File([picture], name.replace(/^.*\//, ""), { type: picture.type }));
    return true;
  } catch (failure) {
    console.error("picture not saved", failure);
    return false;
  }
}

async function choosePhoto(source?: PhotoSource): Promise<{ photo: File; from: PhotoSource } | undefined> {
  const from = await askMenu(source ? [[source, SOURCES[source]]] : SOURCES, "", { isCancelRed: true });
  if (!from) return undefined;
  const phone = shell();
  if (!phone) return void toast("请在APP中使用该功能!", "error");
  if (from === "camera" && !(await requestPermission("camera"))) return undefined;
  try {
    const photo = await (from === "camera" ? phone.camera.capture() : phone.gallery.pickImage());
    if (photo) return { photo, from };
    toast("未选择图片", "tips");
  } catch {
    phone.nativeUI.toast(from === "camera" ? "拍照失败！" : "取消了图片选择！");
  }
  return undefined;
}

/**
 * What a photo shows may be gone after a failed upload, so the user can send the same one again. It is prepared only once:
 * its watermark tells when and where it was taken.
 */
async function sendUntilStored<T>(
  prepare: () => Promise<File | undefined>,
  send: (photo: File) => Promise<T | undefined>,
): Promise<T | undefined> {
  let photo: File | undefined;
  for (;;) {
    const stored = await withWaitingIndicator(async () => {
      photo ??= await prepare();
      return photo && send(photo);
    });
    if (stored || !photo) return stored;
    // The toast about the failure would cover the question.
    hideToast();
    if (!(await isToRepeat())) return undefined;
  }
}

/** If a push's page or the login covers the question, it closes unanswered. Ask again when the photo's page is back. */
async function isToRepeat(): Promise<boolean> {
  const owner = currentOwner();
  for (;;) {
    if (await ask("照片没有上传，是否重新上传？", "", "重新上传")) return true;
    if (owner?.isShown !== false) return false;
  }
}

/** The shell's indicator has to close even if the page is gone by then. */
function withWaitingIndicator<T>(step: () => Promise<T>): Promise<T> {
  const owner = currentOwner();
  return owned(() => {
    uploading.push(owner);
    shell()?.nativeUI.showWaiting("上传中，请稍候...");
    return outlivePage(step).finally(() => {
      uploading.splice(uploading.indexOf(owner), 1);
      shell()?.nativeUI.closeWaiting();
    });
  });
}

const sendCompressed = (
  endpoint: Endpoint,
  photo: File,
  failureText?: string,
): Promise<StoredFile | undefined> =>
  sendUntilStored(
    () =>
      compressImage(photo).catch(() => {
        toast("压缩图片失败", "error");
        return undefined;
      }),
    (small) => uploadFile(endpoint, small, failureText),
  );

async function withWatermark(photo: File, known: object | null, title?: string): Promise<File | undefined> {
  try {
    const { address } = (known as LocationResult | null) ?? (await getUserLocation());
    const lines = await captionLines(captionTexts({ name: person().name ?? "", place: address, title }));
    return await toJpeg(photo, { width: 960, watermark: { lines, layout: "card" }, quality: 0.8 });
  } catch (failure) {
    const isPosition = !(failure instanceof Error);
    toast((isPosition && (failure as PositionFailure).message) || "请尝试重新拍照", "error");
    return undefined;
  }
}
