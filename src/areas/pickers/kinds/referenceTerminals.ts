/** The reference kinds of the terminal forms and template forms. */

import type { ReferenceTable } from "#areas/pickers/kinds/reference";
import { constant } from "#core/constant";
import { get } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { currentOrganization, salesOrganization } from "#core/user";

export const referenceTerminals = {
  canalTypeId: {
    title: "渠道类型",
    endpoint: "HTTP_POS_CHANNEL_TYPE",
    only: ({ name }) => name !== "团购" || sellsToGroups(),
    also: ["terminalGradeId", "terminalGradeName", "terminalTypeId", "terminalTypeName"],
  },
  seniorTerminalTypeId: {
    title: "终端类型",
    endpoint: "HTTP_POS_TYPE",
    extras: ({ filterData }) => ({ "search_EQ_canalType.id": filterData, sort: "code,asc" }),
  },
  secondaryTerminalTypeId: { title: "二级终端类型", endpoint: "HTTP_POS_SECOND_TYPE" },
  cityMarketId: {
    title: "城市单元",
    endpoint: "HTTP_POS_CITY_UNIT",
    extras: () => ({
      search_EQ_organizationType: 5,
      "search_EQ_organization.id": currentOrganization().organizationId,
    }),
  },
  terminalGradeId: {
    title: "终端等级",
    endpoint: "HTTP_POS_GRADE",
    size: 100,
    extras: ({ filterData }) => ({
      search_EQ_isEnable: "1",
      "search_EQ_canalType.id": filterData,
      "search_EQ_organization.id": getValueFromLocalStorage("organizationId"),
    }),
  },
  parentId: {
    title: "上级连锁机构",
    endpoint: "HTTP_POS_CHAIN_ORG_PC",
    size: 100,
    extras: () => ({ search_EQ_isEnable: "1" }),
    // The other services also get their own path as a parameter.
    ask: ({ url, ...params }) => get("HTTP_POS_CHAIN_ORG_PC", params),
  },
  customerId: { title: "经销商", endpoint: "HTTP_POS_SUPPLY_DEALER" },
  seniorCustomerId: {
    title: "二批商",
    endpoint: "HTTP_POS_SECOND_DEALER",
    extras: ({ filterData }) => ({ supplierId: filterData }),
  },
  productCategoryId: {
    title: "品项",
    endpoint: "HTTP_POS_CONDITION",
    size: 100,
    extras: () => ({ sort: "sortNum,asc" }),
  },
  belonTerminalStoreId: {
    title: "联盟商",
    endpoint: "HTTP_POS_GETLIST",
    extras: ({ filterData }) => ({
      "search_EQ_terminalSuppliers.customer.id": filterData,
      "search_EQ_terminalBases.isEnable": 1,
    }),
  },
  /** The page adds which of its two lists is wanted. */
  activityGoodsFilter: {
    title: "允销商品",
    endpoint: "HTTP_ACTIVITY_GET_GOODS_BY_APPLYDR",
    isWhole: true,
    extras: ({ filterData }) => ({ applyBaseId: filterData }),
    text: ({ name, description }) => name || description,
    also: ["description", "price", "unitCode", "unitId", "unitName"],
  },
  activityApplyPerson: {
    title: "执行人",
    endpoint: "HTTP_ANALYSIS_GET_PERSON_BY_MARKET",
    keyword: "search_LIKE_person.name",
  },
  posAdjustCustomers: {
    title: "经销商",
    endpoint: "HTTP_REF_POS_CUSTOMER",
    isWhole: true,
    extras: ({ organzationId, terminalStoreId }) => ({
      "search_EQ_organization.id": organzationId,
      "search_EQ_terminalStore.id": terminalStoreId,
    }),
  },
  visitmaterials: {
    title: "宣传物料",
    endpoint: "HTTP_VISIT_MATERIALS",
    size: 100,
    extras: () => ({ name: "" }),
  },
  // No service lists these yet.
  productNameId: { title: "品相名称" },
} satisfies ReferenceTable;

/** Two business units don't sell to groups. */
function sellsToGroups(): boolean {
  const { ORG_CODE_SUNDREL, ORG_CODE_KESTRIN } = constant.ORGANIZATION_CODE;
  const { code } = salesOrganization();
  return code !== ORG_CODE_SUNDREL && code !== ORG_CODE_KESTRIN;
}
