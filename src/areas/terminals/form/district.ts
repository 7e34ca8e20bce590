/**
 * The district that a terminal is filed under. A place from the map is filed under the archive's record of its
 * county, not under the map's own codes. The choice and the lists of counties stay in local storage.
 */
import { type Division, keep, kept, listDivisions, MUNICIPALITIES, UNITS } from "#areas/pickers/divisions";
import type { TerminalPlace } from "#areas/terminals/terminal";
import { constant } from "#core/constant";
import type { Maybe, Nullable } from "#core/nullable";
import { asText } from "#core/texts";
import { MUNICIPALITY_NAMES } from "#phone/map/service";

/** Province, city and county. */
export interface DistrictSelection {
  ids: string[];
  names: string[];
}

export interface DistrictLists {
  /** Only of a municipality: the units that stand in place of cities. */
  units: Division[];
  counties: Division[];
}

/** What the map says about where a place lies. */
export type MapDistrict = Nullable<{ cityname: string; adname: string; adcode: string }>;

export const isMunicipality = (name: Maybe<string>): boolean => MUNICIPALITY_NAMES.includes(name ?? "");

export const districtText = (district?: DistrictSelection): string => district?.names.join(" ") ?? "";

export const districtOf = (place: TerminalPlace): DistrictSelection => ({
  ids: [place.provinceId, place.cityId, place.countyId].map(asText),
  names: [place.provinceName, place.cityName, place.countyName].map((name) => name ?? ""),
});

/** Names the first level that is missing. */
export function districtProblem({ ids }: DistrictSelection): string | undefined {
  const level = ["省", "市", "区县"].find((_, index) => !ids[index]);
  return level && `${level}不能为空,请手动选择相关区域!`;
}

/** The city in which the map accepts places. */
export const cityOnMap = ({ names: [province, city] }: DistrictSelection): string =>
  (isMunicipality(province) ? province : city) ?? "";

export const archiveCode = ({ adcode }: MapDistrict): string => `${adcode ?? ""}000000`;

/** The chosen district, moved to the county of the place. Undefined if the archive doesn't have that county. */
export function resolveMapDistrict(
  chosen: DistrictSelection,
  place: MapDistrict,
  { units, counties }: DistrictLists,
): DistrictSelection | undefined {
  const code = archiveCode(place);
  const county = counties.find((one) => one.code === code);
  if (!county) return undefined;
  const inMunicipality = isMunicipality(place.cityname);
  // The chosen county keeps the archive's name, which may be a new one.
  const isChosen = !inMunicipality && code === chosen.ids[2];
  const unit = inMunicipality ? units.find(({ id }) => id === county.parentId) : undefined;
  return {
    ids: [chosen.ids[0] ?? "", unit?.id ?? chosen.ids[1] ?? "", county.id],
    names: [
      chosen.names[0] ?? "",
      unit?.name ?? chosen.names[1] ?? "",
      (!isChosen && place.adname) || county.name,
    ],
  };
}

/* ---------- What is stored ---------- */

/** The district of the terminal that was last in the form; the next new one starts from it. */
export function getDistrictStore(): DistrictSelection | undefined {
  const stored = kept<DistrictSelection>(constant.KEY_CACHE_POS_DISTRICT);
  return Array.isArray(stored?.ids) && Array.isArray(stored.names) ? stored : undefined;
}

export const setDistrictStore = (district: DistrictSelection): void =>
  keep(constant.KEY_CACHE_POS_DISTRICT, district);

/** The lists of the chosen city. They are requested only if the stored ones are missing or of another city. */
export async function districtLists({
  ids: [provinceId = "", cityId = ""],
}: DistrictSelection): Promise<DistrictLists> {
  const otherUnit = UNITS.includes(cityId) ? UNITS.find((id) => id !== cityId) : undefined;
  const [units, counties, others] = await Promise.all([
    MUNICIPALITIES.includes(provinceId)
      ? childrenOf(provinceId, constant.KEY_CACHE_SECOND_CITY_DISTRICT, { search_EQ_areaLevel: 3 })
      : [],
    childrenOf(cityId, constant.KEY_CACHE_THIRD_DISTRICT, { search_EQ_areaLevel: 4 }),
    otherUnit
      ? childrenOf(otherUnit, constant.KEY_CACHE_THIRD_OTHER_DISTRICT, { search_EQ_areaLevel: 4, page: 0 })
      : [],
  ]);
  return { units, counties: [...counties, ...others] };
}

async function childrenOf(parentId: string, key: string, query: object): Promise<Division[]> {
  const stored = kept<Division[]>(key);
  if (stored?.[0]?.parentId === parentId) return stored;
  const list = await listDivisions(parentId, { ...query, size: 100 });
  keep(key, list);
  return list;
}
