/**
 * Maps each kind of bill to its page and URL query: one table for pushes, approval messages and the approval inbox. An
 * approver's page reads its mode from the URL; the bill's owner gets the same page with only the bill's id.
 */

import { type ApproverMode, WAITING } from "#blocks/approval/inbox";
import { restoreTerminalContext, terminalContext } from "#blocks/form/terminalContext";
import type { Maybe, Nullable } from "#core/nullable";
import { decodeBase64 } from "#core/storage";
import { toast } from "#screen/dialogs";
import { type PagePath, type UncheckedUrl, unchecked } from "#screen/links";
import { openPage } from "#screen/stack";

/** The bill and approval task as a message or inbox card describes them. */
export type BillTask = Nullable<{
  /** Number of the bill's kind, as text: a row of the table. */
  approveType: string;
  billNO: string;
  taskId: string;
  applyId: string;
  /** Of terminal agreements: their template context. Of terminal disablings: the terminal's id. */
  busiBillParam: string;
}>;

/** A name in an address; `billId` and `customerId` both stand for the bill's own id. */
type AddressName =
  "billId" | "customerId" | "taskId" | "applyId" | "busiBillParam" | "from" | keyof ApproverMode;

export interface BillRoute {
  page: PagePath;
  /** How the approval systems call this kind: a process key or an ERP bill type. Activities name their own. */
  process?: string;
  /** The process that ends such a bill early: shown on the same page. */
  endProcess?: string;
  /** The approver's address query, in order. */
  approver: readonly AddressName[];
  /** The parameter that passes the bill's id to the owner's page: in the URL, in the page query, or both. */
  owner: { address?: string; beside?: string };
  /** Known to approval messages, not to pushes. */
  messageOnly?: true;
  /** Its form is laid out by the context that the bill was submitted with. */
  needsContext?: true;
}

const MODE = ["orderDealType", "orderTaskType", "orderSystemType"] as const;
const PLAIN = ["billId", ...MODE, "from"] as const;
const WITH_TASK = [...PLAIN, "taskId", "applyId"] as const;

// biome-ignore format: one row a line
const ROUTES: Readonly<Record<string, BillRoute>> = {
  "1": { page: "pages/clienteleApplyMessage", process: "customer_form_6", approver: ["applyId", "taskId", "customerId", ...MODE], owner: { address: "customerId" } },
  "2": { page: "pages/indentPriceMessage", process: "4313", approver: PLAIN, owner: { address: "billId" } },
  "3": { page: "pages/indentCreditMessage", process: "4320", approver: PLAIN, owner: { address: "billId" } },
  "4": { page: "pages/indentPromotionMessage", process: "4642", approver: PLAIN, owner: { address: "billId" } },
  "5": { page: "pages/indentRefundMessage", process: "refund_apply", approver: WITH_TASK, owner: { beside: "indentItemId" } },
  "6": { page: "pages/targadjustmentdetail", process: "customer_sale_target", approver: WITH_TASK, owner: { beside: "saleApplyId" } },
  "7": { page: "pages/ReturnTargadjustmentdetail", process: "returnmoy_apply", approver: WITH_TASK, owner: { beside: "saleApplyId" } },
  "8": { page: "pages/mkma/activityApplyDetail", approver: WITH_TASK, owner: { beside: "applyId" } },
  "9": { page: "pages/mkma/activityPolicyDetail", approver: WITH_TASK, owner: { address: "billId", beside: "applyId" } },
  "10": { page: "pages/mkma/activitySummaryDetail", approver: WITH_TASK, owner: { beside: "applyId" } },
  "11": { page: "pages/clientTransferMessage", process: "cust_transfer", approver: ["applyId", "taskId", "billId", ...MODE], owner: { address: "customerId" } },
  "12": { page: "pages/posadjustdetail", process: "terminal_degree_apply", endProcess: "terminal_stop_apply", approver: WITH_TASK, owner: { beside: "posId" }, messageOnly: true, needsContext: true },
  "13": { page: "pages/posterminaldetail", process: "terminal_disable_apply", approver: [...WITH_TASK, "busiBillParam"], owner: { address: "busiBillParam" }, messageOnly: true },
};

export const billRoute = (approveType: Maybe<string | number>): BillRoute | undefined =>
  Object.hasOwn(ROUTES, String(approveType)) ? ROUTES[String(approveType)] : undefined;

