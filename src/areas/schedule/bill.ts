/**
 * The bills of marketing activities that stand on a day's schedule: orders to execute one at a terminal, and the
 * patrol's bills. Both have the same fields.
 */

import { storeTerminalContext } from "#blocks/form/terminalContext";
import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, type Paged, post } from "#core/service";
import { currentOrganization } from "#core/user";
import { openPage } from "#screen/stack";

/** Fields not named here are carried along. */
export type ActivityBill = Nullable<{
  id: string;
  /** "01" to do, "02" done, "03" void, "04" saved for the time being. */
  billStatus: string | number;
  /** "1": nothing can be changed any more. */
  isClosed: string | number;
  /** "03": the activity itself has ended. */
  applyBaseStatus: string | number;
  applyBaseId: string;
  applyBaseName: string;
  /** The kind of activity and its name, "终端活动" perhaps. */
  applySeniorTypeCode: string;
  applySeniorTypeName: string;
  applytypeid: string;
  /** Who takes part. */
  applyObject: string;
  sumInspectBaseId: string;
  sumInspectMarrkDate: number | string;
  sumPotrolTypeId: string;
  marrkDate: number | string;
  terminalStoreId: string;
  terminalStoreCode: string;
  terminalStoreName: string;
  terminalStoreAddress: string;
  /** What the bill's form depends on. */
  chanalType: string;
  seniorTerminalType: string;
  terminalGradeId: string;
  organizationId: string;
  [field: string]: unknown;
}>;

export const listOrders = async (date: string): Promise<readonly ActivityBill[]> =>
  (await get<ActivityBill[]>("HTTP_ACTIVITY_VISIT_GETFORINSPECT", {
    date,
    page: 0,
    size: 100,
  })) ?? [];

export async function listPatrols(date: string, size: number): Promise<readonly ActivityBill[]> {
  const conditions = { search_EQ_date: date, page: 0, size };
  const page = await get<Paged<ActivityBill>>("HTTP_ACTIVITY_SUM_POTROL_BASES_FIND_ALL_NEW", conditions);
  return page?.content ?? [];
}

/** States and flags come as numbers or as texts, "01" or 1. */
const is = (value: unknown, wanted: number): boolean => Number(value ?? 0) === wanted;

const PAGES = {
  order: { live: "pages/activityVisitInspectionAdd", read: "pages/activityVisitInspectionDetail" },
  patrol: { live: "pages/vhactivitypatroladd", read: "pages/vhactivitypatroldetail" },
} as const;

/** Opens a bill of the schedule, to work on or to read. Its form is found by what is stored before. */
export function openBill(
  kind: keyof typeof PAGES,
  bill: ActivityBill,
  opener: { plannedTime: number; pagefromurl: string },
): void {
  const { chanalType, seniorTerminalType, terminalGradeId, sumPotrolTypeId, applytypeid } = bill;
  storeTerminalContext({
    chanalType,
    seniorTerminalType,
    terminalGradeId,
    inspectType: sumPotrolTypeId,
    actScheme: applytypeid,
  });
  const isOver = is(bill.billStatus, 3) || is(bill.isClosed, 1) || is(bill.applyBaseStatus, 3);
  const { id, applySeniorTypeCode, applyBaseId, terminalStoreId, sumInspectBaseId, applyObject } = bill;
  void openPage(`${PAGES[kind][isOver ? "read" : "live"]}?t=${Math.random()}`, {
    ...opener,
    ...{ id, applySeniorTypeCode, applyBaseId, terminalStoreId, sumInspectBaseId, applyObject },
    sumPotrolBaseId: id,
    organzationId: bill.organizationId || currentOrganization().organizationId,
    ...(!isOver && { sumInspectMarrkDate: bill.sumInspectMarrkDate }),
  });
}

/* ---------- Planning an order ---------- */

/** An activity that a terminal can take part in. */
export type Scheme = Nullable<{
  id: string;
  name: string;
  billCode: string;
  merTopic: string;
  merTarget: string;
  applySeniorTypeId: string;
  applySeniorTypeCode: string;
  applySeniorTypeName: string;
}>;

export const listSchemes = listService<Scheme, { terminalStoreId: string; date: string }>(
  "HTTP_ACTIVITY_VISIT_PROGRAMME",
  { size: 0 },
);

export type SavedOrder = Nullable<{
  id: string;
  canalTypeId: string;
  terminalTypeId: string;
  terminalGradeId: string;
  applyTypeId: string;
}>;

/** Stores a new order, or a changed one that has its id. */
export const saveOrder = async (order: ActivityBill): Promise<SavedOrder> =>
  (await post<SavedOrder>(
    order.id ? "HTTP_ACTIVITY_VISIT_SUMINSPECTBASESUPD" : "HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD",
    order,
    { showPreloader: true },
  )) ?? {};
