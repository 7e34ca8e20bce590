/**
 * The platform's workflow, which identifies a bill by process key and id. A refusal rejects like any failed call, with
 * the reason as its text; `wasRefused` tells the two apart.
 */

import { rowsOf } from "#blocks/list/source";
import { asReply, saysNo } from "#core/envelope";
import { isOn, type Nullable } from "#core/nullable";
import { post, ServiceError } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";

/** A bill as the workflow knows it. */
export interface Submitted {
  process: string;
  id: string;
}

export interface Submission extends Submitted {
  /** The bill number shown to users. */
  code?: string | null;
  comment: string;
  /** For a terminal's bills: the context that selects their form template. */
  busiBillParam?: string | null;
}

/** "Y" agrees, "R" rejects. */
export type Decision = "Y" | "R";

/** One step of the approval trace. */
export type ApprovalTraceRow = Nullable<{
  /** Milliseconds. */
  startTime: number;
  /** "0" while the step is open. */
  finish: string | number | boolean;
  /** How a step ended: "completed", "rejectall", "deleted". */
  deleteReason: string;
  oper: string;
  comment: string;
  assignee: string;
  processInstanceId: string;
}>;

/** Every service but the trace spells these names this way. */
const named = ({ process, id }: Submitted) => ({ processDefinitionkey: process, bussinessNo: id });

/** Starts the approval of a saved bill. */
export const startApproval = ({ code, comment, busiBillParam, ...bill }: Submission): Promise<unknown> =>
  post("HTTP_APPROVE_TASKSTART", { ...named(bill), comment, bussinessBillNo: code, busiBillParam });

/**
 * For the bills of terminals, where only `success` 1 confirms the start. Any other reply but a refusal leaves open
 * whether the approval has begun.
 */
export async function startConfirmed(submission: Submission): Promise<void> {
  const reply = asReply(await startApproval(submission));
  if (!isOn(reply.success)) throw new ServiceError("server", reply);
}

export async function isMySubmission(bill: Submitted): Promise<boolean> {
  const userId = getValueFromLocalStorage("userId");
  const reply = await post<{ isApply?: unknown }>("HTTP_PERSONAL_ISAPPLY", { ...named(bill), userId });
  return isOn(reply?.isApply);
}

export const getTrace = ({ process, id }: Submitted, taskId?: string): Promise<ApprovalTraceRow[]> =>
  post<ApprovalTraceRow[]>("HTTP_APPROVE_TASKTRACE", {
    taskId,
    processDefinitionKey: process,
    bussinessNo: id,
  }).then(rowsOf);

/** `agree` is "true" for both: the endpoint carries the decision. */
export const decide = (decision: Decision, taskId: string | undefined, comment: string): Promise<unknown> =>
  post(decision === "R" ? "HTTP_APPROVE_TASKREJECT" : "HTTP_APPROVE_TASKCOMPLETE", {
    taskId,
    agree: "true",
    comment,
  });

/** Withdraws the bill from approval; `more` holds the extra fields of some bills. */
export const withdrawBill = (bill: Submitted, more: object = {}): Promise<unknown> =>
  post("HTTP_APPROVE_PROCESSCALLBACK", { ...named(bill), ...more });

/** Revokes an approver's decision. */
export const takeBackTask = (bill: Submitted, taskId?: string, more: object = {}): Promise<unknown> =>
  post("HTTP_APPROVE_TASKCALLBACK", { taskId, ...named(bill), ...more });

/** Revokes whatever has been done to the bill. */
export const takeBackAll = (bill: Submitted, taskId?: string): Promise<unknown> =>
  post("HTTP_APPROVE_MANAGER_processCALLBACK", { taskId, ...named(bill) });

export const wasRefused = (failure: unknown): failure is ServiceError =>
  failure instanceof ServiceError && saysNo(failure.reply);
