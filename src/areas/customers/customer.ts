/** Customers: their record, the lists they come in, and the services behind them. */

import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { ListQuery } from "#core/service";

/** The service's own record. */
export type Customer = Nullable<{
  id: string;
  code: string;
  name: string;
  channelTypeId: string;
  channelTypeName: string;
  ownerName: string;
  linkman: string;
  mobile: string;
  detailAddr: string;
  /** How far the application has got, as a text. */
  state: string | number;
}>;

/** All customers that the user may see, or those the user is responsible for. */
export type CustomerScope = "all" | "owner";

/** Ids joined by ","; an empty text filters nothing. */
export interface CustomerFilter {
  channelTypeIds?: string;
  marketAreaIds?: string;
  brandIds?: string;
  prodlineIds?: string;
  staffUserIds?: string;
}

export interface CustomerQuery extends ListQuery, CustomerFilter {
  search_dataType?: CustomerScope;
  /** "1" marks a list, "2" a search. */
  search_type?: "1" | "2";
  /** Part of a name, a code or the like. */
  search_name_union?: string;
  /** Always empty; searches send it all the same. */
  value?: "";
}

export const listCustomers = listService<Customer, CustomerQuery>("HTTP_CUSTOMERS_GETLIST");
export const searchCustomers = listService<Customer, CustomerQuery>("HTTP_CUSTOMERS_GETLIST_FILTER", {
  method: "POST",
});

export const listApplications = listService<Customer, CustomerQuery>("HTTP_CUSTOMERS_APPLY_GETLIST");
export const listProspects = listService<Customer, CustomerQuery>("HTTP_CUSTOMERS_POTENTIAL_GETLIST");

/** The client firm's customers: all of them, and those of the user's market areas. */
export const listFirmCustomers = listService<Customer>("HTTP_CUSTOMER_FIND_All");
export const listAreaCustomers = listService<Customer>("HTTP_CUSTOMERAREA_ALLCUSTOMERAREA");

/** What a figure of the customer analysis was counted from. */
export interface AnalysisFigure {
  currentMarketAreaId?: string;
  dateType?: string;
  numType?: string;
}
/** The customers behind a figure, all at once. */
export const listCustomersBehind = listService<Customer, AnalysisFigure>(
  "HTTP_CUSTOMER_CUSTDATASDETAILNUMJUMP",
  { method: "POST", size: 0 },
);

/** Some records hold the word "null" for an address that was never entered. */
export const addressOf = ({ detailAddr }: Pick<Customer, "detailAddr">): string =>
  !detailAddr || detailAddr === "null" ? "无" : detailAddr;
