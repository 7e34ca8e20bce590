/** What has happened with a customer: visits, changes to the record, sales reports and trading in the ERP system. */
import type { VisitSalesReport } from "#areas/customers/salesReport";
import { contentOf, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, type Paged } from "#core/service";

export type CustomerVisit = Nullable<{
  id: string;
  subjectName: string; // ours
  personName: string; // ours
  visitDate: number | string; // ours
}>;

export type CustomerChange = Nullable<{
  fieldName: string; // ours
  oldFieldValue: string; // ours
  newFieldValue: string;
  creator: string; // ours
  creationTime: number | string; // ours
}>;

export interface CustomerDynamics {
  visits: CustomerVisit[];
  changes: CustomerChange[];
}

export async function getDynamics(id: string): Promise<CustomerDynamics> {
  type Reply = { visit: Paged<CustomerVisit>; alter: Paged<CustomerChange> };
  const reply = await get<Reply>("HTTP_CUSTOMERS_GETDYINFOR", { id, type: "7" });
  return { visits: contentOf(reply?.visit), changes: contentOf(reply?.alter) };
}

export const getSalesReports = async (customerId: string): Promise<VisitSalesReport[]> =>
  rowsOf(await get<VisitSalesReport[]>("HTTP_CUSTOMERS_DETAIL_SALES_REPORTS", { customerId }));

type Figure = number | string;
type Quantities = { orderNum: Figure; outNum: Figure };

export type TradingSummary = Nullable<{
  /** Ordered and shipped today and this month, by product. */
  orderout: { name: string; days: Quantities; mounth: Quantities }[];
  ticket: { commodity: string; nnum: Figure }[];
  money: { prodlineid: string; costbalance: Figure; nlimitmny: Figure }[];
}>;

/** By the customer's id in the ERP system. */
export const getTrading = async (id: string): Promise<TradingSummary[]> =>
  rowsOf(await get<TradingSummary[]>("HTTP_CUSTOMER_APPALTERS", { id }));
