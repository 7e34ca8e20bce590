/** The filters of the customer lists, by the kind of list. */

import type { CustomerFilter, CustomerKind } from "#areas/customers/customer";
import { chips, fixedChips, formatChecklist, unmarked } from "#blocks/filter/chips";
import { choice, type Listed } from "#blocks/filter/choice";
import { type FilterOption, renamed } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { area } from "#blocks/filter/places";
import { getRows } from "#blocks/list/source";
import { namedRows, type Received } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { WHOLE_LIST } from "#core/service";

interface TreeRow extends Listed {
  lsChildClass?: TreeRow[] | null;
}

async function listed(endpoint: EndpointKey, params?: object): Promise<TreeRow[]> {
  return treeRows(await getRows<TreeRow>(endpoint, { idepth: 1, ...WHOLE_LIST, ...params }));
}

const treeRows = (rows: Received<TreeRow[]>): TreeRow[] =>
  namedRows(rows).map((row) => ({ ...row, lsChildClass: row.lsChildClass && treeRows(row.lsChildClass) }));

/** The channel types of one kind of customer. */
export const agentType = (params?: object): FilterOption =>
  chips({
    key: "agentType",
    label: "客户类型",
    order: "tapped",
    starts: unmarked,
    chips: async () => formatChecklist(await listed("HTTP_CUSTOMERS_REFER_BASETYPE", params)),
  });

export const tree = (
  key: string,
  label: string,
  title: string,
  endpoint: EndpointKey,
  { once = false } = {},
): FilterOption =>
  choice<TreeRow>({
    key,
    label,
    title,
    once,
    load: () => listed(endpoint),
    below: (row) => row.lsChildClass,
  });

export const agentMarket = area({ key: "agentMarket", label: "区域市场", title: "选择区域市场" });
export const agentBrand = tree("agentBrand", "经营品牌", "选择经营品牌", "HTTP_CUSTOMERS_REFER_BRAND");
export const agentLine = tree("agentLine", "产品线", "选择产品线", "HTTP_CUSTOMERS_REFER_PRODUCTLINE");
export const agentSalesman = tree(
  "agentSalesman",
  "专管业务员",
  "选择专管业务员",
  "HTTP_CUSTOMERS_REFER_SALES",
);

export const applyStatus = chips({
  key: "applyStatus",
  label: "审批状态",
  order: "tapped",
  starts: unmarked,
  chips: fixedChips({ 自由: "0", 审批中: "1", 已通过: "2", 未通过: "3" }),
});

const SERVICE_NAMES: Record<string, keyof CustomerFilter> = {
  agentType: "channelTypeIds",
  agentMarket: "marketAreaIds",
  agentBrand: "brandIds",
  agentLine: "prodlineIds",
  agentSalesman: "staffUserIds",
  applyStatus: "state",
};

export const filterOf = (items: FilterOption[], names: typeof SERVICE_NAMES = {}): FilterDefinition => ({
  items,
  empty: "send",
  request: renamed({ ...SERVICE_NAMES, ...names }),
  leavesOnFailure: true,
});

export const customerFilter: Record<CustomerKind, FilterDefinition> = {
  commonClientType: filterOf([
    agentType({ search_EQ_ispotential: 0, search_NOTEQ_code: "02" }),
    agentMarket,
    agentBrand,
    agentLine,
    agentSalesman,
  ]),
  retailClientType: filterOf([agentType({ search_EQ_ispotential: 0, search_EQ_code: "02" }), agentMarket]),
  potentialClientType: filterOf([agentType({ search_EQ_ispotential: 1 }), agentMarket, agentSalesman], {
    agentSalesman: "salesManIds",
  }),
  applyClientType: filterOf([agentType({ search_EQ_isapply: 1 }), applyStatus]),
};
