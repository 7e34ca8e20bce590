/** Lists of visits and bills: one's own, and those of one's subordinates. */

import { isMine } from "#standin/areas/schedule/services";
import { plannedDay } from "#standin/areas/visits/data";
import { subordinates } from "#standin/data/team";
import { type Call, type Row, service, type TableName } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

/** Parameters with names of their own, and the filter each stands for. Some EQ filters take joined ids. */
const FILTERS: Record<string, string> = {
  search_EQ_distributor: "search_IN_distributorId",
  search_EQ_postInfo: "search_IN_postId",
  search_IN_inspectMarrk: "search_IN_personId",
  search_IN_terminalType: "search_IN_seniorTerminalType",
  personIds: "search_IN_personId",
  customerIds: "search_IN_customerId",
  channelTypeIds: "search_IN_channelTypeId",
  subjectIds: "search_IN_subjectId",
  startDate: "search_GTE_visitDate",
  endDate: "search_LT_visitDate",
};

/** Adds what the filters ask about the record's owner and customer. */
function described(row: Row, { tables }: Call): Row {
  const { name, postName } = tables.persons.find(({ id }) => id === row["personId"]) ?? {};
  const account = tables.accounts.find(({ person }) => person.id === row["personId"]);
  return {
    personName: name,
    postId: `post${POSTS.indexOf(postName) + 1}`,
    isdistributor: account?.["person"].ownerCustomerId ? 1 : 0,
    channelTypeId: tables.customers.find(({ id }) => id === row["customerId"])?.["channelTypeId"],
    ...row,
  };
}
const POSTS = ["业务员", "办事处经理", "大区经理"];

function find(call: Call, rows: Row[], sort: string) {
  const query = Object.fromEntries(
    Object.entries(call.params).map(([name, value]) => [FILTERS[name] ?? name, value]),
  );
  return paged(
    search(
      rows.map((row) => described(row, call)),
      { sort, ...query },
    ),
    query,
  );
}

const records = (where: Where, table: TableName, only: (row: Row, call: Call) => boolean) =>
  service(where, (call) =>
    find(
      call,
      call.tables[table].filter((row) => only(row, call)),
      "visitDate,marrkDate,desc",
    ),
  );

const isBelow = (row: Row, { user, tables }: Call): boolean =>
  subordinates(user, tables.persons).some(({ id }) => id === row["personId"]);

function filterVisits(call: Call) {
  const { isFinished, order } = call.body;
  const rows = call.tables.visits
    .filter((row) => isMine(row, call) || isBelow(row, call))
    .filter(({ status }) => !["0", "1"].includes(isFinished) || (status === 3) === (isFinished === "1"));
  return find(call, rows, `visitDate,${order}`);
}

function departmentPersons({ tables, user }: Call) {
  const { departmentId, departmentName } = tables.persons.find(({ id }) => id === user["person"].id) ?? {};
  return ok([
    { name: departmentName, items: tables.persons.filter((one) => one["departmentId"] === departmentId) },
  ]);
}

const tile = (id: string, name: string, url: string, icon = "icon-workbench_visit") => ({
  ...{ id, name, url, icon },
  sections: { salesman: "终端拜访" },
});

/** Opens one record, which no real menu could name. */
const sample = (...about: Parameters<typeof tile>) => ({ ...tile(...about), sections: { patrol: "示例" } });

/** The user's own list calls the day of a bill as it does that of a visit. */
function ownBills(call: Call) {
  const page = find(
    call,
    call.tables.activityOrders.filter((row) => isMine(row, call)),
    "marrkDate,desc",
  );
  return {
    ...page,
    content: page.content.map(({ marrkDate, ...bill }) => ({ ...bill, visitDate: marrkDate })),
  };
}

provide({
  services: [
    records("HTTP_VISIT_RECORDSGETROCORDS", "visits", isMine),
    records("HTTP_VISIT_CUSTOMERRECORDSGETRECORDS", "dealerVisits", isMine),
    service("HTTP_ACTIVITY_APPLY_SUMINSPECTBASEFINDALL", ownBills),
    records("HTTP_ACTIVITY_VISIT_SUM_POTROL_FIND_ALL", "patrolBills", isMine),
    records("HTTP_VISIT_APPRECORDS", "visits", isBelow),
    records("HTTP_VISIT_SUB_CUSTOMERRECORDSGETRECORDS", "dealerVisits", isBelow),
    records("HTTP_VISIT_FINDNOAUTH", "activityOrders", isBelow),
    service("POST HTTP_VISIT_FILTERRECORD", filterVisits),
    service("POST HTTP_VISIT_GETDEPTUSERS", departmentPersons),
  ],
  // No page links to these; the samples are visits of the account "sales".
  tiles: [
    tile("871", "客户拜访", "pages/referVisitClientele"),
    tile("872", "拜访计划", "pages/scheduleVisitDetail", "icon-workbench_schedule"),
    sample(
      "873",
      "活动拜访",
      `pages/activityVisitMessage?scheduleId=visit134&sumInspectBaseId=order111&plannedTime=${plannedDay()}`,
      "icon-nanny_promotion",
    ),
    sample(
      "874",
      "经销商走访",
      "pages/scheduleClienteleVisitMessage?scheduleId=dealerVisit132",
      "icon-workbench_retailer",
    ),
  ],
});
