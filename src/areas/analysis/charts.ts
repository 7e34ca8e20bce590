/** The charts of the analyses: each function makes the option of one chart from its figures. */
import type { EChartsOption, PieSeriesOption } from "echarts";
import { type Figure, type Indicator, isNumeric } from "#areas/analysis/replies";
import type { Maybe } from "#core/nullable";

export const THEME = "businessblue";
export const BLUE = "#3495FE";
/** Keeps the axis labels inside the plot's margins. */
export const CONTAIN_LABELS = { outerBoundsMode: "same", outerBoundsContain: "all" } as const;

/** "-" is the library's word for a figure that is missing. */
export const plotted = (value: Maybe<Figure>): number | "-" => (isNumeric(value) ? Number(value) : "-");

export interface Trend {
  title: string;
  unit: string;
  labels: Maybe<string>[];
  values: Maybe<Figure>[];
  showsValues?: boolean;
  zoom?: ("slider" | "inside")[];
}

export const trendChart = ({
  title,
  unit,
  labels,
  values,
  showsValues,
  zoom = [],
}: Trend): EChartsOption => ({
  title: { text: title, left: "center", top: 6, textStyle: { fontSize: 12 } },
  tooltip: { trigger: "axis", axisPointer: { type: "line" }, confine: true },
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

/** Where nothing has a share, the pie is a grey disc instead of equal slices. */
function pieSeries(slices: readonly Indicator[], series: PieSeriesOption): PieSeriesOption[] {
  const isBlank = !slices.some(({ value }) => Number(value) > 0);
  const data = slices.map(({ name, value }) => ({ name: name ?? "", value: isBlank ? "-" : plotted(value) }));
  const pie = { type: "pie", ...series, data } as PieSeriesOption;
  const disc = { type: "pie", radius: series.radius, center: series.center, data: [] } as PieSeriesOption;
  return isBlank ? [pie, { ...disc, emptyCircleStyle: { color: "#eef0f4" } }] : [pie];
}

/** A breakdown of an indicator. Percentages are no shares of a whole, so they get no pie. */
export function breakdownPie(
  slices: readonly Indicator[],
  legend: "scroll" | "plain",
): EChartsOption | undefined {
  if (slices.length === 0 || String(slices[0]?.value).includes("%")) return undefined;
  return {
    tooltip: { trigger: "item", confine: true },
    legend: {
      ...{ type: legend, top: 4, itemWidth: 10, itemHeight: 10, itemGap: 8 },
      textStyle: { fontSize: 11, width: 88, overflow: "truncate" },
    },
    series: pieSeries(slices, {
      // The pie keeps to a band of the holder, which leaves its labels room at the sides.
      top: "middle",
      height: 180,
      radius: "70%",
      center: ["50%", "60%"],
      // Thin slices are named by the legend and by the list below; their labels would run into each other.
      minShowLabelAngle: slices.length > 5 ? 45 : 20,
      label: {
        formatter: "{b}: {c}\n({d}%)",
        fontSize: 10,
        overflow: "break",
        alignTo: "edge",
        edgeDistance: 8,
      },
      labelLine: { length: 8, length2: 5 },
    }),
  };
}

const TYPE_COLOURS =
  "#3495FE #9FD563 #FECC2D #8E9BF2 #33C3C8 #F58B52 #C49BEF #8FA3BF #F08FAE #5FC297 #D2AE79";

/** The shares of the customer types; the service sends them in percent. */
export function customerTypePie(types: Maybe<readonly Indicator[]>): EChartsOption {
  const slices = types ?? ["零售商", "种田大户", "直销户"].map((name) => ({ name }));
  const [pie, ...disc] = pieSeries(slices, {
    name: "客户类型占比",
    radius: "60%",
    center: ["45%", "50%"],
    minShowLabelAngle: 45,
    label: { position: "inside", formatter: "{d}%", fontSize: 12, fontWeight: 300, color: "#000" },
    labelLayout: { hideOverlap: true },
  });
  const colours = TYPE_COLOURS.split(" ");
  const data = pie?.data?.map((slice, index) => ({
    ...(slice as object),
    itemStyle: { color: colours[index] },
  }));
  return {
    tooltip: { trigger: "item", formatter: "{a}<br/>{b} : {c} %", confine: true },
    legend: {
      ...{ type: "scroll", orient: "vertical", top: 40, right: 0, itemWidth: 15, itemHeight: 15, padding: 2 },
      textStyle: { color: "#000", fontSize: 11, width: 48, overflow: "truncate" },
    },
    series: [{ ...pie, data }, ...disc],
  };
}

export interface Bars {
  name: string;
  colour: string;
  values: Maybe<Figure>[];
}

export const channelBarsHeight = (count: number): number => 130 + 40 * count;

/** Horizontal bars, the first category at the bottom. */
export const channelBars = (categories: Maybe<string>[], series: Bars[]): EChartsOption => ({
  legend: { top: "7%" },
  tooltip: { trigger: "axis", axisPointer: { type: "shadow" }, confine: true },
  grid: {
    left: "3%",
    right: "4%",
    top: 0.07 * channelBarsHeight(categories.length) + 40,
    bottom: "20%",
    ...CONTAIN_LABELS,
  },
  xAxis: { type: "value", min: 0, boundaryGap: [0, "1%"], minInterval: 1, splitNumber: 4 },
  yAxis: {
    type: "category",
    data: categories.map((name) => name ?? ""),
    axisLabel: { interval: 0, width: 84, overflow: "break" },
  },
  series: series.map(({ name, colour, values }) => ({
    ...{ type: "bar", name, color: colour, barMaxWidth: 16 },
    data: values.map(plotted),
  })),
});
