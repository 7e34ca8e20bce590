/**
 * Visits to outlets ("terminal") and dealers: their record, the steps that their subject prescribes, and the
 * services behind them. Both sides have services of their own, with the same shapes.
 */
import { type DateInput, format, toDate } from "#core/dates";
import type { EndpointKey } from "#core/router";
import { get, post, put } from "#core/service";
import type { StoredPoint } from "#phone/map/point";

export type Side = "terminal" | "dealer";

type Id = string | null;
/** Flags and states come as numbers or as texts. */
type Flag = number | string | null;

/** Any field may be missing; those not named here are carried along. */
export interface VisitRecord {
  id: string;
  /** The number under which the photos of the cards are filed. */
  code?: string;
  status?: Flag;
  /** "private": the user planned it; "public": it comes from a route. */
  type?: string | null;
  personName?: string | null;
  subjectId?: Id;
  subjectName?: string | null;
  /** Milliseconds; only its calendar day counts. */
  visitDate?: DateInput | null;
  isSigned?: Flag;
  signTime?: number | null;
  signAddress?: string | null;
  finishTime?: number | null;
  cancelReason?: string | null;

  /** What the forms of the cards depend on. */
  chanalType?: Id;
  seniorTerminalType?: Id;
  terminalGradeId?: Id;
  terminalGradeName?: string | null;
  /** The business unit. */
  officeId?: Id;
  organizationId?: Id;

  terminalId?: Id;
  terminalCode?: string | null;
  terminalName?: string | null;
  terminalAddress?: string | null;
  terminalLatitude?: number | null;
  terminalLongitude?: number | null;

  distributorId?: Id;
  distributorCode?: string | null;
  distributorName?: string | null;
  distributorLatitude?: number | null;
  distributorLongitude?: number | null;

  [field: string]: unknown;
}

/** A step of the visit. */
export interface VisitCard {
  /** "SIGN" is no card to fill: it tells whether the visit has to be signed in. */
  code: string;
  name: string;
  sortNum?: number | string;
  isEnable?: Flag;
  isMust?: Flag;
  /** The record that was saved for it, "" as long as there is none. */
  cardRecordId?: Id;
}

interface CardRecord {
  id?: Id;
}

export interface VisitDetail {
  record: VisitRecord;
  cards: VisitCard[];
  monthlyCheck?: CardRecord | null;
  materialCheck?: CardRecord | null;
  display?: CardRecord | null;
  purchaseReport?: CardRecord | null;
  summary?: CardRecord | null;
}

/* ---------- Where a visit stands ---------- */

export const VISIT_STATES = { "0": "未拜访", "1": "进行中", "2": "已作废", "3": "已完成" } as const;
export type VisitState = keyof typeof VISIT_STATES;

export const isState = ({ status }: Pick<VisitRecord, "status">, state: VisitState): boolean =>
  String(status) === state;
export const isSigned = ({ isSigned }: VisitRecord): boolean => String(isSigned) === "1";

/** "临时" was planned by the user, "路线" comes from a route. */
export const kindOf = ({ type }: VisitRecord): string =>
  type === "private" ? "临时" : type === "public" ? "路线" : "";

export const VISIT_PAGES = {
  terminal: { live: "pages/scheduleVisitMessage", read: "pages/scheduleVisitMessageDetail" },
  dealer: {
    live: "pages/scheduleVisitClienteleMessage",
    read: "pages/scheduleCustomerVisitMessageDetail",
  },
} satisfies Record<Side, object>;

/** Where visits are planned, and where the user returns to. */
export const SCHEDULE = "pages/scheduleVisitIndex";

/** A visit is worked on until its day is over; a void one is only for reading. */
export function visitPage(side: Side, visit: Pick<VisitRecord, "status">, day: DateInput): string {
  const isPast = dayOf(day) < dayOf(Date.now());
  return VISIT_PAGES[side][isPast || isState(visit, "2") ? "read" : "live"];
}

const dayOf = (date: DateInput): string => format(toDate(date), "yyyy-MM-dd");
/** False also for what is no date. */
export const isToday = (date: DateInput | null | undefined): boolean =>
  dayOf(date ?? "") === dayOf(Date.now());

/** How the fields begin that tell whom a visit is paid to. */
export const HOSTS = { terminal: "terminal", dealer: "distributor" } as const;

/** Where the outlet or the dealer is, as far as anybody has stored it. */
export const hostPlace = (side: Side, record: VisitRecord): StoredPoint => ({
  latitude: record[`${HOSTS[side]}Latitude`],
  longitude: record[`${HOSTS[side]}Longitude`],
});

/* ---------- Services ---------- */

export interface SignIn {
  latitude: number;
  longitude: number;
  address?: string;
}

const SERVICES = {
  terminal: {
    detail: "HTTP_VISIT_GETRECORDDETAIL",
    update: "HTTP_VISIT_RECORDSUPD",
    signIn: "HTTP_VISIT_SIGN",
    cancel: "HTTP_VISIT_CANCELRECORD",
    cards: "HTTP_VISIT_VISITSUBECTSGETCARDS",
    cardCodes: "HTTP_VISIT_GETCARDSBYSUBJECTID",
    locate: "HTTP_CUSTOMERS_DETAIL_ALTERADDR",
  },
  dealer: {
    detail: "HTTP_CUSTOMERVISIT_GETRECORDDETAIL",
    update: "HTTP_CUSTOMERVISIT_RECORDSUPD",
    signIn: "HTTP_CUSTOMERVISIT_RECORDSSIGNIN",
    cancel: "HTTP_CUSTOMERVISIT_CANCELRECORD",
    cards: "HTTP_CUSTOMERVISIT_VISITSUBECTSGETCARDS",
    cardCodes: "HTTP_CUSTOMERVISIT_GETCARDSBYSUBJECTID",
    locate: "HTTP_CUSTOMERS_DETAIL_ALTERCUSTOMERADDR",
  },
} satisfies Record<Side, Record<string, EndpointKey>>;

export const getVisit = (side: Side, id: string): Promise<VisitDetail> => get(SERVICES[side].detail, { id });

export const updateVisit = (side: Side, record: VisitRecord): Promise<unknown> =>
  put(SERVICES[side].update, { ...record, persistStatus: "upd" }, { showPreloader: true });

export const signIn = (side: Side, id: string, place: SignIn): Promise<unknown> =>
  post(SERVICES[side].signIn, { id, ...place });

export const cancelVisit = (side: Side, id: string, cancelReason: string): Promise<unknown> =>
  post(SERVICES[side].cancel, { id, cancelReason }, { form: true, showPreloader: true });

/** The steps of a visit's subject; whether they are done is known to the visit alone. */
export const cardsOfSubject = (side: Side, id: string): Promise<VisitCard[]> =>
  get(SERVICES[side].cards, { id });

/** The steps that another subject would bring. */
export const cardCodesOfSubject = (
  side: Side,
  id: string,
): Promise<{ cardCode: string; isEnable?: Flag }[]> =>
  get(SERVICES[side].cardCodes, { id }, { showPreloader: true });

/** Stores where an outlet or a dealer is. */
export const storePosition = (side: Side, id: string, { latitude, longitude }: SignIn): Promise<unknown> =>
  post(SERVICES[side].locate, { id, longitude, latitude });
