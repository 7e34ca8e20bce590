import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/patrolRefer": { account: "patrol", shows: "家终端" },
  "pages/vhpatrolReferposdetail": { account: "patrol" },
  "pages/patrolInspectlist": {
    account: "patrol",
    query: (db) => ({ terminalId: db.signUps[0]!["terminalId"], applySeniorType: "01" }),
    shows: "执行时间",
  },
  "pages/posselected": { query: { activityId: "scheme1", activityTypeCode: "01" }, shows: "家终端" },
} satisfies SmokeEntries;
