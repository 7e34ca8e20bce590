import type { SaveEntries } from "../support/saves";

const change = { 备注: "已补充说明" };
const submit = "HTTP_INTERFACE_CALLKQ/approveflowaction";
/** The changed bill has its first approver. */
const submitted = (status: number) => ({
  "bill.vnote": "已补充说明",
  "bill.fstatusflag": status,
  "steps.new": [{}],
});

export default {
  "a credit application": {
    open: ["pages/indentCredit", "自由", "更多操作", "编辑"],
    change,
    button: "保存并提交",
    sends: ["HTTP_INTERFACE_CALLKQ/creditremote", submit],
    table: "erpBills",
    stores: submitted(2),
  },
  "a price application": {
    open: ["pages/indentPrice", "自由", "更多操作", "编辑"],
    change,
    button: "保存并提交",
    sends: ["HTTP_INTERFACE_CALLKQ/adjpromote", submit],
    table: "erpBills",
    stores: submitted(2),
  },
  "a promotion application": {
    open: ["pages/indentPromotionApply", "自由", "更多操作", "编辑"],
    change,
    button: ["保存并提交", "确定"],
    sends: ["HTTP_INTERFACE_CALLKQ/m4642remote", submit],
    table: "erpBills",
    stores: submitted(1),
  },
} satisfies SaveEntries;
