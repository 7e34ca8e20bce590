/**
 * Operations on lists of records identified by key fields. Keys compare as strings, so id 5 equals id "5". A key is one
 * field or several joined by ",": "customerId,productId".
 */
type Field<T> = Extract<keyof T, string>;
export type KeyFields<T> = Field<T> | `${Field<T>},${string}`;
type List<T> = readonly T[] | null | undefined;

/** The record's key values joined by ",". */
export function getObjUniqueStr(record: object, keys: string): string {
  const values = record as Record<string, unknown>;
  return keys
    .split(",")
    .map((key) => String(values[key]))
    .join();
}

const keysOf = (keys: string, list: List<object>): Set<string> =>
  new Set(list?.map((item) => getObjUniqueStr(item, keys)));

/** Where the list holds a record with the same key as `record`, or -1. The key is "id" unless given. */
export function objIndexOfArray<T extends object>(
  record: object,
  list: List<T>,
  keys?: KeyFields<T>,
): number {
  const fields = keys || "id";
  const wanted = getObjUniqueStr(record, fields);
  return list?.findIndex((item) => getObjUniqueStr(item, fields) === wanted) ?? -1;
}

/**
 * One record per key value; a later record replaces an earlier one. Ordered like object keys: integers ascending, then
 * the rest in insertion order.
 */
export function union<T extends object>(key: Field<T>, ...lists: List<T>[]): T[] {
  const byKey: Record<string, T> = Object.create(null);
  for (const item of lists.flatMap((list) => list ?? [])) byKey[getObjUniqueStr(item, key)] = item;
  return Object.values(byKey);
}

/** The records of `list1` that `list2` holds too, in the order of `union`. */
export function intersect<T extends object>(key: Field<T>, list1: List<T>, list2: List<object>): T[] {
  const held = keysOf(key, list2);
  return union(key, list1).filter((item) => held.has(getObjUniqueStr(item, key)));
}

/** The records of `list1` that `list2` does not hold. */
export function difference<T extends object>(keys: KeyFields<T>, list1: List<T>, list2: List<object>): T[] {
  const held = keysOf(keys, list2);
  return list1?.filter((item) => !held.has(getObjUniqueStr(item, keys))) ?? [];
}

/**
 * Removes one element in place and returns the list. A number or numeric string is always an index; anything else is
 * the element.
 */
export function remove<T>(list: T[], indexOrItem: number | string | T): T[] {
  const isPosition =
    (typeof indexOrItem === "number" || typeof indexOrItem === "string") &&
    !Number.isNaN(Number(indexOrItem));
  const index = isPosition ? Number(indexOrItem) : list.indexOf(indexOrItem as T);
  if (index in list) list.splice(index, 1);
  return list;
}
