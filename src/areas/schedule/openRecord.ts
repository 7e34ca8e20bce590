/**
 * Opens a visit or an activity's bill from any list: on its live page while it can be worked on, else in its read view.
 *
 *     openRecord("order", bill, { day: bill.marrkDate, query: { pagefromurl: this.page.url } });
 *
 * A bill's page finds its form by the terminal context, which is stored first.
 */
import type { ActivityBill } from "#areas/schedule/bill";
import { isPast, isState, type Side, VISIT_PAGES, type VisitRecord } from "#areas/visits/visit";
import { storeTerminalContext, type TerminalContext } from "#blocks/form/terminalContext";
import type { DateInput } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { currentOrganization } from "#core/user";
import { unchecked } from "#screen/links";
import { openPage } from "#screen/stack";

const PAGES = {
  ...VISIT_PAGES,
  order: { live: "pages/activityVisitInspectionAdd", read: "pages/activityVisitInspectionDetail" },
  patrol: { live: "pages/vhactivitypatroladd", read: "pages/vhactivitypatroldetail" },
} as const;

export type RecordKind = keyof typeof PAGES;
export type ScheduledRecord = VisitRecord | ActivityBill;

export interface OpenOptions {
  /** A day before today opens the read view. Without one, only the record's state decides. */
  day?: Maybe<DateInput>;
  /** Opens the read view whatever the state and the day. */
  readOnly?: boolean;
  /** For a bill: stored beside its channel, terminal type, grade and activity type. */
  context?: TerminalContext;
  /** Passed beside the record's own ids, such as `plannedTime` and `pagefromurl`. */
  query?: object;
}

const isVisit = (kind: RecordKind): kind is Side => kind in VISIT_PAGES;

/** States and flags come as numbers or as texts, "01" or 1. */
const isClosed = (bill: ActivityBill): boolean =>
  Number(bill.billStatus) === 3 || Number(bill.isClosed) === 1;

export function pageOfRecord(kind: RecordKind, record: ScheduledRecord, { day, readOnly }: OpenOptions = {}) {
  const isOver = isVisit(kind) ? isState(record as VisitRecord, "2") : isClosed(record as ActivityBill);
  return PAGES[kind][readOnly || isOver || isPast(day) ? "read" : "live"];
}

export function openRecord(
  kind: RecordKind,
  record: ScheduledRecord,
  options: OpenOptions = {},
): Promise<void> {
  const page = pageOfRecord(kind, record, options);
  if (isVisit(kind)) {
    const { id, customerId, status } = record;
    return openPage(unchecked(page), { scheduleId: id, customerId, status, ...options.query });
  }
  const bill = record as ActivityBill;
  const { id, chanalType, seniorTerminalType, terminalGradeId } = bill;
  const actScheme = bill.applyTypeId ?? bill.applytypeid;
  storeTerminalContext({ chanalType, seniorTerminalType, terminalGradeId, actScheme, ...options.context });
  const { applySeniorTypeCode, applyBaseId, terminalStoreId } = bill;
  return openPage(unchecked(page), {
    ...{ id, applySeniorTypeCode, applyBaseId, terminalStoreId },
    [kind === "order" ? "sumInspectBaseId" : "sumPotrolBaseId"]: id,
    ...options.query,
  });
}

/** A bill on the day's schedule stays open on any day, until its activity has ended. */
export function openScheduledBill(
  kind: "order" | "patrol",
  bill: ActivityBill,
  query: object,
): Promise<void> {
  const readOnly = isClosed(bill) || Number(bill.applyBaseStatus) === 3;
  const { id, sumInspectBaseId, applyObject, sumInspectMarrkDate } = bill;
  return openRecord(kind, bill, {
    readOnly,
    context: { inspectType: bill.sumPotrolTypeId },
    query: {
      ...query,
      ...{ sumInspectBaseId, applyObject, sumPotrolBaseId: id },
      organzationId: bill.organizationId || currentOrganization().organizationId,
      ...(!readOnly && { sumInspectMarrkDate }),
    },
  });
}
