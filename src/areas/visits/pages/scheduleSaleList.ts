/** All sales reports of one visit. */
import { html, type TemplateResult } from "lit-html";
import { monthOf, quantitiesOf } from "#areas/customers/salesReport";
import { listReports, type ReportOrigin } from "#areas/visits/fixed/salesReport";
import { pagedList } from "#blocks/list/pagedList";
import { rowsOf } from "#blocks/list/source";
import { samePage } from "#screen/address";
import { unchecked } from "#screen/links";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage, previousPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

interface SaleListQuery extends ReportOrigin {
  /** The visit, under both names. */
  recordId: string;
  scheduleId: string;
  customerId?: string;
}

export default class ScheduleSaleListPage extends Page<SaleListQuery> {
  private readonly list = pagedList(this, {
    load: () => listReports({ recordId: this.query.recordId }),
    row: (saleReport) => {
      const { isMySchedule, visitUrl } = this.query;
      return {
        title: monthOf(saleReport),
        lines: rowsOf(saleReport.replenishtion).map((row) => `${row.brandName ?? ""}：${quantitiesOf(row)}`),
        onClick: () => openPage("pages/scheduleSaleDetail", { saleReport, isMySchedule, visitUrl }),
      };
    },
  });

  override backRule(): BackRule {
    const { visitUrl = "pages/scheduleVisitMessage", scheduleId, customerId } = this.query;
    // The visit's page knows of every change already, and a new one would have lost its day.
    if (samePage(previousPage()?.url, visitUrl)) return {};
    const action = () => goBack({ url: unchecked(visitUrl), force: true, query: { scheduleId, customerId } });
    return { button: { action } };
  }

  view(): TemplateResult {
    return html`${navbar({ title: "销量上报记录" })}${content(this.list.view())}`;
  }
}
