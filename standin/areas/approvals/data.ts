/** Seed flows: every account has some to decide, some decided and some of its own. */

import { HOUR } from "#core/dates";
import { decideStep, type Member, openStep, STATE, type Start, startFlow } from "#standin/approvalFlow";
import { accounts } from "#standin/data/accounts";
import { persons } from "#standin/data/organization";
import { outlets, settleDisabling } from "#standin/data/outlets";
import { Chance, dayMs } from "#standin/data/random";
import { FESTIVAL } from "#standin/data/season";
import { shopName } from "#standin/data/words";
import type { Tables } from "#standin/engine";
import { type BillKind, provide, provided } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(82);

type Outlet = (typeof outlets)[number];

/** Processes with placeholder flows, which are dropped as soon as an area provides `submitted` bills for one. */
const PROCESSES: Record<string, [name: string, about: (outlet: Outlet) => string]> = {
  customer_form_6: ["客户申请", () => `新增客户：${shop()}`],
  terminal_disable_apply: ["终端停用申请", ({ name }) => `${name}，停用原因：门店转让`],
  terminal_degree_apply: ["终端协议申请", () => `${shop()}，陈列协议 ${money(600, 6000)}/年`],
  terminal_stop_apply: ["终端协议终止申请", () => `${shop()}，提前终止陈列协议`],
  refund_apply: ["退票申请", () => `${shop()}，退票金额 ${money(800, 90_000)}`],
  customer_sale_target: ["销售目标调整", () => `本年目标由 ${money(1e6, 2e6)} 调整为 ${money(2e6, 3e6)}`],
  returnmoy_apply: ["回款目标调整", () => `本年回款目标调整为 ${chance.whole(80, 400)} 万元`],
  mer_apply_conference: ["活动申请", () => `${FESTIVAL}宴席赠酒，预计费用 ${money(2000, 30_000)}`],
  mer_policy_secondary_conference: ["活动政策", () => `二级品鉴会政策，预算 ${money(20_000, 200_000)}`],
  mer_sum_conference: ["活动总结", () => `明湖春新品品鉴会总结，实际费用 ${money(2000, 30_000)}`],
};

const shop = () => shopName(chance, ["烟酒店", "超市", "酒行"], "");
const money = (low: number, high: number) =>
  `¥${(Math.round(chance.whole(low, high) / 100) * 100).toLocaleString("en")}`;

const processes = Object.entries(PROCESSES).map(([id, [name]]) => ({ id, name }));

/** What the page of a terminal's bill has to know besides. */
function paramOf(process: string, outlet: Outlet): string | undefined {
  if (process === "terminal_disable_apply") return outlet.id;
  if (!/^terminal_(degree|stop)/.test(process)) return undefined;
  const context = {
    chanalType: outlet.canalTypeId,
    seniorTerminalType: outlet.seniorTerminalTypeId,
    terminalGradeId: outlet.terminalGradeId,
    ...(process === "terminal_stop_apply" && { originalBillcode: `agreement${chance.whole(100, 999)}` }),
  };
  return Buffer.from(JSON.stringify(context)).toString("base64");
}

/** A person's managers, the nearest first. Region heads approve for each other. */
export function approversOf(userId: string): Member[] {
  const person = persons.find((one) => one.userId === userId)!;
  const region = person.code.slice(0, 6);
  const heads = [`${person.departmentCode}0`, `${region}0`].map((code) =>
    persons.find((one) => one.code === code),
  );
  const above = [...new Set(heads)].filter((head) => head !== undefined && head.userId !== userId);
  if (above.length) return above as Member[];
  return persons.filter(({ code }) => code === (region.endsWith("1") ? "0212020" : "0212010"));
}

const placeholders: Row[] = [];

/** Runs a flow up to its `decided` step; the last decision may be a rejection. */
function play(start: Omit<Start, "comment"> & { comment?: string }, decided = 0, isRejected = false): Row {
  const flow = startFlow({ comment: `${start.process.name}单发起`, ...start });
  for (let turn = 1; turn <= decided; turn++) {
    const agrees = !isRejected || turn < decided;
    const comment = agrees ? chance.pick(["同意", "情况属实，同意", "已核实"]) : "资料不全，请补充后重新提交";
    decideStep(flow, openStep(flow)!, agrees, comment, start.time + turn * chance.whole(1, 5) * HOUR);
  }
  return flow;
}

