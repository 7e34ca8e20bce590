import { visitCards } from "#areas/visits/cards";
import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";
import { PLANNED, STARTED } from "./steps";

const visit = (scheduleId: string) => (db: Tables) => {
  const { visitDate, status } = db.visits.find(({ id }) => id === scheduleId)!;
  return { scheduleId, plannedTime: visitDate, status };
};

/** A card that has been filled in, on a visit to a terminal or to a dealer. */
const filledCard = (side: string, code: string) => (db: Tables) => {
  const visits = side === "terminal" ? db.visits : db.dealerVisits;
  const { id, recordId } = db.visitCards.find(
    ({ card, recordId }) => card === code && visits.some(({ id }) => id === recordId),
  )!;
  return { recordId, ids: id, thisTitle: "拜访步骤" };
};

const cards = Object.entries(visitCards).flatMap(([side, byCode]) =>
  Object.entries(byCode).flatMap(([code, { editor, reader }]) =>
    [editor, reader].map((address) => [address, { query: filledCard(side, code) }] as const),
  ),
);

const dealerVisit = { scheduleId: "dealerVisit132", plannedTime: Date.now() };
const own = { scheduleId: STARTED, recordId: STARTED, customerId: "customer1", isMySchedule: true };
const picUrls = "/standin/picture/3/架";

export default {
  "pages/scheduleVisitClienteleMessage": { query: dealerVisit, shows: "拜访步骤" },
  "pages/scheduleClienteleVisitMessage": { query: dealerVisit, shows: "拜访步骤" },
  "pages/scheduleCustomerVisitMessageDetail": { query: dealerVisit, shows: "拜访步骤" },
  "pages/scheduleDeptMessageDetail": {
    account: "branch",
    query: { scheduleId: STARTED, detailsType: "visitList" },
    shows: "拜访步骤",
  },
  "pages/scheduleVisitAddPropaganda": { query: own },
  "pages/scheduleVisitPropagandaDetail": {
    query: {
      ...own,
      publicityMaterial: { posterIsFinished: 1, posterDescription: "收银台两张", posterPicUrls: picUrls },
    },
  },
  "pages/scheduleVisitAddShop": { query: own },
  "pages/scheduleVisitShopDetail": {
    query: {
      ...own,
      distribution: { storageCapacity: "200 箱", parentId: "35 箱", checkTypeName: "库存", picUrls },
    },
  },
  "pages/scheduleVisitSummaryDetail": { query: { ...own, visitSummary: "库存可销三周。" } },
  "pages/scheduleVisitAddSale": { query: own, shows: "本月补货" },
  "pages/scheduleSaleList": { query: own, shows: "本月补货" },
  "pages/scheduleSaleDetail": {
    query: (db) => ({ ...own, saleReport: db.fixedCards.find(({ card }) => card === "SALES_REPORT") }),
    shows: "本月补货",
  },
  "pages/scheduleVisitMessage": { query: visit(PLANNED), shows: "分销订单" },
  "pages/scheduleVisitMessageDetail": { query: visit(STARTED) },
  ...Object.fromEntries(cards),
} satisfies SmokeEntries;
