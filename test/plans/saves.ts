import type { SaveEntries } from "../support/saves";
import { SALESMEN } from "./steps";

export default {
  "a demand plan": {
    open: ["pages/deliveryplan", "未提交", "编辑"],
    change: { 周计划: "231" },
    sends: [`PUT ${SALESMEN}`],
    table: "demandPlans",
    stores: { "planmaintainSalesmanB.0.plannumWeek": 231 },
    broken: "reads before the write",
  },
} satisfies SaveEntries;
