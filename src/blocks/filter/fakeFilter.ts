/** For unit tests: the request parameters that a filter makes of chosen values. */
import type { FilterData } from "#blocks/filter/field";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { detachedHost } from "#screen/detachedHost";

/** `chosen` holds each item's values, joined by ",". */
export function requestOf(definition: FilterDefinition, chosen: Record<string, string> = {}): FilterData {
  const filter = listFilter(detachedHost, definition, () => {});
  const choices = (values: string) => values.split(",").map((value) => ({ name: value, value }));
  filter.set(Object.fromEntries(Object.entries(chosen).map(([key, values]) => [key, choices(values)])));
  return filter.getFilterData();
}
