/** The ERP system's own approval flow. The inbox's ERP tab follows every step. */
import { approversOf } from "#standin/areas/approvals/data";
import { erpMethod, erpRefusal } from "#standin/areas/erp/gateway";
import { dateTime } from "#standin/data/random";
import type { Row, Tables } from "#standin/engine";
import { provide } from "#standin/provide";

export const KINDS = {
  "4320": {
    name: "信用申请单",
    key: "ccreditauditid",
    prefix: "XY",
    free: 1,
    running: 2,
    passed: 4,
    rejected: 3,
  },
  "4313": {
    name: "价格申请单",
    key: "pk_adjpromote",
    prefix: "JG",
    free: -1,
    running: 2,
    passed: 1,
    rejected: 0,
  },
  "4642": {
    name: "助促销品申请单",
    key: "cbillid",
    prefix: "ZC",
    free: 0,
    running: 1,
    passed: 2,
    rejected: 3,
  },
};
export type BillType = keyof typeof KINDS;

/** A row of `erpBills`. */
export interface Entry extends Row {
  id: string;
  billType: BillType;
  /** The owner's person code. */
  owner: string;
  /** What the app gets. */
  bill: Row;
  /** The trail, the oldest step first. */
  steps: Row[];
}

declare module "#standin/engine" {
  interface Tables {
    erpBills: Row[];
  }
}

export const entriesOf = (tables: Tables, type: BillType) =>
  tables.erpBills.filter(({ billType }) => billType === type) as Entry[];

export const isFree = ({ billType, bill }: Entry): boolean => bill["fstatusflag"] === KINDS[billType].free;

const personOf = ({ persons }: Tables, code: string): Row => persons.find((one) => one["code"] === code)!;

/** Hands the bill to its next approver, or passes it. */
export function advance(entry: Entry, tables: Tables, time: number): void {
  const owner = personOf(tables, entry.owner);
  const next = approversOf(owner["userId"])[entry.steps.length];
  const senddate = entry.steps[0]?.["senddate"] ?? dateTime(time);
  const checker = tables.persons.find(({ userId }) => userId === next?.userId)?.["code"];
  if (next)
    entry.steps.push({ sendername: owner["name"], senddate, checker, checkname: next.name, ischeck: "N" });
  settle(entry, tables, next ? "running" : "passed");
}

export function decide(
  entry: Entry,
  tables: Tables,
  approveresult: string,
  checknote: string,
  time: number,
): void {
  Object.assign(entry.steps.at(-1)!, { approveresult, checknote, dealdate: dateTime(time), ischeck: "Y" });
  if (approveresult === "Y") advance(entry, tables, time);
  else settle(entry, tables, "rejected");
}

function settle(entry: Entry, tables: Tables, state: "free" | "running" | "passed" | "rejected"): void {
  const { id: billId, billType, bill, steps, owner } = entry;
  bill["fstatusflag"] = KINDS[billType][state];
  const task = (usercode: string, actiontype: string, isOpen: boolean) => ({
    ...{
      usercode,
      actiontype,
      allOrFinished: isOpen ? 1 : 2,
      taskId: `erptask-${usercode}-${billId}`,
      billId,
    },
    ...{ billno: bill["vbillcode"], billType: `${billType}-Cxx-01`, billtypename: KINDS[billType].name },
    ...{ sendername: steps[0]?.["sendername"], senddate: steps[0]?.["senddate"] },
  });
  const own = steps.map(({ checker, ischeck }) => task(checker, "CHECK", ischeck === "N"));
  if (state !== "free") own.push(task(owner, "SEND", state === "running"));
  const others = tables.erpTasks.filter((one) => one["billId"] !== billId);
  tables.erpTasks.splice(0, Number.POSITIVE_INFINITY, ...own, ...others);
}

/** The owner withdraws the bill; an approver takes back his decision, unless a later one has decided. */
function takeBack(entry: Entry, tables: Tables, user: string): string | undefined {
  const { steps, billType, bill } = entry;
  if (user === entry.owner) {
    if (bill["fstatusflag"] === KINDS[billType].passed) return "单据已审批通过，不能收回";
    entry.steps = [];
    return void settle(entry, tables, "free");
  }
  const last = steps.findLastIndex(({ ischeck }) => ischeck === "Y");
  if (steps[last]?.["checker"] !== user) return "下一环节已审批，不能取消";
  entry.steps = steps.slice(0, last + 1);
  Object.assign(steps[last]!, { ischeck: "N", approveresult: null, checknote: null, dealdate: null });
  return void settle(entry, tables, "running");
}

/** Returns why the action is refused, if it is. */
function act(entry: Entry, tables: Tables, data: Row): string | undefined {
  const { actiontype, cusercode, approveresult, checknote } = data;
  if (actiontype === "SAVE") return isFree(entry) ? void advance(entry, tables, Date.now()) : "单据已提交";
  if (actiontype === "UNSAVE") return takeBack(entry, tables, cusercode);
  const step = entry.steps.at(-1);
  if (step?.["checker"] !== cusercode || step?.["ischeck"] !== "N") return "没有该单据的审批权限";
  return void decide(entry, tables, approveresult, checknote, Date.now());
}

provide({
  tables: { erpBills: [] },
  services: [
    erpMethod("approveflowqry", ({ billid }, { tables }) =>
      tables.erpBills.find(({ id }) => id === billid)?.["steps"].toReversed(),
    ),
    erpMethod("approveflowaction", (data, { tables }) => {
      const entry = entriesOf(tables, data["billtype"]).find(({ id }) => id === data["billid"]);
      const refusal = entry ? act(entry, tables, data) : "单据不存在";
      return refusal ? erpRefusal(refusal) : {};
    }),
  ],
});
