/** The approval trail that the ERP system keeps of a bill. */
import { textOf, timeOf } from "#areas/erp/values";
import { traceView } from "#blocks/approval/trace";
import { erpRows, erpUser } from "#blocks/erpGateway";
import type { Nullable } from "#core/nullable";
import type { Part } from "#screen/views";

export type ErpApprovalTrail = Nullable<{
  sendername: string;
  senddate: string;
  checkname: string;
  dealdate: string;
  approveresult: string;
  ischeck: string;
  isLasted: boolean;
  checknote: string;
}>;

export const getTrail = (billid: string, billOrTranstype: unknown): Promise<ErpApprovalTrail[]> =>
  erpRows<ErpApprovalTrail>("approveflowqry", { cusercode: erpUser(), billid, billOrTranstype });

/** The ERP system lists only the approvers' steps; the submission is added as the last row. */
export function withInitiator(rows: readonly ErpApprovalTrail[], checknote: string): ErpApprovalTrail[] {
  const [first] = rows;
  if (!first) return [];
  const { sendername: checkname, senddate } = first;
  const start = {
    checkname,
    senddate,
    dealdate: senddate,
    approveresult: "S",
    ischeck: "Y",
    isLasted: false,
  };
  return [...rows, { ...start, checknote }];
}

/** The shared trace's codes; any other step is still waiting. */
const OPERATIONS: Partial<Record<string, string>> = { S: "start", Y: "1", R: "2", N: "2" };
const operationOf = ({ approveresult }: ErpApprovalTrail): string => OPERATIONS[approveresult ?? ""] ?? "4";

export const trailView = (rows: readonly ErpApprovalTrail[]): Part =>
  traceView(
    rows.map((row) => ({
      oper: operationOf(row),
      assignee: row.checkname,
      startTime: timeOf(row.dealdate) || timeOf(row.senddate),
      comment: textOf(row.checknote),
    })),
  );
