/** Completion by product group or line: three bars each, with their percentages and targets in columns beside them. */
import type { EChartsOption } from "echarts";
import { html } from "lit-html";
import { plotted, THEME } from "#areas/analysis/charts";
import { asSent, type Figure, inPercent } from "#areas/analysis/replies";
import { TARGET_PERIODS } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import type { Maybe } from "#core/nullable";
import { barchartColClass } from "#screen/helpers";
import { emptytip, type Part } from "#screen/views";

/** Ratios and targets of the month, the year to date and the year. */
export interface Completion {
  name: Maybe<string>;
  /**
   * Must follow the order of `TARGET_PERIODS`, because each period's bar picks its ratio by index.
   */
  ratios: Maybe<Figure>[];
  /**
   * Printed as text only and never plotted; the order has to match that of the ratios.
   */
  targets: Maybe<Figure>[];
}

/**
 * Pixels. The plot inside the chart and the chart as a whole are both sized from these, so they
 * have to change together.
 */
const [GROUP_HEIGHT, TOP, BOTTOM] = [70, 32, 40];
const COLOURS = ["#3495FE", "#9FD563", "#FECC2D"];

/** The library draws from the bottom up, so the groups go in reversed. */
function option(rows: readonly Completion[]): EChartsOption {
  // Copied first, since `reverse` works in place and the text columns still need the caller's
  // order.
  const upwards = [...rows].reverse();
  const periods = Object.values(TARGET_PERIODS);
  // One series for each period, running over all groups. In a group, three bars of 10 with gaps of
  // one bar's width take 50 of its 70 pixels.
  const bars = periods.map((name, index) => ({
    ...{ type: "bar" as const, name, color: COLOURS[index], barWidth: 10, barGap: "100%" },
    data: upwards.map(({ ratios }) => plotted(inPercent(ratios[index]))),
  }));
  // The plot gets a fixed height and may not shrink to fit its labels; otherwise the groups would
  // drift away from the text rows beside them. The names wrap at 56 pixels to fit the left margin
  // of 72.
  return {
    legend: { top: 4, itemWidth: 10, itemHeight: 10, itemGap: 6, textStyle: { fontSize: 11 } },
    grid: { left: 72, right: 14, top: TOP, height: rows.length * GROUP_HEIGHT, outerBoundsMode: "none" },
    xAxis: { type: "value", splitNumber: 2, axisLabel: { fontSize: 10, hideOverlap: true } },
    yAxis: {
      type: "category",
      data: upwards.map(({ name }) => name ?? ""),
      axisLabel: { interval: 0, fontSize: 11, width: 56, overflow: "break" },
    },
    series: bars,
  };
}

export function completionBars(rows: readonly Completion[], targetTitle: string): Part {
  if (rows.length === 0) return emptytip();
  // Builds a cell for each row in the order given, which is also the chart's order from top to
  // bottom.
  const column = (title: string, texts: (row: Completion) => string[]) => html`<div class="completion-column">
    <small class="completion-title">${title}</small>
    ${rows.map((row) => html`<p class="completion-cell">${texts(row).map((text, index) => html`<span class=${barchartColClass(index)}>${text}</span>`)}</p>`)}
  </div>`;
  // Three rows make a chart of 210 + 32 + 40 = 282 pixels, with the legend above the plot and the
  // axis labels below it.
  return html`<div class="completion-bars">
    ${chart(option(rows), { theme: THEME, height: rows.length * GROUP_HEIGHT + TOP + BOTTOM })}
    ${column("百分比", ({ ratios }) => ratios.map((ratio) => asSent(inPercent(ratio), "%")))}
    ${column(targetTitle, ({ targets }) => targets.map((target) => asSent(target)))}
  </div>`;
}
