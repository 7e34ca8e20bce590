import type { SaveEntries } from "../support/saves";

const table = "customers";

export default {
  "a transfer": {
    open: ["pages/clientTransferApply", "自由", "更多操作", "编辑"],
    change: { 备注: "轮岗交接" },
    button: "保存并提交",
    sends: ["PUT HTTP_CUSTOMER_TRANSFER_MODIFY", "POST HTTP_APPROVE_TASKSTART"],
    table: "transfers",
    stores: { remark: "轮岗交接", state: 1 },
  },
  "a retailer": {
    open: ["pages/clienteleRetail?listType=retailClientType", "百家烟酒店", "更多操作", "编辑"],
    change: { 联系人: "林小满" },
    sends: ["PUT HTTP_CUSTOMERS_SAVE"],
    table,
    stores: { linkman: "林小满", addr: "山东省济南市槐荫区" },
  },
  "an application": {
    open: ["pages/clienteleApply", "自由", "更多操作", "编辑"],
    change: { 联系人: "林小满" },
    button: "保存并提交",
    sends: ["PUT HTTP_CUSTOMERS_SAVE", "POST HTTP_APPROVE_TASKSTART"],
    table: "applications",
    stores: { linkman: "林小满", addr: "山东省济南市市中区", state: 1 },
  },
  "a prospect": {
    open: ["pages/clienteleProspective", "潜在零售商", "更多操作", "编辑"],
    change: { 联系人: "林小满" },
    sends: ["PUT HTTP_CUSTOMERS_SAVE"],
    table: "prospects",
    stores: { linkman: "林小满" },
  },
} satisfies SaveEntries;
