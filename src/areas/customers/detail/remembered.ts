/** A detail that a form or the map reloads gets only part of its query back; the rest comes from the cache. */
import { cache } from "#core/cache";

/** Remembers the given values under "<prefix>-<key>" and fills in the missing ones, for the same customer only. */
export function rememberedQuery<Q extends { customerId?: string }>(
  prefix: string,
  query: Q,
  keys: (keyof Q & string)[],
): Q & { customerId: string } {
  const lastId = cache.get<string>(`${prefix}-customerId`);
  const customerId = query.customerId || lastId || "";
  const completed = { ...query, customerId };
  for (const key of keys) {
    const value = query[key] || (customerId === lastId ? cache.get(`${prefix}-${key}`) : undefined);
    cache.set(`${prefix}-${key}`, value);
    Object.assign(completed, { [key]: value });
  }
  cache.set(`${prefix}-customerId`, customerId);
  return completed;
}
