/** The cached counts of unread messages, warnings and notices, and the one way to display them. */
import { appContext } from "#core/config";
import { isOff } from "#core/nullable";
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";

const COUNTERS = ["infoMsgNum", "warmMsgNum", "noticeNotReadNum"] as const;
export type Counter = (typeof COUNTERS)[number];

/** The user whom the counts belong to; several may share a phone. */
const OWNER = "msgNumOwner";

export const unread = (counter: Counter): number =>
  Math.max(0, Number.parseInt(getValueFromLocalStorage(counter) ?? "", 10) || 0);

export function setUnread(counter: Counter, count: number): void {
  const user = String(appContext.userId);
  if ((getValueFromLocalStorage(OWNER) ?? user) !== user)
    for (const other of COUNTERS) localStorage.removeItem(other);
  setValueToLocalStorage(OWNER, user);
  setValueToLocalStorage(counter, count);
}

/** Decrements the count. */
export const lowerUnread = (counter: Counter): void => setUnread(counter, Math.max(0, unread(counter) - 1));

export const unreadInAll = (): number =>
  unread("infoMsgNum") + unread("warmMsgNum") + unread("noticeNotReadNum");

export const isUnread = ({ isRead }: { isRead?: unknown }): boolean => isOff(isRead);
