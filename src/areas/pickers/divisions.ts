/**
 * Administrative divisions for the address picker. The last lists are cached in local storage as plain JSON; the
 * terminal form looks up the division of a place picked on the map there.
 */

import { getRows } from "#blocks/list/source";
import { constant } from "#core/constant";
import { type Nullable, namedRows } from "#core/nullable";
import { parseJSON } from "#core/storage";
import { asText } from "#core/texts";

export interface Division {
  id: string;
  name: string;
  code: string;
  parentId: string;
  parentFullName: string;
}

type DivisionRecord = Nullable<Omit<Division, "name"> & { fullName: string }>;

const PROVINCES = { search_EQ_areaLevel: 2, search_EQ_isEnable: 1, size: 100, page: 0 };
const CITIES = { search_EQ_areaLevel: 3, size: 100 };
const COUNTIES = { search_EQ_areaLevel: 4, search_EQ_isEnable: 1, size: 100 };

/** Each column's request parameters, besides the parent division. */
export const COLUMNS: readonly object[] = [PROVINCES, CITIES, COUNTIES];

/** Ids and codes are compared with those of the map, so they are texts even if the service answers numbers. */
export async function listDivisions(parentId: string, column: object): Promise<Division[]> {
  const params = { "search_EQ_parent.id": parentId, ...column };
  const rows = await getRows<DivisionRecord>("HTTP_CUSTOMERS_REFER_DISTRICTS", params);
  return namedRows(rows).map(({ id, fullName, code, parentId, parentFullName }) => ({
    id: asText(id),
    name: fullName ?? "",
    code: asText(code),
    parentId: asText(parentId),
    parentFullName: parentFullName ?? "",
  }));
}

/* ---------- Cache ---------- */

export const MUNICIPALITIES = ["110000000000", "120000000000", "310000000000", "500000000000"];
/** The one municipality with two units on the second level; a district of it may lie under either. */
export const UNITS = ["500100000000", "500200000000"];

let newest = "";

/** Caches a column's list. */
export async function keepDivisions(parentId: string, column: object, list: Division[]): Promise<void> {
  if (column === CITIES && MUNICIPALITIES.includes(parentId))
    keep(constant.KEY_CACHE_SECOND_CITY_DISTRICT, list);
  if (column !== COUNTIES) return;
  keep(constant.KEY_CACHE_THIRD_DISTRICT, list);
  newest = parentId;
  const unit = list[0]?.parentId ?? "";
  const other = UNITS.find((id) => id !== unit);
  if (!other || !UNITS.includes(unit)) return;
  // Loaded in the background; on failure the cached lists stay.
  const others = await listDivisions(other, { ...COUNTIES, page: 0 }).catch(() => undefined);
  if (others && newest === parentId) keep(constant.KEY_CACHE_THIRD_OTHER_DISTRICT, others);
}

export function keep(key: string, value: object): void {
  try {
    localStorage.setItem(key, JSON.stringify(value));
  } catch (failure) {
    console.warn("divisions not kept", failure);
  }
}

export const kept = <T>(key: string): T | undefined => parseJSON<T>(localStorage.getItem(key)) ?? undefined;