/** The route of an inbox card, by its process key or by the ERP bill type that its code begins with. */
export function routeOfProcess(billType: string): BillRoute | undefined {
  const isERP = /^\d/.test(billType);
  const kind = isERP ? billType.slice(0, 4) : billType;
  const route = Object.values(ROUTES).find(
    ({ process, endProcess }) => kind === process || kind === endProcess,
  );
  return route ?? billRoute(activityKind(billType));
}

/** Activity processes vary by record, but their keys start with "mer"; a word in them marks policies and summaries. */
function activityKind(process: string): string | undefined {
  const [first, ...words] = process.replace(/\s/g, "").split("_");
  if (first !== "mer") return undefined;
  if (words.includes("policy")) return "9";
  return words.includes("sum") || words.includes("summary") ? "10" : "8";
}

/** The address that opens a bill for its approver, or in the inbox's current mode. */
export function approverAddress(route: BillRoute, task: BillTask, mode = WAITING): UncheckedUrl {
  const { billNO, taskId, applyId, busiBillParam } = task;
  const values: Record<AddressName, Maybe<string>> = {
    ...{ billId: billNO, customerId: billNO, taskId, applyId, busiBillParam, from: "home" },
    ...mode,
  };
  return addressOf(
    route.page,
    route.approver.map((name) => [name, values[name]]),
  );
}

/** Address and query that open a bill for its owner. */
export function ownerLink({ page, owner }: BillRoute, task: BillTask): { url: UncheckedUrl; query: object } {
  const id = owner.address === "busiBillParam" ? task.busiBillParam : task.billNO;
  return {
    url: addressOf(page, owner.address ? [[owner.address, id]] : []),
    query: owner.beside ? { [owner.beside]: id } : {},
  };
}

function addressOf(page: string, pairs: [name: string, value: Maybe<string>][]): UncheckedUrl {
  const query = pairs.flatMap(([name, value]) =>
    value === undefined || value === null ? [] : `${name}=${encodeURIComponent(value)}`,
  );
  return unchecked(query.length ? `${page}?${query.join("&")}` : page);
}

/**
 * Stores the template context that an agreement was submitted with and returns its text. Without one the bill can't be
 * shown, and the user is told so.
 */
export function keepContext(busiBillParam: string | undefined | null): string {
  const text = decodeBase64(busiBillParam || null);
  if (restoreTerminalContext(text)) return text;
  toast("该申请单缺少busiBillParam字段，请联系管理员");
  return "";
}

const canBeShown = (route: BillRoute, { busiBillParam }: BillTask): boolean =>
  !route.needsContext || keepContext(busiBillParam) !== "";

/**
 * The agreement that a message's bill asks to end, if it is such a bill. Messages name no process, so only the restored
 * context tells.
 */
function endedAgreement(route: BillRoute, { billNO }: BillTask): Maybe<string> {
  const id = route.endProcess && terminalContext().originalBillcode;
  return id === billNO ? undefined : id;
}

/** Opens the bill of an approval message for the approver; `fromPageUrl` is the message's page. */
export async function openMessageTask(task: BillTask, fromPageUrl: string): Promise<void> {
  const route = billRoute(task.approveType);
  if (!route || !canBeShown(route, task)) return;
  const query = { sumType: "1", fromPageUrl, posId: task.busiBillParam };
  const ended = endedAgreement(route, task);
  if (!ended) return openPage(approverAddress(route, task), query);
  const endBill = { billType: route.endProcess, currentbussinessNo: task.billNO, currenttaskId: task.taskId };
  await openPage(approverAddress(route, { ...task, billNO: ended }), { ...query, ...endBill });
}

/** Opens a rejected bill from its message, for its owner. */
export async function openMessageBill(task: BillTask, fromPageUrl: string): Promise<void> {
  const route = billRoute(task.approveType);
  if (!route || !canBeShown(route, task)) return;
  const { url, query } = ownerLink(route, { ...task, billNO: endedAgreement(route, task) || task.billNO });
  await openPage(url, { ...query, fromPageUrl });
}

/** Opens the bill of a push for the approver who is to decide it. */
export async function jumpExamineDetail({ bussinessParams: task = {} }: { bussinessParams?: BillTask }) {
  const route = billRoute(task.approveType);
  if (route && !route.messageOnly) await openPage(approverAddress(route, task), { sumType: "1" });
}

/** Opens a bill that came back rejected, for its owner. */
export async function jumpToBillDetail({ bussinessParams: task = {} }: { bussinessParams?: BillTask }) {
  const route = billRoute(task.approveType);
  if (!route || route.messageOnly) return;
  const { url, query } = ownerLink(route, task);
  await openPage(url, query);
}
