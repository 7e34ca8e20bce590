/** Seed flows: one for each submitted bill that an area provides. */

import { HOUR } from "#core/dates";
import { decideStep, type Member, openStep, STATE, type Start, startFlow } from "#standin/approvalFlow";
import { accounts, salesman } from "#standin/data/accounts";
import { persons } from "#standin/data/organization";
import { Chance, dayMs } from "#standin/data/random";
import { creatorOf, type Tables } from "#standin/engine";
import { type BillKind, provide, provided } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(82);

/** A person's managers, the nearest first. Region heads approve for each other, and a dealer has his salesman's. */
export function approversOf(userId: string): Member[] {
  const [person] = [userId, salesman.userId].flatMap((id) => persons.filter((one) => one.userId === id));
  if (!person) return [];
  const region = person.code.slice(0, 6);
  const heads = [`${person.departmentCode}0`, `${region}0`].map((code) =>
    persons.find((one) => one.code === code),
  );
  const above = [...new Set(heads)].filter((head) => head !== undefined && head.userId !== userId);
  if (above.length) return above as Member[];
  return persons.filter(({ code }) => code === (region.endsWith("1") ? "0212020" : "0212010"));
}

/** Runs a flow up to its `decided` step; the last decision may be a rejection. */
function play(start: Start, decided: number, isRejected: boolean): Row {
  const flow = startFlow(start);
  for (let turn = 1; turn <= decided; turn++) {
    const agrees = !isRejected || turn < decided;
    const comment = agrees ? chance.pick(["同意", "情况属实，同意", "已核实"]) : "资料不全，请补充后重新提交";
    decideStep(flow, openStep(flow)!, agrees, comment, start.time + turn * chance.whole(1, 5) * HOUR);
  }
  return flow;
}

/** Who is to submit a bill: its creator, or for a seeded one whoever submits those. */
export function ownerOf({ table, submitted }: BillKind, bill: Row, tables: Tables): string | undefined {
  const by = submitted?.(bill, tables[table].indexOf(bill))?.by;
  return creatorOf(bill) ?? accounts.find(({ login }) => login === by)?.id ?? by;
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
    const time = submission.time ?? bill["creationTime"];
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
      comment: submission.comment ?? `${name}单发起`,
      time: typeof time === "number" ? time : dayMs(-1 - index, 9),
    };
    return play(
      start,
      state === STATE.passed ? approvers.length : approvals + Number(isRejected),
      isRejected,
    );
  });
}

/** Runs once every area has provided its bills. */
function fillInbox(tables: Tables): void {
  tables.approvals.push(...provided.bills.flatMap((kind) => flowsOf(kind, tables)));
  tables.processes.push(...provided.bills.map(({ process, name }) => ({ id: process, name })));
}

declare module "#standin/engine" {
  interface Tables {
    approvals: Row[];
    erpTasks: Row[];
    processes: Row[];
  }
}

provide({ tables: { approvals: [], erpTasks: [], processes: [] }, afterLoad: fillInbox });
