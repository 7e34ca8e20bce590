/** The wheels for a target range, with or without a month. Only "确定" answers. */
import type { Period, SaleTargetRange } from "#areas/targets/period";
import { pickWheels } from "#screen/pickers";

const WHOLE_YEAR = "全年";

const yearWheel = (ranges: readonly SaleTargetRange[]) => ({
  values: ranges.map(({ id }) => id),
  displayValues: ranges.map(({ year }) => `${year}年`),
});

export async function pickRange(
  ranges: readonly SaleTargetRange[],
  shown: SaleTargetRange,
): Promise<SaleTargetRange | undefined> {
  const [chosen] = (await pickWheels([yearWheel(ranges)], { title: "目标年度", value: [shown.id] })) ?? [];
  return ranges.find(({ id }) => id === chosen);
}

export async function pickPeriod(
  ranges: readonly SaleTargetRange[],
  months: readonly string[],
  shown: Period,
): Promise<Period | undefined> {
  const monthWheel = {
    values: [WHOLE_YEAR, ...months],
    displayValues: [WHOLE_YEAR, ...months.map((month) => `${month}月`)],
  };
  const value = [shown.range.id, months.includes(shown.month) ? shown.month : WHOLE_YEAR];
  const [chosen, month = ""] =
    (await pickWheels([yearWheel(ranges), monthWheel], { title: "目标期间", value })) ?? [];
  const range = ranges.find(({ id }) => id === chosen);
  return range && { range, month: month === WHOLE_YEAR ? "" : month };
}
