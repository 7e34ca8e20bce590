/** The activities to patrol, who is enrolled in them, and the bills that a patrol starts. */

import { activityOrders, schemes } from "#standin/areas/schedule/orders";
import { plannedDay } from "#standin/areas/visits/data";
import { outlets } from "#standin/data/outlets";
import { billNumber } from "#standin/data/random";
import { type Call, list, nextId, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/** What a sign-up holds of its activity and its outlet. */
export function signUp(id: string, scheme: Row = {}, outlet: Row = {}): Row {
  return {
    id,
    applyBaseId: scheme["id"],
    applySeniorTypeCode: scheme["applySeniorTypeCode"],
    actTypeId: scheme["applyTypeId"],
    merTopic: scheme["merTopic"],
    applyBillStatus: "01",
    applyObject: outlet["name"],
    terminalStoreId: outlet["id"],
    terminalId: outlet["id"],
    terminalStoreName: outlet["name"],
    terminalStoreAddress: outlet["address"],
    chanalType: outlet["canalTypeId"],
    seniorTerminalType: outlet["seniorTerminalTypeId"],
    terminalGradeId: outlet["terminalGradeId"],
    marketId: outlet["cityMarketId"],
    customerId: outlet["terminalSuppliers"]?.[0]?.customerId,
    billStatus: "01",
  };
}

export const byId = (rows: Row[], wanted: unknown): Row | undefined => rows.find(({ id }) => id === wanted);

/** One for each order to execute an activity. */
const signUps = activityOrders
  .slice(0, 24)
  .map(({ id, applyBaseId, terminalStoreId, billStatus, marrkDate }, index) => ({
    ...signUp(`signUp${index + 1}`, byId(schemes, applyBaseId), byId(outlets, terminalStoreId)),
    sumInspectBaseId: id,
    billStatus,
    marrkDate,
  }));

declare module "#standin/engine" {
  interface Tables {
    signUps: Row[];
    signUpPersons: Row[];
  }
}

provide({
  tables: { signUps, signUpPersons: [] },
  services: [
    list("HTTP_ACTIVITY_POTROL_ATTENDERFINDALL", "signUps", {
      // Several may be chosen, whatever the names say.
      filters: { search_EQ_terminalId: "search_IN_terminalId", search_EQ_marketId: "search_IN_marketId" },
    }),
    list("HTTP_ACTIVITY_REFER_PERSON", "persons"),
    service("POST HTTP_ACTIVITY_SPECIAL_GET_PERSON", (call) => {
      call.tables.signUpPersons.push(...rowsSent(call).map((row) => ({ ...row, id: nextId("assignment") })));
      return ok();
    }),
    service("POST HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD", startBill),
  ],
  tiles: [
    {
      id: "291",
      name: "活动巡查",
      icon: "icon-workbench_zhongduan",
      url: "pages/vhpatrolReferposdetail",
      sections: { patrol: "巡查" },
    },
  ],
});

const rowsSent = ({ body }: Call): Row[] =>
  Object.values(body).map(({ items, persistStatus, ...row }) => row);

/** Without a sign-up it is a daily patrol's. */
function startBill({ body, tables, user }: Call) {
  const enrolled = byId(tables.signUps, body["applyAttendrId"]);
  const scheme = byId(tables.schemes, body["applyBaseId"]);
  const outlet = byId(tables.outlets, body["terminalStoreId"]);
  const bill: Row = {
    ...signUp(nextId("patrol"), scheme, outlet),
    ...body,
    applyBaseName: scheme?.["name"],
    applySeniorTypeName: scheme?.["applySeniorTypeName"],
    terminalStoreCode: outlet?.["code"],
    billCode: billNumber("XC", 1 + tables.patrolBills.length, 4),
    isClosed: "0",
    marrkDate: plannedDay(0),
    personId: user["person"].id,
    ...(enrolled
      ? { sumPotrolTypeId: "uk_inspect_type_activity" }
      : { sumPotrolTypeId: "uk_inspect_type_daily", type: "private" }),
  };
  tables.patrolBills.push(bill);
  Object.assign(enrolled ?? {}, { sumPotrolBaseId: bill["id"], sumPotrolTypeId: bill["sumPotrolTypeId"] });
  return ok(bill);
}
