/** The filter of the nearby terminals: that of the terminal lists, with grade and radius. */
import { terminalFilter } from "#areas/terminals/terminalFilter";
import { chips, formatChecklistToGrades } from "#blocks/filter/chips";
import type { FilterDefinition } from "#blocks/filter/filter";
import { getRows } from "#blocks/list/source";
import { getValueFromLocalStorage } from "#core/storage";

export const RADII = [
  { name: "500m", value: "0.5", zoom: 15 },
  { name: "1km", value: "1", zoom: 15 },
  { name: "2km", value: "2", zoom: 14 },
  { name: "3km", value: "3", zoom: 13 },
  { name: "4km", value: "4", zoom: 13 },
  { name: "5km", value: "5", zoom: 12 },
];

async function grades() {
  const unit = getValueFromLocalStorage("organizationId");
  const query = { page: 0, size: 30, sort: "name", "search_EQ_organization.id": unit };
  return formatChecklistToGrades(await getRows("HTTP_POS_GRADE", query));
}

const ofLists = terminalFilter(() => true);

export const aroundFilter: FilterDefinition = {
  ...ofLists,
  items: [
    ...ofLists.items.slice(0, -1),
    chips({ key: "search_IN_terminalBases.terminalGrade.id", label: "终端等级", chips: grades }),
    ...ofLists.items.slice(-1),
    chips({ key: "search_distance", label: "距离范围", choose: "one", chips: RADII }),
  ],
  empty: "omit",
};
