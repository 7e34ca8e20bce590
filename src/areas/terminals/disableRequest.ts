/** Says what is being approved: without it, the page of a disable request looks like any terminal's. */
import { nothing } from "lit-html";
import { disablingApproval } from "#areas/terminals/approval";
import type { Terminal } from "#areas/terminals/terminal";
import type { ApprovalBlock } from "#blocks/approval/approvalBlock";
import { constant } from "#core/constant";
import { approveStatus } from "#screen/helpers";
import { fact, type Part, section } from "#screen/views";

export function disableRequestView({ name, state }: Terminal, { mode, trail }: ApprovalBlock): Part {
  if (mode === "owner" && Number(state) !== constant.APPROVESTATUS.APPROVING) return nothing;
  // The reason is stored only in the comment of the submission. All requests of a terminal have one number, so below this
  // one's steps the trace may show those of earlier ones.
  const { startComment } = disablingApproval;
  const start = trail.steps.find(({ comment }) => comment?.includes(startComment)) ?? trail.steps.at(-1);
  const reason = start?.comment?.split(startComment)[1];
  const facts: Part[] = [
    fact("申请停用", name),
    start?.assignee ? fact("申请人", start.assignee) : nothing,
    reason ? fact("停用原因", reason) : nothing,
  ];
  return section("终端停用申请", facts, approveStatus(state), "disable-request");
}
