/**
 * The approval workflow. A flow is a plain record with its steps; `areas/approvals/services.ts` replies from it, and
 * `areas/approvals/data.ts` seeds some flows.
 */
import type { Row } from "#standin/query";

/** A participant: an account or an employee. */
export interface Member {
  userId: string;
  name: string;
}

/** As bills keep it. */
export const STATE = { free: 0, running: 1, passed: 2, rejected: 3 };

export interface Start {
  process: { id: string; name: string };
  bill: { id: string; linkId?: string; code?: string; keyInformation?: string; busiBillParam?: string };
  applicant: Member;
  /** In approval order. */
  approvers: Member[];
  comment: string;
  time: number;
}

let lastFlow = 0;

export function startFlow({ process, bill, applicant, approvers, comment, time }: Start): Row {
  const id = `flow${++lastFlow}`;
  const flow: Row = {
    id,
    processDefinitionKey: process.id,
    processDefinitionName: process.name,
    bussinessNo: bill.id,
    billId: bill.linkId ?? bill.id,
    bussinessBillNo: bill.code,
    busiBillParam: bill.busiBillParam,
    keyInformation: bill.keyInformation ?? comment,
    applyUserId: applicant.userId,
    applyName: applicant.name,
    applyTime: time,
    approvers: approvers.map(({ userId, name }) => ({ userId, name })),
    state: STATE.running,
    steps: [],
  };
  end(addStep(flow, applicant, time), "0", comment, "completed", time);
  askNext(flow, time);
  return flow;
}

export const openStep = (flow: Row): Row | undefined =>
  flow["steps"].find(({ finish }: Row) => finish === "0");
export const stepOf = (flow: Row, taskId: unknown): Row | undefined =>
  flow["steps"].find((step: Row) => step["taskId"] === taskId);

export function decideStep(flow: Row, step: Row, agrees: boolean, comment: string, time: number): void {
  if (agrees) {
    end(step, "1", comment, "completed", time);
    askNext(flow, time);
  } else {
    end(step, "2", comment, "rejectall", time);
    flow["state"] = STATE.rejected;
  }
}

/** The submitter can withdraw a bill until somebody has approved it, and a rejected one at any time. */
export function withdrawFlow(flow: Row, time: number): boolean {
  const isAgreed = decisions(flow).some(({ oper }) => oper === "1");
  if (flow["state"] === STATE.passed || (flow["state"] === STATE.running && isAgreed)) return false;
  const open = openStep(flow);
  if (open) end(open, "", "", "deleted", time);
  const applicant = { userId: flow["applyUserId"], name: flow["applyName"] };
  end(addStep(flow, applicant, time), "3", "收回", null, time);
  flow["state"] = STATE.free;
  return true;
}

/** An approver can revoke a decision until the next one has decided or the flow has ended. */
export function takeBackStep(flow: Row, userId: string, time: number): boolean {
  const last = decisions(flow).at(-1);
  if (flow["state"] !== STATE.running || last?.["assigneeId"] !== userId) return false;
  const approver = { userId, name: last?.["assignee"] };
  const next = openStep(flow)!;
  end(next, "", "", "deleted", time);
  end(addStep(flow, approver, time), "3", "收回", null, time);
  addStep(flow, approver, time);
  return true;
}

/** Decisions still in force: a revoked one is followed by a step that says so. */
function decisions(flow: Row): Row[] {
  const held: Row[] = [];
  for (const step of flow["steps"]) {
    if (step["oper"] === "3") held.pop();
    else if (/^[12]$/.test(step["oper"])) held.push(step);
  }
  return held;
}

function askNext(flow: Row, time: number): void {
  const next: Member | undefined = flow["approvers"][decisions(flow).length];
  if (next) addStep(flow, next, time);
  else flow["state"] = STATE.passed;
}

function addStep(flow: Row, { userId, name }: Member, time: number): Row {
  const step: Row = {
    taskId: `${flow["id"]}-${flow["steps"].length + 1}`,
    processInstanceId: flow["id"],
    ...{ assigneeId: userId, assignee: name, startTime: time, finish: "0" },
    ...{ deleteReason: null, oper: "", comment: "" },
  };
  flow["steps"].push(step);
  return step;
}

function end(step: Row, oper: string, comment: string, deleteReason: string | null, time: number): void {
  Object.assign(step, { oper, comment, deleteReason, finish: "1", endTime: time });
}
