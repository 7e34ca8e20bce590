/** The kinds of the goods and document picker, which fetches a whole list at once. */

import { archive, client, erpData, erpTypes, position } from "#areas/pickers/kinds/shared";
import type { OptionEntry, OptionKind, OptionKindTable, OptionQuery } from "#blocks/optionPicker/kind";
import { constant } from "#core/constant";
import { router } from "#core/router";
import { currentOrganization, currentRole, department, marketAreas, salesOrganization } from "#core/user";

export interface GoodsQuery extends OptionQuery {
  /** The title, for kinds without one of their own. */
  mtitle?: string;
  /** Goes into every request beside the kind's own conditions. */
  searchParams?: Record<string, unknown>;
  /** Ids of the categories whose goods are wanted, joined by ",". */
  goods_categorys?: string;
  organzationId?: unknown;
  terminalStoreId?: unknown;
}

export interface GoodsKind extends OptionKind<GoodsQuery> {
  /** The default title; `title` overrides the caller's. */
  usualTitle?: string;
  /** The opener's `searchParams` stay out of the request. */
  isClosed?: boolean;
  /** The answer holds only id, code and name, and no form is notified. */
  isBrief?: boolean;
}

const all: OptionEntry = { id: "", code: "", text: "全部" };
const enabled = { search_EQ_isEnable: 1 };

/** These lists share a service with other records, which are filtered out. */
const withoutStrangers: GoodsKind = {
  only: ({ code }) => !["05", "06", "07", "08"].includes(String(code)),
  ticked: true,
};

const ACTIVE_CUSTOMERS =
  "page=0&size=9999&search_type=1&search_EQ_isEnable=1&search_EQ_isFrozen=0&search_IN_channelType.id=01,02,03,04,07,10";

