/**
 * The list query that every service understands: `page` and `size`, `sort`, and any number of filters
 * `search_<OP>_<field path>` (the workflow leaves "search_" out). Paths are dotted ("$" does as well), lead
 * through lists inside a record, and find a reference whether the record nests it (`canalType.id`) or keeps it
 * flat (`canalTypeId`).
 */
import { asText } from "#core/texts";

// biome-ignore lint/suspicious/noExplicitAny: records are open JSON, and every service adds fields of its own.
export type Row = Record<string, any>;

export interface Page {
  content: Row[];
  totalElements: number;
  totalPages: number;
}

export function search(rows: readonly Row[], query: Row): Row[] {
  const tests = Object.entries(query).flatMap(([name, wanted]) => filter(name, asText(wanted)) ?? []);
  return rows.filter((row) => tests.every((test) => test(row))).sort(order(asText(query["sort"])));
}

/** Without a size a page has 20 rows. */
export function paged(rows: readonly Row[], query: Row): Page {
  const size = Number(query["size"]) || 20;
  const start = (Number(query["page"]) || 0) * size;
  return {
    content: rows.slice(start, start + size),
    totalElements: rows.length,
    totalPages: Math.ceil(rows.length / size),
  };
}

/** A value of a record against the wanted text. */
const OPERATIONS: Record<string, (value: unknown, wanted: string) => boolean> = {
  EQ: (value, wanted) => asText(value) === wanted,
  IN: (value, wanted) => wanted.split(",").filter(Boolean).includes(asText(value)),
  LIKE: (value, wanted) => pattern(wanted).test(asText(value)),
  GTE: (value, wanted) => asText(value) !== "" && compare(value, wanted) >= 0,
  LT: (value, wanted) => asText(value) !== "" && compare(value, wanted) < 0,
  LTE: (value, wanted) => asText(value) !== "" && compare(value, wanted) <= 0,
};

/** A filter by a market area also finds what belongs to the areas below it. Their ids begin with its own. */
const inArea = (value: unknown, wanted: string): boolean =>
  wanted.split(",").some((id) => /^area\d+$/.test(id) && asText(value).startsWith(id));

const OPPOSITES: Record<string, string> = { NOTEQ: "EQ", NOTIN: "IN" };

/** A filter matches if any value under its path does, a negated one if none does. */
function filter(name: string, wanted: string): ((row: Row) => boolean) | undefined {
  const [, operation = "", path = ""] = /^(?:search_)?([A-Z]+)_(.+)$/.exec(name) ?? [];
  const holds = OPERATIONS[OPPOSITES[operation] ?? operation];
  const isOpen = wanted === "" || (operation === "LIKE" && /^%+$/.test(received(wanted)));
  if (!holds || isOpen) return undefined;
  const expected = !(operation in OPPOSITES);
  const isArea = /market/i.test(path);
  return (row) =>
    valuesAt(row, path).some((value) => holds(value, wanted) || (isArea && inArea(value, wanted))) ===
    expected;
}

/** "_date" at the end of a path only says that a point in time is meant. */
function valuesAt(row: Row, path: string): unknown[] {
  const found = read(row, path.split(/[.$]/));
  return found.length === 0 && path.endsWith("_date") ? valuesAt(row, path.slice(0, -"_date".length)) : found;
}

function read(value: unknown, [head, ...rest]: string[]): unknown[] {
  if (Array.isArray(value))
    return value.flatMap((item) => read(item, head === undefined ? [] : [head, ...rest]));
  const record: Row | undefined = value !== null && typeof value === "object" ? value : undefined;
  if (head === undefined) return [record ? record["id"] : value];
  if (!record) return [];
  if (head in record) return read(record[head], rest);
  const flat = head + (rest.length > 0 ? rest.map(capitalised).join("") : "Id");
  return flat in record ? [record[flat]] : [];
}

const capitalised = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);

/** In a posted body the "%" around a keyword arrive still encoded. A typed "250ml" begins with "%25" in a query, too. */
const received = (wanted: string): string => wanted.replace(/^%25(.*)%25$/s, "%$1%");

/** "%" stands for any run of characters. */
function pattern(wanted: string): RegExp {
  const literals = received(wanted).split("%");
  return new RegExp(
    `^${literals.map((literal) => literal.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&")).join(".*")}$`,
    "is",
  );
}

const DATE = /^\d{4}-\d\d-\d\d/;

/** Numbers by size and dates by time, whichever way either side writes them; anything else by its characters. */
function compare(a: unknown, b: unknown): number {
  const isMeasured = [a, b].some((value) => typeof value === "number" || DATE.test(asText(value)));
  if (isMeasured) return measure(a) - measure(b) || 0;
  return asText(a) < asText(b) ? -1 : Number(asText(a) > asText(b));
}

/** What is missing comes before everything else. */
function measure(value: unknown): number {
  const written = asText(value);
  if (DATE.test(written))
    return Date.parse(written.length > 10 ? written.replace(" ", "T") : `${written}T00:00`);
  return written === "" ? Number.NEGATIVE_INFINITY : Number(written);
}

/** "ts,desc", "name", "type,code,asc" or several in a row: a direction applies to the fields before it. */
function order(sort: string): (a: Row, b: Row) => number {
  const fields: { path: string; sign: number }[] = [];
  let ruled = 0;
  for (const word of sort.split(",").filter(Boolean)) {
    if (word !== "asc" && word !== "desc") fields.push({ path: word, sign: 1 });
    else for (; ruled < fields.length; ruled++) fields[ruled]!.sign = word === "desc" ? -1 : 1;
  }
  return (a, b) => {
    for (const { path, sign } of fields) {
      const difference = compare(valuesAt(a, path)[0], valuesAt(b, path)[0]) * sign;
      if (difference !== 0) return difference;
    }
    return 0;
  };
}
