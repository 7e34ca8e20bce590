import type { SaveEntries } from "../support/saves";

export default {
  "an application": {
    open: ["pages/mkma/activityApplyList", "二级经销商会议", "自由态", "编辑"],
    change: { 备注: "请带样酒" },
    sends: ["PUT HTTP_ACT_APPLY"],
    table: "activities",
    // The market is always that of the user who saves.
    stores: { remark: "请带样酒", saleMarketId: "area0212010101", saleMarketName: "历下市场" },
    broken: "reads before the write",
  },
} satisfies SaveEntries;
