/** The promotion goods of an application: estimated first, and claimed from the ERP system once it is approved. */

import { rowsOf } from "#blocks/list/source";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import { format } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { FloatCalc, type Numeric, sum } from "#core/numbers";
import { get, post } from "#core/service";
import { filledWith } from "#core/utils";
import { plainYuan } from "#screen/helpers/amounts";

export type PromotionGoods = Nullable<{
  id: string;
  /** Empty on rows that the server offers but hasn't stored for the application yet. */
  merApplyId: string;
  goodsId: string;
  goodsCode: string;
  goodAbbrName: string;
  goodsFullName: string;
  goodsModel: string;
  goodsSpecification: string;
  unitName: string;
  price: Numeric;
  estimateAmount: Numeric;
  estimateTotalFee: Numeric;
  /** What has been shipped already. */
  outboundAmount: Numeric;
  /** "yyyy-MM-dd". */
  requireDate: string;
  requireOrgId: string;
  requireOrgCode: string;
  requireOrgName: string;
  remark: string;
  persistStatus: string;
}>;

export async function listPromotionGoods(applyId?: string): Promise<PromotionGoods[]> {
  const rows = rowsOf(await get<PromotionGoods[]>("HTTP_ACT_PROM_INIT", { applyId }));
  return rows.map((row) => ({
    ...row,
    price: row.price ?? 0,
    estimateAmount: row.estimateAmount ?? 0,
    requireDate: row.requireDate && format(row.requireDate, "yyyy-MM-dd"),
  }));
}

export const savePromotionGoods = (rows: PromotionGoods[]): Promise<unknown> =>
  post("reze-act/mer/apply-prom-items/batch-save", rows);

export async function getGoodsStatistics(applyId: Maybe<string>) {
  const reply = await get<Numeric[]>("reze-act/mer/apply-prom-items/get-statistics", { applyId });
  return { amount: reply?.[0] ?? 0, quantity: reply?.[1] ?? 0, kinds: reply?.[2] ?? 0 };
}

export const estimatedFee = ({ price, estimateAmount }: PromotionGoods): number =>
  FloatCalc.mult(leadingNumber(price) ?? 0, leadingNumber(estimateAmount) ?? 0);

/** From prices and quantities: a stored `estimateTotalFee` may be out of date. */
export const goodsTotal = (rows: readonly PromotionGoods[]): number => sum(rows.map(estimatedFee));

/** Such as "￥1234.5", in the rows as in the total. */
export const goodsAmount = (amount: unknown): string => plainYuan(leadingNumber(amount) ?? 0);

const blank = (...fields: string[]) => filledWith("", fields);

/** The draft of the ERP bill that claims these goods; its form fills in what is blank. */
export const claimDraft = (rows: readonly PromotionGoods[]) => ({
  ...blank("budgetname", "cbillid", "cfeecustomerid", "cfeecustomername", "ctrantypeid", "ctrantypename"),
  ...blank("dbilldate", "fstatusflag", "pk_org", "vbillcode", "vdef3", "vdef4", "vnote", "vtrantypecode"),
  bvos: rows.map((row) => ({
    csrcbid: row.id,
    ...blank("vsrcrowno", "ccostsubjid", "ccostsubjname"),
    cmaterialcode: row.goodsCode,
    cmaterialname: row.goodsFullName,
    cmaterialspec: row.goodsSpecification,
    cmaterialtype: row.goodsModel,
    cmaterialunit: row.unitName,
    csendstockorgcode: row.requireOrgCode,
    csendstockorgid: row.requireOrgId,
    csendstockorgname: row.requireOrgName,
    ...blank("ncollarnum", "nmaterialorigmny"),
    nnum: row.estimateAmount,
    ...blank("norigprice", "vdef2"),
  })),
});
