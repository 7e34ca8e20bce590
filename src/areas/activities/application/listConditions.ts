/** Turns the filter and the search box of the application list into the service's conditions. */
import { midnight } from "#areas/activities/filterItems";
import { type FilterValues, joined, namesOf } from "#blocks/filter/field";
import { like } from "#core/service";

export function listConditions(values: FilterValues, keyword: string) {
  const value = (key: string) => joined(values[key]) || undefined;
  const name = (key: string) => (value(key) ? like(namesOf(values[key])) : undefined);
  return {
    // The search and the policy filter share this condition; a keyword wins.
    search_LIKE_merTopic: keyword ? like(keyword) : name("policy"),
    search_LIKE_masterCustomerName: name("customerName"),
    search_GTE_creationTime_date: midnight(value("beginDate")),
    search_LT_creationTime_date: midnight(value("endDate"), 1),
    channelTypeIds: value("agentType"),
    search_EQ_approveStatus: value("applyStatus"),
    search_EQ_applyBillStatus: value("settlementStatus"),
  };
}
