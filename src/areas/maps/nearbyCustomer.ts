/** The customers around a place, and how the map shows each kind. */
import { channelTemplates, templateCodeOf } from "#areas/customers/lookupTables";
import { aroundUser } from "#areas/maps/nearbyTerminal";
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get } from "#core/service";
import type { Point } from "#phone/map/point";

export type NearbyCustomerRecord = Nullable<{
  id: string;
  code: string;
  name: string;
  addr: string;
  mobile: string;
  longitude: number;
  latitude: number;
  /** Its channel type. */
  typeId: string;
}>;

/** `kind` is the code of its channel's template. */
export type MapCustomer = NearbyCustomerRecord & { kind?: string };

export async function customersAround(centre: Point, conditions: object): Promise<MapCustomer[]> {
  const [customers, templates] = await Promise.all([
    get<NearbyCustomerRecord[]>("HTTP_CUTOMER_NEAR_MAP", { ...conditions, ...aroundUser(centre) }),
    // Without the table all customers get the default icon.
    channelTemplates().catch(() => []),
  ]);
  return rowsOf(customers).map((customer) => ({
    ...customer,
    kind: templateCodeOf(templates, customer.typeId),
  }));
}

const ICONS: Record<string, [usual: string, enlarged: string]> = {
  "01": ["jingxiaoshang", "jingxiaobig"],
  "02": ["lingshou", "lingshoubig"],
  "03": ["zhixiao", "zhixiaobig"],
  "04": ["zhongtian", "zhongtianbig"],
  "07": ["peifei", "peifeibig"],
};

export function iconsOf(
  kind: string | undefined,
  isIOS: boolean,
): { picture: string; chosenPicture: string } {
  const [usual, enlarged] = ICONS[kind ?? ""] ?? ["qianzai", "qianjingxiaobig"];
  const file = (name: string) => `img/${name}${isIOS ? "-ios" : ""}.png`;
  return { picture: file(usual), chosenPicture: file(enlarged) };
}
