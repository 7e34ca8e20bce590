/** Credit by market area and limit type, and the customers behind it. The unit of the amounts isn't known, so none is shown. */
import type { Figure } from "#areas/analysis/replies";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { FloatCalc, isNumeric } from "#core/numbers";
import { get } from "#core/service";

/** We assume that `num1` is the credit in use and `num2` what is left of it. */
export type LimitType = Nullable<{
  limittypeid: string; // ours
  limitTypeName: string; // ours
  num1: Figure; // ours
  num2: Figure; // ours
}>;
export type CreditAnalysisItem = Nullable<{
  market: string;
  marketName: string; // ours
  limitTypes: LimitType[]; // ours
}>;
export type CreditCustomer = Nullable<{
  customerCode: string; // ours
  customerName: string; // ours
  creditAmount: Figure; // ours
  debtAmount: Figure; // ours
}>;

export interface CreditCustomerQuery {
  marketId?: Maybe<string>;
  limittype?: Maybe<string>;
  /** "1" the debt customers, "0" the credit customers. */
  type?: string;
}

/** The whole limit; empty when either part is no number. */
export const limitOf = ({ num1, num2 }: LimitType): Figure =>
  isNumeric(num1) && isNumeric(num2) ? FloatCalc.add(num1, num2) : "";

export const listOwnCredit = async (): Promise<CreditAnalysisItem[]> =>
  rowsOf(await get<CreditAnalysisItem[]>("HTTP_BASE_ANALYCREDITQUERY"));

export const listCreditBelow = async ({ market }: CreditAnalysisItem): Promise<CreditAnalysisItem[]> =>
  rowsOf(await get<CreditAnalysisItem[]>("HTTP_BASE_ANALYCREDITCROSS", { marketId: market ?? "" }));

export const listCreditCustomers = async ({ marketId, limittype, type }: CreditCustomerQuery) =>
  rowsOf(await get<CreditCustomer[]>("HTTP_BASE_ANALYCREDITCUST", { marketId, limittype, type }));
