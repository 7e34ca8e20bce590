/** The town where most customers and outlets lie, and where a place in it is. */
import { divisions } from "#standin/data/divisions";
import type { Chance } from "#standin/data/random";
import { address } from "#standin/data/words";

/** Where a phone in the town stands: the main square. */
export const TOWN_CENTRE = { latitude: 36.6612, longitude: 117.0215 };

/** The middle of each urban district, in degrees from the main square, and the end of its market area's code. */
export const DISTRICTS = [
  { code: "370102000000", latitude: 0.002, longitude: 0.008, market: "010101" },
  { code: "370103000000", latitude: -0.015, longitude: -0.012, market: "010102" },
  { code: "370104000000", latitude: -0.002, longitude: -0.06, market: "010103" },
  { code: "370105000000", latitude: 0.03, longitude: -0.01, market: "010104" },
  { code: "370112000000", latitude: 0.02, longitude: 0.07, market: "010105" },
].map((district) => ({ ...district, name: divisions.find(({ code }) => code === district.code)!.name }));

export const degrees = (value: number): number => Math.round(value * 1e6) / 1e6;

/** A place in the town, with the fields that customers and outlets have in common. */
export function place(chance: Chance) {
  const district = chance.pick(DISTRICTS);
  const scatter = () => (chance.fraction() + chance.fraction() - 1) * 0.02;
  return {
    market: district.market,
    fields: {
      provinceId: "370000000000",
      provinceName: "山东省",
      cityId: "370100000000",
      cityName: "济南市",
      countyId: district.code,
      countyName: district.name,
      townName: "",
      addr: `山东省 济南市 ${district.name}`,
      detailAddr: address(chance),
      latitude: degrees(TOWN_CENTRE.latitude + district.latitude + scatter()),
      longitude: degrees(TOWN_CENTRE.longitude + district.longitude + scatter()),
    },
  };
}
