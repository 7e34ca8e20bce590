/** The photos that a customer's record needs: one for each kind of picture, some of them required. */
import type { CustomerAttachmentRow } from "#areas/customers/customer";
import { appContext } from "#core/config";
import { isPresent, type Maybe } from "#core/nullable";
import { getSuffix } from "#core/texts";
import type { StoredFile } from "#phone/upload";

/** A photo as the customer forms keep it. */
export interface PictureRecord {
  /** Only stored ones have an id. */
  id?: string;
  /** The stored path. */
  fileUrl: string;
  displayUrl: string;
  fileGroup: string;
  picType: string;
  /** "new", or "fdel" for a stored one that the next save removes. */
  persistStatus?: string;
  type?: string;
}

export interface PhotoSlot {
  label: string;
  picType: string;
}
export interface PhotoGroup {
  id: string;
  title: string;
  required?: boolean;
  slots: PhotoSlot[];
}

const slots = (labels: Record<string, string>): PhotoSlot[] =>
  Object.entries(labels).map(([picType, label]) => ({ picType, label }));

const GROUPS = {
  /** The formal customer. */
  commonClientType: [
    { id: "1", title: "法人身份证", slots: slots({ 101: "法人身份证正面", 102: "法人身份证负面" }) },
    { id: "2", title: "负责人身份证", slots: slots({ 103: "负责人身份证正面", 104: "负责人身份证负面" }) },
    { id: "5", title: "门店外景", required: true, slots: slots({ 105: "外景" }) },
  ],
  /** The customer application. */
  applyClientType: [
    { id: "1", title: "法人身份证", slots: slots({ 101: "法人身份证正面", 102: "法人身份证负面" }) },
    { id: "2", title: "负责人身份证", slots: slots({ 108: "负责人身份证正面", 109: "负责人身份证负面" }) },
    { id: "3", title: "营业执照", slots: slots({ 110: "外景" }) },
    { id: "4", title: "仓库外景", slots: slots({ 111: "外景" }) },
    { id: "5", title: "门店外景", slots: slots({ 112: "外景" }) },
    { id: "6", title: "业务员与经销商门店外合影", slots: slots({ 113: "外景" }) },
    { id: "7", title: "公章", slots: slots({ 114: "公章" }) },
  ].map((group) => ({ ...group, required: true })),
  /** The prospect. */
  potentialClientType: [
    { id: "1", title: "身份证", slots: slots({ 101: "身份证正面", 102: "身份证负面" }) },
    { id: "5", title: "门店外景", slots: slots({ 117: "外景" }) },
  ],
  /** A product of the ordering side. Its album has a slot for each picture, and at least six. */
  productAlbum: [{ id: "1", title: "商品图册", slots: [] }],
} satisfies Record<string, PhotoGroup[]>;

const albumSlots = (size: number): PhotoSlot[] =>
  Array.from({ length: Math.max(6, size) }, (_, index) => ({
    label: index ? `图片${index + 1}` : "主图",
    picType: String(index + 1),
  }));

export type CustomerPhotoKind = keyof typeof GROUPS;

/** What each kind of picture is called. */
const NAMES: Record<string, string> = {
  101: "法人身份证正面",
  102: "法人身份证反面",
  103: "负责人身份证正面",
  104: "负责人身份证反面",
  105: "门店外景",
  108: "负责人身份证正面",
  109: "负责人身份证反面",
  110: "营业执照",
  111: "仓库外景",
  112: "门店外景",
  113: "业务员与经销商门店外合影",
  114: "公章",
  117: "门店外景",
};

export const pictureName = (picType: string): string => NAMES[picType] ?? "附件";

export const toPictures = (rows: Maybe<CustomerAttachmentRow[]>): PictureRecord[] =>
  (rows ?? []).filter(isPresent).map(({ id, fileUrl, fileGroup, fileId, type, persistStatus }) => ({
    id: id ?? undefined,
    fileUrl: fileUrl ?? "",
    displayUrl: appContext.fileServiceUrl + (fileUrl ?? ""),
    fileGroup: fileGroup ?? "",
    picType: String(fileId ?? ""),
    type: type ?? undefined,
    persistStatus: persistStatus ?? undefined,
  }));

export const toAttachments = (pictures: readonly PictureRecord[]): CustomerAttachmentRow[] =>
  pictures.map(({ id, fileUrl, fileGroup, picType, type, persistStatus }) => ({
    id,
    fileUrl,
    fileGroup,
    fileId: picType,
    type,
    suffix: fileUrl,
    fileName: fileUrl,
    persistStatus,
  }));

export const hasRequiredPictures = (rows: Maybe<CustomerAttachmentRow[]>, kind: CustomerPhotoKind): boolean =>
  !new CustomerPhotos(toPictures(rows), kind).missing();

/** Works on a copy: whoever opened the photos gets the changes only when they are handed back. */
export class CustomerPhotos {
  readonly groups: readonly PhotoGroup[];
  readonly files: PictureRecord[];

  constructor(files: readonly PictureRecord[] = [], kind?: string) {
    const groups: PhotoGroup[] = Object.hasOwn(GROUPS, kind ?? "") ? GROUPS[kind as CustomerPhotoKind] : [];
    this.groups =
      kind === "productAlbum"
        ? groups.map((group) => ({ ...group, slots: albumSlots(files.length) }))
        : groups;
    this.files = files.map((file) => ({ ...file }));
  }

  /** The slot's photo; the last one if there are several. */
  at({ picType }: PhotoSlot): PictureRecord | undefined {
    return this.files.findLast((file) => file.picType === picType && file.persistStatus !== "fdel");
  }

  /** How many photos the slots show. A record may hold others, such as those of another kind of customer. */
  get count(): number {
    return this.groups.flatMap(({ slots }) => slots).filter((slot) => this.at(slot)).length;
  }

  /** A slot shows one photo. It may have got another while this one was uploaded. */
  add(slot: PhotoSlot, group: PhotoGroup, { path, url }: StoredFile): void {
    const former = this.at(slot);
    if (former) this.remove(former);
    this.files.push({
      fileUrl: path,
      displayUrl: url,
      fileGroup: group.id,
      picType: slot.picType,
      persistStatus: "new",
      type: getSuffix(path),
    });
  }

  /** A stored photo stays in the list, marked for the save to remove it. */
  remove(photo: PictureRecord): void {
    if (!photo.id) this.files.splice(this.files.indexOf(photo), 1);
    else for (const file of this.files) if (file.displayUrl === photo.displayUrl) file.persistStatus = "fdel";
  }

  /** The message for the first required photo that is missing. */
  missing(): string | undefined {
    const required = this.groups.flatMap((group) => (group.required ? group.slots : []));
    const empty = required.find((slot) => !this.at(slot));
    return empty && `${NAMES[empty.picType]}不能为空！`;
  }
}
