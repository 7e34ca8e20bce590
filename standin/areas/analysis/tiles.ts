/** The analyses that only the managers' menu leads to. */
import { ROLES } from "#standin/data/accounts";
import { provide } from "#standin/provide";

/**
 * Each entry holds the id, name, icon and page, in the order in which they are destructured below.
 * Icon and page are only endings: "credit" becomes "icon-workbench_credit" and "analysisCredit"
 * becomes "pages/analysisCredit".
 */
const TILES = [
  ["351", "回款分析", "payback", "analysisPayback"],
  ["352", "信用分析", "credit", "analysisCredit"],
  ["353", "客户分析", "retailer", "analysisCustomerkhfx"],
  ["354", "活动分析", "zhuanxiang", "analysisactivity"],
  ["355", "渠道拜访", "visit", "analysisbehavior"],
  ["356", "红黄灯预警", "notice", "redyellowlight"],
  ["357", "终端活跃", "customer1", "analysis/terminalActiveIndexDetail"],
  ["358", "终端分销", "stock", "analysis/terminalSaleIndexDetail"],
  ["359", "终端拓展", "analysis", "analysis/terminalAnalysis"],
] as const;

/** Those who oversee several branches start at the ranking of the market areas. */
const heroBoard = {
  ...{ id: "710", name: "英雄榜", icon: "icon-workbench_r_listx", url: "pages/saleBussRank", sections: {} },
  urlOfRole: {
    [ROLES.regionManager.roleId]: "pages/saleAreaRank",
    [ROLES.salesManager.roleId]: "pages/saleAreaRank",
  },
};

// The hero board has no sections of its own, while each tile made from the list goes into the
// manager's section 目标与分析. The ids must stay distinct from the board's 710.
provide({
  tiles: [
    heroBoard,
    ...TILES.map(([id, name, icon, page]) => ({
      ...{ id, name, icon: `icon-workbench_${icon}`, url: `pages/${page}` },
      sections: { manager: "目标与分析" },
    })),
  ],
});
