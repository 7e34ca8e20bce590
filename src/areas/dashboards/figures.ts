/** Reads the figures of a dashboard's reply. They come as numbers or as text, and any may be null. */
import type { DashboardSection, Figure } from "#areas/dashboards/dashboard";
import type { ChartItem } from "#blocks/chart/charts";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";

export const chartItem = ({ name, numberVal }: Figure): ChartItem => ({
  name: name ?? "",
  value: Number(numberVal) || 0,
});

export const isEmpty = (figure: Figure): boolean => chartItem(figure).value === 0;

export const childrenOf = (section: Maybe<DashboardSection>): Figure[] => rowsOf(section?.childData);

/** The first section holds the rate and then the figures it comes from; the second holds the details. */
export function readRate([summary, details]: readonly DashboardSection[]) {
  const [rate, ...figures] = childrenOf(summary);
  const percent = Number.parseFloat(String(rate?.numberVal));
  return Number.isNaN(percent) ? undefined : { percent, figures, details: childrenOf(details) };
}

/** An execution reply lists its figures, then the breakdown of each. `count` is the number of figures. */
export function readExecution(sections: readonly DashboardSection[], count = Math.ceil(sections.length / 2)) {
  return {
    figures: sections.slice(0, count),
    breakdowns: sections
      .slice(count, 2 * count)
      .map((section) => childrenOf(section).filter((one) => !isEmpty(one))),
  };
}
