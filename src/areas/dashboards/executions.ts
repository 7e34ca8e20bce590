/** The dashboards about what activities cost and achieved. Each tab is a kind of activity. */
import type { Dashboard, Indicator } from "#areas/dashboards/dashboard";
import { doughnuts, type Panel } from "#areas/dashboards/indicatorViews";

const activityKind = (number: number, text: string, panels: Panel[], figureCount?: number): Indicator => ({
  text,
  tail: `execution-count/${number}`,
  view: doughnuts(panels, figureCount),
});

const title = "活动执行分析";

const KS_COST = {
  heading: "费用金额",
  note: "统计该区域下选定时间范围内，未结案+已结案的执行单，申请报销的总金额。",
};
const KS_EVENTS = { heading: "场次", note: "统计该区域下选定时间范围内，未结案+已结案执行单的数量。" };

export const ksExecutions: Dashboard = {
  title,
  unit: "ks",
  indicators: [
    activityKind(1, "陈列活动", [
      KS_COST,
      { heading: "兑付终端数", note: "统计该区域下选定时间范围内，全部陈列活动执行单的数量。" },
    ]),
    activityKind(2, "小品会", [KS_COST, KS_EVENTS, { heading: "参与人数" }]),
    activityKind(3, "宴席", [
      KS_COST,
      { heading: "出货金额", note: "统计该区域下选定时间范围内，未结案+已结案的执行单，销量总金额。" },
      KS_EVENTS,
      { heading: "桌数" },
    ]),
  ],
};

const MRV_COST = {
  heading: "费用金额(元)",
  note: "统计该区域下选定时间范围内，已结案的执行单，申请报销的总金额。",
};
const MRV_EVENTS = { heading: "场次", note: "统计该区域下选定时间范围内，已结案执行单的数量。" };
const MRV_SHIPMENTS = {
  heading: "出货金额(元)",
  note: "统计该区域下选定时间范围内，已结案的执行单，销量总金额。",
};

export const mrvExecutions: Dashboard = {
  title,
  unit: "mrv",
  indicators: [
    activityKind(
      1,
      "品鉴会",
      [MRV_COST, MRV_EVENTS, { heading: "单场费用金额(元)" }, { heading: "参与人数" }],
      4,
    ),
    activityKind(2, "宴席", [MRV_COST, MRV_SHIPMENTS, MRV_EVENTS, { heading: "桌数" }], 4),
  ],
};

/** Headed by the figures' own names. */
const SDL_PANELS = [{}, {}];

export const sdlExecutions: Dashboard = {
  title,
  unit: "sdl",
  indicators: [
    activityKind(1, "陈列活动", SDL_PANELS, 2),
    activityKind(2, "免品活动", SDL_PANELS, 2),
    activityKind(3, "铺市活动", SDL_PANELS, 2),
  ],
};
