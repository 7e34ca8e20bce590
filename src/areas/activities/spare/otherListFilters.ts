/** The common filter panel for lists that have a filter of their own. No list of the app opens these. */
import { filterOf } from "#areas/activities/activityCommonFilter";
import * as item from "#areas/activities/filterItems";

const CUSTOMERS = { search_EQ_ispotential: 0 };
const PROSPECTS = { search_EQ_ispotential: 1 };
const APPLICANTS = { search_EQ_isapply: 1 };

const goodsType = item.referenceChips("goodsType", "产品分类", "HTTP_SALESTARGETS_EXTSLPRODUCT");
const salesman = item.referenceChoice("salesman", "业务员", "HTTP_CUSTOMERS_REFER_SALES");
const goodsItems = [item.agentBrand(), item.agentLine(), goodsType()];

export const otherListFilters = {
  commonClientType: filterOf(
    item.agentType(CUSTOMERS),
    item.agentBrand(CUSTOMERS),
    item.agentLine(CUSTOMERS),
    goodsType(CUSTOMERS),
    item.settlementStatus,
    item.agentMarket,
    item.agentSalesman,
    item.superSalesman,
    item.policy,
    item.customerName,
    item.date,
  ),
  potentialClientType: filterOf(
    item.agentType(PROSPECTS),
    goodsType(PROSPECTS),
    item.settlementStatus,
    item.agentMarket,
    item.agentSalesman,
    salesman,
    item.superSalesman,
    item.policy,
    item.customerName,
    item.date,
  ),
  applyClientType: filterOf(
    item.agentType(APPLICANTS),
    goodsType(APPLICANTS),
    item.applyStatus,
    item.settlementStatus,
    item.superSalesman,
    item.policy,
    item.customerName,
    item.date,
  ),
  activityOrderType: filterOf(...goodsItems),
  activitySponsorshType: filterOf(...goodsItems),
};
