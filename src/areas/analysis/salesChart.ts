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

/** Pixels that a brand's two bars need for their labels, that the axes take, and that the card's margins take. */
const [BRAND_WIDTH, AXES_WIDTH, MARGINS] = [94, 80, 24];

export const salesChartWidth = (brands: readonly BrandRow[]): number =>
  brands.length * BRAND_WIDTH + AXES_WIDTH;

/** Such a chart scrolls sideways. */
export const isWiderThanCard = (brands: readonly BrandRow[]): boolean =>
  salesChartWidth(brands) > innerWidth - MARGINS;

export function salesChart(brands: readonly BrandRow[], period: SalesPeriod): EChartsOption {
  const bars = (name: string, color: string, figureOf: (row: BrandRow) => number | "-") => ({
    ...{
      type: "bar" as const,
      name,
      color,
      barWidth: 28,
      barGap: "60%",
      itemStyle: { borderRadius: [10, 10, 0, 0] },
    },
    data: brands.map((row) => ({ value: figureOf(row), tip: tipLines(row, period) })),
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
      left: isWiderThanCard(brands) ? 16 : "center",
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
      { ...axis, name: "销量(吨)" },
      { ...axis, name: "百分比(%)", alignTicks: true, splitLine: { show: false } },
    ],
    series: [
      { ...bars(`${period.word}销量`, BLUE, (row) => plotted(row[period.quantity])), label },
      {
        ...bars(`${period.word}完成`, OLIVE, (row) => plotted(inPercent(row[period.ratio]))),
        yAxisIndex: 1,
        label: { ...label, formatter: "{c}%", color: "#27727B" },
      },
    ],
  };
}
