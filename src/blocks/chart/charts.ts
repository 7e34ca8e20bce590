/**
 * The dashboards' charts: each function builds one chart's option from its numbers, so that all dashboards look alike.
 * Render them with `chart` of `#blocks/chart/chart`.
 */
import type { EChartsOption, GaugeSeriesOption, PieSeriesOption } from "echarts";
import { toFixed } from "#core/numbers";

export interface ChartItem {
  value: number;
  name: string;
}

/** The slices of a pie, by position. */
export const COLOURS =
  "#3773BA #C13936 #8EB341 #7654A0 #2D99B6 #FFD700 #FFA500 #008000 #008080 #1E90FF #483D8B #DB7093 #DC143C #8A2BE2 #D2B48C".split(
    " ",
  );
const RAISED = { shadowBlur: 10, shadowOffsetX: 0, shadowColor: "rgba(0, 0, 0, 0.5)" };

interface PieSettings {
  items: readonly ChartItem[];
  /** The entries of the legend, which lists all items unless told otherwise. */
  legend?: readonly string[];
  legendStyle: object;
  /** By position in the list; further slices, and a pie without colours, use the library's. */
  colours?: readonly string[];
  series: PieSeriesOption;
  labelWeight: number;
  tooltip: object;
}

export function pie({
  items,
  legend,
  legendStyle,
  colours = [],
  series,
  labelWeight,
  tooltip,
}: PieSettings): EChartsOption {
  return {
    tooltip: { trigger: "item", ...tooltip },
    legend: { type: "scroll", data: [...(legend ?? items.map(({ name }) => name))], ...legendStyle },
    series: [
      {
        type: "pie",
        name: "",
        data: items.map((item, index) => ({ ...item, itemStyle: { color: colours[index] } })),
        label: { show: true, formatter: "{d}%", fontWeight: labelWeight, fontSize: 12 },
        labelLine: { length: 1, length2: 6 },
        // Labels of narrower slices would run into each other.
        minShowLabelAngle: 9,
        emphasis: { itemStyle: RAISED },
        ...series,
      },
    ],
  };
}

/** Names longer than this would run into the pie. */
export const names = (fontSize: number, width: number) => ({ fontSize, width, overflow: "truncate" });
const besides = (textStyle: object) => ({
  ...{ orient: "vertical", left: "left", top: 0 },
  ...{ itemWidth: 15, itemHeight: 12, itemGap: 8 },
  textStyle,
});
export const SHARE = { formatter: "{b} : {c} ({d}%)" };

/** In degrees. However many small slices there are, they leave half of the pie to the large ones. */
const leastAngle = ({ length }: readonly ChartItem[]): number => Math.min(10, 180 / length);

export const pieCharts = (items: readonly ChartItem[], legend?: readonly string[]): EChartsOption => ({
  backgroundColor: "#fff",
  ...pie({
    items,
    legend,
    legendStyle: besides(names(10, 58)),
    colours: COLOURS,
    series: { radius: "73%", center: ["60%", "46%"], minAngle: leastAngle(items) },
    labelWeight: 500,
    tooltip: SHARE,
  }),
});

export const Annular = (items: readonly ChartItem[], legend?: readonly string[]): EChartsOption =>
  pie({
    items,
    legend,
    legendStyle: besides(names(12, 80)),
    series: {
      radius: ["30%", "50%"],
      center: ["60%", "45%"],
      minAngle: leastAngle(items),
      avoidLabelOverlap: false,
      emphasis: { itemStyle: RAISED, label: { show: false, fontSize: 15, fontWeight: "bold" } },
    },
    labelWeight: 500,
    tooltip: { formatter: "{b}: {c} ({d}%)", position: ["25%", "50%"] },
  });

/** How much of the whole is covered, as a ring around the figure. It is laid out for a chart 220 px high. */
function ring(percent: number, legendStyle: object): EChartsOption {
  const [covered, open] = ["覆盖率", "未覆盖率"];
  const hidden = { label: { show: false }, labelLine: { show: false } };
  const colour = (color: typeof COVERED | string, borderWidth: number) => ({
    itemStyle: { color, borderColor: color, borderWidth },
  });
  const parts = [
    { value: percent, name: covered, ...colour(COVERED, 1) },
    { value: toFixed(Math.max(0, 100 - percent), 2), name: open, ...colour("#cff3ed", 0) },
  ] as PieSeriesOption["data"];
  const text = `${percent}%`;
  // A figure with two decimals would touch the ring at full size.
  const fontSize = text.length > 5 ? 24 : 30;
  return {
    backgroundColor: "#fff",
    title: {
      text,
      subtext: covered,
      left: "center",
      top: 85,
      itemGap: 2,
      textStyle: { color: "#000", fontSize, fontFamily: "DINAlternate-Bold, sans-serif" },
      subtextStyle: { fontSize: 13, fontFamily: "PingFangSC-Regular, sans-serif" },
    },
    tooltip: { trigger: "item", formatter: "{b} :{d}%" },
    legend: { left: "center", bottom: 0, data: [covered, open], ...legendStyle },
    series: [
      {
        type: "pie",
        name: "",
        center: ["50%", "50%"],
        radius: ["50%", "70%"],
        data: parts,
        ...hidden,
        emphasis: hidden,
      },
    ],
  } as EChartsOption;
}

const COVERED = {
  type: "linear" as const,
  ...{ x: 0, y: 0, x2: 0, y2: 1 },
  colorStops: [
    { offset: 0, color: "#7940FE" },
    { offset: 1, color: "#2A69EC" },
  ],
};

export const cyclicCharts = (percent: number): EChartsOption =>
  ring(percent, { itemWidth: 10, itemHeight: 10, textStyle: { color: "#333", fontSize: 12 } });

export const percentage = (percent: number): EChartsOption =>
  ring(percent, { itemWidth: 15, itemHeight: 12, itemGap: 8, textStyle: { fontSize: 10 } });

/** A rate of completion on a dial. */
export function gaugeCharts(percent: number): EChartsOption {
  const dial: GaugeSeriesOption = {
    type: "gauge",
    name: "",
    radius: "100%",
    center: ["50%", "50%"],
    data: [{ value: percent, name: "完成率" }],
    axisLine: {
      lineStyle: {
        width: 20,
        color: [
          [0.2, "#FB403D"],
          [0.8, "#F9A92C"],
          [1, "#87D332"],
        ],
      },
    },
    splitLine: { length: 20, distance: 0, lineStyle: { color: "#fff" } },
    axisTick: { length: 8, distance: 0, lineStyle: { color: "#fff" } },
    axisLabel: { color: "inherit", fontSize: 10, fontWeight: "bolder", padding: 1, distance: 5 },
    pointer: { width: 6, itemStyle: { color: "inherit" } },
    // Both stand in the dial's gap, where the pointer can't cover them.
    detail: {
      formatter: "{value}%",
      color: "inherit",
      fontSize: 16,
      fontWeight: "bolder",
      offsetCenter: [0, "52%"],
    },
    title: { fontSize: 13, offsetCenter: [0, "72%"] },
  };
  return { tooltip: { formatter: "{b} : {c}%" }, series: [dial] };
}
