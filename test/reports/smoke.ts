import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/dailyReport": { account: "branch", shows: "篇日报" },
  "pages/dailyReportAdd": { query: { isNew: "true" }, shows: "明日工作计划" },
  "pages/dailyDetail": { query: (db) => ({ id: db.dailyReports[0]!["id"] }), shows: "评论(1)" },
  "pages/daliyreportanalyze": { account: "region", shows: "应提交(4)" },
} satisfies SmokeEntries;
