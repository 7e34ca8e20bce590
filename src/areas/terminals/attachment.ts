/** The attachments of a terminal: files in groups, and what the user has changed about them since the last save. */
import type { Maybe, Nullable } from "#core/nullable";
import { getSuffix } from "#core/texts";

export type Attachment = Nullable<{
  /** Only stored ones have an id. */
  id: string;
  url: string;
  orginlName: string;
  attachGroupId: string;
  terminalStoreId: string;
  /** The file's ending. */
  type: string;
  /** "new", or "deleted" for a stored one that the next save removes. */
  persistStatus: string;
}>;

export type AttachmentGroup = Nullable<{
  id: string;
  name: string;
  list: Attachment[];
}>;

/** Works on a copy, so the opening page gets the changes only if the user confirms them. */
export class AttachmentChanges {
  readonly files: AttachmentGroup[];
  /** New pictures and removed files, in the order of the user's steps. */
  readonly selectedFile: Attachment[] = [];

  constructor(
    files: readonly AttachmentGroup[] = [],
    private readonly terminalStoreId = "",
  ) {
    this.files = structuredClone([...files]);
    for (const file of this.files.flatMap(({ list }) => list ?? [])) file.type = getSuffix(file.url ?? "");
  }

  addPicture(group: AttachmentGroup, url: string): void {
    const picture: Attachment = {
      url,
      orginlName: "图片",
      attachGroupId: group.id,
      persistStatus: "new",
      terminalStoreId: this.terminalStoreId,
      type: getSuffix(url),
    };
    group.list = [...(group.list ?? []), picture];
    this.selectedFile.push(picture);
  }

  /** A stored file is only marked as deleted until the save; a new one is dropped at once. */
  remove(group: AttachmentGroup, file: Attachment): void {
    if (file.id) {
      file.persistStatus = "deleted";
      this.selectedFile.push(file);
      return;
    }
    group.list = group.list?.filter((one) => one !== file);
    const index = this.selectedFile.indexOf(file);
    if (index >= 0) this.selectedFile.splice(index, 1);
  }
}

export const shownFiles = ({ list }: AttachmentGroup): Attachment[] =>
  (list ?? []).filter(({ persistStatus }) => persistStatus !== "deleted");

/** The added and deleted files in these groups, over all visits to the attachment page. */
export const changedFiles = (groups: readonly AttachmentGroup[]): Attachment[] =>
  groups.flatMap(({ list }) =>
    (list ?? []).filter(({ id, persistStatus }) => persistStatus === (id ? "deleted" : "new")),
  );

/**
 * The changes that the stored groups don't reflect yet. After a lost reply some may be there already, and so may new
 * files that the user has removed since: those are among the changes `sent` before.
 */
export function unappliedFiles(
  stored: Maybe<AttachmentGroup[]>,
  changes: readonly Attachment[],
  sent: readonly Attachment[],
): Attachment[] {
  const files = (stored ?? []).flatMap(({ list }) => list ?? []);
  const isIn = (list: readonly Attachment[], url: Attachment["url"]) => list.some((file) => file.url === url);
  const added = sent.filter(({ persistStatus }) => persistStatus === "new");
  return [
    ...changes.filter(({ url, persistStatus }) => isIn(files, url) === (persistStatus === "deleted")),
    ...files
      .filter(({ url }) => isIn(added, url) && !isIn(changes, url))
      .map((file) => ({ ...file, persistStatus: "deleted" })),
  ];
}
