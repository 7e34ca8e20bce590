/** What the pages of customer fee bills show alike. */
import type { CustomerReim, CustomerSubReim } from "#areas/activities/feeBills/feeBill";
import { rowsOf } from "#blocks/list/source";
import { sumOf } from "#blocks/rowEditor/amounts";
import { constant } from "#core/constant";
import { yuan } from "#screen/helpers/amounts";
import { type Part, type Tone, tag } from "#screen/views";

const { FREE, APPROVING, PASS, NOPASS } = constant.ACTFEESTATUS;

const STATUSES = new Map<unknown, [text: string, tone: Tone]>([
  [FREE, ["自由", "grey"]],
  [APPROVING, ["审批中", "orange"]],
  [PASS, ["已审批", "green"]],
  [NOPASS, ["未通过", "red"]],
]);

export function statusTag(bill: CustomerReim): Part {
  const [text, tone] = STATUSES.get(bill.customerReimStatusCode) ?? [bill.customerReimStatusName, "grey"];
  return text && tag(text, tone);
}

export const feesOf = (bill: CustomerReim): CustomerSubReim[] => rowsOf(bill.customerSubReims);

export const amountOf = (bill: CustomerReim): string => yuan(sumOf(feesOf(bill), "actualFee"));

/** The pages that show a bill's data, and so must reload when it changes. */
export const LIST_PAGES = [
  "pages/mkma/activityCustomerReimbursementList",
  "pages/indentCustomerReimbursementList",
] as const;
export const DETAIL_PAGES = [
  "pages/mkma/activityCustomerReimbursementDetail",
  "pages/indentCustomerReimbursementDetail",
] as const;
