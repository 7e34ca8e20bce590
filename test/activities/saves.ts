import type { SaveEntries } from "../support/saves";
import { choose } from "./steps";

const list = "pages/mkma/activityApplyList";
const application = [list, "二级经销商会议", "自由态"] as const;
/** Its application is approved, the summary itself is free. */
const summary = [list, "二级经销商会议", "第12场", "查看总结"] as const;

export default {
  "an application": {
    open: [...application, "编辑"],
    change: { 备注: "请带样酒" },
    sends: ["PUT HTTP_ACT_APPLY"],
    table: "activities",
    // The market is always that of the user who saves.
    stores: { remark: "请带样酒", saleMarketId: "area0212010101", saleMarketName: "历下市场" },
  },
  "estimated fees": {
    open: [...application, "费用", "编辑"],
    change: { 预计费用: "3900" },
    sends: ["POST HTTP_ACT_FEESAVE"],
    table: "activityFees",
    stores: { estimateFee: 3900 },
  },
  "a member of the team": {
    open: [...application, "相关信息", "推广团队", "吴建国", "编辑"],
    change: { 备注: "主讲" },
    sends: ["PUT HTTP_ACT_TEAMEDIT"],
    table: "applicationTeams",
    stores: { remark: "主讲" },
  },
  "planned sponsorship": {
    open: [...application, "相关信息", "产品赞助", "编辑"],
    change: { 预计销量: "210" },
    sends: ["POST HTTP_ACT_SAVESPONSORSHIP"],
    table: "activitySponsorships",
    stores: { estimateSaleTarget: 210, estimateTotalFee: 4200 },
  },
  "promotion goods": {
    open: [...application, "相关信息", "助促销品", "编辑"],
    change: { 预计数量: "11" },
    sends: ["POST reze-act/mer/apply-prom-items/batch-save"],
    table: "activityGoods",
    stores: { estimateAmount: 11, estimateTotalFee: 401.5 },
  },
  "a summary": {
    open: [...summary, "编辑"],
    change: { 活动地点: "二楼宴会厅" },
    sends: ["POST reze-act/mer/sum-applys"],
    table: "summaries",
    stores: { place: "二楼宴会厅" },
  },
  "actual fees": {
    open: [...summary, "费用", "编辑"],
    change: { 实际费用: "3500" },
    sends: ["POST HTTP_ACT_SUMFEEUPDATE"],
    table: "activityFees",
    stores: { actualFee: 3500 },
  },
  "a member of the actual team": {
    open: [...summary, "相关信息", "推广团队", "吴建国", "编辑"],
    change: { 备注: "主讲" },
    sends: ["PUT HTTP_ACT_SUMTEAMADD"],
    table: "summaryTeams",
    stores: { remark: "主讲" },
  },
  "a customer's orders": {
    open: [...summary, "相关信息", "参会人员", "老济南"],
    change: { 调整后数量: "121" },
    sends: ["POST HTTP_ACT_UPDATECUSTOMERDETAIL"],
    table: "activityOrderLines",
    stores: { "sumOrderDetails.0.orderSum": 121 },
  },
  "an order line": {
    open: [...summary, "相关信息", "订货情况", "泉城特曲"],
    change: { 订货数量: "81" },
    sends: ["POST HTTP_ACT_SUM_PRODUCTEDIT"],
    table: "activityOrderLines",
    stores: { "sumOrderDetails.0.orderSum": 81 },
  },
  conferences: {
    open: [...summary, "相关信息", "会议安排", "编辑"],
    change: { 实际数量: "2" },
    sends: ["POST HTTP_ACT_CONFERENCESAVE"],
    table: "conferences",
    stores: { sumId: "summary113", actualNum: 2, actualFee: 7600 },
  },
  meals: {
    open: [...summary, "相关信息", "餐饮安排", "编辑"],
    change: { 实际数量: "7" },
    sends: ["POST HTTP_ACT_CATERINGSAVE"],
    table: "caterings",
    stores: { sumId: "summary113", actualNum: 7, actualFee: 8960 },
  },
  rooms: {
    open: [...summary, "相关信息", "住宿安排", "编辑"],
    change: { 实际数量: "19" },
    sends: ["POST HTTP_ACT_ACCOMMODATIONSAVE"],
    table: "accommodations",
    stores: { sumId: "summary113", actualNum: 19, actualFee: 6232 },
  },
  "group photos": {
    open: [...summary, "相关信息", "合影", "编辑"],
    change: { 实际数量: "41" },
    sends: ["POST HTTP_ACT_SUM_PHOTOSAVE"],
    table: "groupPhotos",
    stores: { quantity: 41, totalFee: 758.5 },
  },
  "a fee bill": {
    open: [list, "二级经销商会议", "第8场", "查看总结", "费用", "报销记录", "自由", "编辑"],
    change: (app) => choose(app, "交易类型", "以酒抵费"),
    sends: ["PUT HTTP_ACT_CUSTMERREIMS"],
    table: "customerReims",
    stores: { exchangeTypeId: "exchangeType3", exchangeTypeCode: "JY03", exchangeTypeName: "以酒抵费" },
  },
} satisfies SaveEntries;
