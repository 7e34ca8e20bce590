/** Customers, applications, prospects and their business with the company. */

import { type Call, detail, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok } from "#standin/reply";

/** The names that the list services give their filters. */
const filters = {
  channelTypeIds: "search_IN_channelType.id",
  "search_IN_customerBaseInfos.channelType.id": "search_IN_channelType.id",
  marketAreaIds: "search_IN_marketArea.id",
  brandIds: "search_IN_customerAreas.brandId",
  prodlineIds: "search_IN_customerAreas.prodlineId",
  staffUserIds: "search_IN_customerAreas.staffUserId",
  salesManIds: "search_IN_ownerId",
  saleCustomerIds: "search_IN_saleCustomerId",
  state: "search_IN_state",
};

provide({
  services: [
    list("HTTP_CUSTOMERS_GETLIST", "customers", { filters, only: isListed, row: withRelations }),
    list("POST HTTP_CUSTOMERS_GETLIST_FILTER", "customers", { filters, only: isListed, row: withRelations }),
    service("HTTP_CUSTOMERS_GETSUBMENU", channelEntries),
    service("HTTP_CUSTOMERS_GETCHNLTEMP", ({ tables }) =>
      ok(tables.channelTypes.map(({ id, code }) => ({ id, code }))),
    ),
    list("HTTP_CUSTOMERS_APPLY_GETLIST", "applications", { only: isNamed, row: withStateText }),
    list("POST HTTP_CUSTOMERS_APPLY_SEARCH", "applications", { filters, row: withStateText }),
    list("HTTP_CUSTOMERS_POTENTIAL_GETLIST", "prospects", { only: isNamed }),
    list("POST HTTP_CUSTOMERS_POTENTIAL_FILTER", "prospects", { filters }),

    list("HTTP_CUSTOMER_FIND_All", "customers", {
      filters: { search_EQ_channelTypeId: "search_IN_channelTypeId" },
      row: withRelations,
    }),
    list("HTTP_CUSTOMERAREA_ALLCUSTOMERAREA", "customers", { only: isOwn, row: withRelations }),
    list("HTTP_CUSTOMERAREA_CHANGECUSTOMERAREA", "customers", {
      filters: { staffUserId: "search_EQ_ownerId" },
      paged: false,
      row: withRelations,
    }),
    service(
      "HTTP_CUST_DOC",
      ({ tables }) =>
        paged(
          tables.channelTypes.filter(({ ispotential }) => !ispotential),
          {},
        ),
      {
        when: { "search_EQ_custDoc.code": "QY033" },
      },
    ),

    list("HTTP_CUSTOMERS_REFER_GETHOSTAPPLY", "activities", {
      only: ({ masterCustomerId }, { query }) => masterCustomerId === query["customerId"],
    }),
    // The others of the customer's own market.
    list("HTTP_CUSTOMERS_REFER_GETPARTAPPPLY", "activities", {
      only: ({ masterCustomerId, saleMarketId }, { query, tables }) =>
        masterCustomerId !== query["customerId"] &&
        saleMarketId === tables.customers.find(({ id }) => id === query["customerId"])?.["marketAreaId"],
    }),
    service("HTTP_AGENT_GETAGENTINDUSTRYLIST", () =>
      agentRows("餐饮 商超 批发 零售 酒店 夜场 电商 团购 物流 其他"),
    ),
    service("HTTP_AGENT_GETAGENTLEVELLIST", () => agentRows("一级 二级 三级")),
    detail("HTTP_CUSTOMERS_QUERYUP", "customers"),
  ],
});

function agentRows(names: string): Row {
  return { data: names.split(" ").map((cName, index) => ({ id: String(index + 1), cName })) };
}

function withStateText(application: Row): Row {
  return { ...application, state: String(application["state"]) };
}

export function withRelations(customer: Row, { tables }: Call): Row {
  const { linkman, mobile, marketAreaName, ownerId, organizationId } = customer;
  const owner = tables.persons.find(({ id }) => id === ownerId);
  const organizationName = tables.organizations.find(({ id }) => id === organizationId)?.["name"];
  return {
    ...customer,
    customerContacts: linkman ? [{ name: linkman, mobile, position: "负责人" }] : [],
    customerManagerRelations: [
      {
        organizationName,
        departmentName: owner?.["departmentName"],
        marketAreaName,
        personName: owner?.["name"],
      },
    ],
  };
}

function isListed(customer: Row, call: Call): boolean {
  const isMine = call.params["search_dataType"] !== "owner" || isOwn(customer, call);
  return customer["ispotential"] === 0 && isMine && isNamed(customer, call) && isInDivision(customer, call);
}

/** "town" may also be the id of a city or a province. */
function isInDivision({ provinceId, cityId, countyId }: Row, { params }: Call): boolean {
  const { town } = params;
  return !town || [provinceId, cityId, countyId].includes(town);
}

function isOwn({ ownerId }: Row, { user }: Call): boolean {
  return ownerId === user["person"]?.id;
}

function isNamed({ name, code, linkman }: Row, { params }: Call): boolean {
  const keyword = String(params["search_name_union"] ?? "");
  return [name, code, linkman].some((text) => String(text).includes(keyword));
}

/** "9" asks for the retailers' channel, "6" for the prospects', any other type for the dealers'. */
function channelEntries({ query, tables }: Call): Row[] {
  const codes = { "9": ["02"], "6": ["98", "99"] }[String(query["type"])];
  return tables.channelTypes.filter(({ code, isapply }) => codes?.includes(code) ?? isapply === 1);
}
