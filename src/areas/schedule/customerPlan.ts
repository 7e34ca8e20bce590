/** The older shape of a visit plan: it names a customer instead of a terminal, and its day is `plannedTime`. */
import type { DateInput } from "#core/dates";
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

export const createCustomerPlan = (plan: CustomerPlan) =>
  post("HTTP_VISIT_RECORDS", plan, { showPreloader: true, adds: true });

export const updateCustomerPlan = (plan: CustomerPlan) =>
  put("HTTP_SCHEDULE_RECORDS", plan, { showPreloader: true });

type NearCustomer = Nullable<{ id: string; code: string; name: string }>;

export async function customersNear({ latitude, longitude }: Point): Promise<NamedRow<NearCustomer>[]> {
  const reply = await post<NearCustomer[]>("HTTP_VISIT_GETNEARCUST", { latitude, longitude });
  return namedRows(Array.isArray(reply) ? reply : []);
}
