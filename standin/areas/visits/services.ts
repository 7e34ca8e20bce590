/** Visits to outlets and dealers: signed in on the spot, noted on cards. Both sides have services of their own. */

import { noteLastVisit, plannedDay } from "#standin/areas/visits/data";
import { type Call, type Row, type Service, save, service, type TableName } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";
import type { Where } from "#standin/routing";

interface Side {
  /** How the services' keys begin. */
  keys: "HTTP_VISIT" | "HTTP_CUSTOMERVISIT";
  signIn: Where;
  locate: Where;
  visits: TableName;
  /** Whom the visits are paid to, and how the fields that name them begin. */
  hosts: TableName;
  host: "terminal" | "distributor";
}

/** By the card's code: where a visit's detail holds its record, and how its services' keys end. */
const CARDS = {
  DISPLAY_CHECK: ["display", "DISPLAYCHECKSADD", "DISPLAYCHECKSUPD", "DISPLAYCHECKSDETAIL"],
  MATERIALS_CHECK: ["materialCheck", "MATERIALSCHECKADD", "MATERIALSCHECKUPD", "MATERIALSCHECKDETAIL"],
  MONTHLY_CHECK: [
    "monthlyCheck",
    "MONTHLYCHECKSADD",
    "MONTHLYCHECKSUPD",
    "MONTHLYCHECKSDETAIL",
    "MONTHLYCHECKSFINDANDINIT",
  ],
  PURCHASE_REPORT: [
    "purchaseReport",
    "PURCHASEREPORTSADD",
    "PURCHASEREPORTSUPD",
    "PURCHASEREPORTSDETAIL",
    "PURCHASEREPORTSFINDANDINIT",
  ],
  SUMMARY: ["summary", "GETBYRECORD", "GETBYRECORDUPD", "SUMMARYGETBYRECORD"],
} as const;

provide({
  services: [
    ...servicesOf({
      keys: "HTTP_VISIT",
      signIn: "POST HTTP_VISIT_SIGN",
      locate: "POST HTTP_CUSTOMERS_DETAIL_ALTERADDR",
      visits: "visits",
      hosts: "outlets",
      host: "terminal",
    }),
    ...servicesOf({
      keys: "HTTP_CUSTOMERVISIT",
      signIn: "POST HTTP_CUSTOMERVISIT_RECORDSSIGNIN",
      locate: "POST HTTP_CUSTOMERS_DETAIL_ALTERCUSTOMERADDR",
      visits: "dealerVisits",
      hosts: "customers",
      host: "distributor",
    }),
  ],
});

function servicesOf({ keys, signIn, locate, visits, hosts, host }: Side): Service[] {
  /** Answers by the visit that the call names. */
  const ofVisit = (where: Where, answer: (visit: Row, call: Call) => unknown) =>
    service(where, (call) => {
      const visit = call.tables[visits].find(({ id }) => id === call.params["id"]);
      return visit ? answer(visit, call) : refuse("拜访计划不存在或已被删除");
    });

  function detail(visit: Row, call: Call) {
    const { latitude, longitude } = call.tables[hosts].find(({ id }) => id === visit[`${host}Id`]) ?? {};
    const cards = stepsOf(call, visit["subjectId"]);
    const records = Object.entries(CARDS).map(([code, [name]]) => [
      name,
      cardOf(call, visit["id"], code) ?? null,
    ]);
    return ok({
      record: { ...visit, [`${host}Latitude`]: latitude, [`${host}Longitude`]: longitude },
      cards,
      ...Object.fromEntries(records),
    });
  }

  /** Reads a card; one that was never saved comes prepared. */
  const read = (where: Where, code: string) =>
    service(where, (call) => {
      const { recordId } = call.query;
      const card = cardOf(call, recordId, code) ?? { ...prepared(call, code), recordId };
      return ok(host === "terminal" ? card : [card]);
    });

  /** Stores a card; with the last one the visit is done. */
  function note(where: Where, code: string): Service {
    const stored = save(where, "visitCards", { fresh: () => ({ card: code }), row: ({ id }) => id });
    const answer = (call: Call) => {
      const known = call.tables.visitCards.find(({ id }) => id === call.body["id"]);
      if (known && known["card"] !== code) return refuse("卡片不存在或已被删除");
      const reply = stored.answer(call);
      const visit = call.tables[visits].find(({ id }) => id === call.body["recordId"]);
      const steps = stepsOf(call, visit?.["subjectId"]).filter((step) => step["code"] !== "SIGN");
      if (visit && steps.every((step) => cardOf(call, visit["id"], step["code"])))
        Object.assign(visit, { status: 3, finishTime: Date.now() });
      return reply;
    };
    return { ...stored, answer };
  }

  return [
    ofVisit(`${keys}_GETRECORDDETAIL`, detail),
    ofVisit(signIn, sign),
    ofVisit(`POST ${keys}_CANCELRECORD`, (visit, { body }) => {
      Object.assign(visit, { status: 2, cancelReason: body["cancelReason"] });
      return ok();
    }),
    save(`PUT ${keys}_RECORDSUPD`, visits),
    // The position page moves customers and prospects through the outlets' service, with their address.
    service(locate, ({ body: { id, latitude, longitude, detailAddr }, tables }) => {
      const moved = [...tables[hosts], ...tables.customers, ...tables.prospects].find(
        (one) => one["id"] === id,
      );
      Object.assign(moved ?? {}, { latitude, longitude }, detailAddr && { detailAddr });
      return ok();
    }),
    service(`${keys}_VISITSUBECTSGETCARDS`, (call) => ok(stepsOf(call, call.query["id"]))),
    service(`${keys}_GETCARDSBYSUBJECTID`, (call) =>
      ok(stepsOf(call, call.query["id"]).map(({ code, isEnable }) => ({ cardCode: code, isEnable }))),
    ),
    ...Object.entries(CARDS).flatMap(([code, [, create, update, ...reads]]) => [
      note(`POST ${keys}_${create}`, code),
      note(`PUT ${keys}_${update}`, code),
      ...reads.map((end) => read(`${keys}_${end}`, code)),
    ]),
  ];
}

/** A refused sign-in has its reason in `data`, unlike other replies. Repeated sign-ins count once. */
function sign(visit: Row, { params, tables }: Call) {
  if (visit["status"] === 2) return { status: 0, data: "该拜访计划已作废，不能签到" };
  if (visit["isSigned"] !== 1) {
    Object.assign(visit, { isSigned: 1, status: 1, signTime: Date.now(), signAddress: params["address"] });
    noteLastVisit(tables, visit);
  }
  return ok();
}

const stepsOf = ({ tables }: Call, subjectId: unknown): Row[] =>
  tables.subjectCards.filter((step) => step["subjectId"] === subjectId);

const cardOf = ({ tables }: Call, visitId: unknown, code: string): Row | undefined =>
  tables.visitCards.find(({ recordId, card }) => recordId === visitId && card === code);

/** What a card that counts goods begins with: goods that were bought before. */
function prepared({ tables }: Call, code: string): Row {
  if (code !== "MONTHLY_CHECK" && code !== "PURCHASE_REPORT") return {};
  const details = tables.goods.slice(0, 1).map(({ id, name, unitName, specification, price }) => ({
    goodsId: id,
    goodsId_Name: name,
    ...{ unitName, specification, price },
  }));
  const today = plannedDay();
  return { details, checktDate: today, lastCheckDate: "未拜访", reportDate: today };
}
