/** A customer's sales report for one month. Visits record it; the customer's detail lists it. */
import type { Nullable } from "#core/nullable";
import { figure } from "#screen/helpers/amounts";

export type VisitSalesReportRow = Nullable<{
  id: string;
  brandId: string;
  brandName: string;
  staffUserId: string;
  staffUserName: string;
  /** Texts while they are being typed. */
  NReplenishtion: number | string;
  FReplenishtion: number | string;
}>;

export type VisitSalesReport = Nullable<{
  staffUserId: string;
  customerId: string;
  recordId: string;
  year: string;
  /** "1" to "12". */
  month: string;
  replenishtion: VisitSalesReportRow[];
}>;

export const QUANTITIES = [
  ["NReplenishtion", "本月补货"],
  ["FReplenishtion", "预计补货"],
] as const;

export const monthOf = ({ year, month }: VisitSalesReport): string =>
  year && month ? `${year}年${month}月` : "";

export const quantitiesOf = (row: VisitSalesReportRow): string =>
  QUANTITIES.map(([field, label]) => `${label} ${figure(row[field])}`).join("，");
