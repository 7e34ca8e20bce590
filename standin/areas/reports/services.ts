/** Work reports, their comments and the summary by day. Everybody reads their own reports and their subordinates'. */

import { DAY } from "#core/dates";
import { signsOf } from "#standin/areas/signIn/signs";
import { subordinates, townDay } from "#standin/data/team";
import { type Call, list, nextId, type Row, remove, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";

/**
 * Lists, writes, sums up and comments on daily reports. A report belongs to a person and a town
 * day, and the lookup by these two serves both the check for a second report in create and the
 * summary of who has written. The list covers the user and the subordinates, the summary only
 * subordinate salesmen. Statistics count today's visits and signs instead of reading reports, and
 * comments are joined to reports by objId.
 */
const reportOf = ({ tables }: Call, personId: string, day: string): Row | undefined =>
  tables.dailyReports.find((report) => report["personId"] === personId && townDay(report["daytime"]) === day);

function reportList({ user, query, tables }: Call) {
  const readable = [user["person"], ...subordinates(user, tables.persons)].map(({ id }) => id);
  // The upper bound names the last day that counts.
  const lastDay = query["search_LT_daytime_date"];
  // Query values may be text, so Number keeps the plus from joining strings. A bound at the start
  // of the 5th moves to the start of the 6th, and a missing bound stays missing.
  const reports = search(
    tables.dailyReports.filter(({ personId }) => readable.includes(personId)),
    { ...query, search_LT_daytime_date: lastDay && Number(lastDay) + DAY, sort: "daytime,desc" },
  );
  // Paging comes first, so JSON is parsed and comments are counted for the rows of one page only.
  const page = paged(reports, query);
  const content = page.content.map((report) => ({
    ...report,
    reportData: report["report"] ? JSON.parse(report["report"]) : null,
    commentNum: tables.reportComments.filter(({ objId }) => objId === report["id"]).length,
  }));
  return { ...page, content };
}

function create(call: Call) {
  // The form's names for these three texts differ from the stored fields ext01 to ext03.
  const { marketInfo, marketProblem, resource, ...sent } = call.body;
  const { id: personId, name: personName } = call.user["person"];
  if (reportOf(call, personId, townDay(sent["daytime"])))
    return { status: 500, message: "违反唯一约束条件 (UK_WORK_DAILY)" };
  // The second spread comes last, so id, author and times set here win over any that were sent.
  const report = {
    ...{ ...sent, ext01: marketInfo, ext02: marketProblem, ext03: resource },
    ...{ id: nextId("report"), personId, personName, creationTime: Date.now(), ts: Date.now() },
  };
  call.tables.dailyReports.push(report);
  return report;
}

function statistics(call: Call) {
  const { id } = call.user["person"];
  const today = (visits: Row[]) =>
    visits.filter((one) => one["personId"] === id && townDay(one["visitDate"]) === townDay());
  const [visits, dealerVisits] = [today(call.tables.visits), today(call.tables.dealerVisits)];
  // The plan counts all of today's visits, this just the signed ones: five terminal visits with
  // three signed give 5 planned and 3 made.
  const made = (planned: Row[]) => planned.filter(({ isSigned }) => isSigned === 1).length;
  return [
    {
      planVisitNum: visits.length + dealerVisits.length,
      terminalVisitNum: made(visits),
      customerVisitNum: made(dealerVisits),
      signNum: signsOf(call, id, townDay()).length,
    },
  ];
}

function summary(call: Call) {
  const { sumDay, isShowDisSub } = call.body;
  const due = subordinates(call.user, call.tables.persons)
    .filter(({ postName }) => postName === "业务员")
    .map(({ id, name, departmentName }) => ({
      ...{ personId: id, personName: name, deptName: departmentName },
      daytime: reportOf(call, id, sumDay)?.["daytime"] ?? null,
    }));
  // The order of the lists below is the meaning of isShowDisSub: 0 for those who have reported, 1
  // for everyone due, 2 for those missing.
  const [done, missing] = [due.filter(({ daytime }) => daytime), due.filter(({ daytime }) => !daytime)];
  return {
    data: [done, due, missing][isShowDisSub],
    tjsum: due.length,
    ytj: done.length,
    wtj: missing.length,
  };
}

function comment({ body, user, tables }: Call) {
  const stored = {
    ...body,
    id: nextId("comment"),
    userId: user["id"],
    userName: user["person"].name,
    creationTime: Date.now(),
  };
  // Goes to the front, so the newest comment is first in the table.
  tables.reportComments.unshift(stored);
  return stored;
}

provide({
  services: [
    service("HTTP_WORK_REPORTLIST", reportList),
    service("POST HTTP_WORK_SAVE_DAILYS", create),
    save("PUT HTTP_WORK_SAVE_DAILYS", "dailyReports", { envelope: "plain" }),
    remove("HTTP_WORK_DELETE_DAILYS", "dailyReports"),
    service("POST HTTP_WORK_ADD_STATISTICS", statistics),
    list("HTTP_WORK_COMMENTS_DETAIL", "reportComments", { filters: { id: "search_EQ_objId" } }),
    service("POST HTTP_WORK_DAILY_COMMENT", comment),
    remove("HTTP_WORK_DAILY_DELETE", "reportComments"),
    // Open all day, so that the demo works at any hour.
    service("POST HTTP_WORK_SUMDAILY_ROULE", () => ({
      status: "success",
      content: { startTime: "00:00:00", stopTime: "23:59:59", systemTime: Date.now() },
    })),
    service("POST HTTP_WORK_SUMDAILY_AREAUSER", ({ user, tables }) => ({
      data: subordinates(user, tables.persons).map(({ id, name }) => ({ id, name })),
    })),
    service("POST HTTP_WORK_SUMDAILY_DAILYS", summary),
  ],
  tiles: [
    {
      id: "619",
      name: "日报统计",
      icon: "icon-workbench_analysis",
      url: "pages/daliyreportanalyze",
      sections: { manager: "团队" },
    },
  ],
});
