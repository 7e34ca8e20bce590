/** Bills on their way through the company: for every account some to decide, some decided, and some of its own. */
import { decideStep, type Member, openStep, type Start, startFlow } from "#standin/approvalFlow";
import { accounts } from "#standin/data/accounts";
import { persons } from "#standin/data/organization";
import { outlets, settleDisabling } from "#standin/data/outlets";
import { Chance, dateTime, dayMs } from "#standin/data/random";
import { aboutTransfer, transfers } from "#standin/data/transfers";
import { shopName } from "#standin/data/words";
import type { Row } from "#standin/query";

const chance = new Chance(82);
const HOUR = 3_600_000;

type Outlet = (typeof outlets)[number];

/** Every process of the platform; `about` writes what the inbox says of a bill. */
const PROCESSES: Record<string, [name: string, about: (outlet: Outlet) => string]> = {
  customer_form_6: ["客户申请", () => `新增客户：${shop()}`],
  cust_transfer: ["客户移交申请", () => "移交客户"],
  terminal_disable_apply: ["终端停用申请", ({ name }) => `${name}，停用原因：门店转让`],
  terminal_degree_apply: ["终端协议申请", () => `${shop()}，陈列协议 ${money(600, 6000)}/年`],
  terminal_stop_apply: ["终端协议终止申请", () => `${shop()}，提前终止陈列协议`],
  refund_apply: ["退票申请", () => `${shop()}，退票金额 ${money(800, 90_000)}`],
  customer_sale_target: ["销售目标调整", () => `本年目标由 ${money(1e6, 2e6)} 调整为 ${money(2e6, 3e6)}`],
  returnmoy_apply: ["回款目标调整", () => `本年回款目标调整为 ${chance.whole(80, 400)} 万元`],
  mer_apply_conference: ["活动申请", () => `中秋宴席赠酒，预计费用 ${money(2000, 30_000)}`],
  mer_policy_secondary_conference: ["活动政策", () => `二级品鉴会政策，预算 ${money(20_000, 200_000)}`],
  mer_sum_conference: ["活动总结", () => `明湖春新品品鉴会总结，实际费用 ${money(2000, 30_000)}`],
};

const shop = () => shopName(chance, ["烟酒店", "超市", "酒行"], "");
const money = (low: number, high: number) =>
  `¥${(Math.round(chance.whole(low, high) / 100) * 100).toLocaleString("en")}`;

export const processes = Object.entries(PROCESSES).map(([id, [name]]) => ({ id, name }));
const processOf = (id: string) => processes.find((one) => one.id === id)!;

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

/** The heads above a person, the nearest first. The region's own answer to each other. */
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

const flows: Row[] = [];

/** Plays a flow up to its `decided` step; the last of these may reject. */
function play(start: Omit<Start, "comment">, decided = 0, isRejected = false): Row {
  const flow = startFlow({ ...start, comment: `${start.process.name}单发起` });
  for (let turn = 1; turn <= decided; turn++) {
    const agrees = !isRejected || turn < decided;
    const comment = agrees ? chance.pick(["同意", "情况属实，同意", "已核实"]) : "资料不全，请补充后重新提交";
    decideStep(flow, openStep(flow)!, agrees, comment, start.time + turn * chance.whole(1, 5) * HOUR);
  }
  flows.push(flow);
  return flow;
}

/** How far the transfers have got; the third is still free. */
const TRANSFERS = [[0], [0], undefined, [2], [0], [1], [0], [1, true]] as ([number, true?] | undefined)[];

for (const [index, way] of TRANSFERS.entries()) {
  const bill = transfers[index]!;
  const giver = persons.find(({ id }) => id === bill.personTrsId)!;
  if (!way) continue;
  const about = { id: bill.id, code: bill.code, keyInformation: aboutTransfer(bill) };
  const who = { applicant: giver, approvers: approversOf(giver.userId) };
  const flow = play(
    { process: processOf("cust_transfer"), bill: about, ...who, time: bill.creationTime },
    ...way,
  );
  bill.state = flow["state"];
}

let lastBill = 0;

function playAny(
  applicant: Member,
  approvers: Member[],
  days: number,
  decided = 0,
  isRejected = false,
): void {
  const process = chance.pick(processes.filter(({ id }) => id !== "cust_transfer"));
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
  const flow = play({ process, bill, applicant, approvers, time }, decided, isRejected);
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

export const approvals = flows;

const ERP_BILLS = ["4313-Cxx-01", "4320-Cxx-01", "4642-Cxx-02"];

/** What waits in the ERP system, for every account but the patrol's: there is always one without anything. */
export const erpTasks = accounts
  .filter(({ login }) => login !== "patrol")
  .flatMap(({ person }, account) =>
    ["CHECK", "SEND"].flatMap((actiontype) =>
      [1, 2].flatMap((allOrFinished) =>
        ERP_BILLS.map((billType, index) => ({
          usercode: person.code,
          actiontype,
          allOrFinished,
          billId: `erp${account}${actiontype}${allOrFinished}${index}`,
          billno: `KQ24${account}${allOrFinished}0${index + 1}`,
          billType,
          taskId: `erptask${account}${actiontype}${allOrFinished}${index}`,
          applyId: `erpapply${account}${index}`,
          sendername: actiontype === "SEND" ? person.name : chance.pick(persons).name,
          senddate: dateTime(dayMs(-index - allOrFinished * 3, 10)),
        })),
      ),
    ),
  );
