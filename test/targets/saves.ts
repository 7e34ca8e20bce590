import type { SaveEntries } from "../support/saves";

const remark = "会议订货";

export default {
  "sales targets": {
    open: ["pages/targreport", "家家乐", "编辑"],
    change: { 泉城老窖考核目标: "9999" },
    sends: ["POST HTTP_SALESTARGETS_DETAILESSAVE"],
    table: "saleTargets",
    stores: { saleRangeValue: 9999 },
  },
  "payback targets": {
    open: ["pages/returnTarget", "编辑家家乐"],
    change: { 中端酒3月: "99.5" },
    sends: ["POST HTTP_SALESTARGETS_RETURNSALEMARKETTARGESAVE"],
    table: "paybackTargets",
    stores: { returnmoyRangeValue: 99.5 },
  },
  "a blank market's sales targets": {
    account: "branch",
    open: ["pages/saletargreportMarket", "天桥市场", "桑梓店", "编辑"],
    change: { 泉城老窖考核目标: "9999" },
    sends: ["POST HTTP_SALESTARGETS_SALETARGETUPDATE"],
    table: "saleTargets",
    stores: { saleRangeValue: 9999 },
  },
  "a blank market's payback targets": {
    account: "branch",
    open: ["pages/returnTarget", "天桥市场", "编辑桑梓店"],
    change: { 中端酒3月: "99.5" },
    sends: ["POST HTTP_SALESTARGETS_RETURNSALETARGETUPDATE"],
    table: "paybackTargets",
    stores: { returnmoyRangeValue: 99.5 },
  },
  "an adjustment of sales targets": {
    open: ["pages/targadjustment", "自由", "更多操作", "编辑"],
    change: { 备注: remark },
    button: "提交",
    sends: ["POST HTTP_SALESTARGETS_SALEAPPLYUPDATE", "POST HTTP_APPROVE_TASKSTART"],
    table: "saleApplies",
    stores: { remark, state: 1 },
  },
  "an adjustment of payback targets": {
    open: ["pages/returnTargetAdjustment", "自由", "更多操作", "编辑"],
    change: { 备注: remark },
    button: "提交",
    sends: ["POST reze-sales-target/app/returnmoy-apply/app-update", "POST HTTP_APPROVE_TASKSTART"],
    table: "returnmoyApplies",
    stores: { remark, state: 1 },
  },
} satisfies SaveEntries;
