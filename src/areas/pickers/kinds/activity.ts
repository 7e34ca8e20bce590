/** The kinds of the activity picker. Their conditions apply to the first list, not to a search. */

import { archive, CREDIT_LIMIT, PRICE_ADJUSTMENT } from "#areas/pickers/kinds/shared";
import type { OptionKind, OptionKindTable, OptionQuery, Row } from "#blocks/optionPicker/kind";
import { post } from "#core/service";

export interface ActivityKind extends OptionKind<OptionQuery> {
  /** In place of a plain GET. */
  ask?: (params: object) => Promise<unknown>;
}

const firstPage = { page: 0, size: 25 };

const parents: ActivityKind = { endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT", also: ["channelTypeId"] };

const materials: ActivityKind = {
  endpoint: "HTTP_INDENT_REFER_MATERIAL",
  text: "fullName",
  also: ["specification", "model", "basicUnitName"],
};

export const activityKinds = {
  goods_categorys: { title: "物料分类", endpoint: "HTTP_CUSTOMERS_GOODS_CATEGORYS" },
  saleCustomerId: {
    title: "上级总经销",
    endpoint: "HTTP_CUSTOMERS_REFER_TOPAGENT",
    also: ["channelTypeId"],
  },
  custBasetype: { title: "客户基本分类", endpoint: "HTTP_CUSTOMERS_REFER_BASETYPE" },
  infoauth: { title: "客户信息认证", endpoint: "HTTP_CUSTOMERS_REFER_INFOAUTH" },
  parentCustomerId: { title: "上级客户", ...parents },
  producttype: { title: "产品类型", endpoint: "HTTP_CUSTOMERS_REFER_PRODUCTTYPE" },
  staffUserId: { title: "业务员", endpoint: "HTTP_CUSTOMERS_REFER_SALES" },
  taxtype: {
    title: "客户税类",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => ({ ...firstPage, ...archive("taxTypes") }),
  },
  knowstore: { title: "知识库", endpoint: "HTTP_KNOWLEDGE_STORELIST" },
  brandId: { title: "销售品牌", endpoint: "HTTP_CUSTOMERS_REFER_BRAND" },

  // Customers, and who is paid a fee
  customerName: {
    title: "客户",
    endpoint: "HTTP_CUSTOMERS_GETLIST",
    extras: () => ({
      ...firstPage,
      search_type: "1",
      search_EQ_isEnable: "1",
      search_EQ_isFrozen: "0",
      sort: "ts,desc",
    }),
  },
  payObjName: { title: "供应商", endpoint: "HTTP_INDENT_SUPPLIESREF" },
  payObjPerson: { title: "人员", endpoint: "HTTP_ACT_PERSON", extras: () => firstPage },
  payObjCustomer: { title: "客户", endpoint: "HTTP_CUSTOMERS_GETLIST" },

  // Applications for promotion goods
  cfeecustomerid: { title: "费用归集客户", ...parents },
  vdef4: {
    title: "预算属性",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => ({ ...firstPage, ...archive("budgetAttributes") }),
    id: "ext01",
  },
  ccostsubjid: { title: "收支项目", endpoint: "HTTP_INDENT_REFER_INOUTBUSICLASSS" },
  csendstockorgid: { title: "发货库存组织", endpoint: "HTTP_CUSTOMERS_REFER_ORGANIZATIONS" },
  cmaterialid: { title: "物料", ...materials },
  getSubject: { title: "拜访主题", endpoint: "HTTP_SCHEDULE_GETSUBJECT" },

  // Credit limits
  ctrantypeid: {
    title: "单据类型",
    endpoint: "HTTP_INDENT_REFER_BILL_TYPE_MODES",
    extras: () => ({ ...firstPage, ...CREDIT_LIMIT }),
  },
  pk_org_credit: {
    title: "信用控制域",
    endpoint: "HTTP_INDENT_REFER_CREDIT_MODES",
    extras: () => ({ ...firstPage, ...archive("creditDomains") }),
  },
  ccustid: { title: "客户", ...parents },
  climitlevel: { title: "信用等级", endpoint: "HTTP_INDENT_REFER_CREDIT_GRADE_MODES" },
  climittypeid: { title: "额度类型", endpoint: "HTTP_INDENT_REFER_NUM_TYPE_MODES" },

  // Price adjustments
  trantypeid: {
    title: "单据类型",
    endpoint: "HTTP_INDENT_REFER_BILL_TYPE_MODES",
    extras: () => ({ ...firstPage, ...PRICE_ADJUSTMENT }),
  },
  pk_customer: { title: "客户", ...parents },
  pk_material: { title: "商品名称", ...materials },
  pk_sendtype: { title: "运输方式", endpoint: "HTTP_INDENT_REFER_TRANSPORT_MODES", also: ["ext01"] },
  sendplace: { title: "发货地点", endpoint: "HTTP_INDENT_REFER_TRANSPORT_PLACE_MODES" },
  pricepolicy: {
    title: "价格政策",
    endpoint: "HTTP_INDENT_REFER_PRICES_MODES",
    extras: () => ({ ...firstPage, ...archive("pricePolicies") }),
    also: ["ext01"],
  },

  posAdjustCustomers: { title: "经销商", endpoint: "HTTP_REF_DETAIL_BY_ID", ask: askForDealers },
} satisfies OptionKindTable<OptionQuery, ActivityKind>;

/** The service that resolves ids to names; without an id it lists the dealers. */
async function askForDealers(params: object): Promise<unknown> {
  const question = { ...firstPage, code: "customers", param: [{ id: "" }], ...params };
  const reply = await post<Row>("HTTP_REF_DETAIL_BY_ID", question);
  return reply?.["customers"] ?? reply;
}
