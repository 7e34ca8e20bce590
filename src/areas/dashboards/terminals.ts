/** The dashboards about terminals: how many there are, and how they are stocked and patrolled. */
import type { Dashboard, Indicator, Overview } from "#areas/dashboards/dashboard";
import { patrolPies, pie } from "#areas/dashboards/indicatorViews";

export const terminalCount = (text: string, tail: string, sentence: string): Indicator => ({
  text,
  tail,
  sentence,
  view: pie("家"),
});

const ALL = terminalCount("终端数", "terminal-count", "统计该区域下，选定时间范围内的终端按渠道分布情况。");
const NEW = terminalCount("新增", "terminal-new-count", "统计该区域下选定时间范围内的新增终端数。");
const core = (kinds: string) =>
  terminalCount(
    "核心烟酒店",
    "terminal-core-count",
    `统计该区域下，选定时间范围内的所有已签协议为${kinds}的终端总数。`,
  );

const overview: Overview = {
  tail: "terminal-total",
  figures: { terminalCount: "终端总数(家)", coreCount: "核心终端(家)", newCount: "新增终端(家)" },
};

export const ksTerminals: Dashboard = {
  title: "终端分析",
  unit: "ks",
  periods: ["week", "month", "year"],
  overview,
  indicators: [
    ALL,
    core("核心烟酒"),
    terminalCount(
      "联盟商",
      "terminal-union-count",
      "统计该区域下，选定时间范围内的所有已签协议为核心联盟商的终端总数。",
    ),
    NEW,
  ],
};

export const mrvTerminals: Dashboard = {
  ...ksTerminals,
  unit: "mrv",
  startPeriod: "year",
  overview: { ...overview, flags: () => ({ isMonth: true }) },
};

const yearly = (indicator: Indicator): Indicator => ({ ...indicator, fixedPeriod: "year" });

export const sdlTerminals: Dashboard = {
  title: "终端分析",
  unit: "sdl",
  overview,
  indicators: [
    yearly(ALL),
    yearly(core("核心商超、核心烟酒、核心餐饮")),
    NEW,
    terminalCount("停用", "terminal-stop-count", "统计该区域下选定时间范围内的停用终端数。"),
    yearly(
      terminalCount("无品项", "terminal-noprod-count", "统计该区域下，选定时间范围内的所有无品项终端总数。"),
    ),
  ],
};

const displayed = (faces: number) =>
  terminalCount(
    `陈列${faces}个面以上终端数`,
    `display-count/${faces}`,
    `统计该区域下选定时间范围内，历次拜访陈列面的平均数超过${faces}个面的终端的数量。`,
  );

export const sdlDisplays: Dashboard = {
  title: "陈列分析",
  unit: "sdl",
  overview: {
    tail: "display-total",
    figures: { checkedCount: "检查终端(家)", over4Count: "4个面以上(家)", over8Count: "8个面以上(家)" },
  },
  indicators: [displayed(4), displayed(8)],
};

const decorated = (kinds: number) =>
  terminalCount(
    `${kinds}种以上氛围终端数`,
    `atmosphere-count/${kinds}`,
    `统计该区域下选定时间范围内，历次拜访物料氛围的平均数超过${kinds}种的终端数量。`,
  );

export const sdlAtmosphere: Dashboard = {
  title: "氛围分析",
  unit: "sdl",
  overview: {
    tail: "atmosphere-total",
    figures: { checkedCount: "检查终端(家)", over3Count: "3种以上(家)", over5Count: "5种以上(家)" },
  },
  indicators: [decorated(3), decorated(5)],
};

export const sdlBottleCaps: Dashboard = {
  title: "瓶盖分析",
  unit: "sdl",
  periods: ["week", "month", "year"],
  startPeriod: "year",
  indicators: [
    {
      text: "瓶盖",
      tail: "bottlecap-count",
      sentence: "统计该区域下选定时间范围内，各品项回收的瓶盖数量。",
      view: pie("个"),
    },
  ],
};

export const mrvPatrols: Dashboard = {
  title: "巡查分析",
  unit: "mrv",
  indicators: [{ text: "巡查", tail: "patrol-count", view: patrolPies }],
};
