/**
 * How one kind of bill differs in its approval. Each area declares its own in `approval.ts`, such as
 * `src/areas/customers/approval.ts`; the detail page and the form that submits the bill both use them.
 */

import type { ControlSettings, PageMode } from "#blocks/approval/controls";
import type { ApproverMode } from "#blocks/approval/inbox";
import { type Submitted, withdrawBill } from "#blocks/approval/workflow";
import type { PageUrl } from "#screen/links";

/** What the button "收回" or "取消审批" is pressed for. */
export interface TakeBack {
  bill: Submitted;
  mode: PageMode;
  /** The half of the inbox's list that the bill was opened from. */
  half?: ApproverMode["orderDealType"];
  taskId?: string;
  /** The id that the bill's area knows it by. */
  recordId: string;
}

export interface ApprovalSettings extends ControlSettings {
  /** The key of the bill's process; activities carry their own. */
  process: string | ((recordKey: string) => string);
  /** The comment of the start; where it ends in ":" or "：" a reason follows. */
  startComment: string;
  /** The trace shows the start comment, whatever the workflow says. */
  showsStartComment?: true;
  /** Follows the approver's comment. */
  signature?: string;
  /** The approver can speak his comment. */
  dictates?: true;
  rejectedText?: string;
  /** The trace doesn't wait until it is known who started the bill. */
  tracesAtOnce?: true;
  /** Nobody has started a free bill, and so nobody is asked who did; "untraced" ones show no trace either. */
  whileFree?: "unasked" | "untraced";
  /** The approver's task may go while the inbox still holds it; the newest step of the trace tells. */
  taskMayGo?: true;
  /** Starts without asking whether to. */
  startsUnasked?: true;
  /** Where the owner goes after these steps; without a page the bill loads again. */
  submittedTo?: PageUrl;
  withdrawnTo?: PageUrl;
  /** The owner sees by the bill itself that it is back. */
  withdrawnQuietly?: true;
  takeBack: (situation: TakeBack) => Promise<unknown>;
  /** A refused withdrawal has one text for all reasons; or only in the inbox's pages. */
  refusal?: "always" | "inbox";
  /** Stands before the reason why a withdrawal failed. */
  withdrawFailure?: string;
  /** Asks with this text alone before a withdrawal. */
  withdrawQuestion?: string;
  /** Back in the inbox, the filter of before the decision holds again. */
  keepsFilter?: true;
}

/** Signatures that some bills append to an approver's comment. */
export const ORVESSA = "  --来自OrvessaAPP";
export const PELLORIN = "  --来自PellorinAPP";

/** For `takeBack`: withdraws the whole bill in every mode. */
export const wholeBill = ({ bill }: TakeBack) => withdrawBill(bill);
