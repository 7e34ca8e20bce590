/** Places to pick from, and the record with which every place picker answers. */
import type { Listing } from "#blocks/list/source";
import { owned } from "#core/owner";
import { ServiceError } from "#core/service";
import { type Point, pointOf } from "#phone/map/point";
import { MapServiceError, mapService, type Place, type PlaceSearch, type Region } from "#phone/map/service";
import { getDistance } from "#phone/position";

export interface MapPositionRecord extends Region {
  lng: string;
  lat: string;
  address: string;
  name: string;
  pcode: string;
  /** The place was found by its address, so its name may not be the shop's. */
  isDrag?: boolean;
}

/** A row of a picker. */
export interface FoundPlace extends Place {
  /** Whole metres from the user. */
  distance?: number;
}

export const NO_REGION: Region = { pname: "", cityname: "", citycode: "", adname: "", adcode: "" };

/** A village or a road has no address but its name. */
export function recordOf(place: Place, region: Region = place): MapPositionRecord {
  const { longitude, latitude, address, name, pcode } = place;
  const { pname, cityname, citycode, adname, adcode } = region;
  const position = { lng: String(longitude), lat: String(latitude) };
  return { ...position, address: address || name, name, pname, pcode, cityname, citycode, adname, adcode };
}

/** Asks the map service as a company service is asked: a failure is told to the user, a late answer is dropped. */
export const askMap = <T>(request: () => Promise<T>): Promise<T> =>
  owned(() =>
    request().catch((failure) => {
      if (!(failure instanceof MapServiceError)) throw failure;
      throw new ServiceError("business", { msg: `地图服务异常：${failure.message}` });
    }),
  );

/** How the district archive names the city of counties that belong to none, after "省" or "自治区". */
const NO_CITY = "直辖县级行政区划";

export async function regionAt(point: Point): Promise<Region> {
  const region = await askMap(() => mapService.addressAt(point));
  return region.pname === "海南省" && !region.cityname ? { ...region, cityname: `省${NO_CITY}` } : region;
}

/** The city to search in. To the map service, a county that belongs to no city is one itself. */
export const searchedCity = ({ cityname, adname }: Pick<Region, "cityname" | "adname">): string =>
  !cityname || cityname.endsWith(NO_CITY) ? adname : cityname;

/** The nearest first, those without a position last. Without `from` they stay as they are. */
export function calculDistance(places: readonly Place[], from?: Point): FoundPlace[] {
  if (!from) return [...places];
  const measure = (place: Place): FoundPlace => {
    const to = pointOf(place);
    const kilometres = to && getDistance(from.latitude, from.longitude, to.latitude, to.longitude);
    return { ...place, distance: kilometres === undefined ? undefined : Math.round(kilometres * 1000) };
  };
  const far = ({ distance = Number.MAX_SAFE_INTEGER }: FoundPlace) => distance;
  return places.map(measure).sort((one, other) => far(one) - far(other));
}

/** Each page is ordered by its distance from `from`. */
export function listPlaces(search: Omit<PlaceSearch, "page">, from?: Point): Listing<FoundPlace> {
  const { size = 15 } = search;
  return {
    size,
    async fetchPage(index) {
      const { places, total } = await askMap(() => mapService.search({ ...search, size, page: index + 1 }));
      return { rows: calculDistance(places, from), total };
    },
  };
}

/** Drops the places without an address. A page that has only such is passed over, or it would end the list. */
export function withAddress<P extends Place>(listing: Listing<P>): Listing<P> {
  const { size } = listing;
  const starts = [0];
  return {
    size,
    async fetchPage(index) {
      for (let page = starts[index] ?? index; ; page++) {
        const { rows, total } = await listing.fetchPage(page);
        const kept = rows?.filter(({ address }) => address) ?? [];
        if (kept.length === 0 && rows?.length && (page + 1) * size < (total ?? 0)) continue;
        starts[index + 1] = page + 1;
        return { rows: kept, total: (total ?? 0) - (page - index) * size };
      }
    },
  };
}
