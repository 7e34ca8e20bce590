import type { SaveEntries } from "../support/saves";

const vnote = "旺季备货";
/** A submitted bill waits for its first approver. */
const submitted = (fstatusflag: number) => ({
  "bill.fstatusflag": fstatusflag,
  "steps.new": [{ ischeck: "N" }],
});

export default {
  "a credit application": {
    open: ["pages/indentCredit", "自由", "更多操作", "编辑"],
    change: { 备注: vnote },
    button: "保存并提交",
    sends: ["ERP creditremote", "ERP approveflowaction"],
    table: "erpBills",
    stores: { "bill.vnote": vnote, ...submitted(2) },
  },
  "a price application": {
    open: ["pages/indentPrice", "自由", "更多操作", "编辑"],
    change: { 备注: vnote },
    button: "保存并提交",
    sends: ["ERP adjpromote", "ERP approveflowaction"],
    table: "erpBills",
    stores: { "bill.vnote": vnote, ...submitted(2) },
  },
  "a promotion application": {
    open: ["pages/indentPromotionApply", "自由", "更多操作", "编辑"],
    change: { 备注: vnote },
    button: "保存并提交",
    asks: true,
    sends: ["ERP m4642remote", "ERP approveflowaction"],
    table: "erpBills",
    stores: { "bill.vnote": vnote, ...submitted(1) },
  },
} satisfies SaveEntries;
