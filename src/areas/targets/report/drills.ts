/** Where the rows of the reports lead. */
import { type Period, periodQuery } from "#areas/targets/period";
import type { HolderKind } from "#areas/targets/release";
import type { RowSum } from "#areas/targets/report/sums";
import { isRegionManager } from "#areas/targets/roles";
import { icon } from "#screen/icons";
import { openPage } from "#screen/stack";
import type { RowOptions } from "#screen/views";

type Report = { period: Period };
type Actions = Partial<RowOptions>;

export const drillQuery = ({ period }: Report, { id, name }: RowSum) => ({
  pid: id,
  title: name,
  ...periodQuery(period),
});

export const toSalesEntry =
  (report: Report) =>
  (holder: RowSum<HolderKind>): Actions => ({
    onClick: () => openPage("pages/saletargetadd", { ...drillQuery(report, holder), type: holder.kind }),
  });

/** The row opens the entry for reading, its icon for editing. Region managers enter nothing. */
export const toPaybackEntry =
  (report: Report) =>
  (holder: RowSum<HolderKind>): Actions => {
    const open = (type: "detailType" | "editType") =>
      openPage("pages/returnTargetAdd", { ...drillQuery(report, holder), type, targetType: holder.kind });
    return {
      onClick: () => open("detailType"),
      button: isRegionManager()
        ? undefined
        : { text: icon("edit"), label: `编辑${holder.name}`, onClick: () => open("editType") },
    };
  };

export const toPaybackReport =
  (report: Report) =>
  (row: RowSum): Actions => ({
    onClick: () =>
      openPage("pages/returnRargetReport", {
        ...drillQuery(report, row),
        targetType: row.kind,
        personId: row.personId,
      }),
  });
