/** The photo row of a `PickerForm`. */
import type { Field } from "#blocks/pickerForm/field";
import { frame } from "#blocks/pickerForm/rowViews";
import type { Maybe } from "#core/nullable";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { uploadImage } from "#phone/photos/uploadImage";
import { toast } from "#screen/dialogs";
import type { Part } from "#screen/views";

export interface PhotoSettings<Item> {
  maximum?: number;
  /** In place of the usual toast when the maximum is reached. */
  fullText?: string;
  /** For a list of records instead of paths: makes the record of a new photo. */
  item?: (path: string) => Item;
  /** Reads the path from such a record. */
  pathOf?: (item: Item) => Maybe<string>;
  /** Takes and uploads one photo and resolves with its path; for watermarks or another service. */
  upload?: () => Promise<Maybe<string>>;
}

const uploadPlain = async () => (await uploadImage("HTTP_UPLOAD_FILE"))?.path;

export function photosView<R extends object, Item>(
  field: Field<R>,
  id: string,
  settings: PhotoSettings<Item>,
): Part {
  const { maximum, fullText, upload = uploadPlain, item = (path) => path, pathOf = String } = settings;
  // Read at each use: the list may change during an upload.
  const items = () => (field.value ?? []) as Item[];
  const photos = items().flatMap((one, index) =>
    storedPhotos([pathOf(one) ?? ""]).map((photo) => ({ ...photo, id: `${index} ${photo.path}`, index })),
  );
  const add = async () => {
    if (maximum && photos.length >= maximum)
      return void toast(fullText ?? `最多能上传${maximum}张图片`, fullText ? "tips" : "error");
    const path = await upload();
    if (path) field.set([...items(), item(path)]);
  };
  const remove = ({ index }: { index: number }) => field.set(items().filter((_, at) => at !== index));
  const strip = photoStrip(field.settings.readOnly ? { photos } : { photos, maximum, add, remove });
  return frame(field, id, { field: strip, wide: true, group: true });
}
