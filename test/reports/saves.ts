import type { SaveEntries } from "../support/saves";
import { textField } from "./steps";

export default {
  "a work report": {
    open: ["pages/dailyReport", (app) => app.rows.first().tap(), "更多操作", "编辑"],
    change: (app) => textField(app, "marketInfo").fill("新品上市"),
    button: "提交",
    sends: ["PUT HTTP_WORK_SAVE_DAILYS"],
    table: "dailyReports",
    stores: { ext01: "新品上市" },
  },
} satisfies SaveEntries;