let lastBill = 0;

function playAny(
  applicant: Member,
  approvers: Member[],
  days: number,
  decided = 0,
  isRejected = false,
): void {
  const process = chance.pick(processes);
  const number = String(++lastBill).padStart(5, "0");
  const outlet = chance.pick(outlets);
  const isDisabling = process.id === "terminal_disable_apply";
  const bill = {
    id: isDisabling ? outlet.baseId : `bill${number}`,
    code: isDisabling ? outlet.code : `SP24${number}`,
    keyInformation: PROCESSES[process.id]![1](outlet),
    busiBillParam: paramOf(process.id, outlet),
  };
  const time = dayMs(-days, chance.whole(8, 18));
  const reason = isDisabling && { comment: "终端停用申请单发起，停用原因：门店转让" };
  const flow = play({ process, bill, applicant, approvers, time, ...reason }, decided, isRejected);
  placeholders.push(flow);
  if (isDisabling) settleDisabling(outlet, flow["state"]);
}

for (const account of accounts) {
  const me = persons.find(({ userId }) => userId === account.id)!;
  const colleagues = persons.filter(
    ({ userId, organizationId }) => userId !== me.userId && organizationId === me.organizationId,
  );
  const above = approversOf(me.userId);
  const isHead = account.login === "branch";
  for (let turn = 0; turn < (isHead ? 24 : 3); turn++) {
    playAny(chance.pick(colleagues), [me, ...above], 1 + Math.floor(turn / 3));
    playAny(chance.pick(colleagues), [me, ...above], 2 + turn, 1, turn % 3 === 2);
  }
  for (const [days, decided, isRejected] of [[1], [3, 1], [9, above.length], [14, 1, true]] as [
    number,
    number?,
    boolean?,
  ][])
    playAny(me, above, days, Math.min(decided ?? 0, above.length), isRejected);
}

/** A flow for each seeded bill that isn't free, played up to the bill's state. */
function flowsOf(kind: BillKind, tables: Tables): Row[] {
  const { process, name, table, idField = "id", stateField = "state", submitted } = kind;
  return tables[table].flatMap((bill, index) => {
    const state = Number(bill[stateField] ?? STATE.free);
    const submission = state === STATE.free ? undefined : submitted?.(bill, index);
    if (!submission) return [];
    const userId = accounts.find(({ login }) => login === submission.by)?.id ?? submission.by;
    const applicant = persons.find((person) => person.userId === userId)!;
    const approvers = approversOf(userId);
    const isRejected = state === STATE.rejected;
    const approvals = Math.min(submission.approvals ?? 0, approvers.length - 1);
    const start = {
      process: { id: process, name },
      bill: {
        id: bill[idField],
        linkId: bill[kind.linkField ?? idField],
        code: submission.code ?? bill["code"],
        keyInformation: kind.about(bill),
        busiBillParam: submission.busiBillParam,
      },
      applicant,
      approvers,
      time: typeof bill["creationTime"] === "number" ? bill["creationTime"] : dayMs(-1 - index, 9),
    };
    return play(
      start,
      state === STATE.passed ? approvers.length : approvals + Number(isRejected),
      isRejected,
    );
  });
}

/** Runs once every area has provided its bills and ERP tasks. */
function fillInbox(tables: Tables): void {
  const seeded = provided.bills.filter((kind) => kind.submitted);
  tables.approvals.push(
    ...seeded.flatMap((kind) => flowsOf(kind, tables)),
    ...placeholders.filter((flow) => !seeded.some(({ process }) => process === flow["processDefinitionKey"])),
  );
  tables.processes.push(
    ...provided.bills.map(({ process, name }) => ({ id: process, name })),
    ...processes.filter(({ id }) => !provided.bills.some(({ process }) => process === id)),
  );
}

declare module "#standin/engine" {
  interface Tables {
    approvals: Row[];
    erpTasks: Row[];
    processes: Row[];
  }
}

provide({ tables: { approvals: [], erpTasks: [], processes: [] }, afterLoad: fillInbox });
