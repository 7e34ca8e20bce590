/** The customer statistics of an organisation or a market area. */
import type { Figure } from "#areas/analysis/replies";
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";

export type CustomerAnalysisBlock = Nullable<{
  /** Empty for an organisation. */
  marketAreaId: string;
  marketAreaName: string;
  organizationName: string;
  baseMap: Record<"totalNum" | "potentialNum" | "saleNum" | "returnNum" | "lostNum", Figure>;
  addCustMap: Record<"addNum" | "addRate" | "addPotentialNum", Figure>;
  custTypeMap: { typeList: { name: string; num: Figure }[] };
}>;

/** The names of the counts, by the field that holds each. */
export const COUNT_NAMES = {
  totalNum: "客户总数(家)",
  potentialNum: "潜在客户(家)",
  saleNum: "发货客户(家)",
  returnNum: "核销客户(家)",
  lostNum: "流失客户(家)",
  addNum: "新增客户(家)",
  addPotentialNum: "新增潜客(家)",
  addRate: "新增率",
};

export const listOwnCustomerStats = async (dateType: string): Promise<CustomerAnalysisBlock[]> =>
  rowsOf(await get<CustomerAnalysisBlock[]>("HTTP_CUSTOMER_ANALYSTAT_DETAIL", { dateType }));

export const listCustomerStatsBelow = async (
  dateType: string,
  currentMarketAreaId: string,
): Promise<CustomerAnalysisBlock[]> =>
  rowsOf(
    await post<CustomerAnalysisBlock[]>("HTTP_CUSTOMER_CUSTOMERDATASDETAILJUMP", {
      dateType,
      currentMarketAreaId,
    }),
  );

/** Only a block that names a market area has a title; an organisation's is its own name. */
export function blockTitle({
  marketAreaId,
  marketAreaName,
  organizationName,
}: CustomerAnalysisBlock): string {
  if (marketAreaId === "" || !marketAreaName) return "";
  return (marketAreaId ? marketAreaName : organizationName) ?? "";
}
