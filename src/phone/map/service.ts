/**
 * Places, addresses, districts and routes, from AMap's web service (version 3) or one that answers like it.
 * The places that terminals and customers are stored with are its records, hence their names (`pname`, `adcode`).
 */

import { rest, settings } from "#core/config";
import { exchange, readJSONText } from "#core/exchange";
import { ServiceError } from "#core/service";
import { type Point, pointOf } from "#phone/map/point";

/** Province, city and district by name, the latter two also by the service's codes; "" where it has none. */
export interface Region {
  pname: string;
  cityname: string;
  citycode: string;
  adname: string;
  adcode: string;
}

/** A found place. Some come without a position. */
export interface Place extends Region, Partial<Point> {
  id: string;
  name: string;
  address: string;
  pcode: string;
}

export interface PlaceSearch {
  keywords: string;
  /** Name or code of the only city to search in; the whole country without it. */
  city?: string;
  /** Searches around this place, the nearest first, and no farther than `radius` metres. */
  centre?: Point;
  radius?: number;
  /** 1 is the first page. */
  page?: number;
  size?: number;
}

export interface FoundPlaces {
  places: Place[];
  /** How many there are on all pages. */
  total: number;
}

export interface Address extends Region {
  /** The whole address in one line. */
  address: string;
  street: string;
}

export interface District {
  name: string;
  adcode: string;
  centre?: Point;
  /** Its borders: an island has one of its own. */
  borders: Point[][];
}

/** Its message is what the service gave as the reason. */
export class MapServiceError extends ServiceError {
  constructor(message: string) {
    super("business", { message });
  }
}

/** The service refuses larger pages, and replaces a larger radius with its small default. */
const LONGEST_PAGE = 25;
const WIDEST = 50_000;
/** The most places that one route can lead through, its two ends included. */
const MOST_STOPS = 18;

/** Their cities have no name of their own. */
export const MUNICIPALITY_NAMES = ["北京市", "天津市", "上海市", "重庆市"];

export const cityName = (province = "", city = ""): string =>
  MUNICIPALITY_NAMES.includes(province) ? province : city;

export const mapService = {
  async search({ keywords, city, centre, radius, page = 1, size = 20 }: PlaceSearch): Promise<FoundPlaces> {
    const reply = await ask(centre ? "place/around" : "place/text", {
      keywords,
      city,
      citylimit: city && true,
      location: centre && written(centre),
      radius: centre && radius && Math.min(radius, WIDEST),
      page,
      offset: Math.min(size, LONGEST_PAGE),
      extensions: "all",
    });
    return { places: list(reply["pois"]).map(readPlace), total: Number(reply["count"]) || 0 };
  },

  async addressAt(point: Point): Promise<Address> {
    const { regeocode } = await ask("geocode/regeo", { location: written(point) });
    const found = record(regeocode);
    const parts = record(found["addressComponent"]);
    const pname = text(parts["province"]);
    return {
      address: text(found["formatted_address"]),
      pname,
      cityname: cityName(pname, text(parts["city"])),
      citycode: text(parts["citycode"]),
      adname: text(parts["district"]),
      adcode: text(parts["adcode"]),
      street: text(record(parts["streetNumber"])["street"]),
    };
  },

  /** Geocodes an address; undefined if the service doesn't know it. */
  async pointAt(address: string, city?: string): Promise<Point | undefined> {
    const { geocodes } = await ask("geocode/geo", { address, city });
    return readPoint(list(geocodes)[0]?.["location"]);
  },

  /** The line of the driving route through all stops, in order. */
  async drivingRoute(stops: readonly Point[]): Promise<Point[]> {
    const line: Point[] = [];
    for (let start = 0; start < stops.length - 1; start += MOST_STOPS - 1) {
      const leg = stops.slice(start, start + MOST_STOPS);
      const waypoints = leg.slice(1, -1).map(written).join(";");
      const ends = { origin: written(leg[0]!), destination: written(leg.at(-1)!) };
      const { route } = await ask("direction/driving", { ...ends, waypoints });
      const path = list(record(route)["paths"])[0];
      if (!path) throw new MapServiceError("NO_ROADS_NEARBY");
      line.push(...list(path["steps"]).flatMap((step) => readLine(text(step["polyline"]))));
    }
    return line;
  },

  /** A province, city or district by its name or code, with its borders. */
  async district(name: string): Promise<District | undefined> {
    const reply = await ask("config/district", { keywords: name, subdistrict: 0, extensions: "all" });
    const found = list(reply["districts"])[0];
    if (!found) return undefined;
    const borders = text(found["polyline"]).split("|").filter(Boolean);
    return {
      name: text(found["name"]),
      adcode: text(found["adcode"]),
      centre: readPoint(found["center"]),
      borders: borders.map(readLine),
    };
  },
};

type Reply = Record<string, unknown>;

/** Sends no session headers: the map service is a third party. */
async function ask(path: string, query: Record<string, unknown>): Promise<Reply> {
  const sent = new URLSearchParams({ key: settings.mapServiceKey });
  for (const [name, value] of Object.entries(query)) if (value || value === 0) sent.set(name, String(value));
  const address = `${settings.mapServiceUrl}/v3/${path}?${sent}`;
  const answer = await exchange({ method: "GET", address, headers: {} });
  if (answer.ending === "timeout") throw new MapServiceError(rest.runtime.timeout);
  const reply = record(readJSONText(answer.text));
  if (reply["status"] === "1") return reply;
  throw new MapServiceError(text(reply["info"]) || rest.runtime.netError);
}

/** The service sends an empty list for any unknown value, whatever its usual type. */
const text = (value: unknown): string => (typeof value === "string" ? value : "");
const record = (value: unknown): Reply => (value && typeof value === "object" ? (value as Reply) : {});
const list = (value: unknown): Reply[] => (Array.isArray(value) ? value : []);

/** To the sixth decimal, a tenth of a metre: the service refuses more. */
const short = (degrees: number): number => Math.round(degrees * 1e6) / 1e6;
const written = ({ longitude, latitude }: Point): string => `${short(longitude)},${short(latitude)}`;

function readPoint(value: unknown): Point | undefined {
  const [longitude, latitude] = text(value).split(",");
  return pointOf({ longitude, latitude });
}

const readLine = (line: string): Point[] => line.split(";").flatMap((point) => readPoint(point) ?? []);

const readPlace = (poi: Reply): Place => ({
  id: text(poi["id"]),
  name: text(poi["name"]),
  address: text(poi["address"]),
  ...readPoint(poi["location"]),
  pname: text(poi["pname"]),
  pcode: text(poi["pcode"]),
  cityname: text(poi["cityname"]),
  citycode: text(poi["citycode"]),
  adname: text(poi["adname"]),
  adcode: text(poi["adcode"]),
});
