/** A visit as the older services know it: its customer, and the records of the four fixed cards. */
import { rowsOf } from "#blocks/list/source";
import type { constant } from "#core/constant";
import type { DateInput } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { post, ServiceError } from "#core/service";
import type { Point } from "#phone/map/point";

export type FixedCardType = keyof typeof constant.VISITCARD;

export type CustInfo = Nullable<{
  scheduleId: string;
  customerId: string;
  customerName: string;
  /** 1 for a prospective customer. */
  ispotential: number | string;
  /** The user who owns the visit. */
  userid: string | number;
  planDate: DateInput;
  /** As in the visit's record. */
  status: number | string;
  isSign: number | string;
  signTime: number;
  signAddress: string;
  subjectName: string;
}>;

type Reply = Nullable<{
  custInfo: CustInfo;
  /** The customer's address. */
  addr: string;
  cardsInfo: { type: FixedCardType; data: object[] }[];
}>;

export interface VisitCardsDetail {
  custInfo: CustInfo;
  addr?: Maybe<string>;
  /** Of the sales report every record counts, of the other cards only the first. */
  cards: Partial<Record<FixedCardType, object[]>>;
}

export interface VisitKey {
  scheduleId: string;
  customerId?: Maybe<string>;
}

export async function getCardsDetail(visit: VisitKey): Promise<VisitCardsDetail> {
  const reply = await post<Reply>("HTTP_VISIT_DETAIL", visit);
  if (!reply?.custInfo) throw new ServiceError("server");
  const cards = Object.fromEntries(rowsOf(reply.cardsInfo).map(({ type, data }) => [type, rowsOf(data)]));
  return { custInfo: reply.custInfo, addr: reply.addr, cards };
}

export const deleteVisit = (ids: string) =>
  post("HTTP_VISIT_DELETESCHEDULE", { ids }, { form: true, showPreloader: true });

export const cancelWithoutReason = (id: string) =>
  post("HTTP_VISIT_CANCELRECORD", { id, cancelReason: "" }, { showPreloader: true });

/** The older pages send no coordinates, and put the rest into the URL. */
export const signInAt = (id: Maybe<string>, address = "") =>
  post("HTTP_VISIT_SIGN", undefined, { query: { id, address } });

export const storeCustomerPosition = (id: Maybe<string>, { longitude, latitude }: Point, detailAddr = "") =>
  post("HTTP_CUSTOMERS_DETAIL_ALTERADDR", {
    id,
    longitude: String(longitude),
    latitude: String(latitude),
    detailAddr,
  });
