/**
 * How one kind of bill differs in its approval. Each area declares its own in `approval.ts`, such as
 * `src/areas/customers/approval.ts`; the detail page and the form that submits the bill both use them.
 */

import type { ControlSettings, PageMode } from "#blocks/approval/controls";
import type { ApproverMode } from "#blocks/approval/inbox";
import { type Submitted, withdrawBill } from "#blocks/approval/workflow";
import type { PageUrl } from "#screen/links";

/** What `takeBack` gets when "收回" or "取消审批" is tapped. */
export interface TakeBack {
  bill: Submitted;
  mode: PageMode;
  /** Whether the bill was opened from a pending ("on") or a finished ("off") list of the inbox. */
  dealType?: ApproverMode["orderDealType"];
  taskId?: string;
  /** The record's own id. */
  recordId: string;
}

export interface ApprovalSettings extends ControlSettings {
  /** The key of the bill's process; activities derive it from their record's. */
  process: string | ((recordKey: string) => string);
  /** The comment sent with a submission; if it ends in ":" or "：", the form appends a reason. */
  startComment: string;
  /** The trace shows `startComment` in place of the stored comment. */
  showsStartComment?: true;
  /** Appended to the approver's comment. */
  signature?: string;
  /** The comment popup offers dictation. */
  dictates?: true;
  rejectedText?: string;
  /** Requests the trace alongside the initiator check, not after it. */
  tracesAtOnce?: true;
  /** For a free bill, "unasked" skips the initiator check and "untraced" the trace as well. */
  whileFree?: "unasked" | "untraced";
  /** Hides the decision buttons if the trace shows that the user's task was deleted. */
  taskMayGo?: true;
  /** Submits without a confirmation. */
  startsUnasked?: true;
  /** The page that the owner goes to after these steps; without one the bill reloads. */
  submittedTo?: PageUrl;
  withdrawnTo?: PageUrl;
  /** No toast after the owner's withdrawal. */
  withdrawnQuietly?: true;
  takeBack: (situation: TakeBack) => Promise<unknown>;
  /** Shows "已审批，不允许收回" for any refused withdrawal: always, or only on pages opened from the inbox. */
  refusal?: "always" | "inbox";
  /** The prefix of a failed withdrawal's toast. */
  withdrawFailure?: string;
  /** Replaces the usual confirmation before a withdrawal. */
  withdrawQuestion?: string;
  /** After a decision, the inbox applies its saved filter again. */
  keepsFilter?: true;
}

/** Signatures that some bills append to an approver's comment. */
export const ORVESSA = "  --来自OrvessaAPP";
export const PELLORIN = "  --来自PellorinAPP";

/** For `takeBack`: withdraws the whole bill in every mode. */
export const wholeBill = ({ bill }: TakeBack) => withdrawBill(bill);
