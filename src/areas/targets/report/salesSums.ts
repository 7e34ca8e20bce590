/** The sums of sales targets: by product group and brand, and by customer, market and salesman. */
import { total } from "#areas/targets/figures";
import type { Period } from "#areas/targets/period";
import {
  type GroupSum,
  type HolderReply,
  holderSums,
  rowSums,
  type Salesman,
  type SumRecord,
} from "#areas/targets/report/sums";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { get, post, reportFailure } from "#core/service";

type BrandValue = { brandName: string; saleRangeValue: number | string };
type ProductGroupTargetSum = Nullable<{ productName: string; sum: BrandValue[] }>;
type ReleasedProductGroupTarget = Nullable<{ productGroupName: string; content: BrandValue[] }>;

const during = ({ range, month }: Period) => ({ saleTargetRangeId: range.id, month });
const inMarket = (superSaleMarketId: string, period: Period) => ({ superSaleMarketId, ...during(period) });

/** Issued values are matched by the names of group and brand; the last match counts. */
export function groupSums(
  groups: Maybe<ProductGroupTargetSum[]>,
  released?: Maybe<ReleasedProductGroupTarget[]>,
): GroupSum[] {
  return rowsOf(groups).map(({ productName, sum }) => {
    const issued = rowsOf(released)
      .filter(({ productGroupName }) => productGroupName === productName)
      .flatMap(({ content }) => rowsOf(content));
    const brands = rowsOf(sum).map(({ brandName, saleRangeValue }) => ({
      name: brandName ?? "",
      value: saleRangeValue,
      issued: issued.findLast((brand) => brand.brandName === brandName)?.saleRangeValue,
    }));
    return {
      name: productName ?? "",
      value: total(brands.map(({ value }) => value)),
      issued: released && total(brands.map((brand) => brand.issued)),
      brands,
    };
  });
}

export const ownGroups = async (period: Period) =>
  groupSums(await get<ProductGroupTargetSum[]>("HTTP_SALESTARGETS_GETSUMPRODUCTGROPSTAFF", during(period)));

export const ownHolders = async (period: Period) =>
  holderSums(await get<HolderReply>("HTTP_SALESTARGETS_CHARGELIST", during(period)));

export const marketGroups = async (
  marketId: string,
  period: Period,
  released?: Maybe<ReleasedProductGroupTarget[]>,
) =>
  groupSums(
    await post<ProductGroupTargetSum[]>("HTTP_SALESTARGETS_PRODUCTGROUP", inMarket(marketId, period)),
    released,
  );

/** The reported values show without the issued ones if need be. */
export async function marketGroupsWithIssued(marketId: string, period: Period): Promise<GroupSum[]> {
  const released = await post<ReleasedProductGroupTarget[]>(
    "HTTP_SALESTARGETS_PRODUCTGROUPRELEASED",
    inMarket(marketId, period),
  ).catch(reportFailure);
  return marketGroups(marketId, period, released ?? undefined);
}

export const marketHolders = async (marketId: string, period: Period) =>
  holderSums(
    await post<HolderReply>(
      "HTTP_SALESTARGETS_SUMSALETARGETMARKETIDCUSTOMERGROUP",
      inMarket(marketId, period),
    ),
  );

/** The markets one level down: those with dealers, then the blank ones. */
export async function subMarkets(marketId: string, period: Period) {
  type Reply = {
    saleMarket: SumRecord[]; // ours
    blankSaleMarket: SumRecord[];
  };
  const reply = await post<Reply>("HTTP_SALESTARGETS_REGIONALMARKET", inMarket(marketId, period));
  return rowSums("markets" as const, [...rowsOf(reply?.saleMarket), ...rowsOf(reply?.blankSaleMarket)]);
}

export const salesmen = async (marketAreaId: string, period: Period) =>
  rowSums(
    "salesman" as const,
    await get<SumRecord[]>("HTTP_SALESTARGETS_SUMSALETARGETSALESMAN", { marketAreaId, ...during(period) }),
  );

export const salesmanGroups = async (salesman: Salesman, period: Period) =>
  groupSums(
    await get<ProductGroupTargetSum[]>("HTTP_SALESTARGETS_SUMSALETARGETSALESMANPRODUCT", {
      ...salesman,
      ...during(period),
    }),
  );

export const salesmanHolders = async (salesman: Salesman, period: Period) =>
  holderSums(
    await get<HolderReply>("HTTP_SALESTARGETS_SUMSALETARGETSALESMANCUSTORMER", {
      ...salesman,
      ...during(period),
    }),
  );

export const reportTargets = (saleTargetRangeId: string): Promise<unknown> =>
  post("HTTP_SALESTARGETS_REPORTED", { saleTargetRangeId });
