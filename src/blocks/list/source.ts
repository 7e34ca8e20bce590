/**
 * How one service pages. The file that owns a record declares its lists here, once:
 *
 *     export const listRoutes = listService<Route, RouteQuery>("HTTP_ROUTES_ROUTES");
 *
 * and a page names the conditions: `listRoutes({ sort: "ts,desc" })`. Most services need no settings: they take
 * `page` (from 0) and `size`, and answer `content` with `totalElements`, or the bare rows.
 */
import { asReply } from "#core/envelope";
import { isPresent, type Maybe, type Nullable, type Received } from "#core/nullable";
import { type Endpoint, get, type ListQuery, type Paged, post, ServiceError } from "#core/service";

/** One page of results. */
export interface Batch<R> {
  rows: readonly R[] | null | undefined;
  /** How many records there are in all, where the service says so. */
  total?: Maybe<number>;
}

/** The records under fixed conditions, to be fetched page by page. */
export interface Listing<R> {
  /** Records per page; 0 where the service sends them all at once. */
  readonly size: number;
  /** 0 is the first page, however the service counts. */
  fetchPage(index: number): Promise<Batch<R>>;
}

export interface ServiceSettings<Reply, R> {
  /** The conditions go into the query string, or into a JSON body. */
  method?: "GET" | "POST";
  /** Records per page unless the conditions name another size; 0 sends neither page nor size. */
  size?: number;
  /** The number of the service's first page. */
  firstPage?: 0 | 1;
  pageName?: string;
  sizeName?: string;
  /** Finds the rows and the total in the reply. */
  read?: (reply: Received<Reply>) => Batch<Nullable<R>>;
}

export function listService<R, Query extends object = ListQuery, Reply = Paged<R> | R[]>(
  endpoint: Endpoint,
  settings: ServiceSettings<Reply, R> = {},
): (conditions?: Query) => Listing<Nullable<R>> {
  const { method = "GET", firstPage = 0, pageName = "page", sizeName = "size" } = settings;
  const read = settings.read ?? ((reply: unknown) => readPage<Nullable<R>>(endpoint, reply));
  const ask = method === "GET" ? get : post;

  return (conditions) => {
    const given = { ...conditions } as Record<string, unknown>;
    const size = Number(given[sizeName] ?? settings.size ?? 15);
    return {
      size,
      async fetchPage(index) {
        const place = size ? { [pageName]: index + firstPage, [sizeName]: size } : {};
        const batch = read(await ask<Reply>(endpoint, { ...given, ...place }));
        return { ...batch, rows: batch.rows && rowsOf(batch.rows) };
      },
    };
  };
}

/** The rows of a reply that should be a list. An empty POST reply is `{}`, and a list may hold nulls. */
export const rowsOf = <R>(reply: Maybe<readonly Maybe<R>[]>): R[] =>
  Array.isArray(reply) ? reply.filter(isPresent) : [];

/** The rows of a service that answers either a list or a page. */
export const contentOf = <R>(reply: Maybe<R[] | { content?: Maybe<R[]> }>): R[] =>
  rowsOf(Array.isArray(reply) ? reply : reply?.content);

/** A service without rows may send an empty body. But rows under another name must not pass for none. */
export function readPage<R>(
  endpoint: Endpoint,
  reply: unknown,
  { rows, total } = { rows: "content", total: "totalElements" },
): Batch<R> {
  if (Array.isArray(reply)) return { rows: reply };
  const page = asReply(reply);
  const fields = Object.keys(page);
  if (fields.length && !fields.includes(rows) && !fields.includes(total)) {
    console.warn(`${endpoint} answers neither a list nor a page with "${rows}", but "${fields}"`);
    throw new ServiceError("server");
  }
  return { rows: page[rows] as Maybe<R[]>, total: page[total] as Maybe<number> };
}

/** The rows of a service that is asked for a single page. */
export const getRows = async <R>(endpoint: Endpoint, params?: object): Promise<Nullable<R>[]> =>
  rowsOf(readPage<Nullable<R>>(endpoint, await get(endpoint, params)).rows);

/** Takes the first page from one listing and the further pages from another. */
export const continuedBy = <R>(first: Listing<R>, others: Listing<R>): Listing<R> => ({
  size: others.size,
  fetchPage: (index) => (index === 0 ? first : others).fetchPage(index),
});

/** Every page of a listing, for a total or a search over all its records. */
export async function allRows<R>(listing: Listing<R>): Promise<R[]> {
  const all: R[] = [];
  for (let index = 0; ; index++) {
    const { rows, total } = await listing.fetchPage(index);
    all.push(...(rows ?? []));
    if (!listing.size || !rows?.length) return all;
    if (isPresent(total) ? all.length >= total : rows.length !== listing.size) return all;
  }
}

/** A listing of records that all come at once. */
export const unpaged = <R>(fetchRows: () => Promise<readonly R[]>): Listing<R> => ({
  size: 0,
  fetchPage: async () => ({ rows: await fetchRows() }),
});
