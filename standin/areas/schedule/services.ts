/** The day's schedule, and planning: outlets around the phone, subjects and activities to go there for. */

import { subjects } from "#standin/areas/visits/data";
import { dateTime } from "#standin/data/random";
import { known, leads, townDay } from "#standin/data/team";
import { type Call, type Row, save, service, type TableName } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { json, ok } from "#standin/reply";
import type { Where } from "#standin/routing";

export const isMine = (row: Row, { user }: Call): boolean => row["personId"] === user["person"]?.id;

/** The caller's own records of one day. */
const ofDay = (call: Call, table: TableName, date: string, field = "visitDate"): Row[] =>
  call.tables[table].filter((row) => isMine(row, call) && row[field] && townDay(row[field]) === date);

/** The visit's destination, which its own record lacks. */
function withPlace(visit: Row, { tables }: Call): Row {
  const { latitude, longitude } = tables.outlets.find(({ id }) => id === visit["terminalId"]) ?? {};
  return { ...visit, terminalLatitude: latitude, terminalLongitude: longitude };
}

const daysVisits = (where: Where, table: TableName) =>
  service(where, (call) => {
    const rows = ofDay(call, table, call.query["date"]).map((visit) => withPlace(visit, call));
    const page = paged(rows, call.query);
    return { ...page, numberOfElements: page.content.length };
  });

provide({
  services: [
    daysVisits("HTTP_VISIT_GETSCHEDULES", "visits"),
    daysVisits("HTTP_CUSTOMERVISIT_GETSCHEDULES", "dealerVisits"),
    // A row has the id of its sign-up, and that of the bill as `sumInspectBaseId`.
    service("HTTP_ACTIVITY_VISIT_GETFORINSPECT", (call) =>
      ok(
        ofDay(call, "activityOrders", call.query["date"], "marrkDate").map((order) => ({
          ...order,
          id: order["applyAttendrId"] ?? order["id"],
          sumInspectMarrkDate: order["marrkDate"],
        })),
      ),
    ),
    service("HTTP_ACTIVITY_SUM_POTROL_BASES_FIND_ALL_NEW", (call) =>
      paged(ofDay(call, "patrolBills", call.query["search_EQ_date"], "marrkDate"), call.query),
    ),
    service("HTTP_VISIT_MANAGE_PERMISSION", ({ user }) => json(leads(user) ? "1" : "0")),
    service("POST HTTP_VISIT_MYSCHEDULELIST", (call) =>
      inOne(call, ofDay(call, "visits", call.body["date"])),
    ),
    service("POST HTTP_VISIT_DEPTSCHEDULELIST", departmentsDay),

    service("HTTP_POS_GETLIST_FINDALLFORDATE", outletsAround),
    service("POST HTTP_VISIT_CUSTOMERREF", customersAround),
    service("HTTP_VISIT_GETTBYTERMINALSTORE", ({ query, tables }) => {
      const { canalTypeId, seniorTerminalTypeId } =
        tables.outlets.find(({ id }) => id === query["terminalStoreId"]) ?? {};
      return ok({ canalTypeId, seniorTerminalTypeId });
    }),
    service("HTTP_ACTIVITY_VISIT_PROGRAMME", ({ tables }) =>
      ok(tables.schemes.filter(({ applyBillStatusCode }) => applyBillStatusCode === "01")),
    ),
    service("HTTP_VISIT_GETDEPTUSERS", ({ query, tables }) =>
      ok(tables.persons.filter(({ departmentId }) => departmentId.startsWith(query["departmentId"]))),
    ),
    service("POST HTTP_VISIT_GETSUBJECT", ({ tables }) =>
      ok(tables.pickerOptions.filter((option) => option["list"] === "visitSubject")),
    ),

    service("POST HTTP_VISIT_VISITSUBECTSCHECKUNIQUE", (call) => ok(samePlan(call)?.["id"])),
    service("POST HTTP_VISIT_RECORDS", planVisit),
    service("HTTP_CUSTOMERVISIT_SUBJECTS", () => ok(subjects)),
    service("POST HTTP_VISIT_CUSTOMERVISITSUBECTSCHECKUNIQUE", (call) =>
      ok(samePlan(call, "dealerVisits", "distributorId")?.["id"]),
    ),
    save("POST HTTP_CUSTOMERVISIT_RECORDS", "dealerVisits", { fresh: freshDealerVisit }),
  ],
});

/** Visits and their numbers in one reply, as the compact build asks for them. */
function inOne(call: Call, visits: Row[]) {
  const finishedNum = visits.filter(({ status }) => status === 3).length;
  const counts = { totalNum: visits.length, finishedNum, unFinishedNum: visits.length - finishedNum };
  return ok({ visit: { ...counts, list: visits.map((visit) => withPlace(visit, call)) } });
}

