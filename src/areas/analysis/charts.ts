/** The charts of the analyses: each function makes the option of one chart from its figures. */
import type { EChartsOption, PieSeriesOption } from "echarts";
import type { Figure, Indicator } from "#areas/analysis/replies";
import { blankPie, sliceColours } from "#blocks/chart/slices";
import type { Maybe } from "#core/nullable";
import { isNumeric } from "#core/numbers";
import { withoutStrayDigits } from "#screen/helpers/amounts";

export const THEME = "businessblue";
export const BLUE = "#3495FE";
/** Keeps the axis labels inside the plot's margins. */
export const CONTAIN_LABELS = { outerBoundsMode: "same", outerBoundsContain: "all" } as const;

/** "-" is the library's word for a figure that is missing. */
export const plotted = (value: Maybe<Figure>): number | "-" =>
  isNumeric(value) ? withoutStrayDigits(value) : "-";

export interface Trend {
  title: string;
  unit: string;
  labels: Maybe<string>[];
  values: Maybe<Figure>[];
  showsValues?: boolean;
  zoom?: ("slider" | "inside")[];
}

/** Stands between the axes of a chart without points. */
const NO_DATA = {
  text: "暂无数据",
  left: "center",
  top: "middle",
  textStyle: { fontSize: 14, fontWeight: 400, color: "#646d7d" },
};

export const trendChart = ({
  title,
  unit,
  labels,
  values,
  showsValues,
  zoom = [],
}: Trend): EChartsOption => ({
  title: [
    { text: title, left: "center", top: 6, textStyle: { fontSize: 12 } },
    { ...NO_DATA, show: values.length === 0 },
  ],
  tooltip: { trigger: "axis", axisPointer: { type: "line" } },
  grid: { left: 14, right: 18, top: 26, bottom: zoom.length > 0 ? 48 : 12, ...CONTAIN_LABELS },
  xAxis: { type: "category", data: labels.map((label) => label ?? "") },
  yAxis: { type: "value", name: unit, minInterval: 1, boundaryGap: [0, "10%"] },
  dataZoom: zoom.map((type) => ({
    ...{ type, start: 10, end: 60 },
    ...{ left: 24, right: 28, bottom: 14, height: 22, showDetail: false, brushSelect: false },
  })),
  series: [
    {
      type: "line",
      smooth: true,
      data: values.map(plotted),
      areaStyle: { opacity: 0.08 },
      label: { show: Boolean(showsValues), fontSize: 9 },
      labelLayout: { hideOverlap: true },
    },
  ],
});

/** A pie without any share keeps its slices, unsized, so that the legend still lists them. */
function pieSeries(slices: readonly Indicator[], series: PieSeriesOption): PieSeriesOption[] {
  const isBlank = !slices.some(({ value }) => Number(value) > 0);
  const colours = sliceColours(slices);
  const data = slices.map(({ name, value }, index) => ({
    name: name ?? "",
    value: isBlank ? "-" : plotted(value),
    itemStyle: { color: colours[index] },
  }));
  const pie = { type: "pie", ...series, data } as PieSeriesOption;
  return isBlank ? [pie, blankPie(series)] : [pie];
}

const longest = (texts: readonly Maybe<Figure>[]): number =>
  Math.max(0, ...texts.map((text) => String(text ?? "").length));

/** Whether a legend or labels can name these slices on a narrow phone. If not, only the list below the pie does. */
const canName = (slices: readonly Indicator[], most: number): boolean =>
  slices.length <= most && longest(slices.map(({ name }) => name)) <= 4;

/** A breakdown of an indicator. Percentages are no shares of a whole, so they get no pie. */
export function breakdownPie(
  slices: readonly Indicator[],
  legend: "scroll" | "plain",
): EChartsOption | undefined {
  if (slices.length === 0 || String(slices[0]?.value).includes("%")) return undefined;
  const isNamed = canName(slices, 4);
  return {
    tooltip: { trigger: "item" },
    legend: {
      ...{ show: isNamed, type: legend, top: 4, itemWidth: 10, itemHeight: 10, itemGap: 8 },
      textStyle: { fontSize: 11 },
    },
    series: pieSeries(
      slices,
      isNamed
        ? {
            // The pie keeps to a band of its container, which leaves the labels room at the sides.
            ...{ top: 20, height: 180, radius: "70%", center: ["50%", "60%"] },
            label: {
              formatter: "{b}: {c}\n({d}%)",
              fontSize: 11,
              lineHeight: 14,
              overflow: "break",
              alignTo: "edge",
              edgeDistance: 14,
            },
            labelLine: { length: 12, length2: 5 },
          }
        : {
            ...{ radius: "66%", center: ["50%", "50%"], minShowLabelAngle: 3 },
            label: { formatter: "{d}%", fontSize: 11 },
            labelLine: { length: 10, length2: 3 },
          },
    ),
  };
}

/** The shares of the customer types; the service sends them in percent. */
export function customerTypePie(types: Maybe<readonly Indicator[]>): EChartsOption {
  const slices = types ?? ["零售商", "种田大户", "直销户"].map((name) => ({ name }));
  const hasLegend = canName(slices, 8);
  return {
    tooltip: { trigger: "item", formatter: "{a}<br/>{b} : {c} %" },
    legend: {
      ...{
        show: hasLegend,
        orient: "vertical",
        top: 40,
        right: 4,
        itemWidth: 15,
        itemHeight: 15,
        padding: 2,
      },
      textStyle: { color: "#000", fontSize: 11 },
    },
    series: pieSeries(slices, {
      name: "客户类型占比",
      radius: "60%",
      center: [hasLegend ? "45%" : "50%", "50%"],
      minShowLabelAngle: 45,
      label: { position: "inside", formatter: "{d}%", fontSize: 12, fontWeight: 300 },
      labelLayout: { hideOverlap: true },
    }),
  };
}

export interface Bars {
  name: string;
  unit: string;
  colour: string;
  values: Maybe<Figure>[];
}

/** Names wrap after seven characters, and the rows grow with them. */
export const channelBarsHeight = (categories: readonly Maybe<string>[]): number =>
  80 + Math.max(40, 16 * Math.ceil(longest(categories) / 7)) * categories.length;

/** Horizontal bars, the first category at the bottom. */
export const channelBars = (categories: Maybe<string>[], series: Bars[]): EChartsOption => ({
  legend: { top: 4, itemWidth: 10, itemHeight: 10 },
  tooltip: { trigger: "axis", axisPointer: { type: "shadow" } },
  grid: {
    left: "3%",
    // Room for the figure after the longest bar.
    right: 24 + 6 * longest(series.flatMap(({ values }) => values)),
    top: 34,
    bottom: 12,
    ...CONTAIN_LABELS,
  },
  xAxis: {
    ...{ type: "value", min: 0, minInterval: 1, splitNumber: 3 },
    boundaryGap: [0, "1%"],
    axisLabel: { hideOverlap: true, fontSize: 10 },
  },
  yAxis: {
    type: "category",
    data: categories.map((name) => name ?? ""),
    axisLabel: { interval: 0, width: 84, overflow: "break" },
  },
  series: series.map(({ name, unit, colour, values }) => ({
    ...{ type: "bar", name, color: colour, barMaxWidth: 16 },
    label: { show: true, position: "right", formatter: `{c}${unit}`, fontSize: 10 },
    data: values.map(plotted),
  })),
});
