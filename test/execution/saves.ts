import { type App, expect } from "../support/app";
import type { SaveEntries } from "../support/saves";
import { field } from "./steps";

/** The services answer a bill's day as text, and the form sends that back unchanged. */
const DAY = expect.stringMatching(/^\d{4}-\d\d-\d\d$/);

/** A sign-up can be edited only while its day hasn't passed. */
async function editPlanned(app: App): Promise<void> {
  const day = Date.parse("2099-03-01T00:00+08:00");
  for (const signUp of app.server.db.signUps) Object.assign(signUp, { startDate: day, endDate: day });
  await app.openPage("pages/vhactivityposdetail?activityId=scheme1&activityCode=01");
  await app.rows.first().getByRole("button", { name: "编辑" }).tap();
}

export default {
  "a sign-up": {
    open: ["pages/vhactivityDetail", editPlanned],
    change: (app) => field(app, "applyattendr_applyPerson").fill("林小满"),
    sends: ["POST HTTP_VH_ACTIVITY_APPLY"],
    table: "signUps",
    stores: { applyPerson: "林小满", marrkDate: "2099-03-01" },
  },
  "an execution bill": {
    open: ["pages/scheduleVisitIndex", "陈列奖励"],
    change: (app) => field(app, "merSumInspect_linkman").fill("林小满"),
    button: "暂存",
    sends: ["reze-act/app/mer/sum-inspect-bases/interf/query-version", "POST HTTP_ACTIVITY_INSPECT_STORAGE"],
    table: "activityOrders",
    stores: { linkman: "林小满", billStatus: "04", version: 2, marrkDate: DAY },
  },
  "a patrol bill": {
    account: "patrol",
    open: ["pages/scheduleVisitIndex", "陈列奖励"],
    change: (app) => field(app, "merSumPotrol_remark").fill("价格牌缺两张"),
    button: "暂存",
    sends: ["POST HTTP_ACTIVITY_POTROL_STORAGE"],
    table: "patrolBills",
    stores: { remark: "价格牌缺两张", marrkDate: DAY },
  },
} satisfies SaveEntries;
