/**
 * The photos of one field: stored, uploading and failed. A form keeps one per photo field. It reads `paths` and calls
 * `saving` when it saves, and calls `saved` once the record is stored:
 *
 *     const photos = new ImageUploader("visitDisplayCheck_doorPhotos", record.doorPhotos, () => this.render());
 *     photoField({ photos, title: "门头照" })
 */
import { dataUrlOf } from "#phone/photos/base64";
import { type StripPhoto, storedPhotos, withoutSignature } from "#phone/photos/stored";
import { contextOf, deleteFile, type UploadContext, uploadFileObj } from "#phone/upload";

let lastId = 0;

export class ImageItem implements StripPhoto {
  readonly id = ++lastId;
  state: StripPhoto["state"] = "uploading";
  progress = 0;
  src = "";
  path = "";
  /** A saved record may refer to it. */
  isKept = false;
  /** Kept for a retry. */
  photo?: File;

  constructor(readonly context?: UploadContext) {}
}

/** Photos of visits and inspections belong to their bill alone; others may be in use elsewhere. */
const REMOVABLE = /merSumInspect|visit/;

const storedItems = (stored: string | readonly string[] | null): ImageItem[] =>
  storedPhotos(stored).map(({ path, src }) =>
    Object.assign(new ImageItem(), { path, src, isKept: true, state: "uploadSuccess" as const }),
  );

export class ImageUploader {
  /** In the order shown. */
  readonly imageItems: ImageItem[];
  private removed: string[] = [];
  /** The bill that is open now. Another one may be opened before the photo is taken or sent again. */
  private readonly context: UploadContext;

  constructor(
    /** "<objectKey>_<key>": under this name the photos are filed. */
    readonly field: string,
    /** Stored paths, in a list or joined by ",". */
    stored: string | readonly string[] | null = [],
    private readonly onChange: () => void = () => {},
  ) {
    this.context = contextOf(field);
    this.imageItems = storedItems(stored);
  }

  /** Adds the photos that others have put into the stored record since. */
  addStored(stored: string): void {
    const known = [...this.paths, ...this.removed].map(withoutSignature);
    this.imageItems.push(
      ...storedItems(stored).filter(({ path }) => !known.includes(withoutSignature(path))),
    );
    this.onChange();
  }

  /** The stored paths. */
  get paths(): string[] {
    return this.imageItems.flatMap(({ path }) => path || []);
  }

  /** Number of photos still uploading or failed; the form can't be saved until it is 0. */
  get uploading(): number {
    return this.imageItems.length - this.paths.length;
  }

  /** To be asked by a save. It sends failed photos again, so the user only has to wait and save once more. */
  isAllUploadSuccess(): boolean {
    for (const item of this.imageItems) if (item.state === "uploadError") void this.upload(item);
    return this.uploading === 0;
  }

  /** Adds a placeholder at once and uploads the photo when it is ready. An unusable photo's placeholder is removed. */
  async add(ready: Promise<File | undefined>): Promise<void> {
    const item = new ImageItem(this.context);
    this.imageItems.push(item);
    this.onChange();
    const photo = await ready;
    if (!photo || !this.imageItems.includes(item)) return this.drop(item);
    this.change(item, { photo, src: await dataUrlOf(photo) });
    await this.upload(item);
  }

  /** Also retries a failed upload. */
  async upload(item: ImageItem): Promise<void> {
    const { photo, context } = item;
    if (!photo || !context) return;
    this.change(item, { state: "uploading", progress: 0 });
    const onProgress = (progress: number) => this.change(item, { progress });
    try {
      const path = await uploadFileObj(photo, context, { onProgress });
      this.change(item, { state: "uploadSuccess", path, photo: undefined });
      // The user removed the photo during the upload.
      if (!this.imageItems.includes(item)) this.discard(path);
    } catch (failure) {
      console.error("photo not uploaded", failure);
      this.change(item, { state: "uploadError" });
    }
  }

  /** A file that the saved record holds stays until the record has been saved without it. */
  removeImageItem(item: ImageItem): void {
    this.drop(item);
    if (item.isKept) this.removed.push(item.path);
    else if (item.path) this.discard(item.path);
  }

  /** Call before sending the record: if the reply is lost, the server may have stored these paths anyway. */
  saving(): void {
    for (const item of this.imageItems) item.isKept = item.path !== "";
  }

  /** To be called when the record has been saved with these photos. */
  saved(): void {
    for (const path of this.removed.splice(0)) this.discard(path);
    this.saving();
  }

  private drop(item: ImageItem): void {
    const index = this.imageItems.indexOf(item);
    if (index >= 0) this.imageItems.splice(index, 1);
    this.onChange();
  }

  private discard(path: string): void {
    if (REMOVABLE.test(this.field)) deleteFile(path);
  }

  private change(item: ImageItem, changes: Partial<ImageItem>): void {
    Object.assign(item, changes);
    this.onChange();
  }
}
