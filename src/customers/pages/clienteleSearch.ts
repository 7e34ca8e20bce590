/** One keyword search for many lists. The list that opens it names its kind, and the kind decides the rest. */
import { html, type TemplateResult } from "lit-html";
import { type KeywordSearch, keywordSearch } from "#blocks/search/keywordSearch";
import { constant } from "#core/constant";
import { type Customer, type CustomerQuery, type CustomerScope, listCustomers } from "#customers/customer";
import { customerRow } from "#customers/customerListPage";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";
import { terminalSearch } from "#terminals/terminalSearch";

interface Opening {
  listType?: string;
  /** The scope of the list that was left for the search. */
  search_dataType?: CustomerScope;
  /** The module of a terminal list. */
  selfPid?: string;
}

type Search = Pick<KeywordSearch<unknown>, "bar" | "view">;

const KINDS: Partial<Record<string, (page: ClienteleSearchPage) => Search>> = {
  commonClientType: (page) =>
    customerSearch(page, {
      historyKey: constant.KEY_STORE_CLIENTSEARCH_HISTORY_JSON,
      channels: { "search_NOTEQ_channelType.code": "02" },
      detailPage: "pages/varnholt/clienteleMessage",
    }),
  retailClientType: (page) =>
    customerSearch(page, {
      historyKey: constant.KEY_STORE_RETAIL_CLIENTSEARCH_HISTORY_JSON,
      channels: { "search_EQ_channelType.code": "02" },
      detailPage: "pages/clienteleMessage",
    }),
  posTerminalType: terminalSearch,
};

export default class ClienteleSearchPage extends Page<Opening> {
  static override pageName = "ClienteleSearch";
  /** A list that the table doesn't know has a history, but nothing to search in. */
  private readonly search: Search =
    KINDS[this.query.listType ?? ""]?.(this) ?? keywordSearch(this, { historyKey: "" });

  view(): TemplateResult {
    return html`${navbar({ title: "搜索" })}${this.search.bar()}${content(this.search.view())}`;
  }
}

interface CustomerKind {
  historyKey: string;
  channels: CustomerQuery;
  detailPage: string;
}

function customerSearch(page: ClienteleSearchPage, { historyKey, channels, detailPage }: CustomerKind) {
  const open = ({ id, code }: Customer) =>
    openPage(detailPage, { customerId: id, code, isFilter: true, fromPageUrl: page.page.url });
  return keywordSearch<Customer>(page, {
    historyKey,
    placeholder: "请输入客户名称",
    results: {
      load: (keyword) =>
        listCustomers({
          size: 10,
          search_name_union: keyword,
          search_type: "2",
          sort: "ts,desc",
          search_dataType: page.query.search_dataType,
          ...channels,
        }),
      row: (customer) => ({ ...customerRow(customer), onClick: () => open(customer) }),
    },
  });
}
