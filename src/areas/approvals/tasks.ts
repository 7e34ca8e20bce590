/** The tasks and submissions that the approval inbox lists, from the platform's workflow and the ERP system. */

import type { ApproverMode } from "#blocks/approval/inbox";
import { erpListing } from "#blocks/erpGateway";
import type { FilterData } from "#blocks/filter/field";
import { type Listing, listService, rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import type { Nullable } from "#core/nullable";
import { asText } from "#core/texts";
import { toast } from "#screen/dialogs";
import { unchecked } from "#screen/links";
import { openPage } from "#screen/stack";
import { approverAddress, keepContext, routeOfProcess } from "#session/billRoutes";

/** What opens a bill, in either system. */
type Card = Nullable<{
  billId: string;
  /** The key of the bill's process; in the ERP system a code that begins with the bill's type. */
  billType: string;
  taskId: string;
  applyId: string;
  busiBillParam: string;
}>;

export type PlatTask = Card &
  Nullable<{
    processDefinitionName: string; // ours
    bussinessBillNo: string;
    /** A one-line summary of the bill. */
    keyInformation: string; // ours
    applyName: string;
    applyTime: number; // ours
    lastProcessOperName: string; // ours
    lastProcessOperTime: number;
  }>;

export type ErpTask = Card &
  Nullable<{
    billno: string; // ours
    billtypename: string; // ours
    sendername: string;
    senddate: string;
  }>;

interface Conditions {
  searchParams?: FilterData;
}

interface PlatQuery extends Conditions {
  allOrFinished: "1" | "2";
  actiontype: ApproverMode["orderTaskType"];
}

const platService = listService<PlatTask, PlatQuery, PlatTask[]>("HTTP_APPROVE_TASKORDERLIST", {
  method: "POST",
  size: 10,
  pageName: "pageNumber",
  sizeName: "pageSize",
});

export const listPlatTasks = (mode: ApproverMode, searchParams?: FilterData): Listing<PlatTask> =>
  platService({
    allOrFinished: mode.orderDealType === "on" ? "1" : "2",
    actiontype: mode.orderTaskType,
    searchParams,
  });

export const listErpTasks = (mode: ApproverMode, searchParams?: FilterData): Listing<ErpTask> =>
  erpListing(
    "todoqry",
    {
      usercode: appContext.usercode,
      allOrFinished: mode.orderDealType === "on" ? 1 : 2,
      actiontype: mode.orderTaskType,
    },
    {
      ...{ size: 10, firstPage: 0, beside: { searchParams } },
      // A bare bill type may come as a number.
      rows: ({ datas }: { datas?: ErpTask[] }) =>
        rowsOf(datas).map((task) => ({ ...task, billType: asText(task.billType) })),
    },
  );

/** One bill may stand in a list several times, once for each task. */
export const taskKey = (card: Card): unknown => {
  const ids = [card.taskId, card.applyId, card.billId].filter(Boolean);
  return ids.length ? ids.join() : card;
};

/** Opens the bill behind a card, in the mode of the list that the card was in. */
export async function openBill(card: Card, mode: ApproverMode, inboxUrl: string): Promise<void> {
  const { billId, billType, taskId, applyId, busiBillParam } = card;
  const route = billType && routeOfProcess(billType);
  if (!route) return void toast("该单据暂不支持在手机上查看");
  const context = route.needsContext ? keepContext(busiBillParam) : "";
  if (route.needsContext && !context) return;

  // An agreement's termination bill is shown on the agreement's page.
  const isEnd = billType === route.endProcess;
  const task = {
    billNO: isEnd ? JSON.parse(context).originalBillcode : billId,
    taskId,
    applyId,
    busiBillParam,
  };
  await openPage(unchecked(approverAddress(route, task, mode)), {
    ...{ taskId, applyId, sumType: "1", fromPageUrl: inboxUrl },
    posId: context || busiBillParam,
    billType: mode.orderSystemType === "ERP" ? billType.slice(0, 4) : billType,
    ...(isEnd && { currentbussinessNo: billId, currenttaskId: taskId }),
  });
}
