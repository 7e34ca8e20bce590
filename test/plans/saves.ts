import type { SaveEntries } from "../support/saves";
import { openPlan, SALESMEN } from "./steps";

export default {
  "a demand plan": {
    open: ["pages/deliveryplan", "未提交", "编辑"],
    change(app) {
      const [line] = openPlan(app)["planmaintainSalesmanB"];
      const block = app.shown.locator(".block", { hasText: line.cmaterialFullName }).last();
      return block.getByLabel("周计划").fill("231");
    },
    sends: [`PUT ${SALESMEN}`],
    table: "demandPlans",
    stores: { "planmaintainSalesmanB.0.plannumWeek": 231 },
  },
} satisfies SaveEntries;
