import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/lineMaintainDetail": {
    query: { id: "route101", formPageUrl: "pages/lineMaintain" },
    shows: "LX101",
  },
  "pages/lineMaintainAdd": { query: { id: "route101", isedit: true }, shows: "拖动排序" },
  "pages/lineCycleDetail": { query: { id: "cycle101" }, shows: "周一" },
  "pages/lineCycleAdd": { query: { ids: "cycle101" }, shows: "日常拜访" },
} satisfies SmokeEntries;