function departmentsDay(call: Call) {
  const { body, tables } = call;
  const { date, departmentId, searchPersonId } = body;
  const wanted = tables.persons
    .filter((person) => person["departmentId"] === departmentId)
    .filter(({ id }) => !searchPersonId || String(searchPersonId).split(",").includes(id));
  return inOne(
    call,
    tables.visits.filter(
      ({ personId, visitDate }) => wanted.some(({ id }) => id === personId) && townDay(visitDate) === date,
    ),
  );
}

/** Grades come with agreements, which few of the outlets here have. */
const GRADE = "search_IN_terminalScaleApplys.newLevelid";
const KILOMETRES_PER_DEGREE = 111;

function outletsAround({ query, tables, user }: Call) {
  const { [GRADE]: planned, search_IN_newLevelid: patrolled, search_EQ_distance = Infinity, ...rest } = query;
  const search_IN_terminalGradeId = planned ?? patrolled;
  const { search_EQ_latitude: latitude, search_EQ_longitude: longitude, ...conditions } = rest;
  const wanted = { ...conditions, search_IN_terminalGradeId, search_EQ_isEnable: 1 };
  const found = search(known(tables.outlets, user), wanted).map((outlet) => {
    const last = tables.patrolBills.findLast(
      (bill) => bill["terminalStoreId"] === outlet["id"] && bill["billStatus"] === "02",
    );
    return { ...outlet, lastPotrolTime: last ? dateTime(last["ts"]) : null };
  });
  if (!latitude || query["orderBy"] === "0") return paged(found, query);
  const near = nearest(found, { latitude, longitude });
  return paged(
    near.filter(([, distance]) => distance <= Number(search_EQ_distance)).map(([outlet]) => outlet),
    query,
  );
}

function customersAround({ body, tables, user }: Call) {
  const { order, name, channelTypeIds } = body;
  const wanted = { search_LIKE_name: `%${name}%`, "search_IN_channelType.id": channelTypeIds ?? "" };
  const found = search(known(tables.customers, user), { ...wanted, sort: "ts,desc" });
  return paged(order === "dis" ? nearest(found, body).map(([customer]) => customer) : found, body);
}

/** Rows with their distance from a place in kilometres, in its order. */
const nearest = (rows: Row[], { latitude, longitude }: Row): [row: Row, distance: number][] =>
  rows
    .map((row): [Row, number] => [
      row,
      Math.hypot(row["latitude"] - latitude, (row["longitude"] - longitude) * 0.8) * KILOMETRES_PER_DEGREE,
    ])
    .sort(([, one], [, other]) => one - other);

function freshDealerVisit({ body, tables, user: { person } }: Call): Row {
  const { id, detailAddr, channelTypeId, organizationId } =
    tables.customers.find((one) => one["id"] === body["distributorId"]) ?? {};
  return {
    ...{ personId: person.id, personCode: person.code, personName: person.name },
    ...{ customerId: id, address: detailAddr, channelTypeId, officeId: organizationId },
    ...{ type: "private", status: 0, isSigned: 0 },
  };
}

function samePlan(call: Call, table: TableName = "visits", host = "terminalId"): Row | undefined {
  const { id, subjectId, visitDate } = call.body;
  return ofDay(call, table, townDay(visitDate)).find(
    (visit) =>
      visit["id"] !== id &&
      visit["status"] !== 2 &&
      visit[host] === call.body[host] &&
      visit["subjectId"] === subjectId,
  );
}

const newVisit = save("POST HTTP_VISIT_RECORDS", "visits");

/** The app sends every field of a plan; the service fills in the empty ones. */
function planVisit(call: Call) {
  const { body, tables, user } = call;
  const { organizations, outlets } = tables;
  const outlet = outlets.find(({ id }) => id === body["terminalId"]) ?? {};
  const unit = organizations.find(({ id }) => id === outlet["organizationId"]) ?? {};
  const { person } = user;
  const known = {
    personId: person.id,
    personCode: person.code,
    personName: person.name,
    customerId: outlet["terminalSuppliers"]?.[0]?.customerId,
    terminalAddress: outlet["address"],
    terminalGradeId: outlet["terminalGradeId"],
    terminalGradeName: outlet["terminalGradeName"],
    cityUnitId: outlet["cityMarketId"],
    cityUnitName: outlet["cityMarketName"],
    officeId: unit["id"],
    officeCode: unit["code"],
    officeName: unit["name"],
    organizationId: unit["id"],
    // The compact build plans for customers, under other names.
    visitDate: body["plannedTime"],
    type: "private",
    status: 0,
    isSigned: 0,
    isEnable: 1,
  };
  const given = Object.entries(body).filter(([, value]) => value !== null);
  return newVisit.answer({ ...call, body: { ...known, ...Object.fromEntries(given) } });
}
