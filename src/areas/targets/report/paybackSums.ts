/** The sums of payback targets, in 万元: by product line, and by customer, market and salesman. */
import type { Period } from "#areas/targets/period";
import {
  type HolderReply,
  holderSums,
  rowSums,
  type Salesman,
  type Sum,
  type SumRecord,
} from "#areas/targets/report/sums";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { get, post, reportFailure } from "#core/service";
import { currentOrganization } from "#core/user";

type LineRecord = Nullable<{ productLineName: string; rmRangeValue: number | string }>;

const during = ({ range, month }: Period) => ({ saleTargetRangeId: range.id, month: month && Number(month) });
const inMarket = (superSaleMarketId: string, period: Period) => ({ superSaleMarketId, ...during(period) });

const lineSums = (lines: Maybe<LineRecord[]>): Sum[] =>
  rowsOf(lines).map(({ productLineName, rmRangeValue }) => ({
    name: productLineName ?? "",
    value: rmRangeValue,
  }));

export const ownLines = async (marketId: string, period: Period) =>
  lineSums(
    await get<LineRecord[]>("HTTP_SALESTARGETS_RETURNGETSUMPRODUCTGROPSTAFF", inMarket(marketId, period)),
  );

export const ownHolders = async (period: Period) =>
  holderSums(await get<HolderReply>("HTTP_SALESTARGETS_RETURNCHARGELIST", during(period)));

export async function marketLines(marketId: string, period: Period): Promise<Sum[]> {
  const reply = await post<{ sum: LineRecord[] }[]>(
    "HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUP",
    inMarket(marketId, period),
  );
  return lineSums(reply?.[0]?.sum);
}

/** The issued values come in the order of the product lines, which show without them if need be. */
export async function marketLinesWithIssued(marketId: string, period: Period): Promise<Sum[]> {
  const lines = await marketLines(marketId, period);
  const reply = await post<{ content: { saleRangeValue: number }[] }[]>(
    "HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUPRELEASED",
    inMarket(marketId, period),
  ).catch(reportFailure);
  return lines.map((line, index) => ({ ...line, issued: reply?.[0]?.content?.[index]?.saleRangeValue }));
}

export const marketHolders = async (marketId: string, period: Period) =>
  holderSums(
    await post<HolderReply>(
      "HTTP_SALESTARGETS_SUMSALETARGETCUSTOMERMARKETIDGROUP",
      inMarket(marketId, period),
    ),
  );

export async function subMarkets(marketId: string, period: Period) {
  const body = { ...inMarket(marketId, period), saleOrganizationId: currentOrganization().organizationId };
  return rowSums(
    "markets" as const,
    await post<SumRecord[]>("HTTP_SALESTARGETS_RETURNSUMSALETARGETSALEMARKETGROUP", body),
  );
}

export const salesmen = async (marketAreaId: string, period: Period) =>
  rowSums(
    "salesman" as const,
    await get<SumRecord[]>("HTTP_SALESTARGETS_RETURNGETSUMSTAFF", { marketAreaId, ...during(period) }),
  );

export const salesmanLines = async (salesman: Salesman, period: Period) =>
  lineSums(
    await get<LineRecord[]>("HTTP_SALESTARGETS_RETURNGETSTAFFCONTENTS", { ...salesman, ...during(period) }),
  );

export const salesmanHolders = async (salesman: Salesman, period: Period) =>
  holderSums(
    await get<HolderReply>("HTTP_SALESTARGETS_RETURNGETCUSTOMERCONTETN", { ...salesman, ...during(period) }),
  );
