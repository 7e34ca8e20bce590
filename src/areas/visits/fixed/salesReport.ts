/** The sales report card: for one month, two quantities of each brand that the customer deals in. */
import { quantitiesOf, type VisitSalesReport, type VisitSalesReportRow } from "#areas/customers/salesReport";
import type { ReportedVisit } from "#areas/visits/moreEntries";
import { listService, rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { get, post } from "#core/service";
import { person } from "#core/user";
import { fact, type Part } from "#screen/views";

/** What the reports' pages hand on to each other, so that the list can return to the visit. */
export type ReportOrigin = Partial<Pick<ReportedVisit, "visitUrl" | "isMySchedule">>;

/** Undefined for anything but a plain decimal number. */
export const quantityOf = (typed: unknown): number | undefined =>
  /^-?(\d+\.?\d*|\.\d+)$/.test(String(typed).trim()) ? Number(typed) : undefined;

export const reportView = (report: VisitSalesReport): Part =>
  rowsOf(report.replenishtion).map((row) => fact(row.brandName, quantitiesOf(row)));

/** The query of the list that a saved or deleted report returns to. */
export const listQuery = (
  { recordId, customerId }: VisitSalesReport,
  { visitUrl, isMySchedule }: ReportOrigin,
) => ({
  ...{ recordId: recordId ?? "", scheduleId: recordId ?? "", customerId },
  ...{ visitUrl, isMySchedule },
});

/** This month's report with an empty row for each of the customer's brands. */
export async function newReport(
  recordId: Maybe<string>,
  customerId: Maybe<string>,
): Promise<VisitSalesReport> {
  const brands = rowsOf(
    await get<VisitSalesReportRow[]>("HTTP_BASE_CUSTOMERBRAND", { customerId, async: false }),
  );
  const now = new Date();
  return {
    ...{ staffUserId: person().id, customerId, recordId },
    ...{ year: String(now.getFullYear()), month: String(now.getMonth() + 1) },
    replenishtion: brands.map(({ brandId, brandName, staffUserId, staffUserName }) => ({
      ...{ id: "", brandId, brandName, staffUserId, staffUserName },
      ...{ NReplenishtion: "", FReplenishtion: "" },
    })),
  };
}

export const listReports = listService<VisitSalesReport, { recordId: string }>("HTTP_VISIT_SALEREPORTLIST", {
  size: 0,
});

export const createReport = (report: VisitSalesReport) =>
  post("HTTP_VISIT_ADDSALEREPORT", report, { showPreloader: true, adds: true });

export const updateReport = (report: VisitSalesReport) =>
  post("HTTP_VISIT_UPDSALEREPORT", report, { showPreloader: true });

/** A report has no id of its own: it goes with its rows. */
export function deleteReport({ replenishtion }: VisitSalesReport): Promise<unknown> {
  const ids = rowsOf(replenishtion)
    .map(({ id }) => id)
    .join();
  return post("HTTP_VISIT_DELETESALEREPORT", { ids }, { form: true, showPreloader: true });
}
