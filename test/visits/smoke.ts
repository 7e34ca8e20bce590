import { visitCards } from "#areas/visits/cards";
import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";
import { PLANNED, STARTED } from "./hand";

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

export default {
  "pages/scheduleVisitMessage": { query: visit(PLANNED), shows: "拜访步骤" },
  "pages/scheduleVisitMessageDetail": { query: visit(STARTED) },
  ...Object.fromEntries(cards),
} satisfies SmokeEntries;
