/** The map service: it answers in the format of AMap's web service, version 3, and draws the tiles too. */

import { type Call, type Row, service } from "#standin/engine";
import { type KnownPlace, metresBetween, places, type Region, regionAt, regions } from "#standin/map/places";
import { drive, nearestStreet, type Point, spotAt } from "#standin/map/plan";
import { drawTile } from "#standin/map/tile";
import { drawWay } from "#standin/map/way";
import { provide } from "#standin/provide";
import { HttpReply } from "#standin/reply";

const open = { open: true };

provide({
  services: [
    service(
      "v3/place/text",
      ({ query }) =>
        found(
          query,
          places.map((place) => describe(place)),
        ),
      open,
    ),
    service("v3/place/around", placesAround, open),
    service("v3/geocode/regeo", addressAt, open),
    service("v3/geocode/geo", pointsOfAddress, open),
    service("v3/config/district", districts, open),
    service("v3/direction/driving", route, open),
    service("map/tiles/:zoom/:column/:row", tile, open),
    service("navigation/carmap/:way", wayPage, open),
  ],
});

const answer = (content: Row) => ({ status: "1", info: "OK", infocode: "10000", ...content });
const refusal = (info: string, infocode: string) => ({ status: "0", info, infocode });

/** Unknown values are sent as empty lists. */
const or = <T>(value: T | undefined) => value || [];
const written = ({ longitude, latitude }: Point): string =>
  [longitude, latitude].map((degrees) => Math.round(degrees * 1e6) / 1e6).join(",");

function read(text: unknown): Point {
  const [longitude = 0, latitude = 0] = String(text).split(",").map(Number);
  return { longitude, latitude };
}

const describe = ({ id, name, kind, address, point, region }: KnownPlace, distance?: number): Row => ({
  id,
  name,
  type: kind,
  address: or(address),
  location: or(point && written(point)),
  distance: typeof distance === "number" && point ? String(distance) : [],
  tel: [],
  pname: region.province,
  pcode: `${region.adcode.slice(0, 2)}0000`,
  cityname: region.city || region.province,
  citycode: region.citycode,
  adname: region.district,
  adcode: region.adcode,
});

function found(query: Row, all: Row[]) {
  const { keywords = "", city, citylimit, page = 1, offset = 20 } = query;
  const words = String(keywords).split(/\s+/);
  const isMeant = ({ name, type, address, cityname, citycode, adname, adcode }: Row) =>
    words.every((word) => [name, type, address].join().includes(word)) &&
    (citylimit !== "true" || [cityname, citycode, adname, adcode].includes(city));
  const matches = all.filter(isMeant);
  const first = (Number(page) - 1) * Number(offset);
  return answer({ count: String(matches.length), pois: matches.slice(first, first + Number(offset)) });
}

function placesAround({ query }: Call) {
  const centre = read(query["location"]);
  const { radius = 5000 } = query;
  const near = places
    .flatMap((place) => (place.point ? { place, distance: metresBetween(place.point, centre) } : []))
    .filter(({ distance }) => distance <= Number(radius))
    .sort((one, other) => one.distance - other.distance);
  return found(
    query,
    near.map(({ place, distance }) => describe(place, distance)),
  );
}

function addressAt({ query }: Call) {
  const point = read(query["location"]);
  const region = regionAt(point);
  const spot = spotAt(point);
  const street = region?.city === "济南市" ? nearestStreet(spot).name : "人民路";
  const number = `${Math.abs(Math.round((spot.east + spot.north) * 10)) + 1}号`;
  const parts = region && [region.province, region.city, region.district, street, number];
  return answer({
    regeocode: {
      formatted_address: or(parts?.join("")),
      addressComponent: {
        country: "中国",
        ...regionParts(region),
        streetNumber: { street: or(region && street), number: or(region && number) },
      },
    },
  });
}

