import { schemes } from "#standin/areas/schedule/orders";
import { subjects } from "#standin/areas/visits/data";
import { townDay } from "#standin/data/team";
import type { App } from "../support/app";
import type { SaveEntries } from "../support/saves";
import { tapAbove } from "../support/steps";

const DAY = "pages/scheduleVisitIndex";
const { id: subjectId, code: subjectCode, name: subjectName } = subjects.at(-1)!;
const scheme = schemes.find(({ id }) => id === "scheme2")!;

/** Today's first visit to a dealer has taken place, and only one that hasn't begun can be planned anew. */
async function openUnvisitedDealer(app: App) {
  const visit = app.server.db.dealerVisits.find(({ id }) => id === "dealerVisit131")!;
  Object.assign(visit, { status: 0, isSigned: 0, type: "private" });
  await app.openPage(DAY);
  await app.shown.locator(".btn-customerVisitDetail .row-tap").first().tap();
}

/** These forms save as soon as a row is tapped. */
const unchanged = async () => {};

export default {
  "a plan": {
    open: [
      "pages/home",
      (app) => app.page.evaluate("__app.rest.isMin = true"),
      (app) => app.openPage(DAY),
      "未拜访",
      "更多",
      "编辑",
    ],
    change: { 备注: "带价格牌" },
    sends: ["PUT HTTP_SCHEDULE_RECORDS"],
    table: "visits",
    stores: { remark: "带价格牌" },
  },
  "a dealer's plan": {
    open: ["pages/home", openUnvisitedDealer, "更多", "编辑"],
    change: unchanged,
    button: subjectName,
    // A sign-in since the page was opened must not be undone.
    sends: [
      "HTTP_CUSTOMERVISIT_GETRECORDDETAIL",
      "POST HTTP_VISIT_CUSTOMERVISITSUBECTSCHECKUNIQUE",
      "PUT HTTP_CUSTOMERVISIT_RECORDSUPD",
    ],
    table: "dealerVisits",
    stores: { subjectId, subjectCode, subjectName },
  },
  "an execution order's activity": {
    open: [DAY, "未执行", "更多操作", "编辑", (app) => tapAbove(app, "确定")],
    change: unchanged,
    button: `${scheme.name} ${scheme.billCode} ${scheme.merTarget}`,
    sends: ["POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESUPD"],
    table: "activityOrders",
    stores: {
      ...{ applyBaseId: "scheme2", applyBaseName: "明湖春新品品鉴会" },
      ...{ applySeniorTypeCode: "03", applySeniorTypeName: "市场活动" },
      ...{ applyTypeId: "activityType03", applytypeid: "activityType03" },
      ...{ marrkDate: townDay(), version: 2 },
    },
  },
} satisfies SaveEntries;
