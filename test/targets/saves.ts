import type { SaveEntries } from "../support/saves";

const broken = "reads before the write";
const remark = "会议订货";

export default {
  "sales targets": {
    open: ["pages/targreport", "家家乐", "编辑"],
    change: { 泉城老窖考核目标: "9999" },
    sends: ["POST HTTP_SALESTARGETS_DETAILESSAVE"],
    table: "saleTargets",
    stores: { saleRangeValue: 9999 },
    broken,
  },
  "payback targets": {
    open: ["pages/returnTarget", "编辑家家乐"],
    change: { 中端酒3月: "99.5" },
    sends: ["POST HTTP_SALESTARGETS_RETURNSALEMARKETTARGESAVE"],
    table: "paybackTargets",
    stores: { returnmoyRangeValue: 99.5 },
    broken,
  },
  "an adjustment of sales targets": {
    open: ["pages/targadjustment", "自由", "更多操作", "编辑"],
    change: { 备注: remark },
    button: "提交",
    sends: ["POST HTTP_SALESTARGETS_SALEAPPLYUPDATE", "POST HTTP_APPROVE_TASKSTART"],
    table: "saleApplies",
    stores: { remark, state: 1 },
    broken,
  },
  "an adjustment of payback targets": {
    open: ["pages/returnTargetAdjustment", "自由", "更多操作", "编辑"],
    change: { 备注: remark },
    button: "提交",
    sends: ["POST reze-sales-target/app/returnmoy-apply/app-update", "POST HTTP_APPROVE_TASKSTART"],
    table: "returnmoyApplies",
    stores: { remark, state: 1 },
    broken,
  },
} satisfies SaveEntries;
