import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/informationMess": { query: { msgCatalog: "info" } },
  "pages/informationMessDetail": {
    query: { title: "库存预警", content: "低于安全库存", isRead: "1", msgCatalog: "warning" },
    shows: "低于安全库存",
  },
  "pages/informationNoticeDetail": { query: { msgId: "notice101" }, shows: "中秋宴席政策" },
} satisfies SmokeEntries;
