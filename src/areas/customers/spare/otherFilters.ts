/** Two more filter panels for customer lists. No list of the app opens them yet. */
import {
  agentBrand,
  agentLine,
  agentMarket,
  agentSalesman,
  agentType,
  applyStatus,
  filterOf,
  tree,
} from "#areas/customers/customerFilter";
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { choice } from "#blocks/filter/choice";
import { text } from "#blocks/filter/entries";
import type { FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { ALL } from "#blocks/filter/layerField";
import { division } from "#blocks/filter/places";
import { rowsOf } from "#blocks/list/source";
import { type Maybe, namedRows } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { get } from "#core/service";

/** The smaller panel, by the kind of list. It offers the channel types of every kind. */
export const clientProspectiveFilter = {
  commonClientType: filterOf([agentType(), agentMarket, agentBrand, agentLine, agentSalesman]),
  potentialClientType: filterOf([
    agentType(),
    division({ key: "addrType", label: "地址区域", title: "选择地址区域" }),
    tree("salesman", "业务员", "选择业务员", "HTTP_CUSTOMERS_REFER_SALES", { once: true }),
  ]),
  applyClientType: filterOf([agentType(), applyStatus]),
};

interface AgentRow {
  id?: Maybe<string>;
  cName?: Maybe<string>;
  name?: Maybe<string>;
  oSubCategories?: Maybe<AgentRow[]>;
  oSubAreas?: Maybe<AgentRow[]>;
}

const EVERYTHING = { pageIndex: 1, pageSize: 99999 };

/** The rows come as the reply itself or, without an envelope, in its `data`. */
async function agentRows(endpoint: EndpointKey, params: object): Promise<AgentRow[]> {
  const reply = await get<AgentRow[] | { data: AgentRow[] }>(endpoint, params);
  return rowsOf(Array.isArray(reply) ? reply : reply?.data);
}

const all = { name: ALL, value: "" };

const agentChips = (key: string, label: string, endpoint: EndpointKey): FilterOption =>
  chips({
    key,
    label,
    choose: "always one",
    clearsToFirst: true,
    // Ten choices besides "全部".
    foldsFrom: 11,
    starts: (applied) => (applied?.length ? applied : [all]),
    chips: async () => {
      const choices = formatChecklist(await agentRows(endpoint, EVERYTHING), "cName");
      return choices.length ? [all, ...choices] : [];
    },
  });

interface AgentTree {
  key: string;
  label: string;
  allText: string;
  endpoint: EndpointKey;
  params: object;
  childKey: "oSubCategories" | "oSubAreas";
}

function agentTree({ endpoint, params, childKey, ...item }: AgentTree): FilterOption {
  const named = (rows: AgentRow["oSubAreas"]) =>
    namedRows(rowsOf(rows).map((row) => ({ ...row, name: row.cName ?? row.name })));
  return choice({
    ...item,
    title: `选择${item.label}`,
    once: true,
    load: async () => named(await agentRows(endpoint, params)),
    below: (row) => named(row[childKey]),
  });
}

export const agentTrees = [
  agentTree({
    key: "agentCategory",
    label: "客户分类",
    allText: "全部分类",
    endpoint: "HTTP_AGENT_GETAGENTCATEGORYLISTBYPARENTID",
    params: { idepth: 1 },
    childKey: "oSubCategories",
  }),
  agentTree({
    key: "agentArea",
    label: "客户区域",
    allText: "全部区域",
    endpoint: "HTTP_AGENT_GETAGENTAREALISTTREE",
    params: EVERYTHING,
    childKey: "oSubAreas",
  }),
];

/** The panel of the dealer side's customer list. */
export const dealerCustomerFilter: FilterDefinition = {
  items: [
    text({ key: "agentKeyword", label: "关键字", placeholder: "名称/账号/ERP编码" }),
    agentChips("agentIndustry", "行业", "HTTP_AGENT_GETAGENTINDUSTRYLIST"),
    agentChips("agentLevel", "级别", "HTTP_AGENT_GETAGENTLEVELLIST"),
    chips({
      key: "agentStatus",
      label: "状态",
      choose: "always one",
      clearsToFirst: true,
      chips: fixedChips({ 全部: "-1", 启用: "1", 停用: "0" }),
    }),
    ...agentTrees,
  ],
  empty: "send",
  leavesOnFailure: true,
};
