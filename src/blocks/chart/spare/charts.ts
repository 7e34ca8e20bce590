/** Charts that no page shows at present. */
import type { EChartsOption } from "echarts";
import { type ChartItem, COLOURS, names, pie, SHARE } from "#blocks/chart/charts";

/**
 * Gives a pie, not columns, with the legend centred below it. The raised centre makes room for
 * that legend: in a box 200 high and at least as wide, 80% of half the height is a radius of 80
 * around 88, so the disc spans 8 to 168 and leaves 32 at the bottom. Only the first five of
 * COLOURS are handed on.
 */
export const columnCharts = (items: readonly ChartItem[], legend?: readonly string[]): EChartsOption =>
  pie({
    items,
    legend,
    legendStyle: {
      left: "center",
      bottom: 0,
      itemWidth: 10,
      itemHeight: 10,
      itemGap: 3,
      textStyle: names(8, 58),
    },
    colours: COLOURS.slice(0, 5),
    series: { radius: "80%", center: ["50%", "44%"] },
    labelWeight: 300,
    tooltip: SHARE,
  });

/** Vertical bars with vertical labels, one character a line. */
export const Cylindrical = (items: readonly ChartItem[], categories: readonly string[]): EChartsOption => ({
  color: ["#3398DB"],
  tooltip: { trigger: "axis", axisPointer: { type: "shadow" }, formatter: "{b}:{c}" },
  grid: {
    left: "3%",
    right: "4%",
    top: 24,
    bottom: "3%",
    outerBoundsMode: "same",
    outerBoundsContain: "axisLabel",
  },
  xAxis: {
    type: "category",
    data: [...categories],
    axisLabel: { interval: 0, formatter: (name: string) => [...name].join("\n") },
  },
  yAxis: { type: "value" },
  series: [{ type: "bar", name: "", barWidth: 25, data: [...items] }],
});
