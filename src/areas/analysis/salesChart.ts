/** The brands of one product group in one period: volume and completion side by side. */
import type { EChartsOption } from "echarts";
import { html, nothing, render } from "lit-html";
import { BLUE, CONTAIN_LABELS, plotted } from "#areas/analysis/charts";
import { asSent, inPercent } from "#areas/analysis/replies";
import type { BrandRow, SalesFigures } from "#areas/analysis/salesReport";
import { swatch } from "#blocks/chart/slices";

type Field = keyof SalesFigures;
export interface SalesPeriod {
  /** What the names of the two series begin with. */
  word: string;
  quantity: Field;
  ratio: Field;
  target: Field;
  change?: Field;
}

export const SALES_PERIODS = {
  month: {
    ...{ word: "本月", quantity: "currentMonthQuantity", ratio: "currentMonthRapio" },
    ...{ target: "currentMonthTarget", change: "currentSumUp" },
  },
  current: { word: "当前", quantity: "endMonthQuantity", ratio: "endMonthRapio", target: "endMonthTarget" },
  year: {
    word: "本年",
    quantity: "totalQuantity",
    ratio: "totalMonthRapio",
    target: "totalTarget",
    change: "totalSumUp",
  },
} as const satisfies Record<string, SalesPeriod>;

const OLIVE = "rgba(181,195,52,1)";

type TipLine = [colour: string, name: string, value: string];

export function tipLines(row: BrandRow, { word, quantity, ratio, change }: SalesPeriod): TipLine[] {
  const lines: TipLine[] = [
    [BLUE, `${word}销量`, asSent(row[quantity])],
    [OLIVE, `${word}完成`, asSent(inPercent(row[ratio]), "%")],
  ];
  return change ? [...lines, ["#FECC2D", "同比增减", asSent(inPercent(row[change]), "%")]] : lines;
}

/** An element, because the library would read a text as markup. */
function tooltip(params: unknown): HTMLElement {
  const [first] = params as { name: string; data?: { tip?: TipLine[] } }[];
  const line = ([colour, name, value]: TipLine) =>
    html`<div class="analysis-tip">${swatch(colour)}${name}:  ${value}</div>`;
  const element = document.createElement("div");
  render(html`${first?.name}${first?.data?.tip?.map(line) ?? nothing}`, element);
  return element;
}

/** Pixels of a bar, of a digit above it, and what the axes and the card's margins take. */
const [BAR, DIGIT, AXES_WIDTH, MARGINS] = [28, 6, 80, 24];

/** The room for each bar: the service sends ratios with any number of decimals. */
function roomOf(brands: readonly BrandRow[], { quantity, ratio }: SalesPeriod): number {
  const labels = brands.flatMap((row) => [plotted(row[quantity]), `${plotted(inPercent(row[ratio]))}%`]);
  return Math.max(45, ...labels.map((label) => String(label).length * DIGIT + 6));
}

export const salesChartWidth = (brands: readonly BrandRow[], period: SalesPeriod): number =>
  brands.length * (2 * roomOf(brands, period) + 4) + AXES_WIDTH;

/** Such a chart scrolls sideways. */
export const isWiderThanCard = (brands: readonly BrandRow[], period: SalesPeriod): boolean =>
  salesChartWidth(brands, period) > innerWidth - MARGINS;

const STEPS = 4;

/** The next of 1, 2, 5, 10, 20 …; 1 for an axis without figures. */
function roundStep(step: number): number {
  if (!step) return 1;
  const power = 10 ** Math.floor(Math.log10(step));
  return Number(([1, 2, 5, 10].find((one) => one * power >= step)! * power).toPrecision(1));
}

/**
 * Axes choose their own range, and begin at 0 while no figure is negative. After returns of goods one may be, and then
 * the bars of both axes have to start from one line: it lies as many steps above the bottom on either side.
 */
export function sharedZero(axes: readonly (readonly (number | "-")[])[]) {
  const extents = axes.map((figures) => {
    const numbers = figures.filter((figure) => figure !== "-");
    return { low: Math.max(0, ...numbers.map((one) => -one)), high: Math.max(0, ...numbers) };
  });
  const depth = Math.max(...extents.map(({ low, high }) => low / (low + high || 1)));
  if (depth === 0) return axes.map(() => ({}));
  const below = Math.min(STEPS - 1, Math.max(1, Math.round(depth * STEPS)));
  const above = STEPS - below;
  return extents.map(({ low, high }) => {
    const interval = roundStep(Math.max(low / below, high / above));
    return { min: -below * interval, max: above * interval, interval };
  });
}

export function salesChart(brands: readonly BrandRow[], period: SalesPeriod): EChartsOption {
  const volumes = brands.map((row) => plotted(row[period.quantity]));
  const ratios = brands.map((row) => plotted(inPercent(row[period.ratio])));
  const [left, right] = sharedZero([volumes, ratios]);
  const bars = (name: string, color: string, figures: (number | "-")[]) => ({
    ...{
      type: "bar" as const,
      name,
      color,
      barWidth: BAR,
      barGap: `${(roomOf(brands, period) / BAR - 1) * 100}%`,
      itemStyle: { borderRadius: [10, 10, 0, 0] },
    },
    data: brands.map((row, index) => ({ value: figures[index]!, tip: tipLines(row, period) })),
  });
  const label = { show: true, position: "top", fontSize: 10 } as const;
  const axis = {
    type: "value",
    nameGap: 22,
    nameTextStyle: { fontSize: 11 },
    axisLabel: { fontSize: 10 },
  } as const;
  return {
    tooltip: { trigger: "axis", formatter: tooltip },
    legend: {
      left: isWiderThanCard(brands, period) ? 16 : "center",
      bottom: 15,
      padding: 0,
      itemWidth: 12,
      itemHeight: 12,
    },
    grid: { left: 8, right: 8, top: 6, bottom: "20%", ...CONTAIN_LABELS },
    xAxis: {
      type: "category",
      data: brands.map(({ productBrandName }) => productBrandName ?? ""),
      axisLabel: { interval: 0, fontSize: 11, width: 70, overflow: "break" },
    },
    yAxis: [
      { ...axis, ...left, name: "销量(吨)" },
      { ...axis, ...right, name: "百分比(%)", alignTicks: true, splitLine: { show: false } },
    ],
    series: [
      { ...bars(`${period.word}销量`, BLUE, volumes), label },
      {
        ...bars(`${period.word}完成`, OLIVE, ratios),
        yAxisIndex: 1,
        label: { ...label, formatter: "{c}%", color: "#27727B" },
      },
    ],
  };
}
