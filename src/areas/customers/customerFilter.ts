/** The filters of the customer lists, by the kind of list. */

import type { CustomerFilter } from "#areas/customers/customer";
import { chips, formatChecklist, unmarked } from "#blocks/filter/chips";
import { choice, type Listed } from "#blocks/filter/choice";
import { type FilterOption, renamed } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { area } from "#blocks/filter/places";
import { namedRows, type Received } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { get, type Paged } from "#core/service";

interface TreeRow extends Listed {
  lsChildClass?: TreeRow[] | null;
}

async function listed(endpoint: EndpointKey, params?: object): Promise<TreeRow[]> {
  const reply = await get<Paged<TreeRow>>(endpoint, { idepth: 1, ...params });
  return treeRows(reply?.content);
}

const treeRows = (rows: Received<TreeRow[]>): TreeRow[] =>
  namedRows(rows).map((row) => ({ ...row, lsChildClass: row.lsChildClass && treeRows(row.lsChildClass) }));

/** The channel types of one kind of customer. */
const agentType = (params: object): FilterOption =>
  chips({
    key: "agentType",
    label: "客户类型",
    order: "tapped",
    starts: unmarked,
    chips: async () => formatChecklist(await listed("HTTP_CUSTOMERS_REFER_BASETYPE", params)),
  });

export const tree = (key: string, label: string, title: string, endpoint: EndpointKey): FilterOption =>
  choice<TreeRow>({ key, label, title, load: () => listed(endpoint), below: (row) => row.lsChildClass });

const agentMarket = area({ key: "agentMarket", label: "区域市场", title: "选择区域市场" });

const SERVICE_NAMES: Record<string, keyof CustomerFilter> = {
  agentType: "channelTypeIds",
  agentMarket: "marketAreaIds",
  agentBrand: "brandIds",
  agentLine: "prodlineIds",
  agentSalesman: "staffUserIds",
};

const filterOf = (...items: FilterOption[]): FilterDefinition => ({
  items,
  empty: "send",
  request: renamed(SERVICE_NAMES),
  leavesOnFailure: true,
});

export const customerFilter = {
  commonClientType: filterOf(
    agentType({ search_EQ_ispotential: 0, search_NOTEQ_code: "02" }),
    agentMarket,
    tree("agentBrand", "经营品牌", "选择经营品牌", "HTTP_CUSTOMERS_REFER_BRAND"),
    tree("agentLine", "产品线", "选择产品线", "HTTP_CUSTOMERS_REFER_PRODUCTLINE"),
    tree("agentSalesman", "专管业务员", "选择专管业务员", "HTTP_CUSTOMERS_REFER_SALES"),
  ),
  retailClientType: filterOf(agentType({ search_EQ_ispotential: 0, search_EQ_code: "02" }), agentMarket),
};
