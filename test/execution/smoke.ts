import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";

const running = { activityId: "scheme1", activityCode: "01" };
const signUp = (db: Tables) => ({
  selectedData: db.signUps[0],
  activityId: "scheme1",
  activityTypeCode: "01",
});
const sumInspectBaseId = "order-scheme4-1";
const sumPotrolBaseId = "patrol-scheme4-1";

export default {
  "pages/vhactivitylist": { query: { junpPath: "homes", activityTypeCode: "01" }, shows: "个活动" },
  "pages/terminalactivitylist": { shows: "个活动" },
  "pages/vhactivityinspect": {
    query: { activityTypeId: "applyType20", activityTypeCode: "20" },
    shows: "个活动",
  },
  "pages/vhactivityDetail": { query: running, shows: "终端明细" },
  "pages/vhactivityposdetail": { query: { activityId: "scheme2", activityCode: "03" }, shows: "取消报名" },
  "pages/vhspecialactivityapply": {
    query: { activityId: "scheme2", activityTypeCode: "03" },
    shows: "报名对象",
  },
  "pages/vhspecialactivityapplyDetail": { query: signUp, shows: "报名对象" },
  "pages/vhspecialactivityperson": { query: { attendrId: "signUp1" }, shows: "共 0 人" },
  "pages/activityVisitInspectionAdd": { query: { sumInspectBaseId: "order111" }, shows: "执行单号" },
  "pages/activityVisitInspectionDetail": { query: { sumInspectBaseId }, shows: "执行单号" },
  "pages/vhactivitypatroladd": {
    account: "patrol",
    query: { terminalStoreId: "outlet10001" },
    shows: "巡查单号",
  },
  "pages/vhactivitypatroldetail": { account: "patrol", query: { sumPotrolBaseId }, shows: "巡查单号" },
  "pages/vhsummaryreport": { query: { activityId: "scheme4", activityTypeCode: "01" }, shows: "销量" },
  "pages/vhposactivitysummary": {
    query: (db) => {
      const { applyObject, ext30 } = db.activityOrders.find(({ id }) => id === sumInspectBaseId)!;
      return { selectedData: { applyObject, isQualified: 1, inspectAmount: 600, inspectPhoto: ext30 } };
    },
    shows: "是否合格",
  },
  "pages/vhcostandsales": { query: { pageType: "费用", inspectBaseId: sumInspectBaseId }, shows: "用现" },
  "pages/vhactivityprotocol": {
    query: (db) => ({ programContent: db.schemes[0]!["programContent"] }),
    shows: "活动目标",
  },
} satisfies SmokeEntries;
