/**
 * How a file adds methods to the ERP gateway:
 *
 *     provide({ services: [erpMethod("soorderdetail", (data, { tables }) => tables.orders.find(…))] });
 *
 * The function returns the reply's `respdata`, or `erpRefusal("…")`.
 */
import { type Call, type Row, type Service, service } from "#standin/engine";
import { HttpReply, json } from "#standin/reply";

export const erpRefusal = (respmsg: string): HttpReply => json({ respcode: "999", respmsg });

export function erpReply(result: unknown): unknown {
  return result instanceof HttpReply ? result : { respcode: "000", respmsg: "", respdata: result ?? null };
}

export const erpMethod = (method: string, answer: (data: Row, call: Call) => unknown): Service =>
  service("POST HTTP_INTERFACE_CALLKQ", (call) => erpReply(answer(call.body["data"] ?? {}, call)), {
    when: { method },
  });

/** The page of `rows` that the call's `page` and `size` name. */
export function erpPage(rows: Row[], { page, size = 20 }: Row, firstPage = 1): Row[] {
  const start = ((page ?? firstPage) - firstPage) * size;
  return rows.slice(start, start + size);
}

/** Whether a value passes a condition: an empty one, one value, a list, or values joined by ",". */
export const isAmong = (value: unknown, wanted: unknown): boolean =>
  String(wanted ?? "") === "" || String(wanted).split(",").includes(String(value));

/** Either end may be empty. */
export const isBetween = (time: string, from?: string, to?: string): boolean =>
  (!from || time >= from) && (!to || time <= to);