export const goodsKinds = {
  // Archives
  custdoc: { usualTitle: "自定义档案", endpoint: "HTTP_CUST_DOC", ticked: true },
  signType: {
    title: "签到类型",
    endpoint: "HTTP_CUST_DOC",
    extras: () => ({
      page: 0,
      size: 100,
      "search_EQ_custDoc.code": "QY110",
      ...enabled,
      sort: "id,desc",
    }),
    ticked: true,
  },
  custdocType: { title: "交易类型", endpoint: "HTTP_CUST_DOC", ticked: true },
  identityType: { title: "身份", endpoint: "HTTP_CUST_DOC", ticked: true },

  // Zone prices
  goods: {
    title: "商品",
    endpoint: "HTTP_CUSTOMERS_GOODS",
    extras: ({ goods_categorys }) => ({ page: 0, size: 999, "search_IN_goodsCategory.id": goods_categorys }),
    text: "fullName",
    ticked: true,
  },
  goods_categorys: {
    title: "商品分类",
    endpoint: "HTTP_CUSTOMERS_GOODS_CATEGORYS",
    ...withoutStrangers,
  },
  market_areas: {
    title: "营销区域",
    endpoint: "HTTP_MARKET_AREAS",
    extras: ownAreas,
    code: "kq_code",
    ticked: true,
  },
  customers: {
    title: "客户",
    endpoint: `${router.HTTP_CUSTOMERS_GETLIST}?${ACTIVE_CUSTOMERS}`,
    also: ["marketAreaId"],
    ticked: true,
  },
  transport_modes: { title: "运输方式", endpoint: "HTTP_TRANSPORT_MODES", ...withoutStrangers },
  address: {
    title: "发货地点",
    endpoint: "HTTP_ADDRESS",
    extras: () => ({ page: 0, size: 100, search_EQ_orgCode: salesOrganization().code }),
    ...withoutStrangers,
  },
  cust_doc_defs: { title: "价格政策", endpoint: "HTTP_CUST_DOC_DEFS", ...withoutStrangers },

  // Customers and bills
  parentCustomerId: { usualTitle: "上级总经销", endpoint: "HTTP_CUSTOMERS_REFER_TOPAGENT", ticked: true },
  custBasetype: { usualTitle: "客户类型", endpoint: "HTTP_CUSTOMERS_REFER_BASETYPE" },
  infoauth: { usualTitle: "客户信息认证", endpoint: "HTTP_CUSTOMERS_REFER_INFOAUTH" },
  parentCustomerName: { usualTitle: "上级客户", endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT" },
  producttype: { endpoint: "HTTP_CUSTOMERS_REFER_PRODUCTTYPE", ticked: true },
  staffUserId: { usualTitle: "业务员", endpoint: "HTTP_CUSTOMERS_REFER_SALES" },
  taxtype: {
    usualTitle: "客户税类",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => ({ page: 0, size: 999, ...archive("taxTypes") }),
  },
  knowstore: { usualTitle: "知识库", endpoint: "HTTP_KNOWLEDGE_STORELIST" },
  cfeecustomerid: { usualTitle: "费用归集客户", endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT" },
  vdef4: {
    usualTitle: "预算属性",
    endpoint: "HTTP_CUSTOMERS_REFER_DOC_DEFS",
    extras: () => ({ page: 0, size: 999, ...archive("budgetAttributes") }),
  },
  ccostsubjid: {
    usualTitle: "收支项目",
    endpoint: "HTTP_CUSTOMERS_REFER_TOPCLIENT",
    rowsAt: erpTypes,
    text: "cName",
  },
  pk_org: {
    usualTitle: "发货库存组织",
    endpoint: "HTTP_CUSTOMERS_REFER_ORGANIZATIONS",
    // The other pickers get a plain page of records with `name` from this service.
    rowsAt: (reply) => erpData(reply) ?? reply["content"],
    text: ({ cName, name }) => cName ?? name,
  },
  cmaterialid: {
    usualTitle: "物料",
    endpoint: "HTTP_INDENT_REFER_MATERIAL",
    text: "fullName",
    also: ["fullName", "specification", "model", "basicUnitName"],
  },

  // Visits
  getSubject: {
    usualTitle: "拜访主题",
    endpoint: "HTTP_VISIT_SUBJECTS",
    extras: () => ({ page: 0, size: 999 }),
    also: ["organizationId"],
  },
  getDealerSubject: { usualTitle: "拜访主题", endpoint: "HTTP_CUSTOMERVISIT_SUBJECTS" },
  getallSubject: {
    usualTitle: "拜访主题",
    endpoint: "HTTP_ROUTES_SUBJECTSGETBYOFFICE",
    extras: () => ({ search_EQ_isEnable: "", page: 0, size: 999 }),
    also: ["organizationId"],
  },
  getNearcust: {
    usualTitle: "客户",
    endpoint: "HTTP_VISIT_GETNEARCUST",
    extras: ({ selectValue }) => position(selectValue),
  },
  getCustomersList: {
    title: "客户",
    endpoint: "HTTP_CUSTOMERS_NOAPPLYLIST",
    extras: () => ({ page: 0, size: 999 }),
    also: ["channelTypeName", "detailAddr"],
    row: client,
    isBrief: true,
  },
  shopInspection: {
    title: "铺货检查项目",
    endpoint: "HTTP_VISIT_SEARCHEQCUSTDOC",
    extras: () => ({ page: 0, size: 999, ...enabled }),
  },

  // Persons, departments, areas
  chargeMarketQuery: { title: "空白市场", endpoint: "HTTP_SALESTARGETS_CHARGEMARKETAREAQUERY" },
  customerWithContactAndArea: { usualTitle: "客户", endpoint: "HTTP_CUSTOMERS", ticked: true },
  personWithTelAndOrg: { usualTitle: "人员", endpoint: "HTTP_CUSTOMERS_REFER_SALES", ticked: true },
  deptId: {
    title: "部门",
    endpoint: "HTTP_ACT_DEPARTMENT",
    extras: () => ({ page: 0, size: 999, ...enabled, "search_EQ_parent.code": department().id }),
    first: all,
  },
  personId: {
    title: "提报人",
    endpoint: "HTTP_ACT_PERSON",
    extras: () => ({ page: 0, size: 350, ...enabled }),
    first: all,
  },

  // Goods of an outlet
  getProductInfo: {
    title: "商品",
    endpoint: "HTTP_BACE_GETGOODSLIST",
    extras: ({ organzationId, terminalStoreId }) => ({
      page: 0,
      size: 350,
      ...enabled,
      organzationId,
      terminalStoreId,
      sort: "sortNum,asc",
    }),
    also: ["price", "unitId", "unitCode", "unitName", "specification"],
  },
  getDealGoods: {
    title: "兑付",
    endpoint: "HTTP_REF_DEAL_GOODS",
    extras: ({ searchParams }) =>
      searchParams?.["organzationId"]
        ? {
            page: 0,
            size: 350,
            ...enabled,
            "search_EQ_organization.id": searchParams["organzationId"],
          }
        : undefined,
    isClosed: true,
    keyword: "search_LIKE_productInfo.description",
    id: "productInfoId",
    code: "productInfoCode",
    text: "productInfoName",
    also: ["price", "organizationId", "organizationCode", "organizationName"],
  },
  productCategoryId: {
    usualTitle: "品项",
    endpoint: "HTTP_POS_CONDITION",
    extras: () => ({
      page: 0,
      size: 100,
      search_EQ_organizationId: currentOrganization().organizationId,
      sort: "sortNum,asc",
    }),
  },
} satisfies OptionKindTable<GoodsQuery, GoodsKind>;

/** The user's own areas or, for the head of a region, those below it. */
function ownAreas(): object {
  const { SALESMAN, BRANCH_MANAGER, REGION_MANAGER } = constant.ROLECODE;
  const codes = marketAreas()
    .map(({ code }) => code)
    .join(",");
  const { roleCode } = currentRole();
  if (roleCode === SALESMAN || roleCode === BRANCH_MANAGER) return { search_IN_code: codes };
  return roleCode === REGION_MANAGER ? { "search_IN_parent.code": codes } : {};
}
