/**
 * The approval inbox as other pages know it: how many tasks wait in it, which of its lists it shows next, and the
 * way back to it. The list is remembered on the phone, so that it is shown again after a return from a bill.
 */
import { get } from "#core/service";
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";
import type { PageRecord } from "#screen/page";
import { goBack } from "#screen/stack";

const INBOX = "pages/examineSubmit";

/** One of the inbox's lists; a bill opened from it carries the same three in its address. */
export interface ApproverMode {
  /** What the user is to approve, or what the user has submitted. */
  orderTaskType: "CHECK" | "SEND";
  /** Still to be done, or done. */
  orderDealType: "on" | "off";
  /** The platform's workflow, or the ERP system's. */
  orderSystemType: "plat" | "ERP";
}

/** What waits for the user's decision on the platform. The home page opens the inbox there. */
export const WAITING: ApproverMode = {
  orderTaskType: "CHECK",
  orderDealType: "on",
  orderSystemType: "plat",
};

/** Other programs read this text: the three values in this order. */
const KEY = "examineOrderStatus";

export function showInInbox({ orderTaskType, orderDealType, orderSystemType }: ApproverMode): void {
  setValueToLocalStorage(KEY, [orderTaskType, orderDealType, orderSystemType].join(","));
}

export function inboxMode(): ApproverMode {
  const [task, deal, system] = (getValueFromLocalStorage(KEY) ?? "").split(",");
  return {
    orderTaskType: task === "SEND" ? "SEND" : "CHECK",
    orderDealType: deal === "off" ? "off" : "on",
    orderSystemType: system === "ERP" ? "ERP" : "plat",
  };
}

/**
 * For the way back from a bill's page: the inbox will show the list that the bill was opened from. False on a page
 * opened in owner mode.
 */
export function showListOf({ addressQuery }: Pick<PageRecord, "addressQuery">): boolean {
  const link: Partial<ApproverMode> = addressQuery;
  if (link.orderTaskType) showInInbox(link as ApproverMode);
  return link.orderTaskType !== undefined;
}

/** Loads the inbox afresh in place of the pages that lay between. */
export const backToInbox = (query?: object): Promise<boolean> => goBack({ url: INBOX, query, force: true });

/** The number of tasks that wait for the user's decision. */
export const countWaitingApprovals = async (): Promise<number> =>
  Number(await get("HTTP_APPROVE_TASKORDERLIST_COUNT")) || 0;
