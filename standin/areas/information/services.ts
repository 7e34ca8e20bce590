/** The information centre: messages, warnings, notices and what a user is subscribed to. */

import { dateTime, dayMs } from "#standin/data/random";
import { type Call, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { ok, refuse } from "#standin/reply";

provide({
  services: [
    service("POST HTTP_MSG_NEWMSGNUM", countUnread),
    service("POST HTTP_MSG_QUERYBYCATALOG", (call) => ok(listed(call, "catalogId", "msgCatalogId"))),
    service("POST HTTP_MSG_QUERYBYTYPE", (call) => ok(listed(call, "msgTypeId", "msgTypeId"))),
    service("HTTP_MSG_UPDATEREADSTATE", (call) => ok(markRead(call, call.query["msgId"]))),
    list("HTTP_MSG_QUERYBOOKED", "subscriptions", {
      paged: false,
      only: ({ userId }, { query }) => userId === query["userId"],
    }),
    service("POST HTTP_MSG_SUBMITBOOKED", subscribe),

    service("HTTP_WORK_GETCUSTTYPE", ({ tables }) => ok(tables.noticeTypes)),
    service("HTTP_WORK_GETNOTICE", noticeList),
    service("HTTP_WORK_NOTICEDETAIL", noticeDetail),
  ],
});

const isRead = ({ tables, user }: Call, id: string, time: number): "0" | "1" =>
  time < dayMs(-2) || tables.readMarks.some((mark) => mark["id"] === id && mark["userId"] === user["id"])
    ? "1"
    : "0";

function markRead({ tables, user }: Call, id: string): void {
  tables.readMarks.push({ userId: user["id"], id });
}

/* ---------- Messages ---------- */

/** What has arrived for the caller, the newest first. */
function messagesOf(call: Call): Row[] {
  const { tables, user } = call;
  const own = tables.messages.filter(({ userId, time }) => userId === user["id"] && time <= Date.now());
  const platform = tables.approvals.flatMap((flow) => approvalMessages(flow, user["id"]));
  return [...own, ...platform, ...erpMessages(call)]
    .sort((a, b) => b["time"] - a["time"])
    .map(({ id, typeId, content, time, params = null }) => {
      const type = tables.messageTypes.find((one) => one["id"] === typeId)!;
      return {
        ...{ id, content, params, msgTypeId: typeId, catalogId: type["catalogId"], title: type["name"] },
        sendTime: dateTime(time),
        isRead: isRead(call, id, time),
      };
    });
}

const APPROVE_TYPES: [process: RegExp, approveType: string][] = [
  [/^customer_form/, "1"],
  [/^refund/, "5"],
  [/^customer_sale/, "6"],
  [/^returnmoy/, "7"],
  [/^mer_apply/, "8"],
  [/^mer_policy/, "9"],
  [/^mer_sum/, "10"],
  [/^cust_transfer/, "11"],
  [/^terminal_(degree|stop)/, "12"],
  [/^terminal_disable/, "13"],
];

/** Messages from the workflow: to the next approver, and to the owner of a rejected bill. */
function approvalMessages(flow: Row, userId: string): Row[] {
  const { applyName, processDefinitionName, keyInformation, busiBillParam, state } = flow;
  const approveType = APPROVE_TYPES.find(([process]) => process.test(flow["processDefinitionKey"]))?.[1];
  const bill = { approveType, billNO: flow["billId"], applyId: flow["id"], busiBillParam };
  const message = (step: Row, oper: string, content: string, time: number) => ({
    ...{ id: `${step["taskId"]}-${oper}`, typeId: "001", content, time },
    params: { ...bill, oper, taskId: step["taskId"] },
  });

  const [, ...steps]: Row[] = flow["steps"];
  const asked = steps
    .filter((step) => step["assigneeId"] === userId && step["oper"] !== "3")
    .map((step) =>
      message(
        step,
        "1",
        `${applyName}提交的<b>${processDefinitionName}</b>等待您审批：${keyInformation}`,
        step["startTime"],
      ),
    );
  const last = steps.at(-1);
  if (flow["applyUserId"] !== userId || last?.["oper"] !== "2" || !state) return asked;
  const reason = `您提交的<b>${processDefinitionName}</b>被${last["assignee"]}驳回：${last["comment"]}`;
  return [...asked, message(last, "2", reason, last["endTime"])];
}

const ERP_APPROVE_TYPES: Record<string, string> = { "4313": "2", "4320": "3", "4642": "4" };

/** Messages about the ERP bills that wait for the caller. */
function erpMessages({ tables, user }: Call): Row[] {
  return tables.erpTasks
    .filter((task) => task["usercode"] === user["person"].code)
    .filter(({ actiontype, allOrFinished }) => actiontype === "CHECK" && allOrFinished === 1)
    .map(({ taskId, billId, billno, billType, billtypename, sendername, senddate }) => ({
      ...{ id: taskId, typeId: "001", time: new Date(senddate).getTime() },
      content: `${sendername}提交的<b>${billtypename}</b>等待您审批：${billno}`,
      params: { approveType: ERP_APPROVE_TYPES[billType.slice(0, 4)], billNO: billId, oper: "1" },
    }));
}

function countUnread(call: Call) {
  const unread = messagesOf(call).filter((message) => message["isRead"] === "0");
  const counts = (catalogId: string) =>
    call.tables.messageTypes
      .filter((type) => type["catalogId"] === catalogId)
      .map(({ id, name }) => ({
        msgTypeId: id,
        msgTypeName: name,
        count: unread.filter(({ msgTypeId }) => msgTypeId === id).length,
      }));
  return ok(["1", "2"].map((id) => ({ messageCatalogId: id, msgTypeResult: counts(id) })));
}

function listed(call: Call, field: string, wanted: string) {
  const { body } = call;
  const conditions = { [`EQ_${field}`]: body[wanted], EQ_isRead: body["isRead"] };
  const place = { page: body["pageNumber"], size: body["pageSize"] };
  return paged(search(messagesOf(call), conditions), place);
}

function subscribe({ body, tables, user }: Call) {
  const sent = body as unknown as Row[];
  tables.subscriptions = [...tables.subscriptions.filter(({ userId }) => userId !== user["id"]), ...sent];
  return ok();
}

/* ---------- Notices ---------- */

function noticeList(call: Call) {
  const { query, tables } = call;
  const found = search(tables.notices, { EQ_typeId: query["search_typeId"] });
  const { content, ...totals } = paged(found, query);
  const rows = content.map(({ content: _text, attachments: _files, ...notice }) => ({
    ...notice,
    isRead: isRead(call, notice["id"], notice["creationTime"]),
  }));
  return ok({ NoticeList: { content: rows, ...totals } });
}

function noticeDetail(call: Call) {
  const notice = call.tables.notices.find(({ id }) => id === call.query["id"]);
  if (!notice) return refuse("通知不存在或已被删除");
  notice["hits"] += 1;
  markRead(call, notice["id"]);
  return ok(notice);
}
