/** What the terminals around can be narrowed by. The grades are those of the user's business unit. */

import { Filter, type FilterData } from "#blocks/filter/filter";
import type { Nullable } from "#core/nullable";
import { get, type Paged } from "#core/service";
import { currentOrganization } from "#core/user";

type Grade = Nullable<{
  id: string;
  name: string;
  canalTypeName: string;
}>;

const GRADE = "search_IN_terminalScaleApplys.newLevelid";

export function nearbyFilter(confirm: (conditions: FilterData) => void): Filter {
  const filter = new Filter(
    [
      { type: "checklist", label: "终端等级", key: GRADE, multi: true, dataSource: [] },
      {
        type: "refer",
        label: "经销商",
        key: "search_IN_terminalSuppliers.customer.id",
        referType: "customer_search",
        multi: true,
        searchable: true,
        pageable: true,
      },
    ],
    () => confirm(filter.getFilterData()),
  );
  return filter;
}

export async function offerGrades(filter: Filter): Promise<void> {
  const unit = { "search_EQ_organization.id": currentOrganization().organizationId };
  const grades = await get<Paged<Grade>>("HTTP_POS_GRADE", { page: 0, size: 30, sort: "name", ...unit });
  filter.setDataSource(GRADE, Filter.formatChecklistToGrades(grades?.content ?? []));
}
