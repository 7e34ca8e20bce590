import type { SmokeEntries } from "../support/smoke";

const yearName = String(new Date().getFullYear());
const period = { year: `range${yearName}`, yearName };
const blank = { ...period, pid: "blank1", title: "唐王镇" };
const branch = { ...period, pid: "area02120101", title: "济南办事处" };
const salesman = { ...branch, title: "业务员", personId: "person021201011" };
const TASK = "orderTaskType=CHECK&orderDealType=on";

export default {
  "pages/targreport": { shows: "唐王镇" },
  "pages/saletargreportMarket": { account: "branch", shows: "历下市场" },
  "pages/saletargreportlarge": { account: "region", shows: "济南办事处" },
  "pages/saletargreport": { account: "branch", query: { ...salesman, type: "salesman" }, shows: "唐王镇" },
  "pages/saletargetadd": {
    query: ({ saleTargets: [line] }) => ({
      ...period,
      type: "customer",
      pid: line!["customerId"],
      title: line!["customerName"],
    }),
    shows: "协议目标",
  },
  "pages/saletargetadd?type=blankMarket": { query: blank, shows: "保存" },
  "pages/returnTarget": { shows: "唐王镇" },
  "pages/returnTarget?month=3": { account: "region", shows: "济南办事处" },
  "pages/returnRargetReportMarket": { account: "region", query: branch, shows: "历下市场" },
  "pages/returnRargetReport": {
    account: "branch",
    query: { ...salesman, targetType: "salesman" },
    shows: "唐王镇",
  },
  "pages/returnTargetAdd": {
    query: { ...blank, pid: "blank2", type: "editType", targetType: "blankMarket" },
    shows: "保存",
  },
  "pages/targadjustment": { shows: "XLTZ" },
  "pages/returnTargetAdjustment": { shows: "HKTZ" },
  "pages/targadjustmentadd": { query: { saleApplyId: "saleApply2" }, shows: "协议目标" },
  "pages/ReturnTargAdjustmentAdd": { shows: yearName },
  "pages/targadjustmentRefer": { query: { saleTargetRangeId: period.year }, shows: "协议目标" },
  "pages/ReturnTargAdjustmentRefer": { query: { returnmoyTargetRangeId: period.year }, shows: "万元" },
  "pages/targadjustmentdetail": { query: { saleApplyId: "saleApply2" }, shows: "提交" },
  [`pages/ReturnTargadjustmentdetail?billId=returnmoyApply1&${TASK}`]: { account: "branch", shows: "同意" },
} satisfies SmokeEntries;
