/** Notices to the staff, by type; each with a text and the files that belong to it. */

import { setUnread } from "#areas/information/unread";
import { listService } from "#blocks/list/source";
import { get, type Paged } from "#core/service";
import { parseJSON, readLocalDB, setValueToLocalDB } from "#core/storage";

export interface Notice {
  id: string;
  title: string;
  creationTime: number | string;
  isRead?: "0" | "1";
  /** How often it was read. */
  hits?: number | null;
  /** The text, with markup; lists come without it. */
  content?: string;
  attachments?: NoticeFile[] | null;
}

export interface NoticeFile {
  fileName: string;
  /** Its path on the file service. */
  attachmentUrl?: string | null;
}

export interface NoticeType {
  id: string;
  typeName: string;
}

export const listNotices = listService<
  Notice,
  { search_typeId?: string },
  { NoticeList?: Paged<Notice> | null }
>("HTTP_WORK_GETNOTICE", { read: ({ NoticeList }) => ({ rows: NoticeList?.content }) });

export const noticeTypes = async (): Promise<NoticeType[]> =>
  (await get<NoticeType[] | null>("HTTP_WORK_GETCUSTTYPE")) ?? [];

export const getNotice = (id: string): Promise<Notice> => get("HTTP_WORK_NOTICEDETAIL", { id });

/** The newest notices, as the phone last saw them. */
const KEPT = "noticeListStr";

export const keptNotices = async (): Promise<Notice[]> =>
  parseJSON<Partial<Paged<Notice>>>(await readLocalDB(KEPT))?.content ?? [];

/** Fetches the newest notices. No service counts the unread ones, so those among them are what the user is told. */
export async function newestNotices(): Promise<Notice[]> {
  const { rows } = await listNotices().fetchPage(0);
  const content = [...(rows ?? [])];
  setValueToLocalDB(KEPT, JSON.stringify({ content }));
  setUnread("noticeNotReadNum", content.filter(({ isRead }) => isRead === "0").length);
  return content;
}
