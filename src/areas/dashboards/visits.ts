/** The dashboards about visits, and about the terminals that go without them. */
import type { Dashboard, Indicator, Overview } from "#areas/dashboards/dashboard";
import { pie, rate } from "#areas/dashboards/indicatorViews";
import { terminalCount } from "#areas/dashboards/terminals";
import { cyclicCharts, gaugeCharts } from "#blocks/chart/charts";

const visited = (text: string) =>
  terminalCount(text, "visit-count", "统计该区域下选定时间范围内的已拜访的终端总数。");

const RATES: Indicator[] = [
  {
    text: "拜访完成率",
    tail: "visit-finish-rate",
    sentence: "统计该区域下选定时间范围内，已完成的拜访数占总拜访数的比例。",
    view: rate(gaugeCharts),
  },
  {
    text: "拜访覆盖率",
    tail: "visit-cover-rate",
    sentence: "统计该区域下选定时间范围内，有拜访记录的终端数占终端总数的比例。",
    view: rate(cyclicCharts),
  },
];

const unvisited = (days: number, text = `${days}天未拜访终端`): Indicator => ({
  ...terminalCount(text, `active-count/${days}`, `统计该区域下，超过${days}天未拜访的终端数量。`),
  hidesPeriod: true,
});

const overview: Overview = {
  tail: "visit-total",
  figures: {
    visitCount: "拜访次数(次)",
    visitedCount: "拜访终端(家)",
    finishRate: "完成率",
    coverRate: "覆盖率",
  },
};

export const ksVisits: Dashboard = {
  title: "拜访分析",
  unit: "ks",
  overview: { ...overview, flags: (usual) => ({ ...usual, isYear: false }) },
  indicators: [
    {
      text: "拜访次数",
      tail: "visit-id-count",
      sentence: "统计该区域下选定时间范围内的拜访总次数。",
      view: pie("次"),
    },
    visited("拜访终端数"),
    ...RATES,
    unvisited(30),
    unvisited(90),
  ],
};

export const mrvVisits: Dashboard = {
  title: "拜访分析",
  unit: "mrv",
  overview,
  indicators: [visited("拜访次数"), ...RATES, unvisited(30), unvisited(90)],
};

export const sdlVisits: Dashboard = {
  ...mrvVisits,
  unit: "sdl",
  indicators: [visited("拜访次数"), ...RATES],
};

export const sdlUnvisited: Dashboard = {
  title: "终端活跃分析",
  unit: "sdl",
  periods: [],
  laterPeriod: "week",
  overview: {
    tail: "active-total",
    figures: { terminalCount: "终端总数(家)", over30Count: "30天未访(家)", over90Count: "90天未访(家)" },
  },
  indicators: [unvisited(30, "30天未拜访终端数"), unvisited(90, "90天未拜访终端数")],
};
