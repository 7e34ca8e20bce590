/** The analyses that only the managers' menu leads to. */
import { provide } from "#standin/provide";

const TILES = [
  ["351", "回款分析", "payback", "analysisPayback"],
  ["352", "信用分析", "credit", "analysisCredit"],
  ["353", "客户分析", "retailer", "analysisCustomerkhfx"],
  ["354", "活动分析", "zhuanxiang", "analysisactivity"],
  ["355", "渠道拜访", "visit", "analysisbehavior"],
  ["356", "红黄灯预警", "notice", "redyellowlight"],
  ["357", "终端活跃", "customer1", "analysis/terminalActiveIndexDetail"],
  ["358", "终端分销", "stock", "analysis/terminalSaleIndexDetail"],
] as const;

provide({
  tiles: TILES.map(([id, name, icon, page]) => ({
    ...{ id, name, icon: `icon-workbench_${icon}`, url: `pages/${page}` },
    sections: { manager: "目标与分析" },
  })),
});
