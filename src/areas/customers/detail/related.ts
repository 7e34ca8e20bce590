/** The tab "相关": the activities that a customer hosts and joins, and a retailer's sales reports. */
import { activityRow, listHostedActivities, listJoinedActivities } from "#areas/customers/activity";
import { getSalesReports } from "#areas/customers/dealings";
import { allLink, cardRows } from "#areas/customers/detail/views";
import { monthOf, quantitiesOf, type VisitSalesReport } from "#areas/customers/salesReport";
import { type Batch, rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { type Part, type RowOptions, section } from "#screen/views";

const ACTIVITIES = [
  { title: "主办的活动", list: listHostedActivities, page: "pages/clienteleHostActivity" },
  { title: "参与的活动", list: listJoinedActivities, page: "pages/clientelePartActivity" },
] as const;

const reportRow = (report: VisitSalesReport): RowOptions => ({
  title: monthOf(report),
  lines: rowsOf(report.replenishtion).map((row) => `${row.brandName ?? ""}　${quantitiesOf(row)}`),
});

/** Undefined if there are some, but the service tells no total: only the first two are loaded. */
const countOf = ({ rows, total }: Batch<unknown>): number | undefined =>
  total ?? (rowsOf(rows).length ? undefined : 0);

export function relatedTab(host: Host, customerId: string) {
  const activities = ACTIVITIES.map((kind) => ({
    ...kind,
    first: loadedRecord(host, { load: () => kind.list({ customerId, size: 2 }).fetchPage(0), lines: 2 }),
  }));
  const reports = loadedRecord(host, { load: () => getSalesReports(customerId), lines: 2 });

  return {
    load(isRetailer: boolean): void {
      for (const { first } of activities) void first.load();
      if (isRetailer) void reports.load();
    },

    view: (isRetailer: boolean): Part => [
      ...activities.map(({ title, page, first }) =>
        section(
          title,
          first.view(({ rows }) => cardRows(rowsOf(rows), activityRow)),
          first.value && allLink(title, countOf(first.value), () => openPage(page, { customerId })),
        ),
      ),
      isRetailer
        ? section(
            "销量上报",
            reports.view((found) => cardRows(found, reportRow)),
          )
        : "",
    ],
  };
}
