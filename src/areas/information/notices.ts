/** Notices to the staff, by type; each with a text and the files that belong to it. */

import { isUnread, setUnread } from "#areas/information/unread";
import { listService, readPage } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, getRecord, type Paged } from "#core/service";
import { parseJSON, readLocalDB, setValueToLocalDB } from "#core/storage";

export type Notice = Nullable<{
  id: string;
  title: string;
  creationTime: number | string;
  isRead: "0" | "1";
  /** How often it was read. */
  hits: number;
  /** The text, with markup; lists come without it. */
  content: string;
  attachments: NoticeFile[];
}>;

export type NoticeFile = Nullable<{
  fileName: string; // ours
  /** Its path on the file service. */
  attachmentUrl: string;
}>;

/** The downloads know a file by its name, so two may not share a general one. */
export const nameOfFile = ({ fileName, attachmentUrl }: NoticeFile): string =>
  fileName || attachmentUrl?.split("/").at(-1) || "附件";

export type NoticeType = Nullable<{
  id: string;
  typeName: string;
}>;

export const listNotices = listService<Notice, { search_typeId?: string }, { NoticeList: Paged<Notice> }>(
  "HTTP_WORK_GETNOTICE",
  {
    read: (reply) => {
      const page = reply && "NoticeList" in reply ? reply.NoticeList : reply;
      return { rows: readPage<Notice>("HTTP_WORK_GETNOTICE", page).rows };
    },
  },
);

export const noticeTypes = async (): Promise<NoticeType[]> =>
  (await get<NoticeType[]>("HTTP_WORK_GETCUSTTYPE")) ?? [];

export const getNotice = (id: string) => getRecord<Notice>("HTTP_WORK_NOTICEDETAIL", { id });

/** The cached newest notices. */
const KEPT = "noticeListStr";

export const keptNotices = async (): Promise<Notice[]> =>
  parseJSON<Partial<Paged<Notice>>>(await readLocalDB(KEPT))?.content ?? [];

/** Fetches the newest notices. No service counts unread notices, so the count is taken from these. */
export async function newestNotices(): Promise<Notice[]> {
  const { rows } = await listNotices().fetchPage(0);
  const content = [...(rows ?? [])];
  setValueToLocalDB(KEPT, JSON.stringify({ content }));
  setUnread("noticeNotReadNum", content.filter(isUnread).length);
  return content;
}