const regionParts = (region?: Region) => ({
  province: or(region?.province),
  city: or(region?.city),
  citycode: or(region?.citycode),
  district: or(region?.district),
  adcode: or(region?.adcode),
});

function pointsOfAddress({ query }: Call) {
  const address = String(query["address"]);
  const there = places.find((place) => place.point && address.endsWith(place.address || place.name));
  const { region, point } = there ?? {};
  const geocodes = point
    ? [{ formatted_address: address, ...regionParts(region), location: written(point), level: "门牌号" }]
    : [];
  return answer({ count: String(geocodes.length), geocodes });
}

function districts({ query }: Call) {
  const wanted = query["keywords"];
  const inside = regions.filter((region) => Object.values(region).includes(wanted));
  const [first] = inside;
  if (!first) return answer({ count: "0", districts: [] });
  const isDistrict = [first.district, first.adcode].includes(wanted);
  const middle = isDistrict ? first.middle : middleOf(inside.map((region) => region.middle));
  const border = around(middle, isDistrict ? 0.03 : 0.12);
  const district = {
    citycode: first.citycode,
    adcode: isDistrict ? first.adcode : `${first.adcode.slice(0, 4)}00`,
    name: isDistrict ? first.district : wanted,
    center: written(middle),
    level: isDistrict ? "district" : "city",
    polyline: query["extensions"] === "all" ? border.map(written).join(";") : undefined,
    districts: [],
  };
  return answer({ count: "1", districts: [district] });
}

const middleOf = (points: Point[]): Point => ({
  longitude: points.reduce((sum, { longitude }) => sum + longitude, 0) / points.length,
  latitude: points.reduce((sum, { latitude }) => sum + latitude, 0) / points.length,
});

/** An irregular border. */
const around = ({ longitude, latitude }: Point, reach: number): Point[] =>
  Array.from({ length: 41 }, (_, step) => {
    const angle = (step / 20) * Math.PI;
    const far = reach * (1 + 0.12 * Math.sin(angle * 3) + 0.05 * Math.cos(angle * 7));
    return {
      longitude: longitude + far * 1.25 * Math.cos(angle),
      latitude: latitude + far * Math.sin(angle),
    };
  });

/** Metres a second, by car. */
const SPEED = 9;

function route({ query }: Call) {
  const { origin, destination, waypoints = "" } = query;
  const stops = [origin, ...String(waypoints).split(";").filter(Boolean), destination].map(read);
  if (stops.some(({ longitude, latitude }) => !longitude || !latitude))
    return refusal("INVALID_PARAMS", "20000");
  const steps = stops.slice(1).map((stop, index) => {
    const line = drive(stops[index]!, stop);
    const distance = line
      .slice(1)
      .reduce((sum, point, position) => sum + metresBetween(line[position]!, point), 0);
    return { instruction: "沿道路行驶", distance, polyline: line.map(written).join(";") };
  });
  const metres = steps.reduce((sum, { distance }) => sum + distance, 0);
  const path = {
    distance: String(metres),
    duration: String(Math.round(metres / SPEED)),
    steps: steps.map((step) => ({ ...step, distance: String(step.distance) })),
  };
  return answer({ count: "1", route: { origin, destination, paths: [path] } });
}

function tile({ parts }: Call) {
  const { zoom, column, row } = parts;
  return new HttpReply(200, drawTile(Number(zoom), Number(column), Number(row)), "image/svg+xml");
}

/** Its ends come as "<longitude>,<latitude>,<name>". */
function wayPage({ path }: Call) {
  const parameters = new URLSearchParams(path.split("/").at(-1));
  const end = (name: string) => {
    const [longitude, latitude, ...names] = (parameters.get(name) ?? "").split(",");
    return { longitude: Number(longitude), latitude: Number(latitude), name: names.join() };
  };
  return new HttpReply(200, drawWay(end("saddr"), end("daddr")), "text/html; charset=utf-8");
}
