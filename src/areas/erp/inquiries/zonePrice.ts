/** The prices that the ERP system holds for market areas and customers. */
import { erpTime } from "#areas/erp/values";
import { erpListing, erpUser } from "#blocks/erpGateway";
import type { Listing } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { currentRole, type Role, salesOrganization, userMarketArea } from "#core/user";

export interface ZonePriceQuery {
  /** ERP codes, joined by ",". */
  market_areas?: string;
  /** "true" when `market_areas` are all the user's areas, not a chosen one. */
  areaSelectedFlag?: string;
  customers?: string;
  pk_marbascls?: string;
  pk_materials?: string;
  transport_modes?: string;
  address?: string;
  cust_doc_defs?: string;
  material_spec?: string;
}

export type ZonePrice = Nullable<{
  /** The goods' code. */
  id: string;
  material_name: string;
  material_spec: string;
  customer_name: string; // ours
  area_name: string; // ours
  transport_name: string; // ours
  address_name: string;
  pricepolicy_name: string;
  price: Numeric;
}>;

/** The areas that a role may ask about, and its category in the ERP system. */
export function roleScope({ roleCode, roleType }: Role, query: ZonePriceQuery, ownArea: string) {
  const areas = query.market_areas ?? "";
  const scope = { roletype: "1", area_code: "", office_code: "" };
  if (roleCode === "0001") Object.assign(scope, { roletype: "2", office_code: areas });
  if (roleCode === "0002") scope.office_code = areas;
  if (roleCode === "0003") {
    const codes =
      query.areaSelectedFlag === "true" ? { area_code: areas } : { area_code: ownArea, office_code: areas };
    Object.assign(scope, { roletype: "0", ...codes });
  }
  if (roleType === "03" || roleType === "04") Object.assign(scope, { roletype: "-1", office_code: areas });
  return scope;
}

const CURRENCY = "1002Z0100000000001K1";

export const listZonePrices = (query: ZonePriceQuery): Listing<ZonePrice> =>
  erpListing(
    "pricequery",
    {
      cusercode: erpUser(),
      orgid: salesOrganization().code,
      query_date: erpTime(),
      nnum: 1,
      currtype: CURRENCY,
      ...roleScope(currentRole(), query, userMarketArea().erp_code ?? ""),
      customer_code: query.customers ?? "",
      pk_marbascls: query.pk_marbascls ?? "",
      pk_materials: query.pk_materials ?? "",
      pk_transporttype: query.transport_modes ?? "",
      cdevaddrid: query.address ?? "",
      cpricepolicyid: query.cust_doc_defs ?? "",
      material_spec: "",
    },
    { size: 15, firstPage: 0, rows: ({ results }: Nullable<{ results: ZonePrice[] }>) => results },
  );
