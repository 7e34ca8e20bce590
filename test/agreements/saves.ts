import { expect } from "../support/app";
import type { SaveEntries } from "../support/saves";

export default {
  "an agreement": {
    open: ["pages/posadjustlist", "自由", "更多操作", "编辑"],
    change: { "目标销量（件）": "100" },
    button: "保存并提交",
    sends: ["POST HTTP_POS_GET_TERMINALSCALEAPPLYSADD", "POST HTTP_APPROVE_TASKSTART"],
    table: "agreements",
    stores: { targetSalenum: 100, auditStatus: 1 },
  },
  "a display agreement": {
    open: ["pages/posdisplayadjustlist", "四季春超市", "编辑"],
    async change({ shown }) {
      await expect(shown.getByRole("radio", { name: "否" })).toBeChecked();
      await shown.getByRole("radio", { name: "是" }).tap();
    },
    sends: ["PUT HTTP_POS_STORE_AGREE"],
    table: "displayAgreements",
    stores: { isPayfee: 1 },
  },
} satisfies SaveEntries;
