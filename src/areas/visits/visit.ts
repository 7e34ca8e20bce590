/**
 * Visits to outlets ("terminal") and dealers: their record, the steps that their subject prescribes, and the
 * services behind them. Both sides have services of their own, with the same shapes.
 */

import { getCustomer } from "#areas/customers/customer";
import type { DateInput } from "#core/dates";
import { isOn, type Maybe, type Nullable } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { get, getRecord, post, put, ServiceError } from "#core/service";
import { pointOf, type StoredPoint } from "#phone/map/point";
import { standdatefmt } from "#screen/helpers";

export type Side = "terminal" | "dealer";

/** Flags and states come as numbers or as texts. */
type Flag = number | string;

/** Fields not named here are carried along. */
export type VisitRecord = Nullable<{
  id: string;
  /** The number under which the photos of the cards are filed. */
  code: string;
  status: Flag;
  /** "private": the user planned it; "public": it comes from a route. */
  type: string;
  personName: string;
  subjectId: string;
  subjectName: string;
  /** Milliseconds; only its calendar day counts. */
  visitDate: DateInput;
  isSigned: Flag;
  signTime: number;
  signAddress: string;
  finishTime: number;
  cancelReason: string;
  remark: string;

  /** What the forms of the cards depend on. */
  chanalType: string;
  seniorTerminalType: string;
  terminalGradeId: string;
  terminalGradeName: string;
  /** The business unit. */
  officeId: string;
  organizationId: string;

  customerId: string;
  /** Plans of the older forms name only a customer. */
  customerName: string;
  personId: string;

  terminalId: string;
  terminalCode: string;
  terminalName: string;
  terminalAddress: string;
  terminalLatitude: number | string;
  terminalLongitude: number | string;

  distributorId: string;
  distributorCode: string;
  distributorName: string;
  /** The dealer's. */
  address: string;
  distributorLatitude: number;
  distributorLongitude: number;

  [field: string]: unknown;
}>;

/** A step of the visit. */
export type VisitCard = Nullable<{
  /** "SIGN" is no card to fill: it tells whether the visit has to be signed in. */
  code: string; // ours
  name: string; // ours
  sortNum: number | string;
  isEnable: Flag;
  isMust: Flag;
  /** The record that was saved for it, "" as long as there is none. The visit's own records count first. */
  cardRecordId: string; // ours
}>;

type CardRecord = Nullable<{
  id: string;
}>;

export type VisitDetail = Nullable<{
  record: VisitRecord;
  cards: VisitCard[];
  monthlyCheck: CardRecord;
  materialCheck: CardRecord;
  display: CardRecord;
  purchaseReport: CardRecord;
  summary: CardRecord;
}>;

export type LoadedVisit = VisitDetail & {
  record: VisitRecord;
  /** Why the cards are missing, if their own request failed. */
  cardsFailure?: ServiceError;
};

/* ---------- Where a visit stands ---------- */

export const VISIT_STATES = { "0": "未拜访", "1": "进行中", "2": "已作废", "3": "已完成" } as const;
export type VisitState = keyof typeof VISIT_STATES;

export const isState = ({ status }: Pick<VisitRecord, "status">, state: VisitState): boolean =>
  String(status) === state;
export const isSigned = ({ isSigned }: VisitRecord): boolean => isOn(isSigned);

/**
 * The sign-in begins a visit; the service says so only when it is asked again. Undefined for a signed visit without a
 * state: it may be over.
 */
export function stateOf(record: VisitRecord): VisitState | undefined {
  const state = record.status ?? (isSigned(record) ? undefined : "0");
  if (state === undefined) return undefined;
  return String(state) === "0" && isSigned(record) ? "1" : (String(state) as VisitState);
}

/** "临时" was planned by the user, "路线" comes from a route. */
export const kindOf = ({ type }: VisitRecord): string =>
  type === "private" ? "临时" : type === "public" ? "路线" : "";

export const VISIT_PAGES = {
  terminal: { live: "pages/scheduleVisitMessage", read: "pages/scheduleVisitMessageDetail" },
  dealer: {
    live: "pages/scheduleVisitClienteleMessage",
    read: "pages/scheduleCustomerVisitMessageDetail",
  },
} as const satisfies Record<Side, object>;

