/** Saving, deleting and approving the summaries of activities. An application has one at most. */

import { STATE } from "#standin/approvalFlow";
import { nextBillCode, typeOf, withServerFields } from "#standin/areas/activities/applications";
import { startSummary } from "#standin/areas/activities/components/index";
import { activityStatus, SUMMARY_PROCESS, submittedByApplicant } from "#standin/areas/activities/data";
import { qrCodeOf } from "#standin/areas/activities/qrCode";
import { concludeActivity } from "#standin/areas/execution/activities";
import { type Call, type Row, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

const summaryOf = ({ params, tables }: Call) =>
  tables.summaries.find(({ applyBaseId }) => applyBaseId === params["applyBaseId"]);

function markApplication({ tables }: Call, applyId: unknown, status: "01" | "03"): void {
  Object.assign(tables.activities.find(({ id }) => id === applyId) ?? {}, activityStatus(status));
}

/** The app sends a fixed type code with a new summary; the service answers the real one. */
function serverFields(call: Call): Row {
  const earlier = summaryOf(call);
  if (earlier) return { ...typeOf(call), id: earlier["id"], billCode: earlier["billCode"] };
  markApplication(call, call.body["applyBaseId"], "03");
  startSummary(call.tables, call.body["applyBaseId"]);
  return {
    ...typeOf(call),
    ...{ billCode: nextBillCode("ZJ"), creationTime: Date.now(), persistStatus: "nrm" },
    ...{ processDefinitionKey: SUMMARY_PROCESS, approveStatus: 0 },
  };
}

function deleteFree(call: Call) {
  const { params, tables } = call;
  const summary = tables.summaries.find(({ id }) => id === params["ids"]);
  if (summary?.["approveStatus"] !== 0) return refuse("非自由态不可删除");
  tables.summaries = tables.summaries.filter((one) => one !== summary);
  markApplication(call, summary["applyBaseId"], "01");
  return ok(null);
}

provide({
  services: [
    service("reze-act/mer/sum-applys/get-detail", (call) => {
      const summary = summaryOf(call);
      return ok(summary && { ...summary, qrCode: qrCodeOf(summary["applyBaseId"], call) });
    }),
    service("HTTP_ACT_GETSUMAPPLYID", (call) => ok({ id: summaryOf(call)?.["id"] })),
    withServerFields(save("reze-act/mer/sum-applys", "summaries"), serverFields),
    service("POST HTTP_ACT_SUMDEIETE", deleteFree),
  ],
  bills: [
    {
      process: SUMMARY_PROCESS,
      name: "活动总结",
      table: "summaries",
      stateField: "approveStatus",
      linkField: "applyBaseId",
      about: (bill) => `${bill["sumTypeName"]}：${bill["merTopic"]}`,
      settle: (bill, state, tables) => state === STATE.passed && concludeActivity(bill, tables),
      submitted: submittedByApplicant,
    },
  ],
});
