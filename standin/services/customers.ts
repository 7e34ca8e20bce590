/** The customer lists: all that the user may see, or the user's own. */
import { type Call, list, type Row, service } from "#standin/engine";

/** The names that the list services give their filters. */
const filters = {
  channelTypeIds: "search_IN_channelType.id",
  marketAreaIds: "search_IN_marketArea.id",
  brandIds: "search_IN_customerAreas.brandId",
  prodlineIds: "search_IN_customerAreas.prodlineId",
  staffUserIds: "search_IN_customerAreas.staffUserId",
};

export default [
  list("HTTP_CUSTOMERS_GETLIST", "customers", { filters, only: isListed }),
  list("POST HTTP_CUSTOMERS_GETLIST_FILTER", "customers", { filters, only: isListed }),
  service("HTTP_CUSTOMERS_GETSUBMENU", channelEntries),
  list("POST HTTP_CUSTOMER_CUSTDATASDETAILNUMJUMP", "customers", {
    only: ({ ispotential }, { body }) => ispotential === 0 && Boolean(body["currentMarketAreaId"]),
  }),
];

function isListed(customer: Row, { params, user }: Call): boolean {
  const isMine = params["search_dataType"] !== "owner" || customer["ownerId"] === user["person"]?.id;
  const keyword = String(params["search_name_union"] ?? "");
  const named = [customer["name"], customer["code"], customer["linkman"]];
  return customer["ispotential"] === 0 && isMine && named.some((text) => String(text).includes(keyword));
}

/** "2" asks for the channels of dealers, "9" for that of retailers. */
function channelEntries({ query, tables }: Call): Row[] {
  return tables.channelTypes.filter(({ code }) => (code === "02") === (query["type"] === "9"));
}
