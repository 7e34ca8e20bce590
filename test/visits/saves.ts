import type { SaveEntries } from "../support/saves";

export default {
  "a sales report": {
    open: ["pages/scheduleVisitIndex", "进行中", "销量上报记录", "本月补货", "更多", "编辑"],
    change: { 本月补货: "13" },
    sends: ["HTTP_VISIT_UPDSALEREPORT"],
    table: "fixedCards",
    stores: { "replenishtion.0.NReplenishtion": 13 },
  },
} satisfies SaveEntries;
