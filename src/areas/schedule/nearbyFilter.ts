/** The filter of the nearby terminals. The grades are those of the user's business unit. */
import { chips, formatChecklistToGrades } from "#blocks/filter/chips";
import type { Choices } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { refer } from "#blocks/filter/refer";
import { getRows } from "#blocks/list/source";
import { currentOrganization } from "#core/user";

async function grades(): Promise<Choices> {
  const unit = { "search_EQ_organization.id": currentOrganization().organizationId };
  return formatChecklistToGrades(
    await getRows("HTTP_POS_GRADE", { page: 0, size: 30, sort: "name", ...unit }),
  );
}

export const nearbyFilter: FilterDefinition = {
  items: [
    chips({ key: "search_IN_terminalScaleApplys.newLevelid", label: "终端等级", chips: grades }),
    refer({
      key: "search_IN_terminalSuppliers.customer.id",
      label: "经销商",
      referType: "customer_search",
      multi: true,
      searchable: true,
    }),
  ],
  reopens: "blank",
};
