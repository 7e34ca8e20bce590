/** A sample of three kinds of chart, with fixed figures. No screen leads here. */
import { html } from "lit-html";
import { pieOf } from "#areas/dashboards/indicatorViews";
import { chart } from "#blocks/chart/chart";
import { cyclicCharts, gaugeCharts } from "#blocks/chart/charts";
import { Page } from "#screen/page";
import { content, navbar, section } from "#screen/views";

const CHANNELS = Object.entries({ 餐饮: 865, 商超: 643, 连锁: 430, 卖场: 120, 烟酒: 320 });

export default class ChartSamplePage extends Page {
  view() {
    const charts = [
      section("渠道分布", pieOf(CHANNELS.map(([name, numberVal]) => ({ name, numberVal })))),
      section("完成率", chart(gaugeCharts(46))),
      section("覆盖率", chart(cyclicCharts(75))),
    ];
    return html`${navbar({ title: "图表示例" })}${content(charts, "dashboard")}`;
  }
}
