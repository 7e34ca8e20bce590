/** What a reference item of the filter can choose from: each kind with its service, its texts and its rows. */

import type { Nullable } from "#core/nullable";
import type { Endpoint } from "#core/service";
import { dotted, nameOrCode } from "#core/texts";
import { generateAvatar } from "#screen/helpers";
import type { RowOptions } from "#screen/views";

/** Every kind's records have a name and an id; the rest is for their rows. */
export type ReferRecord = Nullable<{
  id: string | number;
  name: string;
  code: string;
  [field: string]: unknown;
}>;

export interface ReferKind {
  url: Endpoint;
  title: string;
  searchPlaceholder?: string;
  /** The query parameter for the keyword, which matches any part of the field. Without it the kind can't be searched. */
  searchKey?: string;
  param?: Record<string, unknown>;
  idKey?: string;
  row: (record: ReferRecord) => RowOptions;
}

const filterReferItemBaseTpl = ({ name, code }: ReferRecord): RowOptions => ({
  title: nameOrCode(name, code),
  lines: [dotted(code)],
});
const filterReferItemPersonTpl = ({ name, code, postName, departmentName }: ReferRecord): RowOptions => ({
  title: nameOrCode(name, code),
  media: generateAvatar(name),
  lines: [dotted(departmentName, postName)],
});
const filterReferItemCustomerTpl = filterReferItemBaseTpl;
const filterReferTerminalCustomerTpl = ({ name, code, channelTypeName }: ReferRecord): RowOptions => ({
  title: nameOrCode(name, code),
  lines: [dotted(code, channelTypeName)],
});
const filterReferActivitySchemeTpl = ({ name, merTopic, billCode }: ReferRecord): RowOptions => ({
  title: nameOrCode(name || merTopic, billCode),
  lines: [dotted(billCode)],
});
const filterReferItemBillsTypeTpl = ({ name, code }: ReferRecord): RowOptions => ({
  title: nameOrCode(name, code),
});

const person = {
  searchKey: "search_LIKE_name",
  param: { search_LIKE_name: "", search_EQ_ifDeparture: 0 },
};

export const DEFAULT = {
  person: {
    ...person,
    url: "reze-zeb-base-ext/app/ext/person/person-auth-ref",
    title: "选择人员",
    searchPlaceholder: "请输入岗位姓名",
    idKey: "id",
    row: filterReferItemPersonTpl,
  },
  TERperson: {
    ...person,
    url: "reze-zeb-base-ext/app/ext/person/get-person-by-terminal",
    title: "选择负责人",
    searchPlaceholder: "请输入负责人名称",
    row: filterReferItemCustomerTpl,
  },
  TERareas: {
    url: "reze-zeb-base-ext/app/ext/market-area/market-areas-auth-ref",
    title: "选择区域",
    searchPlaceholder: "请输入区域名称",
    searchKey: "search_LIKE_name",
    param: { search_LIKE_name: "" },
    row: filterReferItemCustomerTpl,
  },
  activityScheme: {
    url: "reze-act/mer/apply-bases/getAllforMap",
    title: "活动方案",
    row: filterReferActivitySchemeTpl,
  },
  customer: {
    url: "zeb-base/base/customers/app/noapplycustomer",
    title: "选择客户",
    searchPlaceholder: "请输入客户名称",
    searchKey: "search_LIKE_name",
    param: { search_LIKE_name: "" },
    row: filterReferItemCustomerTpl,
  },
  customer_search: {
    url: "reze-zeb-base-ext/app/base/appcustomers/customer-auth-ref",
    title: "选择经销商",
    searchPlaceholder: "请输入经销商名称",
    searchKey: "search_LIKE_name",
    row: filterReferTerminalCustomerTpl,
  },
  BillsType: {
    url: "reze-bpm/bpm/proccess-definitions/ref",
    title: "选择单据类型",
    searchPlaceholder: "请输入单据类型名称",
    searchKey: "search_LIKE_customer.name",
    row: filterReferItemBillsTypeTpl,
  },
  staffcustomer: {
    url: "reze-sales-target/app/sale-man-apply/find-customer-by-staffUser",
    title: "选择客户",
    searchPlaceholder: "请输入客户名称",
    searchKey: "search_LIKE_name",
    row: filterReferItemBaseTpl,
  },
  visitSubject: {
    url: "reze-visit/visit/subjects",
    title: "选择拜访主题",
    param: { search_EQ_isEnable: "1" },
    row: filterReferItemBaseTpl,
  },
  area: { url: "zeb-base/market-areas", title: "选择区域", row: filterReferItemBaseTpl },
  terminal: {
    url: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-all",
    title: "选择终端",
    searchKey: "search_LIKE_name",
    param: { search_LIKE_name: "" },
    row: filterReferItemBaseTpl,
  },
  postInfo: {
    url: "zeb-base/posts",
    title: "选择岗位",
    searchKey: "search_LIKE_name",
    param: { sort: "ext01,asc" },
    row: filterReferItemBaseTpl,
  },
  refActivityCustomer: {
    url: "zeb-base/base/customers",
    title: "选择客户",
    searchPlaceholder: "请选择客户名称",
    searchKey: "search_LIKE_name",
    row: filterReferItemBaseTpl,
  },
  parentCustomer: {
    url: "reze-zeb-base-ext/base/terminal-parents",
    title: "上级连锁机构",
    searchPlaceholder: "请选择上级机构名称",
    searchKey: "search_LIKE_name",
    row: filterReferItemBaseTpl,
  },
} as const satisfies Record<string, ReferKind>;

export type ReferType = keyof typeof DEFAULT;
