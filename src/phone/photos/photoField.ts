/**
 * The photo field of a form: a strip of photos that the user takes with the camera. The photos themselves are kept by
 * `#phone/photos/imageUploader`.
 */
import type { TemplateResult } from "lit-html";
import { fieldPhoto } from "#phone/photos/fieldPhoto";
import type { ImageItem, ImageUploader } from "#phone/photos/imageUploader";
import { photoStrip } from "#phone/photos/photoStrip";
import { photoPlace } from "#phone/photos/place";
import { takePhoto } from "#phone/photos/take";
import { ask, toast } from "#screen/dialogs";

export interface PhotoFieldOptions {
  photos: ImageUploader;
  /** What the photos show: the last line of their watermark. */
  title: string;
  /** Most photos that the field takes. */
  maximum?: number;
  /** On unless it is false. */
  needWatermark?: boolean;
  /** Shows the photos and takes no others. */
  readOnly?: boolean;
  /** Removes a photo without asking first. */
  removesUnasked?: boolean;
}

/** Upper bound on any field's own maximum. */
const MAX_PHOTOS = 9;

export function photoField(options: PhotoFieldOptions): TemplateResult {
  const { photos, maximum, readOnly } = options;
  const { imageItems, field } = photos;
  const edit = {
    maximum,
    add: () => addPhoto(options),
    remove: (item: ImageItem) => remove(options, item),
    retry: (item: ImageItem) => photos.upload(item),
  };
  return photoStrip({ photos: imageItems, field, ...(readOnly ? {} : edit) });
}

/** What the field's camera button does. */
export async function addPhoto({
  photos,
  title,
  maximum,
  needWatermark = true,
}: PhotoFieldOptions): Promise<void> {
  if (maximum && photos.imageItems.length >= Math.min(maximum, MAX_PHOTOS)) {
    toast(`最多能上传${maximum}张图片`, "error");
    return;
  }
  // Look up the address while the camera is open.
  const caption = needWatermark ? { title, place: photoPlace(photos.field) } : undefined;
  const photo = await takePhoto();
  if (photo) await photos.add(fieldPhoto(photo, caption));
}

export const confirmPhotoRemoval = (): Promise<boolean> => ask("确定删除此图片");

async function remove({ photos, removesUnasked }: PhotoFieldOptions, item: ImageItem): Promise<void> {
  if (removesUnasked || (await confirmPhotoRemoval())) photos.removeImageItem(item);
}
