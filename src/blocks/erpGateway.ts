/**
 * The gateway to the ERP system: one POST that names a method and carries its data.
 *
 *     const order = await erpQuery<Order>("soorderdetail", { csaleorderid });      // the reply's `respdata`
 *     await erpWrite("approveflowaction", action);                                 // shows the waiting indicator
 *     const listing = erpListing("m4642query", { usercode }, { size: 15, rows: (data: Promos) => data.promos });
 *
 * A failure is a `ServiceError` whose `text` is the ERP system's own message.
 */
import { type Listing, rowsOf } from "#blocks/list/source";
import { asReply, type Reply, userText } from "#core/envelope";
import { readJSONText } from "#core/exchange";
import type { Maybe, Nullable, Received } from "#core/nullable";
import { type Endpoint, type PostOptions, post, ServiceError } from "#core/service";
import { person } from "#core/user";

export type ErpMethod =
  | ("creditqryparam" | "creditlevelquery" | "nolmnyqry" | "creditremote")
  | ("adjustquery" | "differquery" | "tariffquery" | "adjpromote" | "sendplacequery")
  | ("m4642query" | "m4642detail" | "m4642remote" | "usenumquery" | "refpricequery" | "nyearpricequery")
  | ("salorderquery" | "soorderdetail" | "SOOrderQueryDelivery" | "SOOrderQueryM4C")
  | ("approveflowqry" | "approveflowaction" | "todoqry")
  | ("pricequery" | "avaquery");

export interface ErpInterfaceCall {
  method: ErpMethod;
  data: object;
}

export interface ErpReply<T> {
  respcode: string;
  respmsg: string;
  respdata: T;
}

export type ErpOptions = Pick<PostOptions, "showPreloader" | "adds">;

/** A refusal may arrive as an ordinary reply with this code. The ERP system has no one code for success. */
const REFUSED = "999";
/** These may have any code when they find nothing. */
const INQUIRIES: readonly ErpMethod[] = ["avaquery", "pricequery"];

/** The stock query uses the same envelope, but the trade service answers it. */
const endpointOf = (method: ErpMethod): Endpoint =>
  method === "avaquery" ? "reze-cooperation-trade/trade/avashows/disHints" : "HTTP_INTERFACE_CALLKQ";

/** The user's code in the ERP system, sent as `usercode` or `cusercode`. */
export const erpUser = (): string => person().code ?? "";

/** The ERP system's own message, or "". Some methods wrap it in JSON. */
export function erpMessage({ respmsg }: Reply): string {
  if (typeof respmsg !== "string") return "";
  const wrapped = readJSONText(respmsg);
  return wrapped && typeof wrapped === "object" ? String((wrapped as Reply).msg ?? "") : respmsg;
}

function refusal(reply: Reply): ServiceError {
  const text = erpMessage(reply) || userText(reply);
  return new ServiceError(text ? "business" : "server", reply, text);
}

/** The whole reply, for callers that send more than `method` and `data`. */
export async function callErp<T>(
  call: ErpInterfaceCall,
  options?: ErpOptions,
): Promise<Nullable<ErpReply<T>>> {
  const check = (reply: unknown) => {
    const fields = asReply(reply);
    if (String(fields["respcode"]) === REFUSED && !INQUIRIES.includes(call.method)) throw refusal(fields);
  };
  const sent = post<ErpReply<T>>(endpointOf(call.method), call, { ...options, check });
  const reply = await sent.catch((failure) => {
    const hasMessage =
      failure instanceof ServiceError && failure.kind !== "session" && erpMessage(failure.reply);
    throw hasMessage ? refusal(failure.reply) : failure;
  });
  return reply ?? {};
}

export const erpQuery = async <T>(
  method: ErpMethod,
  data: object,
  options?: ErpOptions,
): Promise<Received<T>> => (await callErp<T>({ method, data }, options)).respdata as Received<T>;

/** For methods that answer a list. */
export const erpRows = async <R>(
  method: ErpMethod,
  data: object,
  options?: ErpOptions,
): Promise<Nullable<R>[]> => rowsOf((await erpQuery(method, data, options)) as Maybe<Nullable<R>[]>);

/** A save, a deletion or an approval step. `adds` marks one that creates a bill, as for `post`. */
export const erpWrite = <T>(
  method: ErpMethod,
  data: object,
  options?: Pick<ErpOptions, "adds">,
): Promise<Received<T>> => erpQuery<T>(method, data, { showPreloader: true, ...options });

export interface ErpListSettings<R, Data> {
  size: number;
  /** Most methods count from 1. */
  firstPage?: 0 | 1;
  /** More fields of the body, beside `method` and `data`. */
  beside?: object;
  /** Finds the rows where `respdata` isn't the list itself. */
  rows?: (respdata: Data) => Maybe<readonly R[]>;
}

/** The replies' totals aren't reliable, so the listing has none: give the list an `end` rule and a `key`. */
export const erpListing = <R, Data = unknown>(
  method: ErpMethod,
  data: object,
  { size, firstPage = 1, beside, rows = (respdata) => respdata as R[] }: ErpListSettings<R, Data>,
): Listing<R> => ({
  size,
  async fetchPage(index) {
    const { respdata } = await callErp({
      method,
      data: { ...data, page: index + firstPage, size },
      ...beside,
    });
    return { rows: respdata ? rowsOf(rows(respdata as Data)) : [] };
  },
});
