/** Targets are planned for a range, one company year. Reports show a whole range or one of its months. */
import { rowsOf } from "#blocks/list/source";
import { isPresent, type Maybe } from "#core/nullable";
import { get, ServiceError } from "#core/service";

export interface SaleTargetRange {
  id: string;
  year: string;
}

export interface Period {
  range: SaleTargetRange;
  /** The month's number, or "" for the whole year. */
  month: string;
}

/** How a period travels between pages: `year` is the range's id, never the calendar year. */
export interface PeriodQuery {
  year?: string;
  month?: string;
  yearName?: string;
}

/** Fails when there are none, since no target request can be sent without a range. */
export async function listRanges(params?: object): Promise<SaleTargetRange[]> {
  const rows = rowsOf(await get<SaleTargetRange[]>("HTTP_SALESTARGETS_YEAR", params));
  const ranges = rows.flatMap(({ id, year }) =>
    isPresent(id) ? [{ id: String(id), year: String(year ?? "") }] : [],
  );
  if (ranges.length === 0) throw new ServiceError("business", { message: "尚未设置目标年度" });
  return ranges;
}

/** In the order of the sales year. */
export const listMonths = async (saleTargetRangeId: Maybe<string>, params?: object): Promise<string[]> =>
  rowsOf(await get<number[]>("HTTP_SALESTARGETS_GETALLMONTHS", { saleTargetRangeId, ...params })).map(String);

export const currentRange = (
  ranges: readonly SaleTargetRange[],
  now = new Date(),
): SaleTargetRange | undefined => ranges.find(({ year }) => Number(year) === now.getFullYear());

/** The query's period; without one, all of this year. The newest range stands in for one that doesn't exist. */
export function openingPeriod(
  ranges: readonly SaleTargetRange[],
  query: PeriodQuery,
  now = new Date(),
): Period {
  const wanted = query.year ? ranges.find(({ id }) => id === String(query.year)) : currentRange(ranges, now);
  const newest = ranges.reduce((a, b) => (Number(b.year) > Number(a.year) ? b : a));
  return { range: wanted ?? newest, month: String(query.month ?? "").replace(/\D/g, "") };
}

export const periodText = ({ range, month }: Period): string => `${range.year}年${month && `${month}月`}`;

export const periodQuery = ({ range, month }: Period): PeriodQuery => ({
  year: range.id,
  month,
  yearName: range.year,
});
