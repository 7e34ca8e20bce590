/**
 * The settings of one kind of option: its service, its request and its rows. Most kinds need two lines:
 *
 *     brandId: { title: "销售品牌", endpoint: "HTTP_CUSTOMERS_REFER_BRAND" },
 *
 * Each picker has a table of its own: the same name may stand for another service there.
 */
import { router } from "#core/router";
import type { Endpoint } from "#core/service";
import type { RowOptions } from "#screen/views";

/** A record as the service sent it. */
export type Row = Record<string, unknown>;

/** An option of the list. Its other fields are passed to the caller too. */
export interface OptionEntry {
  id?: unknown;
  code?: unknown;
  text?: unknown;
  [field: string]: unknown;
}

/** What every picker of options is opened with. */
export interface OptionQuery {
  /** The kind of option. */
  type?: string;
  /** The caller's field, echoed in the answer. */
  selectedTag?: string;
  /** Several options can be chosen. */
  mulit?: unknown;
  /** What was chosen before. */
  selectValue?: unknown;
}

export type RowDetails = Pick<RowOptions, "after" | "lines">;

export interface OptionKind<Query = OptionQuery> {
  title?: string;
  /** If it is missing or not offered by the company, nothing is requested or shown. */
  endpoint?: Endpoint;
  /**
   * Request parameters besides page, size and keyword. Undefined skips the request, as when a required value is
   * missing.
   */
  extras?: (query: Query) => object | undefined;
  /** The parameter that takes the keyword; `search_LIKE_name` unless given. */
  keyword?: string;

  /** Where the records lie, when it is neither `content` nor the reply itself. */
  rowsAt?: (reply: Row) => unknown;
  /** Return false to leave a record out. */
  only?: (row: Row) => boolean;
  /** The fields that become the option's own; "id", "code" and "name" unless given. */
  id?: string;
  code?: string;
  text?: string | ((row: Row) => unknown);
  /** Further fields that the opener gets. */
  also?: readonly string[];
  /** The opener gets the whole record, too, as `item`. */
  item?: boolean;
  /** An option above the others, when there are any. */
  first?: OptionEntry;

  /** What a row shows besides the option's name. */
  row?: (option: OptionEntry) => RowDetails;
  placeholder?: string;
  /** Each option says whether it is `selected`. */
  ticked?: boolean;
}

/** A picker's request for the options of its kind. */
export interface OptionRequest {
  /** `isAwaited` turns false once a newer request has started. */
  fetch(page: number, isAwaited: () => boolean): Promise<unknown>;
  /** Records per page, where there may be further pages: a page with fewer is the last. */
  pageSize?: number;
  /** On an empty result: "told" shows the empty state, "confirmable" also offers 确定, "kept" keeps the previous options. */
  whenEmpty: "told" | "confirmable" | "kept";
}

export type OptionKindTable<Query = OptionQuery, Kind = OptionKind<Query>> = Record<string, Kind>;

export const hasService = ({ endpoint }: Pick<OptionKind, "endpoint">): boolean =>
  Boolean(endpoint && (endpoint.includes("/") || (router as Record<string, string>)[endpoint]));

/** The options of a reply, in its order. */
export function optionsOf(kind: OptionKind<never>, rows: readonly Row[]): OptionEntry[] {
  const { only = () => true, first } = kind;
  const options = rows.filter(only).map((row) => optionOf(kind, row));
  return first && options.length > 0 ? [first, ...options] : options;
}

const records = new WeakMap<OptionEntry, Row>();

/** The whole record of an option, of which the opener gets some fields only. */
export const recordOf = (option: OptionEntry): Row => records.get(option) ?? {};

function optionOf(kind: OptionKind<never>, row: Row): OptionEntry {
  const { id = "id", code = "code", text = "name", also = [], item } = kind;
  const option = {
    ...Object.fromEntries(also.filter((field) => field in row).map((field) => [field, row[field]])),
    id: row[id],
    code: row[code],
    text: typeof text === "string" ? row[text] : text(row),
    ...(item && { item: row }),
  };
  records.set(option, row);
  return option;
}

/** The records of a reply; none where there is no list. */
export function rowsOf(reply: unknown, at?: OptionKind["rowsAt"]): Row[] {
  const { content } = (reply ?? {}) as Row;
  const found = at ? at((reply ?? {}) as Row) : Array.isArray(content) ? content : reply;
  return Array.isArray(found) ? found : [];
}

/** The parameters that have a value; an empty one counts. */
export const given = (params: object = {}): Row =>
  Object.fromEntries(Object.entries(params).filter(([, value]) => value !== undefined && value !== null));
