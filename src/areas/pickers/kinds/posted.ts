/** The kinds of the POST picker. Their conditions apply to the first list, not to a search. */

import { archive, erpData, erpTypes, position } from "#areas/pickers/kinds/shared";
import type { OptionKindTable } from "#blocks/optionPicker/kind";

export const postedKinds = {
  goods: { title: "物料", endpoint: "HTTP_CUSTOMERS_GOODS", text: "fullName", ticked: true },
  goods_categorys: { title: "物料分类", endpoint: "HTTP_CUSTOMERS_GOODS_CATEGORYS", ticked: true },
  parentCustomerId: { title: "上级总经销", endpoint: "HTTP_CUSTOMERS_REFER_TOPAGENT", ticked: true },
  custBasetype: { title: "客户基本分类", endpoint: "HTTP_CUSTOMERS_REFER_BASETYPE" },
  infoauth: { title: "客户信息认证", endpoint: "HTTP_CUSTOMERS_REFER_INFOAUTH" },
  parentCustomerName: { title: "上级客户", endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT" },
  producttype: { title: "产品类型", endpoint: "HTTP_CUSTOMERS_REFER_PRODUCTTYPE" },
  staffUserId: { title: "业务员", endpoint: "HTTP_CUSTOMERS_REFER_SALES" },
  taxtype: {
    title: "客户税类",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => ({ page: 0, size: 25, ...archive("taxTypes") }),
  },
  knowstore: { title: "知识库", endpoint: "HTTP_KNOWLEDGE_STORELIST" },
  cfeecustomerid: { title: "费用归集客户", endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT" },
  vdef4: {
    title: "预算属性",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => ({ page: 0, size: 25, ...archive("budgetAttributes") }),
  },
  ccostsubjid: {
    title: "收支项目",
    endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT",
    rowsAt: erpTypes,
    text: "cName",
  },
  pk_org: {
    title: "发货库存组织",
    endpoint: "HTTP_CUSTOMERS_REFER_ORGANIZATIONS",
    rowsAt: erpData,
    text: "cName",
  },
  cmaterialid: {
    title: "物料",
    endpoint: "HTTP_INDENT_REFER_MATERIAL",
    text: "fullName",
    also: ["specification", "model", "basicUnitName"],
  },
  getSubject: { title: "拜访主题", endpoint: "HTTP_VISIT_SUBJECTS" },
  getNearcust: {
    title: "客户",
    endpoint: "HTTP_VISIT_GETNEARCUST",
    extras: ({ selectValue }) => {
      const place = position(selectValue);
      return place && { ...place, distance: "20" };
    },
  },
  getCustomersList: {
    title: "客户",
    endpoint: "HTTP_CUSTOMERS_GETLIST",
    extras: () => ({ search_type: 1 }),
  },
  chargeMarketQuery: { title: "空白市场", endpoint: "HTTP_SALESTARGETS_CHARGEMARKETAREAQUERY" },
} satisfies OptionKindTable;
