/** Signing up for an activity. Each sign-up gets its execution bill, which stands on the schedule of its first day. */
import { createOrder, withoutBlanks } from "#standin/areas/execution/bills";
import { byId, signUp } from "#standin/areas/patrols/signUps";
import { type Call, detail, list, nextId, type Row, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

const store = save("POST HTTP_VH_ACTIVITY_APPLY", "signUps");

function enrol({ items, ...sent }: Row, call: Call): void {
  const { schemes, outlets, signUps, activityOrders } = call.tables;
  const { applyBaseId, terminalStoreId, startDate: marrkDate } = sent;
  const id = sent["id"] || nextId("signUp");
  if (!sent["id"]) signUps.unshift(signUp(id, byId(schemes, applyBaseId), byId(outlets, terminalStoreId)));
  store.answer({ ...call, body: { ...withoutBlanks(sent), id, marrkDate } });
  const { applyObject, address, sumInspectBaseId } = byId(signUps, id) ?? {};
  const order = byId(activityOrders, sumInspectBaseId);
  const planned = { applyObject, marrkDate };
  if (!order)
    createOrder(
      { ...planned, applyBaseId, terminalStoreId, terminalStoreAddress: address, applyAttendrId: id },
      call,
    );
  else if (order["billStatus"] === "01") Object.assign(order, planned);
}

function cancel({ query, tables }: Call) {
  const cancelled = byId(tables.signUps, query["ids"]);
  if (!cancelled) return refuse("报名不存在或已被取消");
  tables.signUps = tables.signUps.filter((row) => row !== cancelled);
  tables.activityOrders = tables.activityOrders.filter(
    ({ id, billStatus }) => id !== cancelled["sumInspectBaseId"] || billStatus !== "01",
  );
  return ok("取消报名成功");
}

/** Those assigned in the picker, and those named in the sign-up's form. */
function persons({ query, tables }: Call) {
  const assigned = tables.signUpPersons.filter(({ applyAttendrId }) => applyAttendrId === query["attendrId"]);
  const named: Row[] = byId(tables.signUps, query["attendrId"])?.["applyTerminalSignPersons"] ?? [];
  return [...named, ...assigned].map((row) => {
    const { name, code } = byId(tables.persons, row["personId"]) ?? {};
    return { personName: name, personCode: code, ...row };
  });
}

provide({
  services: [
    list("HTTP_ACTIVITY_GETAPPLY_LIST", "signUps", {
      filters: { search_IN_terminalType: "search_IN_seniorTerminalType" },
    }),
    detail("HTTP_ACTIVITY_POTROL_ATTENDRS_GRTONEBYID", "signUps"),
    service("POST HTTP_VH_ACTIVITY_APPLY", (call) => {
      for (const row of Object.values(call.body)) enrol(row, call);
      return ok();
    }),
    service("HTTP_ACTIVITY_CANCEL_SIGN", cancel),
    service("HTTP_ACTIVITY_SIGN_PERSONS", persons),
  ],
});
