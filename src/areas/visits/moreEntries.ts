/** What else a visit page leads to: the dealer, the sales reports and the distribution orders. */
import type { VisitRecord } from "#areas/visits/visit";
import type { Maybe } from "#core/nullable";
import type { PageUrl } from "#screen/links";
import { openPage } from "#screen/stack";
import { listRow, type Part, rows, section } from "#screen/views";

export interface ReportedVisit {
  scheduleId: string;
  customerId?: Maybe<string>;
  /** The visit page, to which the reports' pages return. */
  visitUrl: PageUrl;
  /** Only the visit's owner may change or delete its reports. */
  isMySchedule?: boolean;
}

/** Opens the dealer, or the customer of a visit that an older form has planned. */
export const openDealer = ({ distributorId, customerId }: VisitRecord) =>
  openPage("pages/clienteleMessage", { customerId: distributorId ?? customerId ?? "", fromPageTag: "visit" });

export const addSaleReport = ({ scheduleId, customerId, visitUrl, isMySchedule }: ReportedVisit) =>
  openPage("pages/scheduleVisitAddSale", {
    ...{ recordId: scheduleId, customerId, fromPageUrl: visitUrl, isMySchedule },
  });

export const openSaleReportList = (visit: ReportedVisit) =>
  openPage("pages/scheduleSaleList", { ...visit, recordId: visit.scheduleId });

export const orderEntry = (): Part =>
  listRow({ title: "分销订单", onClick: () => openPage("pages/indentHalbrookList") });

export const moreEntries = (visit: ReportedVisit): Part =>
  section(
    "销量与订单",
    rows([
      listRow({ title: "销量上报", onClick: () => addSaleReport(visit) }),
      listRow({ title: "销量上报记录", onClick: () => openSaleReportList(visit) }),
      orderEntry(),
    ]),
  );
