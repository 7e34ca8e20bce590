/** The attachments of a terminal: files in groups, and what the user has changed about them since the last save. */
import type { Nullable } from "#core/nullable";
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

/** Works on a copy: who opened the groups gets the changes only if the user confirms them. */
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

  /** A stored file stays in its group until the save; a new one has never been there. */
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

/** The same changes, read from the groups that were handed back: those of all visits to the page. */
export const changedFiles = (groups: readonly AttachmentGroup[]): Attachment[] =>
  groups.flatMap(({ list }) =>
    (list ?? []).filter(({ id, persistStatus }) => persistStatus === (id ? "deleted" : "new")),
  );
