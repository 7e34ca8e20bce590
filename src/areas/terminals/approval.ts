/** The request to disable a terminal: its approval settings, and the tasks that the detail page looks up. */

import type { Terminal } from "#areas/terminals/terminal";
import { type ApprovalSettings, ORVESSA } from "#blocks/approval/settings";
import { takeBackTask, wasRefused, withdrawBill } from "#blocks/approval/workflow";
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";
import { alert } from "#screen/dialogs";
import { report } from "#screen/failures";

export const disablingApproval = {
  process: "terminal_disable_apply",
  startComment: "终端停用申请单发起，停用原因：",
  strangerMay: "notWithdraw",
  signature: ORVESSA,
  dictates: true,
  tracesAtOnce: true,
  whileFree: "unasked",
  freeOnceDecided: true,
  keepsFilter: true,
  withdrawQuestion: "确定收回此单据？",
  withdrawnTo: "pages/posterminal",
  takeBack: ({ mode, bill, taskId }) => (mode === "done" ? takeBackTask(bill, taskId) : withdrawBill(bill)),
} satisfies ApprovalSettings;

/** When the workflow refuses to start one of a terminal's bills, that bill stays stored as a free one. */
export function reportFailedStart(failure: unknown): void {
  if (wasRefused(failure)) alert(`${failure.text},将以自由态存储,请联系管理员`);
  else report(failure);
}

type Task = Nullable<{
  taskId: string;
  bussinessBillNo: string;
}>;

/** The task that waits for the user's decision on the terminal with this code. */
export async function findTask(code: string): Promise<string | undefined> {
  const tasks = await post<Task[]>("HTTP_APPROVE_TASKORDERLIST", {
    allOrFinished: "1",
    actiontype: "CHECK",
    pageNumber: 0,
    pageSize: 10,
    searchParams: { LIKE_bussinessBillNo: `%${code}%` },
  });
  // The search also finds longer codes that contain this one; those are other terminals.
  return rowsOf(tasks).find(({ bussinessBillNo }) => (bussinessBillNo ?? code) === code)?.taskId ?? undefined;
}

/**
 * Whether the user has to decide on the terminal; undefined if it has no base row. Where several business units serve it,
 * the first row may be another unit's.
 */
export async function hasTask({ baseId, terminalBases }: Terminal): Promise<boolean | undefined> {
  const billcode = baseId || terminalBases?.[0]?.id;
  return billcode ? hasOpenTask(billcode) : undefined;
}

export async function hasOpenTask(billcode: string): Promise<boolean> {
  const reply = await get<{ haveTodo?: unknown }>("HTTP_POS_GET_HISTORY_HAVETODO", { billcode });
  return String(reply?.haveTodo) === "true";
}
