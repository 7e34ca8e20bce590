/** A bill's approval trace: open steps first, the submission last. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { ApprovalTraceRow } from "#blocks/approval/workflow";
import { isOff } from "#core/nullable";
import { datetimefmt } from "#screen/helpers";
import { type Tone, tag } from "#screen/views";

export interface TraceStep extends Omit<ApprovalTraceRow, "startTime"> {
  startTime: string;
}

const OPERATIONS: Readonly<Record<string, [text: string, tone: Tone]>> = {
  "0": ["申请", "blue"],
  "1": ["同意", "green"],
  "2": ["驳回", "red"],
  "3": ["收回", "grey"],
  "4": ["待审", "orange"],
  "5": ["作废", "grey"],
  start: ["发起", "blue"],
};

/** `startComment` replaces the service's comment on the start step. */
export function prepareTrace(rows: readonly ApprovalTraceRow[], startComment?: string): TraceStep[] {
  const sorted = [...rows].sort((a, b) => Number(a.finish) - Number(b.finish));
  return sorted.map((row, index) => {
    const step = { ...row, startTime: datetimefmt(row.startTime) };
    if (index === sorted.length - 1) return { ...step, finish: "-1", comment: startComment ?? step.comment };
    return { ...step, oper: operationOf(row) };
  });
}

function operationOf({ finish, deleteReason, oper }: ApprovalTraceRow): ApprovalTraceRow["oper"] {
  if (isOff(finish)) return deleteReason ? oper : "4";
  if (deleteReason === "completed") return "1";
  const wasDropped = deleteReason === "rejectall" || deleteReason === "deleted";
  return wasDropped && !oper ? "5" : oper;
}

export const traceView = (steps: readonly TraceStep[]): TemplateResult => html`
  <ol class="approve-flow">${steps.map(stepView)}</ol>`;

function stepView({ oper, assignee, startTime, comment }: TraceStep): TemplateResult {
  const [text, tone] = OPERATIONS[String(oper)] ?? ["", "grey"];
  return html`<li class="approve-step approve-${tone}">
    <span class="approve-head"><b>${assignee}</b>${text ? tag(text, tone) : nothing}</span>
    ${comment ? html`<span class="approve-comment">${comment}</span>` : nothing}
    <time class="num">${startTime}</time>
  </li>`;
}
