/**
 * Builds services over the stand-in's tables. Pass them to `provide` (`#standin/provide`) in a file of your area:
 *
 *     provide({
 *       services: [
 *         list("HTTP_CUSTOMERS_GETLIST", "customers"),
 *         detail("HTTP_CUSTOMERS_DETEAIL", "customers"),
 *         save("HTTP_CUSTOMERS_SAVE", "customers"),   // a POST; "PUT HTTP_CUSTOMERS_SAVE" is another service
 *         remove("HTTP_CUSTOMERS_DELETE", "customers"),
 *         service("HTTP_VISIT_SIGN", (call) => …),     // anything else: return the reply's body
 *       ],
 *     });
 *
 * The first argument is an endpoint key or a literal path ("solvane/open/verify/sendSMS/:userId"), optionally
 * preceded by a method. Services that share an endpoint are told apart by `when`. To write a reply by hand, use
 * `ok`, `refuse` and `json` from `#standin/reply`.
 */
import type * as company from "#standin/data/index";
import { isOfUnit, known } from "#standin/data/team";
import { paged, type Row, search } from "#standin/query";
import { type Envelope, envelopes, refuse } from "#standin/reply";
import { type Address, addressOf, type Where } from "#standin/routing";

export type { Row } from "#standin/query";

/** The company's tables. Each area adds its own to this interface; see `#standin/provide`. */
export interface Tables extends Record<keyof typeof company, Row[]> {}
export type TableName = keyof Tables;

export interface Call extends Address {
  /** The parts of the path that the service names ":part". */
  parts: Record<string, string>;
  headers: Record<string, string | undefined>;
  query: Row;
  /** The JSON record, or the fields of a form; an uploaded file is a `File`. */
  body: Row;
  /** Query and body together. */
  params: Row;
  tables: Tables;
  /** The caller's row in `accounts`; empty where an `open` service is called without a session. */
  user: Row;
  /** Prints a line under `npm start`, such as the code of a text message. */
  log(line: string): void;
}

interface Settings {
  /** Answers without a session too. */
  open?: boolean;
  /** Distinguishes services that share path and method: the parameters must have these values. */
  when?: Row;
}

export interface Service extends Address, Settings {
  answer(call: Call): unknown;
}

interface TableSettings extends Settings {
  /** "platform" {status: 1, data}, "plain" the value itself, "code" {code: 200, data}, "erp" {respdata}. */
  envelope?: Envelope;
  /** The record as this service shows it. */
  row?: (record: Row, call: Call) => unknown;
}

interface ListSettings extends TableSettings {
  /** Which records this service knows at all. */
  only?: (record: Row, call: Call) => boolean;
  /** Parameters with names of their own, and the filter each stands for: { phone: "search_EQ_mobile" }. */
  filters?: Record<string, string>;
  /** False: the reply is the list itself, without a page around it. */
  paged?: boolean;
}

/** Any service; a GET unless it says otherwise. */
export const service = (where: Where, answer: (call: Call) => unknown, settings: Settings = {}): Service =>
  build("GET", where, answer, settings);

/** Answers the list query (`page`, `size`, `sort`, `search_<OP>_<field path>`) with a plain page of records. */
export function list(where: Where, table: TableName, settings: ListSettings = {}): Service {
  const { envelope = "plain", row = (record) => record, only = () => true, filters = {} } = settings;
  const answer = (call: Call) => {
    // The callers of the ERP gateway put a method's parameters into `data`.
    const sent: Row = (envelope === "erp" ? call.body["data"] : call.params) ?? {};
    const query = Object.fromEntries(
      Object.entries(sent).map(([name, value]) => [filters[name] ?? name, value]),
    );
    const records = visible(table, call).filter((record) => only(record, call));
    const found = search(records, query);
    const isPlain = settings.paged === false;
    const { content, ...totals } = paged(found, isPlain ? { size: found.length, ...query } : query);
    const rows = content.map((record) => row(record, call));
    return envelopes[envelope](isPlain ? rows : { content: rows, ...totals });
  };
  return build("GET", where, answer, settings);
}

/** These records are shown to their own business unit only. */
const OF_A_UNIT: TableName[] = ["agreements", "displayAgreements", "applications", "prospects"];

