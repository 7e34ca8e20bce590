/** What else a visit page leads to: the sales reports and the distribution orders. */
import type { Side } from "#areas/visits/visit";
import type { Maybe } from "#core/nullable";
import type { PageUrl } from "#screen/links";
import { openPage } from "#screen/stack";
import { listRow, type Part, rows, section } from "#screen/views";

const PAGES = {
  terminal: { add: "pages/scheduleVisitAddSale", list: "pages/scheduleSaleList" },
  dealer: { add: "pages/scheduleCustomerVisitAddSale", list: "pages/scheduleCustomerSaleList" },
} as const;

export interface ReportedVisit {
  scheduleId: string;
  customerId?: Maybe<string>;
  /** The visit page, to which the reports' pages return. */
  visitUrl: PageUrl;
  /** Only the visit's owner may change or delete its reports. */
  isMySchedule?: boolean;
}

export const addSaleReport = (
  { scheduleId, customerId, visitUrl, isMySchedule }: ReportedVisit,
  side: Side = "terminal",
) => openPage(PAGES[side].add, { recordId: scheduleId, customerId, fromPageUrl: visitUrl, isMySchedule });

export const openSaleReportList = (visit: ReportedVisit, side: Side = "terminal") =>
  openPage(PAGES[side].list, { ...visit, recordId: visit.scheduleId });

export const orderEntry = (): Part =>
  listRow({ title: "分销订单", onClick: () => openPage("pages/indentHalbrookList") });

/** `side` says whose sales report pages are opened. */
export const moreEntries = (visit: ReportedVisit, side?: Side): Part =>
  section(
    "销量与订单",
    rows([
      listRow({ title: "销量上报", onClick: () => addSaleReport(visit, side) }),
      listRow({ title: "销量上报记录", onClick: () => openSaleReportList(visit, side) }),
      orderEntry(),
    ]),
  );
