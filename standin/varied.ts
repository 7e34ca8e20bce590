/**
 * Real services don't answer a record in quite the same form twice. While `server.varies` is on, the areas' services
 * don't either: amounts come as text, money with two decimals, "" as null, flags as true or false, pictures with a newly
 * signed address, `ts` as the present time, and by turns other times in milliseconds and the rows inside a record in
 * another order. What is stored stays as it is.
 */
import { toDate } from "#core/dates";
import { type HttpReply, json } from "#standin/reply";

/** States and other codes keep their type. */
const AMOUNT = /num|sum|count|amount|quantity|price|fee|money|mny|cost|payment|value|target|ext\d|itude/i;
const MONEY = /^(?!has).*(amount|price|fee|money|mny|cost|payment)/i;
const FLAG = /^(is|has|can|b)[A-Z]/;
const LOCAL_TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
/** Rows with such a field come in its order. */
const PLACE = /^sort/;
const PICTURE = /^\/(standin\/picture|group1)\//;

/** `count` says how often the service has been called. */
export function varied(answer: HttpReply, count: number): HttpReply {
  const isRecord = answer.type.startsWith("application/json");
  return isRecord ? json(vary(JSON.parse(String(answer.body)), count), answer.status) : answer;
}

function vary(value: unknown, count: number, name = ""): unknown {
  if (value === "") return null;
  if (name === "ts") return Date.now();
  if (typeof value === "number" && AMOUNT.test(name))
    return MONEY.test(name) && Number.isInteger(value) ? `${value}.00` : String(value);
  if (FLAG.test(name) && ["0", "1"].includes(String(value))) return Number(value) === 1;
  if (typeof value === "string" && LOCAL_TIME.test(value) && count % 2 === 1) return toDate(value).getTime();
  if (typeof value === "string") return signed(value, count);
  if (Array.isArray(value)) return value.map((item) => vary(item, count));
  if (value === null || typeof value !== "object") return value;
  const isRecord = !["content", "data", "respdata"].some((key) => key in value);
  return Object.fromEntries(
    Object.entries(value).map(([key, part]) => {
      const other = vary(part, count, key);
      return [key, isRecord && count % 2 === 0 && Array.isArray(other) ? inAnotherOrder(other) : other];
    }),
  );
}

const inAnotherOrder = (rows: unknown[]) =>
  rows.some((row) => Object.keys(row ?? {}).some((key) => PLACE.test(key))) ? rows : rows.reverse();

/** Several pictures may be joined by ",". */
function signed(text: string, count: number): string {
  const paths = text.split(",");
  return paths.every((path) => PICTURE.test(path))
    ? paths.map((path) => `${path}?sign=${count}`).join()
    : text;
}