function visible(table: TableName, { tables, user }: Call): Row[] {
  if (table === "outlets" || table === "customers") return known(tables[table], user);
  return OF_A_UNIT.includes(table) ? tables[table].filter((record) => isOfUnit(record, user)) : tables[table];
}

/** Answers one record by the parameter `id`, or by the one that `by` names. */
export function detail(
  where: Where,
  table: TableName,
  settings: TableSettings & { by?: string } = {},
): Service {
  const { envelope = "platform", row = (record) => record, by = "id" } = settings;
  const answer = (call: Call) => {
    const record = call.tables[table].find(({ id }) => id === call.params[by]);
    return record ? envelopes[envelope](row(record, call)) : GONE;
  };
  return build("GET", where, answer, settings);
}

interface SaveSettings extends TableSettings {
  /** What a new record holds beside the fields that were sent. */
  fresh?: (call: Call) => Row;
  /** For lists that the app requests in no order: a new record shouldn't be the last of many. */
  newestFirst?: true;
}

const creators = new WeakMap<Row, string>();

/** The id of the account that has created a record by `save`; seeded ones have none. */
export const creatorOf = (record: Row): string | undefined => creators.get(record);

/**
 * Stores the record of the body and answers it: a new one gets its id and code, an earlier one (`id`) takes the
 * fields that were sent. Rows inside it follow their `persistStatus`.
 */
export function save(where: Where, table: TableName, settings: SaveSettings = {}): Service {
  const { envelope = "platform", row = (record) => record, fresh = () => ({}), newestFirst } = settings;
  const answer = (call: Call) => {
    const records = call.tables[table];
    const earlier = records.find(({ id }) => id === call.body["id"]);
    if (call.body["id"] && !earlier) return GONE;
    const now = Date.now();
    const record = store(earlier ?? { code: nextId("NO"), creationTime: now, ...fresh(call) }, call.body);
    record["ts"] = now;
    if (!earlier) {
      if (newestFirst) records.unshift(record);
      else records.push(record);
      creators.set(record, call.user["id"]);
    }
    return envelopes[envelope](row(record, call));
  };
  return build("POST", where, answer, settings);
}

/** Drops the records named by `ids` (joined by ",") or `id`. */
export function remove(where: Where, table: TableName, settings: TableSettings = {}): Service {
  const answer = ({ params, tables }: Call) => {
    const ids = String(params["ids"] ?? params["id"]).split(",");
    tables[table] = tables[table].filter(({ id }) => !ids.includes(id));
    return envelopes[settings.envelope ?? "platform"](null);
  };
  return build("POST", where, answer, settings);
}

const GONE = refuse("数据不存在或已被删除");

function build(usualMethod: string, where: Where, answer: Service["answer"], settings: Settings): Service {
  return { ...addressOf(where, usualMethod), open: settings.open, when: settings.when, answer };
}

let lastId = 0;

/** Ids increase for the life of the process, so none is reused. */
export const nextId = (kind: string): string => `${kind}${Date.now()}${++lastId}`;

/** Writes what was sent over a record, down through its lists of rows. */
function store(record: Row, { id, persistStatus, ...sent }: Row): Row {
  record["id"] ??= id || nextId("id");
  for (const [field, value] of Object.entries(sent)) {
    record[field] = isRows(value) ? storeRows(record[field] ?? [], value) : value;
  }
  return record;
}

const isRows = (value: unknown): value is Row[] =>
  Array.isArray(value) && value.some((item) => item !== null && typeof item === "object");

/** Forms that keep track of their rows send "fdel" for a removed one and may leave out what they didn't touch. */
function storeRows(earlier: Row[], sent: Row[]): Row[] {
  const isTracked = sent.some(({ persistStatus }) => persistStatus);
  const untouched = isTracked ? earlier.filter(({ id }) => !sent.some((row) => row["id"] === id)) : [];
  const kept = sent.filter(({ persistStatus }) => persistStatus !== "fdel" && persistStatus !== "deleted");
  return [
    ...untouched,
    ...kept.map((row) => store(earlier.find(({ id }) => id && id === row["id"]) ?? {}, row)),
  ];
}
