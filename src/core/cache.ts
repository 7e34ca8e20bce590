/** An in-memory cache by name, cleared at logout. */
const entries = new Map<string, unknown>();

export const cache = {
  get<T>(name: string): T | undefined {
    return entries.get(name) as T | undefined;
  },

  set(name: string, value: unknown): void {
    entries.set(name, value);
  },

  /** Removes one entry, or all those of a list such as "address,invoice". */
  del(names: string): void {
    const isList = names.indexOf(",", 1) > 0;
    for (const name of isList ? names.split(",") : [names]) entries.delete(name);
  },

  clear(): void {
    entries.clear();
  },
};
