/**
 * What other pages need of the approval inbox: its task count, which list it shows next, and how to return to it. The
 * list is stored, so that it is shown again on return from a bill.
 */
import { get } from "#core/service";
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";
import { toast } from "#screen/dialogs";
import type { PageRecord } from "#screen/page";
import { goBack } from "#screen/stack";

const INBOX = "pages/examineSubmit";

/** One of the inbox's lists; a bill opened from it carries the same three in its address. */
export interface ApproverMode {
  /** What the user is to approve, or what the user has submitted. */
  orderTaskType: "CHECK" | "SEND";
  /** Pending or done. */
  orderDealType: "on" | "off";
  /** The platform's workflow, or the ERP system's. */
  orderSystemType: "plat" | "ERP";
}

/** The user's pending platform tasks. The home page and the list of all modules open the inbox on this list. */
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

/** Makes the inbox show the list that the bill was opened from, on return. False in owner mode. */
export function showListOf({ addressQuery }: Pick<PageRecord, "addressQuery">): boolean {
  const link: Partial<ApproverMode> = addressQuery;
  if (link.orderTaskType) showInInbox(link as ApproverMode);
  return link.orderTaskType !== undefined;
}

/** Reloads the inbox, dropping the pages above it. */
export const backToInbox = (query?: object): Promise<boolean> => goBack({ url: INBOX, query, force: true });

/** After an approver's step without an answer: shows his tasks, as they tell whether the step has arrived. */
export async function lookInInbox(
  step: "此前的审批" | "取消审批",
  orderSystemType: ApproverMode["orderSystemType"] = "plat",
): Promise<void> {
  showInInbox({ ...WAITING, orderSystemType });
  // An empty inbox has a toast of its own, which would take this one's place.
  await toast(`${step}可能已成功，请在待办中查看`, "tips");
  await backToInbox();
}

/** The number of tasks that wait for the user's decision. */
export const countWaitingApprovals = async (): Promise<number> =>
  Number(await get("HTTP_APPROVE_TASKORDERLIST_COUNT")) || 0;
