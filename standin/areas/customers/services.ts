/** Customers, those who are to become some, and what they do with the company. */

import { type Call, detail, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/** The names that the list services give their filters. */
const filters = {
  channelTypeIds: "search_IN_channelType.id",
  marketAreaIds: "search_IN_marketArea.id",
  brandIds: "search_IN_customerAreas.brandId",
  prodlineIds: "search_IN_customerAreas.prodlineId",
  staffUserIds: "search_IN_customerAreas.staffUserId",
};

provide({
  services: [
    list("HTTP_CUSTOMERS_GETLIST", "customers", { filters, only: isListed }),
    list("POST HTTP_CUSTOMERS_GETLIST_FILTER", "customers", { filters, only: isListed }),
    service("HTTP_CUSTOMERS_GETSUBMENU", channelEntries),
    service("HTTP_CUSTOMERS_GETCHNLTEMP", ({ tables }) =>
      ok(tables.channelTypes.map(({ id, code }) => ({ id, code }))),
    ),
    list("POST HTTP_CUSTOMER_CUSTDATASDETAILNUMJUMP", "customers", {
      only: ({ ispotential }, { body }) => ispotential === 0 && Boolean(body["currentMarketAreaId"]),
    }),
    list("HTTP_CUSTOMERS_APPLY_GETLIST", "applications", { only: isNamed }),
    list("HTTP_CUSTOMERS_POTENTIAL_GETLIST", "prospects", { only: isNamed }),
    list("HTTP_CUSTOMER_FIND_All", "customers"),
    list("HTTP_CUSTOMERAREA_ALLCUSTOMERAREA", "customers", { only: isOwn }),

    list("HTTP_CUSTOMERS_REFER_GETHOSTAPPLY", "activities", {
      only: ({ masterCustomerId }, { query }) => masterCustomerId === query["customerId"],
    }),
    list("HTTP_CUSTOMERS_REFER_GETPARTAPPPLY", "activities", {
      only: ({ masterCustomerId }, { query }) => masterCustomerId !== query["customerId"],
    }),
    detail("HTTP_CUSTOMERS_QUERYUP", "customers"),
    service("HTTP_CUSTOMERS_GETDYINFOR", () => ok({ visit: { content: [] }, alter: { content: [] } })),
  ],
});

function isListed(customer: Row, call: Call): boolean {
  const isMine = call.params["search_dataType"] !== "owner" || isOwn(customer, call);
  return customer["ispotential"] === 0 && isMine && isNamed(customer, call);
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
