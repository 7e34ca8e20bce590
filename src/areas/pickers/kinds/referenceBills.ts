/** The reference kinds of ERP bills and visits. */

import type { ReferenceKind, ReferenceTable } from "#areas/pickers/kinds/reference";
import { archive, CREDIT_LIMIT, PRICE_ADJUSTMENT, RESERVED_QUOTAS } from "#areas/pickers/kinds/shared";
import { callErp, type ErpInterfaceCall } from "#blocks/erpGateway";
import { data } from "#core/data";
import { currentOrganization, department, salesOrganization } from "#core/user";

/** Bills refer to their customer by code. */
const customers: ReferenceKind = {
  endpoint: "HTTP_CUSTOMERS_GETLIST",
  size: 9999,
  extras: () => ({
    search_type: 1,
    search_EQ_isEnable: 1,
    search_EQ_isFrozen: 0,
    "search_IN_channelType.id": data.channelType,
  }),
  id: "code",
  also: ["channelTypeId"],
  item: true,
};

const organizations: ReferenceKind = {
  endpoint: "HTTP_CUSTOMERS_REFER_ORGANIZATIONS",
  size: 200,
  isWhole: true,
  extras: () => ({ search_EQ_treeCode: salesOrganization().code }),
};

const transactionTypes: ReferenceKind = {
  endpoint: "HTTP_INDENT_REFER_BILL_TYPE_MODES",
  only: ({ id }) => id !== "1001AK1000000000ZW4I",
};

const materials: ReferenceKind = {
  endpoint: "HTTP_INDENT_REFER_MATERIAL",
  text: "fullName",
  also: ["fullName", "specification", "model", "basicUnitName", "basicUnit"],
  item: true,
};

export const referenceBills = {
  cfeecustomerid: { title: "费用归集客户", ...customers },
  vdef4: {
    title: "预算属性",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => archive("budgetAttributes"),
    id: "ext01",
  },
  ccostsubjid: { title: "收支项目", endpoint: "HTTP_INDENT_REFER_INOUTBUSICLASSS" },
  csendstockorgid: { title: "发货库存组织", ...organizations },
  cmaterialid: { title: "物料", ...materials, keyword: "search_LIKE_fullName" },
  getSubject: { title: "拜访主题", endpoint: "HTTP_SCHEDULE_GETSUBJECT" },

  ctrantypeid: { title: "单据类型", ...transactionTypes, extras: () => CREDIT_LIMIT },
  pk_org_credit: {
    title: "信用控制域",
    endpoint: "HTTP_INDENT_REFER_CREDIT_MODES",
    extras: () => archive("creditDomains"),
    only: ({ code }) => code === currentOrganization().creditcontrolcode,
    id: "ext01",
  },
  ccustid: {
    title: "客户",
    ...customers,
    also: ["channelTypeId", "customerLevelId", "customerLevelCode", "customerLevelName"],
  },
  climitlevel: { title: "信用等级", endpoint: "HTTP_INDENT_REFER_CREDIT_GRADE_MODES" },
  climittypeid: {
    title: "额度类型",
    endpoint: "HTTP_INDENT_REFER_NUM_TYPE_MODES",
    size: 200,
    isWhole: true,
    extras: ({ pk_org }) => ({ search_EQ_pkOrg: pk_org, search_NOTIN_id: RESERVED_QUOTAS }),
  },

  trantypeid: { title: "单据类型", ...transactionTypes, extras: () => PRICE_ADJUSTMENT },
  pk_customer: { title: "客户", ...customers },
  pk_material: { title: "商品名称", ...materials },
  pk_sendtype: { title: "运输方式", endpoint: "HTTP_INDENT_REFER_TRANSPORT_MODES", also: ["ext01"] },
  sendplace: {
    title: "发货地点",
    endpoint: "HTTP_INTERFACE_CALLKQ",
    isWhole: true,
    extras: ({ organizationCode, custCode, pk_transporttype }) => ({
      method: "sendplacequery",
      data: { orgCode: organizationCode, custCode, pk_transporttype },
    }),
    ask: askGateway,
    rowsAt: ({ respdata }) => respdata,
    id: "pk_defdoc",
  },
  pricepolicy: {
    title: "价格政策",
    endpoint: "HTTP_INDENT_REFER_PRICES_MODES",
    extras: () => archive("pricePolicies"),
    also: ["ext01"],
  },

  pk_org: { title: "财务组织", ...organizations },
  csaleorgid: { title: "销售组织", ...organizations },
  ctrantypeid_C: { title: "交易类型", ...transactionTypes, extras: () => CREDIT_LIMIT },
  cincomeprejectid: { title: "费用项", endpoint: "HTTP_INDENT_REFER_INOUTBUSICLASSS" },
  cprodlineid: { title: "产品线", endpoint: "HTTP_CUSTOMERS_REFER_PRODUCTLINE", id: "code" },
  cpayorgid: { title: "承担组织", ...organizations },
  cpaydeptid: {
    title: "承担部门",
    endpoint: "HTTP_ACT_DEPARTMENT",
    size: 999,
    extras: () => ({ search_EQ_isEnable: 1, "search_EQ_parent.code": department().id }),
  },
} satisfies ReferenceTable;

/** Don't cache an empty reply: it may change. */
async function askGateway(params: object): Promise<unknown> {
  const reply = await callErp(params as ErpInterfaceCall, { showPreloader: true });
  const { respdata } = reply;
  return Array.isArray(respdata) && respdata.length > 0 ? reply : undefined;
}
