/**
 * Caches replies that seldom change in the local database, until the next login or until the home page finds that the
 * server has published newer data.
 */

import { digest } from "#core/digest";
import { isPresent, type Nullable, type Received } from "#core/nullable";
import { type EndpointKey, router } from "#core/router";
import { get, type Paged } from "#core/service";
import { parseJSON, readLocalDB, setValueToLocalDB } from "#core/storage";

/** Suffix of base-data cache keys; the home page uses it to invalidate them. */
export const BASE_DATA_KEY = "_BaseDataSearchKey";

export interface CachedQuery<T> {
  /** Its JSON text is the cache key, so always list the fields in the same order. */
  query: object;
  /** Marks the kind of cache entry: `BASE_DATA_KEY` or another suffix. */
  keySuffix: string;
  /** Fetches from the server on a cache miss. */
  ask(): Promise<T>;
}

/** The cached or fetched reply. A reply without data is returned but not cached; the caller reports failures. */
export async function cachedQuery<T>({ query, keySuffix, ask }: CachedQuery<T>): Promise<T> {
  const key = digest(JSON.stringify(query)) + keySuffix;
  const kept = parseJSON<T>(await readLocalDB(key));
  if (kept !== undefined) return kept;
  const answer = await ask();
  if (isUsable(answer)) setValueToLocalDB(key, JSON.stringify(answer));
  return answer;
}

/** An empty list isn't cached: a record created a minute later would stay hidden until the next login. */
function isUsable(answer: unknown): boolean {
  if (typeof answer !== "object" || answer === null) return false;
  const hasContent = "content" in answer;
  const rows = hasContent ? answer.content : answer;
  if (Array.isArray(rows)) return rows.length > 0;
  return !hasContent && Object.values(answer).some(isPresent);
}

export type TerminalChoice = Nullable<{
  id: string;
  name: string;
  code: string;
  canalTypeId: string;
}>;

type TerminalChoices = Received<Paged<TerminalChoice>>;

export interface TerminalTypeFilters {
  applyBaseId?: string | null;
  "search_EQ_canalType.id"?: string | null;
  search_EQ_canalType$id?: string | null;
}

export interface TerminalGradeFilters extends TerminalTypeFilters {
  "search_EQ_organization.id"?: string | null;
}

export function terminalTypes(filters: TerminalTypeFilters = {}): Promise<TerminalChoices> {
  return terminalChoices("HTTP_POS_TYPE", {
    applyBaseId: filters.applyBaseId,
    "search_EQ_canalType.id": filters["search_EQ_canalType.id"],
    search_EQ_canalType$id: filters.search_EQ_canalType$id,
  });
}

export function terminalGrades(filters: TerminalGradeFilters = {}): Promise<TerminalChoices> {
  return terminalChoices("HTTP_POS_GRADE", {
    applyBaseId: filters.applyBaseId,
    "search_EQ_canalType.id": filters["search_EQ_canalType.id"],
    "search_EQ_organization.id": filters["search_EQ_organization.id"],
    search_EQ_canalType$id: filters.search_EQ_canalType$id,
  });
}

function terminalChoices(endpoint: EndpointKey, filters: object): Promise<TerminalChoices> {
  const given = Object.entries(filters).filter(([, value]) => value != null);
  const query = { page: 0, size: 999, url: router[endpoint], ...Object.fromEntries(given) };
  return cachedQuery({
    query,
    keySuffix: BASE_DATA_KEY,
    ask: () => get<Paged<TerminalChoice>>(endpoint, query),
  });
}
