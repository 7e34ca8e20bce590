/**
 * How many messages, warnings and notices the user has not read, as the phone keeps it between two answers of the
 * server. Every place that shows such a number shows it in the same way.
 */
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";

export type Counter = "infoMsgNum" | "warmMsgNum" | "noticeNotReadNum";

export const unread = (counter: Counter): number =>
  Math.max(0, Number.parseInt(getValueFromLocalStorage(counter) ?? "", 10) || 0);

export const setUnread = (counter: Counter, count: number): void => setValueToLocalStorage(counter, count);

/** One more has been read. */
export const lowerUnread = (counter: Counter): void => setUnread(counter, Math.max(0, unread(counter) - 1));

export const unreadInAll = (): number =>
  unread("infoMsgNum") + unread("warmMsgNum") + unread("noticeNotReadNum");

export const countText = (count: number): string => (count > 99 ? "99+" : String(count));
