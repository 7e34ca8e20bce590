import type { SmokeEntries, SmokeEntry } from "../support/smoke";

const manager = (shows: string, query?: SmokeEntry["query"]): SmokeEntry => ({
  account: "manager",
  shows,
  query,
});
const REGION = { analysisOrgId: "area021201", analysisOrgType: 3 };
const ACTIVITY = { actTypeId: "activityType01", actTypeName: "陈列奖励" };

const SUBJECTS = "terminalExpand terminalActive terminalSale actTerminal actMarket actGroup actSpecial".split(
  " ",
);
const subjectPages = [...SUBJECTS, "visitBehavior", "inspectBehavior"].flatMap((subject) => [
  [`pages/analysis/${subject}Perspective`, manager("鲁中大区")],
  [`pages/analysis/${subject}Detail`, manager("按渠道")],
  ...(SUBJECTS.includes(subject) ? [[`pages/analysis/${subject}IndexDetail`, manager("查看下级")]] : []),
]);

export default {
  ...Object.fromEntries(subjectPages),
  "pages/adjustsearchfx": manager("Moravin事业部"),
  "pages/analysis/analysisIndex": manager("泉城老窖"),
  "pages/analysis/perBehaviorPerspective": manager("鲁中大区"),
  "pages/analysis/terminalAnalysis": manager("鲁中大区"),
  "pages/analysis/inspectAnalysis": manager("鲁中大区", ACTIVITY),
  "pages/analysis/inspectAnalysisNext": manager("济南办事处", { ...ACTIVITY, ...REGION }),
  "pages/analysis/bottleCapNum": manager("鲁中大区", { name: "泉城老窖" }),
  "pages/analysis/bottleCapNumNext": manager("济南办事处", { name: "泉城老窖", ...REGION }),
  "pages/analysis/purcharSaleAnalysis": manager("鲁中大区", { actTypeId: "sale" }),
  "pages/analysis/purcharSaleAnalysisNext": manager("济南办事处", { actTypeId: "sale", ...REGION }),
  "pages/analysisactivity": manager("企业团购"),
  "pages/analysisSale": manager("高端产品组"),
  "pages/analysisPayback": manager("高端酒"),
  "pages/analysisCustomerkhfx": manager("客户总数"),
  "pages/analysisCredit": manager("固定额度"),
  "pages/analysisCreditDebt": manager("授信", { marketId: "area021201", limittype: "01", type: "1" }),
  "pages/analysisbehavior": manager("Moravin事业部"),
  "pages/redyellowlight": manager("陈列合格率"),
  "pages/saleAreaRank": { account: "region", shows: "胶东大区" },
  "pages/saleBussRank": { shows: "青岛办事处" },
} satisfies SmokeEntries;
