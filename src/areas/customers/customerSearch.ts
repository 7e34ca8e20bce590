/** The searches for customers of every kind, and for the bills that hand them over. */

import {
  type Customer,
  type CustomerQuery,
  type CustomerScope,
  listApplications,
  listAreaCustomers,
  listCustomers,
  listFirmCustomers,
  listProspects,
} from "#areas/customers/customer";
import { applicationRow, customerRow, prospectRow } from "#areas/customers/customerRows";
import { listTransfers } from "#areas/customers/transfer";
import { transferRow } from "#areas/customers/transferViews";
import { continuedBy, type Listing } from "#blocks/list/source";
import { type KeywordSearch, keywordSearch } from "#blocks/search/keywordSearch";
import { constant } from "#core/constant";
import type { Nullable } from "#core/nullable";
import { router } from "#core/router";
import { like } from "#core/service";
import type { PagePath } from "#screen/links";
import type { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import type { RowOptions } from "#screen/views";

/** The search page gets the scope of the list that opened it. */
type SearchPage = Page<{ search_dataType?: CustomerScope }>;

interface Kind<R> {
  historyKey: string;
  placeholder?: string;
  load: (keyword: string, isTyped: boolean, page: SearchPage) => Listing<R>;
  row: (record: R) => RowOptions;
  open: (record: R) => void;
}

const kind =
  <R>({ historyKey, placeholder = "请输入客户名称", load, row, open }: Kind<R>) =>
  (page: SearchPage): KeywordSearch<R> =>
    keywordSearch<R>(page, {
      historyKey,
      placeholder,
      results: {
        load: (keyword, isTyped) => load(keyword, isTyped, page),
        row: (record) => ({ ...row(record), onClick: () => open(record) }),
      },
    });

const named = (keyword: string): CustomerQuery => ({
  value: "",
  search_name_union: keyword,
  search_type: "2",
  sort: "ts,desc",
});

/** Makes the detail's back button return to the search results. */
const PLAIN_BACK = { isFilter: true };

const customers = (historyKey: string, channels: CustomerQuery, open: (customer: Customer) => void) =>
  kind<Customer>({
    historyKey,
    load: (keyword, _isTyped, { query: { search_dataType } }) =>
      listCustomers({ size: 10, ...named(keyword), search_dataType, ...channels }),
    row: customerRow,
    open,
  });

const openFirmCustomer = (customer: Customer) =>
  openPage("pages/varnholt/clienteleMessage", { customerId: customer.id, customer });

/** These details read the record's id from their address. */
const openBill = (page: PagePath, { id, code }: Nullable<{ id: string; code: string }>) =>
  openPage(`${page}?${new URLSearchParams({ customerId: id ?? "", code: code ?? "" })}`, PLAIN_BACK);

/** By the opening list's `listType`. */
export const customerSearches = {
  commonClientType: customers(
    constant.KEY_STORE_CLIENTSEARCH_HISTORY_JSON,
    { "search_NOTEQ_channelType.code": "02" },
    ({ id, code }) => openPage("pages/clienteleMessage", { customerId: id, code, ...PLAIN_BACK }),
  ),
  retailClientType: customers(
    constant.KEY_STORE_RETAIL_CLIENTSEARCH_HISTORY_JSON,
    { "search_EQ_channelType.code": "02" },
    // After an edit the detail has lost `isFilter`, and back leads to `fromPageUrl`.
    ({ id, code }) =>
      openPage("pages/clienteleMessage", {
        customerId: id,
        code,
        fromPageUrl: "pages/clienteleRetail",
        ...PLAIN_BACK,
      }),
  ),
  applyClientType: kind({
    historyKey: constant.KEY_STORE_CLIENTSEARCH_APPLY_HISTORY_JSON,
    load: (keyword) => listApplications({ ...named(keyword), search_LIKE_remark: "" }),
    row: applicationRow,
    open: (application) => openBill("pages/clienteleApplyMessage", application),
  }),
  potentialClientType: kind({
    historyKey: constant.KEY_STORE_CLIENTSEARCH_QIANZAI_HISTORY_JSON,
    load: (keyword) => listProspects({ ...named(keyword), search_LIKE_remark: "" }),
    row: prospectRow,
    open: ({ id, code }) =>
      openPage("pages/clienteleProspectiveMessage", { customerId: id, code, ...PLAIN_BACK }),
  }),
  clientTransferApplyType: kind({
    historyKey: constant.KEY_STORE_CLIENTSEARCH_TRANFER_HISTORY_JSON,
    placeholder: "请输入备注",
    // Any pattern, even an empty one, would leave out the bills without a remark.
    load: (keyword) => listTransfers({ size: 10, search_LIKE_remark: keyword && like(keyword) }),
    row: transferRow,
    open: (bill) => openBill("pages/clientTransferMessage", bill),
  }),
  clenteleListType: kind({
    historyKey: router.HTTP_CUSTOMER_FIND_All,
    load: (keyword, isTyped) => {
      const conditions = {
        search_LIKE_name: like(keyword),
        "search_EQ_marketArea.id": "",
        search_EQ_channelTypeId: "",
      };
      const mine = listAreaCustomers(conditions);
      return isTyped ? continuedBy(listFirmCustomers(conditions), mine) : mine;
    },
    row: customerRow,
    open: openFirmCustomer,
  }),
};
