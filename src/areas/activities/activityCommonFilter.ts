/**
 * The filter of the activity, customer and reimbursement lists, by the kind of list. Its parameters bear the item
 * keys; a list renames them for its service:
 *
 *     listFilter(this, { ...activityCommonFilter.activityApplyType, request: renamed({ policy: "policyId" }) }, reload)
 */
import * as item from "#areas/activities/filterItems";
import type { FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";

const filterOf = (...items: FilterOption[]): FilterDefinition => ({
  items: [...items, item.goodTp],
  empty: "send",
  leavesOnFailure: true,
});

const CUSTOMERS = { search_EQ_ispotential: 0 };
const PROSPECTS = { search_EQ_ispotential: 1 };
const APPLICANTS = { search_EQ_isapply: 1 };

const activityItems = [
  item.applyStatus,
  item.settlementStatus,
  item.policy,
  item.activityCustomer,
  item.date,
];
const goodsItems = [item.agentBrand(), item.agentLine(), item.goodsType()];

export const activityCommonFilter = {
  commonClientType: filterOf(
    item.agentType(CUSTOMERS),
    item.agentBrand(CUSTOMERS),
    item.agentLine(CUSTOMERS),
    item.goodsType(CUSTOMERS),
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
    item.goodsType(PROSPECTS),
    item.settlementStatus,
    item.agentMarket,
    item.agentSalesman,
    item.salesman,
    item.superSalesman,
    item.policy,
    item.customerName,
    item.date,
  ),
  applyClientType: filterOf(
    item.agentType(APPLICANTS),
    item.goodsType(APPLICANTS),
    item.applyStatus,
    item.settlementStatus,
    item.superSalesman,
    item.policy,
    item.customerName,
    item.date,
  ),
  activityApplyType: filterOf(...activityItems),
  activitySumType: filterOf(item.agentType(), ...activityItems),
  // `item.salesman` is left out, as this list's service ignores it.
  analysisMtlientType: filterOf(
    item.agentType(),
    item.agentBrand(),
    item.agentLine(),
    item.agentMarket,
    item.district,
    item.agentSalesman,
    item.superSalesman,
  ),
  activityOrderType: filterOf(...goodsItems),
  activitySponsorshType: filterOf(...goodsItems),
  activityCustomerReimType: filterOf(item.closeStatus, item.custFeeStatus, item.customerName, item.date),
  chooseCustomerType: filterOf(item.agentType()),
};

/** For lists whose service can't filter by goods. */
export function commonFilterWithoutGoods(kind: keyof typeof activityCommonFilter): FilterDefinition {
  const filter = activityCommonFilter[kind];
  return { ...filter, items: filter.items.filter((one) => one !== item.goodTp) };
}
