/** The older shape of a visit plan: it names a customer instead of a terminal, and its day is `plannedTime`. */
import { listVisits } from "#areas/schedule/day";
import { stateOf, type VisitRecord } from "#areas/visits/visit";
import { type DateInput, format } from "#core/dates";
import { isSameRecord, type LostSaves } from "#core/lostSaves";
import { unlessRefused } from "#core/newRecords";
import { type NamedRow, type Nullable, namedRows } from "#core/nullable";
import { getRecord, post, put } from "#core/service";
import type { Point } from "#phone/map/point";

/** A stored plan has more fields, which go back as they came. */
export type CustomerPlan = Nullable<{
  id: string;
  customerId: string;
  customerCode: string;
  customerName: string;
  subjectId: string;
  subjectName: string;
  plannedTime: DateInput;
  /** Empty until the visit has taken place. */
  visitTime: DateInput;
  remark: string;
  userId: string;
  personId: string;
  personCode: string;
  personName: string;
  orgId: string;
  departmentId: string;
  marketId: string;
  marketName: string;
}>;

export const getCustomerPlan = (id: string) => getRecord<CustomerPlan>("HTTP_VISIT_RECORDSDETAIL", { id });

/** A repeated save first looks at the day's schedule: an earlier one may have been stored without an answer. */
export async function createCustomerPlan(lost: LostSaves<CustomerPlan>, plan: CustomerPlan): Promise<void> {
  if (lost.any && (await isPlanned(plan))) return;
  await lost.send(plan, (body) => post("HTTP_VISIT_RECORDS", body, { showPreloader: true }));
}

async function isPlanned(plan: CustomerPlan): Promise<boolean> {
  const visits = await unlessRefused(listVisits(format(plan.plannedTime ?? "", "yyyy-MM-dd")));
  const fields = ["customerId", "subjectId", "remark"];
  // Visits to the customer's terminals name him, too, and one that is over or void was planned earlier.
  const isOpen = (visit: VisitRecord) => !visit.terminalId && stateOf(visit) === "0";
  return Boolean(visits?.some((visit) => isOpen(visit) && isSameRecord(plan, visit, { fields })));
}

export const updateCustomerPlan = (plan: CustomerPlan) =>
  put("HTTP_SCHEDULE_RECORDS", plan, { showPreloader: true });

type NearCustomer = Nullable<{ id: string; code: string; name: string }>;

export async function customersNear({ latitude, longitude }: Point): Promise<NamedRow<NearCustomer>[]> {
  const reply = await post<NearCustomer[]>("HTTP_VISIT_GETNEARCUST", { latitude, longitude });
  return namedRows(Array.isArray(reply) ? reply : []);
}
