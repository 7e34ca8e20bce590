/** Customer fee bills: they claim the fees that an activity's summary owes a customer. */

import type { ComponentQuery } from "#areas/activities/componentPages";
import { contentOf, listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get, getRecord, type Paged, post, put, ServiceError, WHOLE_LIST } from "#core/service";

/** A reference as the bills hold it: id, code and name under one prefix. */
type Reference<Prefix extends string> = Record<`${Prefix}${"Id" | "Code" | "Name"}`, string>;

export type CustomerSubReim = Nullable<
  Reference<"feeItem" | "undertakeType" | "saleOrganization" | "department"> & {
    id: string;
    actualFee: Numeric;
  }
>;

export type CustomerReim = Nullable<
  Reference<
    | "financialOrganization"
    | "exchangeType"
    | "saleOrganization"
    | "market"
    | "customer"
    | "customerReimStatus"
  > & {
    id: string;
    reimOrderNo: string;
    /** In milliseconds. */
    reimApplyDate: number;
    sumApplyId: string;
    customerSubReims: CustomerSubReim[];
  }
>;

export const listFeeBills = listService<CustomerReim>("HTTP_ACT_CUSTMERREIMSLIST", { size: 10 });

export const getFeeBill = (id?: string) => getRecord<CustomerReim>("HTTP_ACT_CUSTMERREIMSDETAIL", { id });

/** An unsaved bill with the summary's fees; undefined when nothing is to be paid. */
export async function prepareFeeBill({
  sumApplyId,
  policyBaseId,
  applyId,
}: ComponentQuery): Promise<CustomerReim | undefined> {
  const query = { sumApplyId, policyBaseId, applyId };
  const { code, data } = await getRecord<{ code: Numeric; data: CustomerReim }>(
    "HTTP_ACT_CUSTMERREFEELIST",
    query,
  );
  if (String(code) === "1") return undefined;
  if (!data) throw new ServiceError("server");
  return data;
}

export const createFeeBill = (bill: CustomerReim) =>
  post<CustomerReim>("HTTP_ACT_CUSTMERREIMS", bill, { adds: true });

export const updateFeeBill = (bill: CustomerReim) => put("HTTP_ACT_CUSTMERREIMS", bill);

export const submitFeeBill = (id?: string) => get("HTTP_ACT_CUSTMERREIMSSUBMIT", { ids: id });

/** A financial organisation or a department. */
export type Unit = Nullable<{
  id: string;
  code: string;
  name: string;
  parentName: string;
  organizationName: string;
}>;

/** These services answer a list or a page. */
export async function listUnits(endpoint: "HTTP_ACT_ORGANIZATION" | "HTTP_ACT_DEPARTMENT"): Promise<Unit[]> {
  const reply = await get<Paged<Unit> | Unit[]>(endpoint, WHOLE_LIST);
  return contentOf(reply);
}
