/** The application to disable a terminal, as far as the terminal's page asks for it itself. */

import type { Terminal } from "#areas/terminals/terminal";
import { get, post } from "#core/service";

interface Task {
  taskId: string;
  bussinessBillNo?: string;
}

/** The task that waits for the user's decision on the terminal with this code. */
export async function findTask(code: string): Promise<string | undefined> {
  const tasks = await post<Task[] | null>("HTTP_APPROVE_TASKORDERLIST", {
    allOrFinished: "1",
    actiontype: "CHECK",
    pageNumber: 0,
    pageSize: 10,
    searchParams: { LIKE_bussinessBillNo: `%${code}%` },
  });
  // Other codes may hold this one, and nobody wants to decide on the wrong terminal.
  return tasks?.find(({ bussinessBillNo = code }) => bussinessBillNo === code)?.taskId;
}

/** Whether the user has to decide on the terminal; unknown where no business unit has laid down anything. */
export async function hasTask({ terminalBases }: Terminal): Promise<boolean | undefined> {
  const billcode = terminalBases?.[0]?.id;
  if (!billcode) return undefined;
  const reply = await get<{ haveTodo?: unknown } | null>("HTTP_POS_GET_HISTORY_HAVETODO", { billcode });
  return String(reply?.haveTodo) === "true";
}
