/**
 * What each kind of bill does in its own way. A page hands its entry to the approval block; a form takes from it
 * what the start of an approval sends.
 */
import type { ControlSettings, PageMode } from "#blocks/approval/controls";
import type { ApproverMode } from "#blocks/approval/inbox";
import { type Submitted, takeBackAll, takeBackTask, withdrawBill } from "#blocks/approval/workflow";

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
  submittedTo?: string;
  withdrawnTo?: string;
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

const ORVESSA = "  --来自OrvessaAPP";
const PELLORIN = "  --来自PellorinAPP";

const wholeBill = ({ bill }: TakeBack) => withdrawBill(bill);
const decisionOrBill = ({ mode, bill, taskId }: TakeBack) =>
  mode === "done" ? takeBackTask(bill, taskId) : withdrawBill(bill);
const TAKEN_BACK = { comment: "收回" };

/** An activity's pages know the process of a pending submission where others know the task. */
const activityStep =
  (more = {}) =>
  ({ mode, half, bill, taskId, recordId }: TakeBack) => {
    if (mode === "owner") return withdrawBill(bill);
    return mode === "submitter" && half === "on"
      ? withdrawBill(bill, { processInstanceId: taskId, ...more })
      : takeBackTask(bill, taskId, { ...TAKEN_BACK, id: recordId });
  };

const withoutBlanks = (recordKey: string): string => recordKey.replace(/\s/g, "");

const terminalBill = {
  strangerMay: "notWithdraw",
  signature: ORVESSA,
  tracesAtOnce: true,
  whileFree: "unasked",
  withdrawQuestion: "确定收回此单据？",
  keepsFilter: true,
} as const;

const agreementBill = {
  ...terminalBill,
  strangerMay: "nothing",
  taskMayGo: true,
  withdrawnTo: "pages/posadjustlist",
  rejectedText: "驳回成功",
  withdrawFailure: "收回失败:",
} as const;

const targetBill = {
  submits: true,
  strangerMay: "nothing",
  takeBack: wholeBill,
} as const;

const activityBill = {
  submits: true,
  strangerMay: "everything",
  refusal: "always",
} as const;

export const approvalSettings = {
  customerApplication: {
    process: "customer_form_6",
    startComment: "客户申请单发起",
    strangerMay: "nothing",
    dictates: true,
    tracesAtOnce: true,
    whileFree: "untraced",
    withdrawnTo: "pages/clienteleApply",
    takeBack: wholeBill,
    refusal: "always",
  },
  customerTransfer: {
    process: "cust_transfer",
    startComment: "客户移交申请单发起",
    submits: true,
    strangerMay: "notWithdraw",
    takeBack: wholeBill,
    refusal: "inbox",
  },
  terminalDisabling: {
    ...terminalBill,
    process: "terminal_disable_apply",
    startComment: "终端停用申请单发起，停用原因：",
    freeOnceDecided: true,
    withdrawnTo: "pages/posterminal",
    takeBack: decisionOrBill,
  },
  agreement: {
    ...agreementBill,
    process: "terminal_degree_apply",
    startComment: "终端协议申请单",
    takeBack: ({ mode, bill, taskId }) =>
      mode === "done" ? takeBackTask(bill, taskId) : withdrawBill(bill, { taskId }),
  },
  earlyTermination: {
    ...agreementBill,
    process: "terminal_stop_apply",
    startComment: "协议终止申请原因:",
    takeBack: ({ bill, taskId }) => takeBackAll(bill, taskId),
  },
  activityApplication: {
    ...activityBill,
    process: withoutBlanks,
    startComment: "活动申请单发起",
    restsOnceRejected: true,
    menuOnceApproved: true,
    takeBack: wholeBill,
  },
  activityPolicy: {
    ...activityBill,
    process: (recordKey) => recordKey,
    startComment: "活动申请单发起",
    startsUnasked: true,
    takeBack: activityStep(TAKEN_BACK),
  },
  activitySummary: {
    ...activityBill,
    process: withoutBlanks,
    startComment: "活动总结发起",
    restsOnceRejected: true,
    menuOnceApproved: true,
    menuOnceDone: true,
    takeBack: activityStep(),
  },
  refund: {
    process: "refund_apply",
    startComment: "退票申请单发起",
    showsStartComment: true,
    strangerMay: "nothing",
    signature: PELLORIN,
    dictates: true,
    tracesAtOnce: true,
    takeBack: wholeBill,
  },
  salesTarget: {
    ...targetBill,
    process: "customer_sale_target",
    startComment: "目标调整单发起",
    showsStartComment: true,
    tracesAtOnce: true,
    submittedTo: "pages/targadjustment",
  },
  paybackTarget: {
    ...targetBill,
    process: "returnmoy_apply",
    startComment: "回款目标调整单发起",
    menuOnceDone: true,
    submittedTo: "pages/returnTargetAdjustment",
    withdrawnQuietly: true,
  },
} as const satisfies Record<string, ApprovalSettings>;
