import { townDay, townTime } from "#standin/data/team";
import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/signToday": { account: "branch", shows: "下属签到" },
  "pages/signTrace": { query: { dateStr: townDay(townTime(-1, 12)) }, shows: "共签到 4 次" },
  "pages/signDetails": { account: "region", shows: "签到 4 次" },
} satisfies SmokeEntries;
