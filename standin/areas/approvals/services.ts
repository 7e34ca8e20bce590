/** The platform's workflow, the inbox's lists, and the tasks that wait in the ERP system. */

import {
  decideStep,
  openStep,
  STATE,
  startFlow,
  stepOf,
  takeBackStep,
  withdrawFlow,
} from "#standin/approvalFlow";
import { approversOf, ownerOf } from "#standin/areas/approvals/data";
import { type Call, list, type Row, service } from "#standin/engine";
import { provide, provided } from "#standin/provide";
import { paged, search } from "#standin/query";
import { envelopes, ok } from "#standin/reply";

/**
 * Undefined for a process that no area has provided a bill for; callers have to allow for that.
 */
const kindOf = (process: string) => provided.bills.find((kind) => kind.process === process);

/**
 * For an unknown process the empty object leaves `table` undefined, so the result is undefined
 * instead of an error. Ids are compared strictly, so 5 doesn't find "5".
 */
function billOf(process: string, id: unknown, tables: Call["tables"]): Row | undefined {
  const { table, idField = "id" } = kindOf(process) ?? {};
  return table && tables[table].find((bill) => bill[idField] === id);
}

// This runs while the module loads, before the constants below are set. Handlers named directly,
// such as start and callBack, must therefore stay function declarations, which are hoisted;
// `waiting` or `done` may be constants because they are read only when a call comes in.
provide({
  services: [
    service("POST HTTP_APPROVE_TASKSTART", start),
    service("POST HTTP_PERSONAL_ISAPPLY", isApply),
    service("POST HTTP_APPROVE_TASKTRACE", (call) => ok([...(flowOf(call)?.["steps"] ?? [])].reverse())),
    service("POST HTTP_APPROVE_TASKCOMPLETE", (call) => decide(call, true)),
    service("POST HTTP_APPROVE_TASKREJECT", (call) => decide(call, false)),
    service("POST HTTP_APPROVE_PROCESSCALLBACK", callBack),
    service("POST HTTP_APPROVE_TASKCALLBACK", callBack),
    service("POST HTTP_APPROVE_MANAGER_processCALLBACK", callBack),
    service("HTTP_POS_GET_HISTORY_HAVETODO", ({ query, user, tables }) =>
      ok({ haveTodo: waiting(tables.approvals, user).some(({ billId }) => billId === query["billcode"]) }),
    ),

    service("POST HTTP_APPROVE_TASKORDERLIST", tasks),
    service("HTTP_APPROVE_TASKORDERLIST_COUNT", ({ user, tables }) =>
      ok(waiting(tables.approvals, user).length),
    ),
    service("POST HTTP_INTERFACE_CALLKQ", erpTasks, { when: { method: "todoqry" } }),
    list("reze-bpm/bpm/proccess-definitions/ref", "processes", {
      filters: { "search_LIKE_customer.name": "search_LIKE_name" },
    }),
  ],
});

const done = { success: "1", msg: "" };
const refused = (msg: string) => ({ success: "0", msg });

/** The bill's newest flow. */
function flowOf({ body, tables }: Call): Row | undefined {
  // Clients spell this key in two ways, and both are accepted.
  const process = body["processDefinitionkey"] ?? body["processDefinitionKey"];
  // A bill submitted again after a rejection has several flows. New ones are pushed at the end, so
  // the last match is the current one.
  return tables.approvals.findLast(
    (flow) => flow["bussinessNo"] === body["bussinessNo"] && flow["processDefinitionKey"] === process,
  );
}

/** Copies the flow's state to its bill. */
function settle(flow: Row, tables: Call["tables"]): void {
  const process = flow["processDefinitionKey"];
  const bill = billOf(process, flow["bussinessNo"], tables);
  // A flow may run without a known bill; then there is no state to copy.
  if (!bill) return;
  // Inside this function `settle` is the optional hook of the bill's kind, not a recursive call.
  // It runs after the state is written, so it finds the bill already updated.
  const { stateField = "state", settle } = kindOf(process)!;
  bill[stateField] = flow["state"];
  settle?.(bill, flow["state"], tables);
}

function start(call: Call) {
  const { body, user, tables } = call;
  // Only a running flow blocks a new start, so a rejected bill can be submitted again and gets a
  // second flow.
  if (flowOf(call)?.["state"] === STATE.running) return refused("单据已在审批中，不能重复提交");
  const id = body["processDefinitionkey"];
  const bill = billOf(id, body["bussinessNo"], tables);
  // An unknown process is named after the comment, and without a bill the key information stays
  // undefined; the flow starts all the same.
  const flow = startFlow({
    process: tables.processes.find((one) => one["id"] === id) ?? { id, name: body["comment"] },
    bill: {
      id: body["bussinessNo"],
      linkId: bill?.[kindOf(id)?.linkField ?? ""],
      code: body["bussinessBillNo"],
      busiBillParam: body["busiBillParam"],
      keyInformation: bill && kindOf(id)?.about(bill),
    },
    applicant: { userId: user["id"], name: user["person"].name },
    approvers: approversOf(user["id"]),
    comment: body["comment"],
    time: Date.now(),
  } as Parameters<typeof startFlow>[0]);
  // Pushed before settling, so a hook that looks through the approvals finds this flow among them.
  tables.approvals.push(flow);
  settle(flow, tables);
  return done;
}

