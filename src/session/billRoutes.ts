/**
 * Which page shows a bill, and what its address says: one table for push messages, for the approval messages
 * of the information centre and for the approval inbox. An approver's page reads its mode from the address; the
 * bill's owner gets the same page with the bill's id alone.
 */
import { openPage } from "#screen/stack";

/** What a message or an inbox card says of the bill and of the approver's task. */
export interface BillTask {
  /** Number of the bill's kind, as text: a row of the table. */
  approveType?: string;
  billNO?: string;
  taskId?: string;
  applyId?: string;
  /** Of terminal agreements: their template context. Of terminal disablings: the terminal's id. */
  busiBillParam?: string;
}

/** Whose list the bill was in, which half of it, and in which system: what the page shows follows from it. */
export interface ApproverMode {
  orderTaskType: "CHECK" | "SEND";
  orderDealType: "on" | "off";
  orderSystemType: "plat" | "ERP";
}

const ASKED_TO_DECIDE: ApproverMode = {
  orderTaskType: "CHECK",
  orderDealType: "on",
  orderSystemType: "plat",
};

/** A name in an address; `billId` and `customerId` both stand for the bill's own id. */
type AddressName =
  "billId" | "customerId" | "taskId" | "applyId" | "busiBillParam" | "from" | keyof ApproverMode;

export interface BillRoute {
  page: string;
  /** How the approval systems call this kind: a process key or an ERP bill type. Activities name their own. */
  process?: string;
  /** The approver's address query, in order. */
  approver: readonly AddressName[];
  /** The name under which the owner's page finds the bill: in the address, beside it, or both. */
  owner: { address?: string; beside?: string };
  /** Known to approval messages, not to pushes. */
  messageOnly?: true;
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
  "12": { page: "pages/posadjustdetail", process: "terminal_degree_apply", approver: WITH_TASK, owner: { beside: "posId" }, messageOnly: true },
  "13": { page: "pages/posterminaldetail", process: "terminal_disable_apply", approver: [...WITH_TASK, "busiBillParam"], owner: { beside: "busiBillParam" }, messageOnly: true },
};

export const billRoute = (approveType: string | number | undefined): BillRoute | undefined =>
  Object.hasOwn(ROUTES, String(approveType)) ? ROUTES[String(approveType)] : undefined;

/** The route of an inbox card, by its process key or by the ERP bill type that its code begins with. */
export const routeOfProcess = (billType: string): BillRoute | undefined =>
  Object.values(ROUTES).find(({ process }) => process === billType || process === billType.slice(0, 4));

/** The address that opens a bill for its approver, or in the inbox's current mode. */
export function approverAddress(route: BillRoute, task: BillTask, mode = ASKED_TO_DECIDE): string {
  const { billNO, taskId, applyId, busiBillParam } = task;
  const values: Record<AddressName, string | undefined> = {
    ...{ billId: billNO, customerId: billNO, taskId, applyId, busiBillParam, from: "home" },
    ...mode,
  };
  return addressOf(
    route.page,
    route.approver.map((name) => [name, values[name]]),
  );
}

/** Address and query that open a bill for its owner. */
export function ownerLink({ page, owner }: BillRoute, task: BillTask): { url: string; query: object } {
  const id = owner.beside === "busiBillParam" ? task.busiBillParam : task.billNO;
  return {
    url: addressOf(page, owner.address ? [[owner.address, id]] : []),
    query: owner.beside ? { [owner.beside]: id } : {},
  };
}

function addressOf(page: string, pairs: [name: string, value: string | undefined][]): string {
  const query = pairs.flatMap(([name, value]) =>
    value === undefined || value === null ? [] : `${name}=${encodeURIComponent(value)}`,
  );
  return query.length ? `${page}?${query.join("&")}` : page;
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
