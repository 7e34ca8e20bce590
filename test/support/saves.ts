/** An entry of `test/saves.spec.ts`, which says how to write one. */
import { format } from "#core/dates";
import type { Row, TableName } from "#standin/engine";
import type { Where } from "#standin/routing";
import type { App } from "./app";

type Step = (app: App) => Promise<unknown>;

export interface SaveEntry {
  /** "sales" by default. */
  account?: string;
  /** The list's address, and what is tapped from there to the form: a row or button by its text, or a function. */
  open: [string, ...(string | Step)[]];
  /** The one change: texts by the labels of their fields, or a function. */
  change: Record<string, string> | Step;
  /** "保存" by default. If the save asks a question, its answer follows: ["提交", "确定"]. */
  button?: string | string[];
  /** All requests between the tap and the success, in this order. An ERP call: "HTTP_INTERFACE_CALLKQ/<method>". */
  sends: Where[];
  table: TableName;
  /** What differs in the stored record afterwards: the change, and what the save sets besides. See `changedRecords`. */
  stores: Row;
}

export type SaveEntries = Record<string, SaveEntry>;

/** These say how and when a record was stored, not what. */
const IGNORED = ["ts", "persistStatus"];

/**
 * What each changed record holds now, by the paths of the fields: { remark: "…", "items.0.number": 5 }. Fields that a
 * record lacked count only if they are `expected`: a form may send what only pages read.
 */
export function changedRecords(before: Row[], after: Row[], expected: Row): Row[] {
  const missing = Object.fromEntries(Object.keys(expected).map((name) => [name, null]));
  const changes = after.map((record) => {
    const earlier = before.find(({ id }) => id === record["id"]);
    return earlier ? differences({ ...missing, ...earlier }, record) : { "a new record": record };
  });
  const lost = before.filter(({ id }) => !after.some((record) => record["id"] === id));
  return [...changes, ...lost.map((record) => ({ "a lost record": record }))]
    .filter((fields) => Object.keys(fields).length > 0)
    .map((fields) => ({ ...fields, ...inTheSameForm(fields, expected) }));
}

const inTheSameForm = (fields: Row, expected: Row): Row =>
  Object.fromEntries(
    Object.entries(expected).filter(([path, value]) => path in fields && matches(fields[path], value)),
  );

/** Added rows need hold no more than the expected ones: "items.new": [{ number: 5 }]. */
function matches(value: unknown, expected: unknown): boolean {
  if (!isRecord(expected)) return isSame(value, expected);
  const hasLength = !Array.isArray(expected) || (Array.isArray(value) && value.length === expected.length);
  return (
    hasLength && isRecord(value) && Object.keys(expected).every((key) => matches(value[key], expected[key]))
  );
}

function differences(before: unknown, after: unknown, path = ""): Row {
  if (Array.isArray(before)) return rowDifferences(before, Array.isArray(after) ? after : [], path);
  if (!isRecord(before)) return isSame(before, after) ? {} : { [path]: after };
  const names = Object.keys(before).filter((name) => !IGNORED.includes(name));
  const parts = names.map((name) =>
    differences(before[name], isRecord(after) ? after[name] : null, path ? `${path}.${name}` : name),
  );
  return Object.assign({}, ...parts);
}

/** Rows belong together by their ids. Some forms store unchanged rows anew, under another id. */
function rowDifferences(before: unknown[], after: unknown[], path: string): Row {
  const added = after.filter((row) => !before.some((other) => haveSameId(row, other)));
  const changes: Row = {};
  for (const [index, row] of before.entries()) {
    const same = after.find((other) => haveSameId(row, other));
    if (same) Object.assign(changes, differences(row, same, `${path}.${index}`));
    else {
      const anew = added.findIndex((other) => hasSameContent(row, other));
      if (anew < 0) changes[`${path}.${index}`] = "gone";
      else added.splice(anew, 1);
    }
  }
  return added.length > 0 ? { ...changes, [`${path}.new`]: added } : changes;
}

const haveSameId = (one: unknown, other: unknown) =>
  isRecord(one) && isRecord(other) && Boolean(one["id"]) && isSame(one["id"], other["id"]);

const hasSameContent = (row: unknown, other: unknown) =>
  Object.keys(differences(row, other)).every((name) => name === "id");

const isRecord = (value: unknown): value is Row => typeof value === "object" && value !== null;

/** 5, "5" and "5.00", null and "", a second as number or text, a picture with and without its signature. */
const isSame = (one: unknown, other: unknown) => plain(one) === plain(other);

function plain(value: unknown): string {
  const text = String(value ?? "")
    .replace(/\?sign=\d+/g, "")
    .replace(/^(-?\d+)\.0+$/, "$1")
    .replace(/^true$/, "1")
    .replace(/^false$/, "0");
  return /^(\d{4}-\d\d-\d\d( .*)?|\d{13})$/.test(text) ? format(text, "yyyy-MM-dd HH:mm:ss") : text;
}
