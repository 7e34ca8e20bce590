/** What the map service knows: the regions of the country that matter here, and the places in the town. */
import { Chance } from "#standin/data/random";
import { DISTRICTS, place, TOWN_CENTRE } from "#standin/data/town";
import { HOSTILE_NAMES, shopName } from "#standin/data/words";
import { areas, type Point, pointAt } from "#standin/map/plan";

export interface Region {
  province: string;
  /** Municipalities and counties of their own have none. */
  city: string;
  citycode: string;
  district: string;
  adcode: string;
  middle: Point;
}

const town = { province: "山东省", city: "济南市", citycode: "0531" };

export const regions: Region[] = [
  ...DISTRICTS.map(({ name, code, latitude, longitude }) => ({
    ...town,
    district: name,
    adcode: code.slice(0, 6),
    middle: { longitude: TOWN_CENTRE.longitude + longitude, latitude: TOWN_CENTRE.latitude + latitude },
  })),
  region("山东省 青岛市 0532 市南区 370202", 120.38, 36.07),
  region("江苏省 南京市 025 玄武区 320102", 118.8, 32.06),
  region("北京市 - 010 东城区 110101", 116.41, 39.92),
  region("上海市 - 021 黄浦区 310101", 121.48, 31.23),
  region("重庆市 - 023 渝中区 500103", 106.57, 29.55),
  region("海南省 - 1898 五指山市 469001", 109.52, 18.78),
];

function region(names: string, longitude: number, latitude: number): Region {
  const [province = "", city = "", citycode = "", district = "", adcode = ""] = names.split(" ");
  return {
    province,
    city: city === "-" ? "" : city,
    citycode,
    district,
    adcode,
    middle: { longitude, latitude },
  };
}

/** In metres; good enough for as far as anybody here drives. */
export function metresBetween(one: Point, other: Point): number {
  const north = (one.latitude - other.latitude) * 111_320;
  const east = (one.longitude - other.longitude) * 111_320 * Math.cos((one.latitude * Math.PI) / 180);
  return Math.round(Math.hypot(north, east));
}

/** Undefined far from any known region. */
export function regionAt(point: Point): Region | undefined {
  const distance = (region: Region) => metresBetween(region.middle, point);
  const nearest = regions.reduce((best, one) => (distance(one) < distance(best) ? one : best));
  return distance(nearest) < 200_000 ? nearest : undefined;
}

export interface KnownPlace {
  id: string;
  name: string;
  kind: string;
  address: string;
  /** A few are known by their address only. */
  point?: Point;
  region: Region;
}

const KINDS: [kind: string, signs: string[]][] = [
  ["购物服务;专卖店;烟酒专卖店", ["烟酒店", "名烟名酒", "酒行", "酒庄"]],
  ["购物服务;便民商店/便利店;便民商店/便利店", ["便利店", "副食超市"]],
  ["餐饮服务;中餐厅;中餐厅", ["大酒店", "家常菜馆", "把子肉", "火锅城"]],
  ["住宿服务;宾馆酒店;宾馆酒店", ["酒店", "快捷宾馆"]],
];

const chance = new Chance(300);

const shops: KnownPlace[] = Array.from({ length: 320 }, (_, index) => {
  const [kind, signs] = chance.pick(KINDS);
  const { fields } = place(chance);
  const { latitude, longitude, countyId, detailAddr: address } = fields;
  return {
    id: `B0${21000 + index}`,
    name: HOSTILE_NAMES[index - 100] ?? shopName(chance, signs, address),
    kind,
    address,
    point: index % 40 === 39 ? undefined : { latitude, longitude },
    region: regions.find(({ adcode }) => countyId.startsWith(adcode))!,
  };
});

const sights: KnownPlace[] = areas.map(({ name, middle }, index) => {
  const point = pointAt(middle);
  return {
    id: `B0${20000 + index}`,
    name,
    kind: "风景名胜;公园广场",
    address: "",
    point,
    region: regionAt(point)!,
  };
});

/** One hotel in every other region, for searches that go beyond the town. */
const elsewhere: KnownPlace[] = regions
  .filter(({ city }) => city !== town.city)
  .map((region, index) => ({
    id: `B0${29000 + index}`,
    name: `${region.district}大酒店`,
    kind: "住宿服务;宾馆酒店;宾馆酒店",
    address: "人民路1号",
    point: region.middle,
    region,
  }));

export const places = [...sights, ...shops, ...elsewhere];
