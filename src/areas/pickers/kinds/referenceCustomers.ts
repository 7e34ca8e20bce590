/** The reference kinds of the customer forms and the knowledge base. */

import type { ReferenceKind, ReferenceTable } from "#areas/pickers/kinds/reference";
import { archive, personRow } from "#areas/pickers/kinds/shared";

const inUse = () => ({ search_EQ_isEnable: "1", search_EQ_isFrozen: "0" });

const persons: ReferenceKind = {
  endpoint: "HTTP_REF_PERSON",
  extras: () => ({ inputStr: "" }),
  keyword: "inputStr",
  id: "personId",
  code: "personCode",
  text: "personName",
  also: ["departmentName"],
  row: personRow,
  placeholder: "名称/编码/部门",
};

export const referenceCustomers = {
  goods: { title: "物料", endpoint: "HTTP_CUSTOMERS_GOODS", text: "fullName", item: true },
  goods_categorys: { title: "物料分类", endpoint: "HTTP_CUSTOMERS_GOODS_CATEGORYS" },
  saleCustomerId: {
    title: "上级总经销",
    endpoint: "HTTP_CUSTOMERS_REFER_TOPAGENT",
    extras: inUse,
    also: ["channelTypeId"],
  },
  custBasetype: { title: "客户基本分类", endpoint: "HTTP_CUSTOMERS_REFER_BASETYPE", item: true },
  infoauth: { title: "客户信息认证", endpoint: "HTTP_CUSTOMERS_REFER_INFOAUTH" },
  parentCustomerId: {
    title: "上级客户",
    endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT",
    size: 200,
    isWhole: true,
    extras: inUse,
    also: ["channelTypeId"],
    item: true,
  },
  // Nothing to choose from yet.
  producttype: {},
  personAcc: { title: "接收人", ...persons },
  staffUserId: { title: "业务员", ...persons },
  taxtypeId: {
    title: "客户税类",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => archive("taxTypes"),
    also: ["ext01"],
  },
  knowstore: { title: "知识库", endpoint: "HTTP_KNOWLEDGE_STORELIST" },
  brandId: { title: "销售品牌", endpoint: "HTTP_CUSTOMERS_REFER_BRAND" },
  parentPotentialCusts: {
    title: "潜在上级经销商",
    endpoint: "HTTP_CUSTOMERS_PARENTPOTENTIALCUSTS",
    also: ["channelTypeId"],
    item: true,
  },
} satisfies ReferenceTable;
