import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";
import { componentEntries } from "./componentSmoke";
import { hubEntries } from "./hubSmoke";

const summary = { applyId: "activity101", sumApplyId: "summary101", approveStatus: 0 };
const editing = (key: string, table: "conferences" | "accommodations" | "caterings") => ({
  query: (db: Tables) => ({ ...summary, [key]: db[table].slice(0, 2) }),
  shows: "实际数量",
});

export default {
  ...componentEntries,
  ...hubEntries,
  "pages/mkma/activityMeetingDetail": { query: summary, shows: "三楼宴会厅" },
  "pages/mkma/activityQuarterDetail": { query: summary, shows: "标准双床房" },
  "pages/mkma/activityRestaurantDetail": { query: summary, shows: "聚丰园酒楼" },
  "pages/mkma/activityMeetingEdit": editing("meetingData", "conferences"),
  "pages/mkma/activityQuarterEdit": editing("quarterData", "accommodations"),
  "pages/mkma/activityRestaurantEdit": editing("restaurantData", "caterings"),
} satisfies SmokeEntries;
