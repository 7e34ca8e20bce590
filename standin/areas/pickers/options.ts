/** What the pickers of options offer, beyond the base data that other pages ask for, too. */

import { isDealer } from "#standin/data/customers";
import { type Call, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { envelopes } from "#standin/reply";
import type { Where } from "#standin/routing";

type Settings = Parameters<typeof list>[2];

/** One of the short lists. */
const choices = (where: Where, name: string, settings: Settings = {}) =>
  list(where, "pickerOptions", { ...settings, only: (option) => option["list"] === name });

const bare = { paged: false };
const isTaken = ({ ispotential }: Row) => ispotential === 0;
/** Filtered by `supplies`, not by a field of the customer. */
const OUTLET = "search_EQ_terminalStore.id";
const isCity = ({ level }: Row) => level === 4;

/** The archives that pickers name by id or code; any other falls back to the forms' archives. */
const ARCHIVES: Row[] = [
  ...["64777732-e293-47da-8cb0-d83d313c56c2", "64755532-e293-47da-8cb0-d83d313c56c2"].map((id) => ({
    "search_EQ_custDoc.id": id,
  })),
  ...["QY110", "qvl110"].map((code) => ({ "search_EQ_custDoc.code": code })),
];

provide({
  services: [
    ...ARCHIVES.map((when) => list("HTTP_CUST_DOC", "pickerOptions", { when })),

    // Bills of the ERP system
    choices("HTTP_INDENT_REFER_BILL_TYPE_MODES", "transactionType"),
    choices("HTTP_INDENT_REFER_CREDIT_MODES", "creditDomain"),
    choices("HTTP_INDENT_REFER_CREDIT_GRADE_MODES", "creditGrade"),
    choices("HTTP_INDENT_REFER_NUM_TYPE_MODES", "quotaType"),
    choices("HTTP_INDENT_REFER_TRANSPORT_MODES", "transportMode"),
    choices("HTTP_INDENT_REFER_TRANSPORT_PLACE_MODES", "deliveryPlace"),
    choices("HTTP_INDENT_REFER_PRICES_MODES", "64733332-e293-47da-8cb0-d83d313c56c2"),
    choices("HTTP_INDENT_REFER_INOUTBUSICLASSS", "incomeExpense"),
    choices("HTTP_INDENT_SUPPLIESREF", "supplier"),
    list("HTTP_INDENT_REFER_MATERIAL", "goods"),
    service("POST HTTP_INTERFACE_CALLKQ", deliveryPlaces, { when: { method: "sendplacequery" } }),
    choices("HTTP_TRANSPORT_MODES", "transportMode"),
    choices("HTTP_ADDRESS", "deliveryPlace"),
    choices("HTTP_CUST_DOC_DEFS", "64733332-e293-47da-8cb0-d83d313c56c2"),

    // Customers and persons
    service("HTTP_CUSTOMERS_REFER_TOPAGENT", parentCustomers),
    list("HTTP_CUSTOMERS_PARENTPOTENTIALCUSTS", "prospects", {
      only: ({ channelTypeCode }) => channelTypeCode === "98",
    }),
    list("HTTP_CUSTOMERS_NOAPPLYLIST", "customers", { only: isTaken }),
    list("HTTP_CUSTOMERS", "customers", { only: isTaken }),
    list("HTTP_VISIT_GETNEARCUST", "customers", { only: isTaken }),
    list("HTTP_POS_SUPPLY_DEALER", "customers", { only: isDealer }),
    list("HTTP_REF_POS_CUSTOMER", "customers", { only: supplies, filters: { [OUTLET]: "outlet" } }),
    list("POST HTTP_REF_DETAIL_BY_ID", "customers", { only: isDealer, when: { code: "customers" } }),
    choices("HTTP_POS_SECOND_DEALER", "secondDealer", { filters: { supplierId: "search_EQ_supplierId" } }),
    list("HTTP_ACT_PERSON", "persons"),
    list("HTTP_ANALYSIS_GET_PERSON_BY_MARKET", "persons", {
      filters: { "search_LIKE_person.name": "search_LIKE_name" },
    }),
    list("HTTP_SALESTARGETS_CHARGEMARKETAREAQUERY", "marketAreas", { only: isCity, ...bare }),

    // Outlets and activities
    list("HTTP_POS_GETLIST", "outlets", {
      filters: {
        seniorTerminalTypeId: "search_IN_seniorTerminalTypeId",
        search_EQ_terminalStoreName: "search_EQ_name",
      },
      // The enrolment's conditions; its "0" stands for disabled.
      only: (outlet, { query }) =>
        !query["isEnable"] || (query["isEnable"] === "0") === (outlet["isEnable"] !== 1),
    }),
    choices("HTTP_POS_SECOND_TYPE", "secondaryTerminalType"),
    choices("HTTP_POS_CHAIN_ORG_PC", "chain"),
    list("HTTP_POS_CONDITION", "goodsCategories", { filters: { search_EQ_organizationId: "unit" } }),
    choices("HTTP_ACTIVITY_GET_GOODS_BY_APPLYDR", "activityGoods", { filters: { dr: "search_EQ_dr" } }),
    list("HTTP_ACTIVITY_PRODUCT_INFO_REF", "goods"),
    list("HTTP_BACE_GETGOODSLIST", "goods", bare),
    list("HTTP_REF_DEAL_GOODS", "goods", {
      filters: { "search_LIKE_productInfo.description": "search_LIKE_description" },
      row: dealGoods,
    }),

    // Visits
    choices("HTTP_SCHEDULE_GETSUBJECT", "visitSubject"),
    choices("HTTP_VISIT_SUBJECTS", "visitSubject", bare),
    choices("HTTP_ROUTES_SUBJECTSGETBYOFFICE", "visitSubject", bare),
    choices("HTTP_VISIT_MATERIALS", "visitMaterial"),
    choices("HTTP_CUSTOMERS_REFER_PRODUCTTYPE", "productType"),

    // The same by POST, which answers the bare records
    choices("POST HTTP_CUSTOMERS_REFER_PRODUCTTYPE", "productType", bare),
    choices("POST HTTP_VISIT_SUBJECTS", "visitSubject", bare),
    list("POST HTTP_CUSTOMERS_REFER_DOC_DEFS", "pickerOptions", { only: ({ custDoc }) => custDoc, ...bare }),
    list("POST HTTP_CUSTOMERS_GOODS", "goods", bare),
    list("POST HTTP_CUSTOMERS_GOODS_CATEGORYS", "goodsCategories", bare),
    list("POST HTTP_CUSTOMERS_REFER_BASETYPE", "channelTypes", bare),
    list("POST HTTP_CUSTOMERS_REFER_SALES", "persons", bare),
    list("POST HTTP_INDENT_REFER_MATERIAL", "goods", bare),
    list("POST HTTP_VISIT_GETNEARCUST", "customers", { only: isTaken, ...bare }),
    list("POST HTTP_CUSTOMERS_GETLIST", "customers", { only: isTaken, ...bare }),
    list("POST HTTP_SALESTARGETS_CHARGEMARKETAREAQUERY", "marketAreas", { only: isCity, ...bare }),
    service("POST HTTP_CUSTOMERS_REFER_TOPAGENT", parentCustomers),
    service("POST HTTP_CUSTOMERS_REFER_ORGANIZATIONS", ({ tables }) => ({
      data: tables.organizations.map(({ id, name }) => ({ id, cName: name })),
    })),
  ],
});

/** The general agents, and beside them the items of income and expense that the ERP system's bills look for. */
function parentCustomers({ params, tables }: Call): Row {
  const items = tables.pickerOptions.filter((option) => option["list"] === "incomeExpense");
  const types = items.map(({ id, name }) => ({ id, cName: name }));
  return { ...paged(search(tables.customers.filter(isDealer), params), params), data: { types } };
}

/** The dealers of an outlet; without one, all dealers. */
function supplies(customer: Row, { params, tables }: Call): boolean {
  const outlet = tables.outlets.find(({ id }) => id === params[OUTLET]);
  const suppliers: Row[] = outlet?.["terminalSuppliers"] ?? [];
  return outlet ? suppliers.some(({ customerId }) => customerId === customer["id"]) : isDealer(customer);
}

function deliveryPlaces({ body, tables }: Call) {
  const { data, ...query } = body;
  const places = tables.pickerOptions.filter(({ orgCode }) => orgCode === data.orgCode);
  return envelopes.erp(paged(search(places, query), query));
}

function dealGoods({ id, code, name, price }: Row, { params, tables }: Call): Row {
  const unit = tables.organizations.find((one) => one["id"] === params["search_EQ_organization.id"]);
  return {
    productInfoId: id,
    productInfoCode: code,
    productInfoName: name,
    price,
    organizationId: unit?.["id"],
    organizationCode: unit?.["code"],
    organizationName: unit?.["name"],
  };
}