function isApply(call: Call) {
  const { processDefinitionkey: process, bussinessNo, userId } = call.body;
  const [kind, bill] = [kindOf(process), billOf(process, bussinessNo, call.tables)];
  // The applicant of the newest flow counts first. A bill without a flow falls back to ownerOf,
  // which needs both the kind and the bill.
  const initiator = flowOf(call)?.["applyUserId"] ?? (kind && bill && ownerOf(kind, bill, call.tables));
  return { isApply: initiator === userId ? "1" : "0" };
}

function decide({ body, user, tables }: Call, agrees: boolean) {
  // The task id alone identifies the flow, so the request needs no process key or bill number.
  const flow = tables.approvals.find((one) => stepOf(one, body["taskId"]));
  const step = flow && stepOf(flow, body["taskId"]);
  // An unknown task and another person's task get the same answer.
  if (!step || step["assigneeId"] !== user["id"]) return refused("没有该任务的审批权限");
  // A finished step stays as it is, so sending the same decision twice changes nothing the second
  // time.
  if (step["finish"] !== "0") return refused("该任务已办理");
  decideStep(flow, step, agrees, body["comment"], Date.now());
  settle(flow, tables);
  return done;
}

/** The submitter withdraws the bill and an approver revokes the decision, whichever service was called. */
function callBack(call: Call) {
  const { user, tables } = call;
  const flow = flowOf(call);
  if (!flow) return refused("单据不在审批中");
  const isMine = flow["applyUserId"] === user["id"];
  // Being the applicant takes precedence over being an approver. Both functions report whether
  // they could go back, and the bill is settled only if they did.
  const isBack = isMine ? withdrawFlow(flow, Date.now()) : takeBackStep(flow, user["id"], Date.now());
  if (!isBack) return refused("下一环节已审批，不能收回");
  settle(flow, tables);
  return done;
}

/* ---------- The inbox ---------- */

function tasks({ body, user, tables }: Call) {
  const isOpen = body["allOrFinished"] === "1";
  // Only "SEND" lists the own submissions; any other type lists approvals, either waiting for the
  // user or decided by the user.
  const rows =
    body["actiontype"] === "SEND"
      ? submissions(tables.approvals, user, isOpen)
      : (isOpen ? waiting : decided)(tables.approvals, user);
  // Several kinds of bill may be selected.
  const { EQ_processDefinitionKey: kinds = "", ...conditions } = body["searchParams"] ?? {};
  // The client sends its kinds under an EQ_ name, which is replaced by IN_ so that one request can
  // match more than one kind.
  const found = search(rows, { ...conditions, IN_processDefinitionKey: kinds });
  // Newest activity first. Sorting has to come before paging, or each page would be ordered only
  // within itself.
  found.sort((a, b) => b["lastProcessOperTime"] - a["lastProcessOperTime"]);
  return ok(paged(found, { page: body["pageNumber"], size: body["pageSize"] }).content);
}

const waiting = (flows: Row[], user: Row): Row[] =>
  flows.flatMap((flow) => {
    // Only the open step counts, so a later approver sees the flow once the earlier ones have
    // agreed.
    const step = openStep(flow);
    return step?.["assigneeId"] === user["id"] ? [card(flow, step!["taskId"])] : [];
  });

const decided = (flows: Row[], user: Row): Row[] =>
  flows.flatMap((flow) => {
    // Takes the user's latest step with oper 1 or 2; its task id goes on the card.
    const step = flow["steps"].findLast(
      ({ assigneeId, oper }: Row) => assigneeId === user["id"] && /^[12]$/.test(oper),
    );
    // A flow that is open with this user again is left out, so it appears under `waiting` and not
    // in both lists.
    return step && openStep(flow)?.["assigneeId"] !== user["id"] ? [card(flow, step.taskId)] : [];
  });

/**
 * Flows in the free state appear in neither list; running ones are open and the rest finished. No
 * step belongs to the submitter, so the flow's id serves as the task id.
 */
const submissions = (flows: Row[], user: Row, isOpen: boolean): Row[] =>
  flows
    .filter(({ applyUserId, state }) => applyUserId === user["id"] && state !== STATE.free)
    .filter(({ state }) => (state === STATE.running) === isOpen)
    .map((flow) => card(flow, flow["id"]));

function card(flow: Row, taskId: string): Row {
  // Steps that nobody has acted on have no `oper`, so this is the latest action. Its end time is
  // what tasks sorts by.
  const last = flow["steps"].findLast(({ oper }: Row) => oper);
  const { steps, approvers, state, applyUserId, ...shown } = flow;
  return {
    ...shown,
    billType: flow["processDefinitionKey"],
    taskId,
    applyId: flow["id"],
    occurTime: flow["applyTime"],
    lastProcessOperName: last["assignee"],
    lastProcessOperTime: last["endTime"],
  };
}

/** Without any there is no list at all. */
function erpTasks({ body, tables }: Call) {
  // Whatever remains besides the paging must equal the task's fields strictly: `allOrFinished` is
  // a number there, so "1" wouldn't match 1.
  const { page, size, ...wanted } = body["data"];
  const rows = tables.erpTasks.filter((task) =>
    Object.entries(wanted).every(([name, value]) => task[name] === value),
  );
  return envelopes.erp(rows.length ? { datas: paged(rows, { page, size }).content } : null);
}
