/**
 * Messages and warnings: two catalogs of the same record, each with its types. The cached types are updated with each
 * count of unread messages.
 */

import { setUnread } from "#areas/information/unread";
import { type Listing, readPage, rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import type { Maybe, Nullable } from "#core/nullable";
import { get, post } from "#core/service";
import { parseJSON, readLocalDB, setValueToLocalDB } from "#core/storage";
import type { BillTask } from "#session/billRoutes";

export type Message = Nullable<{
  id: string;
  msgTypeId: string;
  title: string;
  /** Begins with the date, as "2024-05-06". */
  sendTime: string;
  /** May hold markup. */
  content: string;
  isRead: "0" | "1";
  params: ApprovalParams;
}>;

/** For approval messages: "1" is a pending task, "2" the user's own bill that was rejected. */
export type ApprovalParams = BillTask & Nullable<{ oper: string | number }>;

export const APPROVAL = "001";

export type MessageType = Nullable<{
  msgTypeId: string;
  msgTypeName: string;
  /** Not read yet; some servers send it as text. */
  count: number | string;
}>;

/** By the names that other pages and pushes give them. */
export const catalogs = {
  info: { id: "1", name: "消息", counter: "infoMsgNum", types: "msgInfoResultListJson" },
  warning: { id: "2", name: "预警", counter: "warmMsgNum", types: "msgWarnResultListJson" },
} as const;
export type CatalogName = keyof typeof catalogs;

export const catalogName = (name: unknown): CatalogName => (name === "info" ? "info" : "warning");

const listMessages = (
  service: "HTTP_MSG_QUERYBYCATALOG" | "HTTP_MSG_QUERYBYTYPE",
  conditions: object,
  size = 15,
): Listing<Message> => ({
  size,
  async fetchPage(page) {
    // These services expect numbers as strings.
    const place = { pageNumber: String(page), pageSize: String(size) };
    const { userId } = appContext;
    const reply = await post(service, { userId, ...conditions, ...place });
    return { rows: rowsOf(readPage<Message>(service, reply).rows) };
  },
});

export const listCatalog = (catalog: CatalogName): Listing<Message> =>
  listMessages("HTTP_MSG_QUERYBYCATALOG", { msgCatalogId: catalogs[catalog].id });

export const listType = (msgTypeId: string): Listing<Message> =>
  listMessages("HTTP_MSG_QUERYBYTYPE", { msgTypeId });

export async function newestUnread(catalog: CatalogName): Promise<Message | undefined> {
  const unread = { isRead: "0", msgCatalogId: catalogs[catalog].id };
  return (await listMessages("HTTP_MSG_QUERYBYCATALOG", unread, 1).fetchPage(0)).rows?.[0];
}

type CatalogCount = Nullable<{
  messageCatalogId: string;
  msgTypeResult: MessageType[];
}>;

/** Reloads the unread counts of messages and warnings, and caches counts and types. */
export async function countUnread(): Promise<void> {
  const { userId } = appContext;
  const counts = rowsOf(await post<CatalogCount[]>("HTTP_MSG_NEWMSGNUM", { userId, isRead: "0" }));
  for (const { id, counter, types } of Object.values(catalogs)) {
    const counted = counts.filter(({ messageCatalogId }) => String(messageCatalogId) === id);
    const found = counted.flatMap(({ msgTypeResult }) => msgTypeResult ?? []);
    setUnread(
      counter,
      found.reduce((sum, { count }) => sum + (Number.parseInt(String(count), 10) || 0), 0),
    );
    if (counted.length) setValueToLocalDB(types, JSON.stringify(found));
  }
}

export const messageTypes = async (catalog: CatalogName): Promise<MessageType[]> =>
  parseJSON<MessageType[]>(await readLocalDB(catalogs[catalog].types)) ?? [];

export const markRead = (msgId: Maybe<string>): Promise<unknown> =>
  get("HTTP_MSG_UPDATEREADSTATE", { msgId });
