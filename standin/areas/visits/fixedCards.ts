/** The older services of a visit: its plan under other field names, and the four fixed cards. */
import { plannedDay } from "#standin/areas/visits/data";
import { brands } from "#standin/data/goods";
import { type Call, detail, type Row, remove, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    /** `card` tells their kind. */
    fixedCards: Row[];
  }
}

const TYPES = ["SUMMARY", "PUBLICITY_MATERIALS", "DISTRIBUTION", "SALES_REPORT"];

const today = new Date(plannedDay());

const fixedCards = ["visit131", "visit132"].flatMap((recordId) => [
  { id: `${recordId}-summary`, recordId, card: "SUMMARY", summary: "库存可销三周，店主同意增加一组端架。" },
  {
    ...{ id: `${recordId}-sales`, recordId, card: "SALES_REPORT" },
    ...{ year: String(today.getFullYear()), month: String(today.getMonth() + 1) },
    replenishtion: brands.slice(0, 2).map(({ id, name }, index) => ({
      ...{ id: `${recordId}-${id}`, brandId: id, brandName: name },
      ...{ NReplenishtion: 12 - 4 * index, FReplenishtion: 20 - 5 * index },
    })),
  },
]);

const cardsOf = ({ tables }: Call, visitId: unknown, type: string): Row[] =>
  tables.fixedCards.filter(({ recordId, card }) => recordId === visitId && card === type);

const asPlan = (visit: Row): Row => ({
  ...visit,
  customerName: visit["terminalName"] ?? visit["customerName"],
  plannedTime: visit["visitDate"],
  visitTime: visit["signTime"],
});

function cardsDetail(call: Call) {
  const { tables, body } = call;
  const visit = tables.visits.find(({ id }) => id === body["scheduleId"]);
  if (!visit) return refuse("拜访计划不存在或已被删除");
  const { id, customerId, customerName, subjectName, visitDate, isSigned, signTime, signAddress, status } =
    asPlan(visit);
  const userid = tables.persons.find((person) => person["id"] === visit["personId"])?.["userId"];
  const ispotential = tables.customers.find((customer) => customer["id"] === customerId)?.["ispotential"];
  return ok({
    custInfo: {
      ...{ scheduleId: id, customerId, customerName, ispotential, userid, subjectName },
      ...{ planDate: visitDate, isSign: isSigned, signTime, signAddress, status },
    },
    addr: visit["terminalAddress"],
    cardsInfo: TYPES.map((type) => ({ type, data: cardsOf(call, id, type) })),
  });
}

/** A visit has one summary: a second save replaces the first. */
function saveSummary(call: Call) {
  const { scheduleId: recordId, visitSummary, intention, contents } = call.body;
  const id = cardsOf(call, recordId, "SUMMARY")[0]?.["id"];
  const body = { id, recordId, summary: visitSummary, intention, contents };
  return save("HTTP_VISIT_SUMMARY", "fixedCards", { fresh: () => ({ card: "SUMMARY" }) }).answer({
    ...call,
    body,
  });
}

function deleteReport({ body, tables }: Call) {
  const ids = String(body["ids"]).split(",");
  tables.fixedCards = tables.fixedCards.filter(
    (card) => !card["replenishtion"]?.some(({ id }: Row) => ids.includes(id)),
  );
  return ok();
}

function updatePlan({ body, tables }: Call) {
  const visit = tables.visits.find(({ id }) => id === body["id"]);
  return visit
    ? ok(Object.assign(visit, { visitDate: body["plannedTime"], remark: body["remark"] }))
    : refuse("拜访计划不存在或已被删除");
}

provide({
  tables: { fixedCards },
  services: [
    service("POST HTTP_VISIT_DETAIL", cardsDetail),
    detail("HTTP_VISIT_RECORDSDETAIL", "visits", { row: asPlan }),
    service("PUT HTTP_SCHEDULE_RECORDS", updatePlan),
    remove("HTTP_VISIT_DELETESCHEDULE", "visits"),

    save("HTTP_VISIT_PUBLICITYMATERIAL", "fixedCards", { fresh: () => ({ card: "PUBLICITY_MATERIALS" }) }),
    save("HTTP_VISIT_DISTRIBUTION", "fixedCards", { fresh: () => ({ card: "DISTRIBUTION" }) }),
    service("POST HTTP_VISIT_SUMMARY", saveSummary),

    service("HTTP_BASE_CUSTOMERBRAND", ({ user: { person } }) =>
      ok(
        brands.slice(0, 2).map(({ id, name }) => ({
          brandId: id,
          brandName: name,
          staffUserId: person.id,
          staffUserName: person.name,
        })),
      ),
    ),
    service("HTTP_VISIT_SALEREPORTLIST", (call) => ok(cardsOf(call, call.query["recordId"], "SALES_REPORT"))),
    save("HTTP_VISIT_ADDSALEREPORT", "fixedCards", { fresh: () => ({ card: "SALES_REPORT" }) }),
    save("HTTP_VISIT_UPDSALEREPORT", "fixedCards"),
    service("POST HTTP_VISIT_DELETESALEREPORT", deleteReport),
  ],
});
