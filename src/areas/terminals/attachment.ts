/** The attachments of a terminal: files in groups, and what the user has changed about them since the last save. */
import { rowsOf } from "#blocks/list/source";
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

  /** Even a new file is only marked as deleted until the save: one without an answer may have stored it. */
  remove(file: Attachment): void {
    file.persistStatus = "deleted";
    const index = this.selectedFile.indexOf(file);
    if (index >= 0) this.selectedFile.splice(index, 1);
    else this.selectedFile.push(file);
  }
}

export const shownFiles = ({ list }: AttachmentGroup): Attachment[] =>
  (list ?? []).filter(({ persistStatus }) => persistStatus !== "deleted");

type Groups = Maybe<readonly AttachmentGroup[]>;

const filesOf = (groups: Groups): Attachment[] => rowsOf(groups).flatMap(({ list }) => rowsOf(list));

/** A service may sign the address anew at each read. */
const pathOf = ({ url }: Attachment): string => (url ?? "").split("?")[0]!;

const isSameFile = (one: Attachment, other: Attachment): boolean =>
  one.id ? String(one.id) === String(other.id) : pathOf(one) === pathOf(other);

/** The files that a save has to add or delete, so that those of the form take the place of the `stored` ones. */
export const fileChanges = (stored: Groups, shown: Groups): Attachment[] =>
  filesOf(shown).flatMap((file) => {
    const same = filesOf(stored).find((other) => isSameFile(file, other));
    if (file.persistStatus === "deleted") return same ? [{ ...file, id: same.id }] : [];
    return file.persistStatus === "new" && !same ? [file] : [];
  });
