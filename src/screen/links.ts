/**
 * The types that make a wrong address or query key a compile error. A page takes part by its file and its class:
 * `pages/routeDetail.ts` with `extends Page<{ id: string }>` allows
 *
 *     openPage("pages/routeDetail", { id });
 *     openPage(`pages/routeDetail?id=${id}`);
 *
 * A page that declares no query type takes no query. An address that is only known at run time (a server's menu, a
 * push, the `fromPageUrl` of a query) has to be marked: `openPage(unchecked(tile.applyUrl), query)`.
 */
import type { UnavailablePage } from "#screen/unavailablePages";

/** Address → page class. Filled by `.cache/pageClasses.ts`, which every npm script writes from the pages' files. */
// biome-ignore lint/suspicious/noEmptyInterface: see above
export interface PageClasses {}

export type PagePath = keyof PageClasses | UnavailablePage;

export type UncheckedUrl = string & { readonly unchecked: true };
export const unchecked = (url: string): UncheckedUrl => url as UncheckedUrl;

/** The type for a field or a table column that holds a page's address. */
export type PageUrl = PagePath | `${PagePath}?${string}` | UncheckedUrl;

/** The query that the page at `U` takes. With a query string in the address, no key is required. */
export type QueryOf<U> = U extends `${infer Path}?${string}`
  ? Partial<QueryOf<Path>>
  : U extends keyof PageClasses
    ? DeclaredQuery<PageClasses[U]>
    : object;

type DeclaredQuery<P> = P extends new (
  ...args: never
) => { query: infer Q }
  ? string extends keyof Q
    ? Record<string, never>
    : OptionalOrNull<Q>
  : never;

/** A reply's field can be passed on as it is: a null reaches the page as an absent key. */
type OptionalOrNull<Q> = { [K in keyof Q]: undefined extends Q[K] ? Q[K] | null : Q[K] };

/** The query argument, which may be left out unless the page requires a key. */
export type QueryArgument<U> =
  Record<never, never> extends QueryOf<U> ? [query?: QueryOf<U>] : [query: QueryOf<U>];

/** `U`, if the page knows every key of its query string. */
export type CheckedUrl<U> = U extends `${infer Path extends keyof PageClasses}?${infer Search}`
  ? KeysOf<Search> extends KnownKeys<QueryOf<Path>>
    ? U
    : { unknownQueryKey: Exclude<KeysOf<Search>, KnownKeys<QueryOf<Path>>> }
  : U;

type KnownKeys<Q> = Q extends unknown ? (string extends keyof Q ? never : keyof Q) : never;
type KeysOf<Search> = Search extends `${infer Key}=${infer Rest}`
  ? Key | (Rest extends `${string}&${infer Next}` ? KeysOf<Next> : never)
  : never;
