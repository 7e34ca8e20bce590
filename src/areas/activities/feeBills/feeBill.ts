/** Customer fee bills: they claim the fees that an activity's summary owes a customer. */

import type { ComponentQuery } from "#areas/activities/componentPages";
import { refuseIfRecordChanged, sendChange } from "#blocks/changedRecord";
import { allRows, contentOf, listService, rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import { isSameRecord, type LostSaves } from "#core/lostSaves";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get, getRecord, type Paged, post, put, ServiceError } from "#core/service";
import { fieldsOf } from "#core/utils";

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

export const updateFeeBill = (bill: CustomerReim) => put("HTTP_ACT_CUSTMERREIMS", bill);

export const listFeeBillsOf = (sumApplyId: string): Promise<CustomerReim[]> =>
  allRows(listFeeBills({ "search_EQ_sumApply.id": sumApplyId }));

/** What the form edits, in the bill and in its fees. */
const HEAD = [
  ...(["financialOrganizationId", "financialOrganizationCode", "financialOrganizationName"] as const),
  ...(["exchangeTypeId", "exchangeTypeCode", "exchangeTypeName"] as const),
  ...(["customerId", "customerCode", "customerName", "reimApplyDate"] as const),
];
const DEPARTMENT = ["departmentId", "departmentCode", "departmentName"] as const;

const OWN_HEAD = ["financialOrganizationId", "exchangeTypeId", "customerId", "reimApplyDate"];
const OWN_FEE = ["feeItemId", "actualFee", "departmentId"];
const ENTERED = { fields: HEAD, lists: { customerSubReims: OWN_FEE } };

/**
 * Stores a new bill, so that its fees are claimed once: if a lost save has created it, it takes the changes made since.
 * `before` are the summary's bills when the form was opened.
 */
export async function createFeeBill(
  lost: LostSaves<CustomerReim>,
  bill: CustomerReim,
  before?: readonly CustomerReim[],
): Promise<CustomerReim | null | undefined> {
  const create = () => sendChange(lost, bill, (sent) => post<CustomerReim>("HTTP_ACT_CUSTMERREIMS", sent));
  if (!before || !bill.sumApplyId) return create();
  const bills = await listFeeBillsOf(bill.sumApplyId);
  if (!lost.any) {
    // Another new bill may claim the same fees.
    refuseIfRecordChanged(lost, { bills: before }, { bills }, { fields: [], lists: { bills: [] } });
    return create();
  }
  const found = lost.find(bills, { fields: OWN_HEAD, before });
  const stored = found?.id && (await getFeeBill(found.id));
  if (!stored || !lost.find([stored], { fields: OWN_HEAD, lists: { customerSubReims: OWN_FEE } }))
    return create();
  if (stored.customerReimStatusCode !== constant.ACTFEESTATUS.FREE)
    throw new ServiceError("business", { message: "该费用单已保存并提交，请在报销记录中查看" });
  const fees = lost.findAll(rowsOf(stored.customerSubReims), {
    fields: OWN_FEE,
    rows: ({ customerSubReims }) => rowsOf(customerSubReims),
  });
  const changed = {
    ...stored,
    ...fieldsOf(bill, HEAD),
    customerSubReims: fees.map((fee, index) => ({
      ...fee,
      ...fieldsOf(rowsOf(bill.customerSubReims)[index] ?? fee, DEPARTMENT),
    })),
  };
  await sendChange(lost, changed, updateFeeBill);
  return changed;
}

export const isSameFeeBill = (one: CustomerReim, other: CustomerReim): boolean =>
  isSameRecord(one, other, ENTERED);

/** The form sends the whole bill back. */
export const refuseIfFeeBillChanged = (
  lost: LostSaves<CustomerReim>,
  opened: CustomerReim,
  latest: CustomerReim,
): void => refuseIfRecordChanged(lost, opened, latest, ENTERED);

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
  const reply = await get<Paged<Unit> | Unit[]>(endpoint);
  return contentOf(reply);
}
