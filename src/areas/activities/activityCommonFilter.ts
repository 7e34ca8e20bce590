/**
 * The filter of the activity, customer and reimbursement lists, by the kind of list. Its parameters bear the item
 * keys; a list renames them for its service:
 *
 *     listFilter(this, { ...activityCommonFilter.activityApplyType, request: renamed({ policy: "policyId" }) }, reload)
 */
import * as item from "#areas/activities/filterItems";
import type { FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";

export const filterOf = (...items: FilterOption[]): FilterDefinition => ({
  items,
  empty: "send",
  leavesOnFailure: true,
});

const activityItems = [item.applyStatus, item.settlementStatus, item.policy, item.customerName, item.date];

export const activityCommonFilter = {
  activityApplyType: filterOf(...activityItems),
  activitySumType: filterOf(item.agentType(), ...activityItems),
  // `salesman` is left out, as this list's service ignores it.
  analysisMtlientType: filterOf(
    item.agentType(),
    item.agentBrand(),
    item.agentLine(),
    item.agentMarket,
    item.district,
    item.agentSalesman,
    item.superSalesman,
  ),
  activityCustomerReimType: filterOf(item.closeStatus, item.custFeeStatus, item.customerName, item.date),
  chooseCustomerType: filterOf(item.agentType()),
};