/** Where visits are planned, and where the user returns to. */
export const SCHEDULE = "pages/scheduleVisitIndex";

export const isPast = (day: Maybe<DateInput>): boolean =>
  Boolean(day) && standdatefmt(day!) < standdatefmt(Date.now());
/** False also for what is no date. */
export const isToday = (date: DateInput | null | undefined): boolean =>
  standdatefmt(date ?? "") === standdatefmt(Date.now());

/** The prefix of the fields that describe the visited outlet or dealer. */
export const HOSTS = { terminal: "terminal", dealer: "distributor" } as const;

export const hostName = (record: VisitRecord): string =>
  record.terminalName ?? record.distributorName ?? record.customerName ?? "";

/** Under which customer a visit's reports are filed, unless its opener says so. */
export const customerOf = ({ customerId, terminalId, distributorId }: VisitRecord): Maybe<string> =>
  customerId ?? terminalId ?? distributorId;

/** The stored position of the outlet or dealer; it may be missing. */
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

/** The dealer service may send each card's records as a list, of which the first counts. */
const CARD_LISTS = {
  monthlyCheck: "stocks",
  materialCheck: "materials",
  display: "displays",
  purchaseReport: "purchases",
  summary: "summarys",
};

function cardsFromLists(detail: Record<string, unknown>): VisitDetail {
  const listed = Object.entries(CARD_LISTS).filter(
    ([card, list]) => !detail[card] && Array.isArray(detail[list]),
  );
  return Object.fromEntries(listed.map(([card, list]) => [card, (detail[list] as CardRecord[])[0] ?? {}]));
}

/** Rejects when the reply has no record: saving changes into a blank one would wipe the visit. */
export async function getVisit(side: Side, id: string): Promise<LoadedVisit> {
  const detail = await get<VisitDetail>(SERVICES[side].detail, { id });
  if (!detail?.record) throw new ServiceError("server");
  const record = { ...detail.record, id: detail.record.id ?? id };
  return { ...detail, ...cardsFromLists(detail), record: { ...record, ...(await placeOfCustomer(record)) } };
}

/** The older forms plan for a customer, and the service adds the place of outlets and dealers only. */
async function placeOfCustomer(record: VisitRecord): Promise<VisitRecord | undefined> {
  const { terminalId, distributorId, customerId } = record;
  if (terminalId || distributorId || !customerId || pointOf(hostPlace("terminal", record))) return undefined;
  const { latitude, longitude, detailAddr } = (await getCustomer(customerId)) ?? {};
  return { terminalLatitude: latitude, terminalLongitude: longitude, terminalAddress: detailAddr };
}

export const updateVisit = (side: Side, record: VisitRecord): Promise<unknown> =>
  put(SERVICES[side].update, { ...record, persistStatus: "upd" }, { showPreloader: true });

export const signIn = (side: Side, id: Maybe<string>, place: SignIn): Promise<unknown> =>
  post(SERVICES[side].signIn, { id, ...place });

export const cancelVisit = (side: Side, id: Maybe<string>, cancelReason: string): Promise<unknown> =>
  post(SERVICES[side].cancel, { id, cancelReason }, { form: true, showPreloader: true });

/** The steps of a visit's subject; whether they are done is known to the visit alone. */
export const cardsOfSubject = (side: Side, id: string): Promise<VisitCard[]> =>
  getRecord<VisitCard[]>(SERVICES[side].cards, { id });

export type SubjectCard = Nullable<{ cardCode: string; isEnable: Flag }>;

/** The steps that another subject would bring. */
export const cardCodesOfSubject = (side: Side, id: string) =>
  getRecord<SubjectCard[]>(SERVICES[side].cardCodes, { id }, { showPreloader: true });

/** Stores where an outlet or a dealer is. */
export const storePosition = (side: Side, id: string, { latitude, longitude }: SignIn): Promise<unknown> =>
  post(SERVICES[side].locate, { id, longitude, latitude });
