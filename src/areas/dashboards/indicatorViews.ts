/** How an indicator's reply is shown. The figures are markup, so they needn't wait for the chart library. */
import type { EChartsOption, PieSeriesOption } from "echarts";
import { html, nothing, type TemplateResult } from "lit-html";
import type { DashboardSection, Figure, Indicator } from "#areas/dashboards/dashboard";
import { chartItem, isEmpty, readExecution, readRate } from "#areas/dashboards/figures";
import { chart } from "#blocks/chart/chart";
import { Annular, type gaugeCharts, pieCharts } from "#blocks/chart/charts";
import { blankPie, sliceColours, swatch } from "#blocks/chart/slices";
import { isPresent } from "#core/nullable";
import { figure } from "#screen/helpers/amounts";
import { emptytip, figureStrip, type Part } from "#screen/views";

type View = Indicator["view"];

export const labelledFigures = (figures: readonly Figure[]): TemplateResult =>
  figureStrip(
    Object.fromEntries(figures.map(({ name, numberVal }) => [name ?? "", numberVal])),
    `dashboard-figures of-${figures.length}`,
  );

const detailList = (figures: readonly Figure[], unit = "", colours: readonly string[] = []) => html`
  <ul class="dashboard-details">${figures.map(
    ({ name, numberVal }, index) => html`<li>
      ${swatch(colours[index])}<span>${name}</span>
      <b class="num">${figure(numberVal)}</b>${unit && html`<small>${unit}</small>`}
    </li>`,
  )}</ul>`;

/**
 * On a narrow phone the builders' legend cuts long names and runs into the labels. The list below the chart names the
 * slices instead, so the pie moves to the middle.
 */
function pieWithList(
  option: EChartsOption,
  figures: readonly Figure[],
  unit = "",
  changes: PieSeriesOption = {},
): Part {
  const colours = sliceColours(figures);
  const series: PieSeriesOption = {
    ...(option.series as PieSeriesOption[])[0],
    // The library would draw even a figure of 0 as a slice, as each has a least angle.
    data: figures
      .map((figure, index) => ({ ...chartItem(figure), itemStyle: { color: colours[index] } }))
      .filter(({ value }) => value !== 0),
    center: ["50%", "50%"],
    avoidLabelOverlap: true,
    labelLine: { length: 16, length2: 6 },
    ...changes,
  };
  return [
    chart({
      ...option,
      legend: { show: false },
      series: [figures.every(isEmpty) ? blankPie(series) : series],
    }),
    detailList(figures, unit, colours),
  ];
}

export const pieOf = (figures: readonly Figure[], unit = ""): Part =>
  pieWithList(pieCharts(figures.map(chartItem)), figures, unit);

const doughnutOf = (slices: readonly Figure[] = []): Part =>
  slices.length
    ? pieWithList(Annular(slices.map(chartItem)), slices, "", { radius: ["42%", "70%"] })
    : emptytip();

/** A pie and the list of its slices, which are counted in `unit`. */
export const pie =
  (unit: string): View =>
  (sections) =>
    sections.every(isEmpty) ? emptytip() : pieOf(sections, unit);

/** A rate as a gauge or a ring. */
export const rate =
  (builder: typeof gaugeCharts): View =>
  (sections) => {
    const reply = readRate(sections);
    if (!reply) return emptytip();
    return [chart(builder(reply.percent)), labelledFigures(reply.figures), detailList(reply.details)];
  };

/** Two pies of two slices each. Here zero is a figure like any other. */
export function patrolPies(sections: DashboardSection[]): Part {
  const pairs = [sections.slice(0, 2), sections.slice(2, 4)];
  const hasFigures = (pair: Figure[]) => pair.some(({ numberVal }) => isPresent(numberVal));
  if (!pairs.some(hasFigures)) return emptytip();
  return pairs.map((pair) => panelOf(hasFigures(pair) ? pieOf(pair) : emptytip()));
}

export interface Panel {
  /** The figure's name by default. */
  heading?: string;
  note?: string;
}

/** The headline figures, and a doughnut in each panel. `count` is for a service with a fixed number of figures. */
export const doughnuts =
  (panels: readonly Panel[], count?: number): View =>
  (sections) => {
    const { figures, breakdowns } = readExecution(sections, count);
    const panel = ({ heading, note }: Panel, index: number) =>
      panelOf(
        html`<h3>${heading ?? figures[index]?.name}</h3>${sentence(note)}${doughnutOf(breakdowns[index])}`,
      );
    return [labelledFigures(figures), panels.map(panel)];
  };

export const sentence = (text?: string): Part =>
  text ? html`<p class="dashboard-note">${text}</p>` : nothing;

const panelOf = (inner: Part) => html`<div class="dashboard-panel">${inner}</div>`;
