/** Customers: their record, the lists they come in, and the services behind them. */

import { listService } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { get, type ListQuery, post, put } from "#core/service";
import { isMissing, orNone } from "#core/texts";

/** A formal customer, a customer application or a prospect. List rows carry only some of the fields. */
export type CustomerRecord = Nullable<{
  id: string;
  code: string;
  name: string;
  channelTypeId: string;
  channelTypeCode: string;
  channelTypeName: string;
  custBasetype: string;
  custBasetypeName: string; // ours
  /** The business unit; retailers and prospects send it as `pk_org`. */
  organizationId: string;
  pk_org: string;
  marketAreaId: string;
  marketAreaCode: string; // ours
  marketAreaName: string; // ours
  ownerId: string;
  ownerName: string; // ours
  parentCustomerId: string;
  parentCustomerName: string; // ours
  /** A retailer's superior dealer; a prospect's parent prospective dealer. */
  saleCustomerId: string;
  saleCustomerCode: string;
  saleCustomerName: string;
  creator: string;
  /** The user code of whoever last saved the application. */
  ext02: string;
  /** The customer's id in the ERP system. */
  kqcustomer_id: string;
  lastvisit_date: number | string;

  customerLevelId: string;
  customerLevelStar: number | string;
  isEnable: number;
  isFrozen: number;
  /** An application's approval state: text in lists, a number in the detail. */
  state: string | number;
  ispotential: number;
  isapplied: number;
  persistStatus: string;

  countryId: string;
  countryName: string;
  provinceId: string;
  provinceName: string;
  cityId: string;
  cityName: string;
  countyId: string;
  countyName: string;
  townId: string;
  townName: string;
  /** The divisions' names as the form shows them. */
  addr: string;
  detailAddr: string;
  latitude: number | string;
  longitude: number | string;

  taxtypeId: string;
  taxtypeName: string; // ours
  /** The invoice address. */
  bankaddress: string;
  legalPerson: string;
  taxRegNo: string;
  bank: string;
  bankAccount: string;
  phone: string;
  linkman: string;
  mobile: string;

  /** The agency area. */
  ext01: string;
  /** An application's registered capital; a retailer's or prospect's working capital. */
  workmoney: string | number;
  /** An application's salespeople; a retailer's or prospect's shop clerks. */
  storeper: string | number;
  vehicle: string | number;
  /** An application's competing brands; a retailer's sales brand. */
  brand: string;
  dotnum: string | number;
  warehouse: string | number;
  /** The owner's age. */
  years: string | number;
  yearsales: string | number;
  iPrivateUserSize: string | number;
  ispesticides: number;
  isdistributor: number;

  customerAttachs: CustomerAttachmentRow[];
  customerAreas: BusinessScopeRow[];
  customerContacts: CustomerContact[];
  customerManagerRelations: ManagerRelation[];
}>;

export type Customer = CustomerRecord;

export type CustomerAttachmentRow = Nullable<{
  id: string;
  fileUrl: string;
  fileGroup: string;
  /** The kind of picture. */
  fileId: string;
  type: string;
  /** Both hold the stored path, like `fileUrl`. */
  suffix: string;
  fileName: string;
  persistStatus: string;
}>;

/** Brands and product lines, each field a list joined by ",", with the salesman responsible for them. */
export type BusinessScopeRow = Nullable<{
  brandId: string;
  brandName: string;
  brandCode: string;
  prodlineId: string;
  prodlineName: string;
  prodlineCode: string;
  staffUserId: string;
  staffUserName: string;
}>;

export type CustomerContact = Nullable<{ name: string; mobile: string; position: string }>;

export type ManagerRelation = Nullable<{
  organizationName: string; // ours
  departmentName: string; // ours
  marketAreaName: string; // ours
  personName: string; // ours
}>;

export type CustomerKind =
  "commonClientType" | "retailClientType" | "applyClientType" | "potentialClientType";

/** All customers that the user may see, or those the user is responsible for. */
export type CustomerScope = "all" | "owner";

/** Ids joined by ","; an empty text filters nothing. */
export interface CustomerFilter {
  channelTypeIds?: string;
  marketAreaIds?: string;
  brandIds?: string;
  prodlineIds?: string;
  staffUserIds?: string;
  /** The prospects' name for `staffUserIds`. */
  salesManIds?: string;
  state?: string;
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
export const searchApplications = listService<Customer, CustomerQuery>("HTTP_CUSTOMERS_APPLY_SEARCH", {
  method: "POST",
});
export const searchProspects = listService<Customer, CustomerQuery>("HTTP_CUSTOMERS_POTENTIAL_FILTER", {
  method: "POST",
});

export const getCustomer = (id: string) => get<CustomerRecord>("HTTP_CUSTOMERS_DETEAIL", { id });
export const createCustomer = (record: CustomerRecord) =>
  post<CustomerRecord>("HTTP_CUSTOMERS_SAVE", record, { adds: true });
export const createApplication = (record: CustomerRecord) =>
  post<CustomerRecord>("HTTP_CUSTOMERS_APPLY_SAVE", record, { adds: true });
export const createProspect = (record: CustomerRecord) =>
  post<CustomerRecord>(
    "HTTP_CUSTOMERS_POTENTIAL_SAVE",
    { ...record, oAddress: {}, state: "0" },
    { adds: true },
  );
/** Saves an edited record of any kind. */
export const updateCustomer = (record: CustomerRecord) => put<CustomerRecord>("HTTP_CUSTOMERS_SAVE", record);

export const deleteCustomer = (id: string) => post("HTTP_CUSTOMERS_DELETE", { ids: id }, { form: true });

/**
 * The customers of the client firm, the company that the app is made for. It keeps them apart from those of the
 * channel templates: all of them, and those of the user's market areas.
 */
export const listFirmCustomers = listService<Customer>("HTTP_CUSTOMER_FIND_All");
export const listAreaCustomers = listService<Customer>("HTTP_CUSTOMERAREA_ALLCUSTOMERAREA");
export const listOwnCustomers = listService<Customer, { staffUserId?: string }>(
  "HTTP_CUSTOMERAREA_CHANGECUSTOMERAREA",
  { size: 0 },
);

/** Identifies a figure of the customer analysis. */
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

export const addressOf = ({ detailAddr }: Pick<Customer, "detailAddr">): string => orNone(detailAddr);

/** The names of the record's divisions, from the province down; its stored text where it has none. */
export function regionOf(record: CustomerRecord, separator = " "): string {
  const isGiven = (name: Maybe<string>) => !isMissing(name);
  const names = [record.provinceName, record.cityName, record.countyName, record.townName].filter(isGiven);
  return names.join(separator) || (isGiven(record.addr) ? record.addr! : "");
}
