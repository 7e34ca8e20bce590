/** The closing report of an activity, worked out from its bills. */
import { described } from "#standin/areas/execution/activities";
import { byId } from "#standin/areas/patrols/signUps";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";
import { totalOf } from "#standin/totals";

function resultOf(signUp: Row, tables: Tables): Row {
  const { id, applyBaseId, terminalStoreId, terminalStoreName, applyObject, terminalGradeId } = signUp;
  const order = byId(tables.activityOrders, signUp["sumInspectBaseId"]) ?? {};
  const patrol = byId(tables.patrolBills, signUp["sumPotrolBaseId"]) ?? {};
  const inspectAmount =
    totalOf(order["sumInspectFees"], "ext11") + totalOf(order["sumInspectFees"], "amount");
  const isQualified = order["isQualified"] === "1" && patrol["isQualified"] !== "0" ? 1 : 0;
  return {
    ...{ id: `result-${id}`, applyBaseId, terminalStoreId, terminalStoreName, applyObject, terminalGradeId },
    ...{ channelTypeId: signUp["chanalType"], terminalTypeId: signUp["seniorTerminalType"] },
    applyTypeId: signUp["actTypeId"],
    ...{ isQualified, inspectAmount, refundAmount: isQualified * inspectAmount * 0.8 },
    inspectSaleNumber: totalOf(order["sumInspectSales"], "num"),
    ...{ inspectBill: order["id"], inspectPhoto: order["ext30"] },
    ...{ potrolBill: patrol["id"], potrolPhoto: patrol["ext30"] },
  };
}

const resultsOf = (activityId: unknown, tables: Tables): Row[] =>
  tables.signUps
    .filter(({ applyBaseId }) => applyBaseId === activityId)
    .map((signUp) => resultOf(signUp, tables));

function summary(call: Call) {
  const { query, tables } = call;
  const activity = byId(tables.schemes, query["applyId"]);
  if (activity?.["applyBillStatusCode"] !== "02") return ok();
  const results = resultsOf(activity["id"], tables);
  return ok({
    ...described(activity, call),
    ...{ id: `summary-${activity["id"]}`, applyBaseId: activity["id"] },
    billCode: activity["billCode"].replace("HD", "JA"),
    ...{ inspectAmount: totalOf(results, "inspectAmount"), refundAmount: totalOf(results, "refundAmount") },
  });
}

const lines = (where: Where, list: string) =>
  service(where, ({ query, tables }) => {
    const rows: Row[] = byId(tables.activityOrders, query["inspectBaseId"])?.[list] ?? [];
    const named = rows.map((row) => ({
      ...row,
      productInfoId_name: byId(tables.goods, row["productInfoId"])?.["name"],
      ext17_Name: byId(tables.archives, row["ext17"])?.["name"],
    }));
    return ok(paged(named, query).content);
  });

provide({
  services: [
    service("HTTP_ACTIVITY_GET_SUMMARY", summary),
    service("HTTP_ACTIVITY_GET_SUMMARY_LIST", ({ query, tables }) =>
      paged(resultsOf(query["search_EQ_applyBaseId"], tables), query),
    ),
    lines("HTTP_ACTIVITY_GET_INSPECT_FEES", "sumInspectFees"),
    lines("HTTP_ACTIVITY_GET_INSPECT_SALES", "sumInspectSales"),
  ],
});
