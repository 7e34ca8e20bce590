/** Every kind of chart with the numbers of the query. */
import { html } from "lit-html";
import { chart } from "#blocks/chart/chart";
import * as charts from "#blocks/chart/charts";
import { Cylindrical, columnCharts } from "#blocks/chart/spare/charts";
import { Page } from "#screen/page";
import { content, navbar, section } from "#screen/views";

const [items, long] = [
  [
    { name: "餐饮", value: 865 },
    { name: "商超", value: 643 },
    { name: "连锁", value: 430 },
    { name: "卖场", value: 120 },
    { name: "烟酒", value: 320 },
  ],
  Array.from({ length: 16 }, (_, index) => ({
    name: `济南市历下区泉城路第${index + 1}分店`,
    value: 40 + index * 7,
  })),
];

export default class SampleChartsPage extends Page {
  option?: ReturnType<typeof charts.pieCharts>;

  override pageInit() {
    Object.assign(window, { sample: this, charts });
  }

  view() {
    const shown = {
      pieCharts: charts.pieCharts(items),
      long: charts.pieCharts(long),
      gaugeCharts: charts.gaugeCharts(46),
      cyclicCharts: charts.cyclicCharts(75),
      columnCharts: columnCharts(items),
      percentage: charts.percentage(33.333),
      Annular: charts.Annular(items),
      Cylindrical: Cylindrical(
        items,
        items.map(({ name }) => `${name}渠道`),
      ),
      waiting: this.option,
    };
    return html`${navbar({ title: "图表" })}${content(
      Object.entries(shown).map(([id, option]) => section(id, chart(option, { id }))),
    )}`;
  }
}
