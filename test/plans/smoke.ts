import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";

const TRADE = "reze-cooperation-trade/trade";
const openPlan = (db: Tables) => db.demandPlans.find(({ substateCode }) => substateCode === "0")!;

function branchLine(db: Tables) {
  const { producebaseCode, planWeek, planmaintainSalesmanB } = db.demandPlans[1]!;
  return { ...planmaintainSalesmanB[0], headId: `plan02120101-${producebaseCode}-${planWeek}` };
}

export default {
  "pages/deliveryplan": { shows: "未提交" },
  "pages/selectproduct": { query: { jidi: "1" }, shows: "全选" },
  "pages/deliveryplanadd": { query: (db) => ({ deliveryPlan: openPlan(db) }), shows: "周计划" },
  "pages/deliveryPlanMessage": { query: (db) => ({ id: openPlan(db)["id"] }), shows: "周计划" },
  "pages/deliveryPlanMessDetail": {
    account: "branch",
    query: (db) => ({ url: `${TRADE}/planmaintain-branchs/querySalesman`, chlid: branchLine(db) }),
    shows: "周计划",
  },
  "pages/deliveryplantrack": { account: "region", shows: "订货数量" },
  "pages/deliveryplanbranch": {
    account: "region",
    query: { url: `${TRADE}/accuracy/drill-into-branch`, paramsData: { cmaterialCode: "10001" } },
    shows: "济南办事处",
  },
  "pages/deliveryPlanSearch?listType=DeliveryPlanTrak": {},
  "pages/deliveryPlanSearch?listType=deliveryPlan": { shows: "暂无搜索历史" },
  "corpPages/deliveryPlanOptions?type=producebaseName": { shows: "委外" },
} satisfies SmokeEntries;
