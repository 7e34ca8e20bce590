/** The attachments of a hub, by group. While the record is free, pictures are added and deleted at once. */
import { nothing } from "lit-html";
import { type Activity, isFreeBill } from "#areas/activities/activity";
import { rowsOf } from "#blocks/list/source";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import type { Maybe, Nullable } from "#core/nullable";
import { type Endpoint, post } from "#core/service";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { isUploadingPhoto, uploadImage } from "#phone/photos/uploadImage";
import type { Page } from "#screen/page";
import { emptytip, type Part, section } from "#screen/views";

type Attachment = Nullable<{ id: string; url: string }>;

/** A group as the services of applications and summaries send it. */
export type AttachGroup = Nullable<{ id: string; name: string; attachments: Attachment[] }>;

/** `files` shows what a group holds besides its strip of pictures. */
type ShownGroup = AttachGroup & { files?: () => Part };

export interface AttachmentSettings<R> {
  load: (record: R) => Promise<ShownGroup[]>;
  add: Endpoint;
  remove: Endpoint;
  /** The fields that file a new picture under its record and group. */
  owner: (record: R, groupId: Maybe<string>) => object;
  /** A tab of their own; otherwise they follow the basic information. */
  hasTab?: (record: R) => boolean;
}

export class AttachmentGroups<R extends Activity> {
  private record?: R;
  private readonly groups: LoadedRecord<ShownGroup[]>;
  /** How many pictures are uploading. Leaving would lose them, so the page asks first. */
  private adding = 0;

  constructor(
    private readonly host: Page<object>,
    private readonly settings: AttachmentSettings<R>,
  ) {
    this.groups = loadedRecord(host, {
      load: async () => this.record && settings.load(this.record),
      lines: 1,
    });
    host.addBackDefaults(() => ({ ask: this.adding > 0 }));
  }

  show(record: R): void {
    this.record = record;
    void this.groups.load();
  }

  view(record: R): Part {
    return this.groups.view((groups) => {
      if (groups.length === 0 && this.settings.hasTab?.(record)) return emptytip();
      return groups.map((group) =>
        section(group.name || "附件", [group.files?.(), this.strip(record, group)]),
      );
    });
  }

  private strip(record: R, group: ShownGroup): Part {
    const photos = rowsOf(group.attachments).flatMap((attachment) =>
      storedPhotos([attachment.url]).map((photo) => ({
        ...photo,
        id: attachment.id ?? photo.id,
        attachment,
      })),
    );
    const isEditable = isFreeBill(record) && Boolean(group.id);
    if (group.files && !isEditable && photos.length === 0) return nothing;
    const changes = isEditable && {
      add: () => this.add(record, group),
      remove: (photo: { attachment: Attachment }) => this.remove(group, photo.attachment),
    };
    return photoStrip({ photos, ...changes });
  }

  private async add(record: R, group: ShownGroup): Promise<void> {
    // One picture at a time: while it stores the first, the page would ignore the second.
    if (isUploadingPhoto()) return;
    this.adding++;
    const file = await uploadImage("HTTP_UPLOAD_FILE", undefined, "文件上传失败").finally(
      () => this.adding--,
    );
    if (!file) return;

    await this.host.write(async () => {
      const row = { ...this.settings.owner(record, group.id), url: file.path, dr: 0, persistStatus: "new" };
      const [saved] = rowsOf(await post<Attachment[]>(this.settings.add, [row]));
      // The reply lacks the picture's id, which its deletion needs. Load the whole record: a policy holds its groups.
      if (!saved?.id) return this.host.refresh?.();
      group.attachments = [...rowsOf(group.attachments), { id: saved.id, url: file.path }];
      this.host.render();
    });
  }

  private async remove(group: ShownGroup, attachment: Attachment): Promise<void> {
    await this.host.write(async () => {
      await post(this.settings.remove, { ids: attachment.id }, { form: true });
      group.attachments = rowsOf(group.attachments).filter((one) => one !== attachment);
      this.host.render();
    });
  }
}
