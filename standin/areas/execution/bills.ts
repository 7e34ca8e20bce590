/** Execution bills and patrol bills: loading, creating, saving and voiding them. */

import { byId } from "#standin/areas/patrols/signUps";
import { billNumber } from "#standin/data/random";
import { townDay } from "#standin/data/team";
import { type Call, nextId, type Row, save, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { json, ok, refuse } from "#standin/reply";
import type { Where } from "#standin/routing";

type BillTable = "activityOrders" | "patrolBills";

const [NEW, DONE, VOID, DRAFT] = ["01", "02", "03", "04"];

/** What an execution bill takes from its activity and its outlet. */
export function orderFields({ applyBaseId, terminalStoreId }: Row, tables: Tables): Row {
  const { name, applyTypeId, applySeniorTypeCode, applySeniorTypeName } =
    byId(tables.schemes, applyBaseId) ?? {};
  const outlet = byId(tables.outlets, terminalStoreId);
  return {
    ...{
      applyBaseName: name,
      applyTypeId,
      applytypeid: applyTypeId,
      applySeniorTypeCode,
      applySeniorTypeName,
    },
    applyTypeIsShare: "1",
    ...(outlet && {
      ...{
        applyObject: outlet["name"],
        terminalStoreName: outlet["name"],
        terminalStoreAddress: outlet["address"],
      },
      ...{ chanalType: outlet["canalTypeId"], canalTypeId: outlet["canalTypeId"] },
      ...{
        seniorTerminalType: outlet["seniorTerminalTypeId"],
        terminalTypeId: outlet["seniorTerminalTypeId"],
      },
      ...{ terminalGradeId: outlet["terminalGradeId"], organizationId: outlet["organizationId"] },
    }),
  };
}

export function createOrder(fields: Row, { tables, user }: Call): Row {
  const id = nextId("order");
  const order = {
    ...fields,
    ...orderFields(fields, tables),
    ...{
      id,
      sumInspectBaseId: id,
      billCode: billNumber("ZX", 1 + tables.activityOrders.length, 4),
      version: 1,
    },
    ...{ personId: user["person"].id, billStatus: NEW, isClosed: "0", creationTime: Date.now() },
  };
  tables.activityOrders.push(order);
  Object.assign(byId(tables.signUps, fields["applyAttendrId"]) ?? {}, { sumInspectBaseId: id });
  return order;
}

/** With the names of its fees' styles, as the app reads them. */
function shown(bill: Row | undefined, { tables }: Call): Row | undefined {
  const sumInspectFees = bill?.["sumInspectFees"]?.map((fee: Row) => ({
    ...fee,
    ext17_Name: byId(tables.archives, fee["ext17"])?.["name"],
  }));
  return bill && { ...bill, marrkDate: townDay(bill["marrkDate"]), sumInspectFees };
}

/** Forms send their empty first row too, and each list a second time under the template's name. */
export function withoutBlanks(sent: Row): Row {
  const isFilled = ({ persistStatus, ...row }: Row) => Object.values(row).some(Boolean);
  const fields = Object.entries(sent).filter(([name]) => !name.endsWith("List"));
  return Object.fromEntries(
    fields.map(([name, value]) => [name, Array.isArray(value) ? value.filter(isFilled) : value]),
  );
}

function setState(bill: Row, billStatus: string, { signUps }: Tables): void {
  bill["billStatus"] = billStatus;
  Object.assign(signUps.find(({ sumInspectBaseId }) => sumInspectBaseId === bill["id"]) ?? {}, {
    billStatus,
  });
}

/** Every write raises the version. `state` gives the bill's next state from its present one. */
const write = (where: Where, table: BillTable, state: (present: string, sent: Row) => string) =>
  service(where, (call) => {
    const bill = byId(call.tables[table], call.body["id"]);
    if (!bill) return refuse("单据不存在或已被删除");
    const { version = 0, billStatus } = bill;
    save(where, table).answer({ ...call, body: withoutBlanks(call.body) });
    Object.assign(bill, table === "activityOrders" && orderFields(bill, call.tables), {
      version: version + 1,
    });
    setState(bill, state(billStatus, call.body), call.tables);
    return ok(shown(bill, call));
  });

const cancel = (where: Where, table: BillTable) =>
  service(where, ({ query, tables }) => {
    const bill = byId(tables[table], [query["ids"]].flat()[0]);
    if (!bill || bill["billStatus"] === DONE) return refuse("该单据不能作废");
    setState(bill, VOID, tables);
    return ok();
  });

/** A single bill lacks its terminal's channel, type and grade, which the rows of the lists have. */
const load = (where: Where, table: BillTable) =>
  service(where, (call) => {
    const bill = shown(byId(call.tables[table], call.query["id"]), call);
    const { chanalType, seniorTerminalType, terminalGradeId, ...own } = bill ?? {};
    return ok(bill && own);
  });

const drafted = (present: string) => (present === DONE ? DONE : DRAFT);
/** The plan form uses the same service to change a bill's day; only the bill's own form completes it. */
const completed = (present: string, sent: Row) => ("merSumInspectFeeList" in sent ? DONE : present);

provide({
  services: [
    load("HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL", "activityOrders"),
    service("POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD", (call) => ok(createOrder(call.body, call))),
    write("POST HTTP_ACTIVITY_INSPECT_STORAGE", "activityOrders", drafted),
    write("POST HTTP_ACTIVITY_VISIT_SUMINSPECTBASESUPD", "activityOrders", completed),
    write("PUT HTTP_ACTIVITY_VISIT_SUMINSPECTBASES", "activityOrders", (present) => present),
    cancel("HTTP_ACTIVITY_APPLY_SUMINSPECTBASESCANAL", "activityOrders"),
    service("reze-act/app/mer/sum-inspect-bases/interf/query-version", ({ query, tables }) =>
      json(byId(tables.activityOrders, query["id"])?.["version"]),
    ),
    service("HTTP_ACTIVITY_GETDISPLAYNUM", ({ query }) => ok(4 + (String(query["itemid"]).length % 5))),

    load("HTTP_ACTIVITY_XUNCHA_GET_DETAIL", "patrolBills"),
    write("POST HTTP_ACTIVITY_POTROL_STORAGE", "patrolBills", drafted),
    write("POST HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_UPDATE", "patrolBills", () => DONE),
    cancel("HTTP_ACTIVITY_POTROL_CANAL", "patrolBills"),
  ],
});
