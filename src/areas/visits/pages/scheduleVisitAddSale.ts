/** A sales report, new or stored, to fill in. */
import { html, type TemplateResult } from "lit-html";
import { monthOf, QUANTITIES, type VisitSalesReport } from "#areas/customers/salesReport";
import {
  createReport,
  listQuery,
  newReport,
  quantityOf,
  type ReportOrigin,
  updateReport,
} from "#areas/visits/fixed/salesReport";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import { samePage } from "#screen/address";
import { leavePage } from "#screen/leave";
import type { PageUrl } from "#screen/links";
import { Page } from "#screen/page";
import { pickDate } from "#screen/pickers";
import { goBack, previousPage, refreshPage, reloadPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar } from "#screen/views";

interface SaleQuery extends ReportOrigin {
  recordId?: string;
  customerId?: string;
  /** The stored report to change. */
  saleReport?: VisitSalesReport;
  /** The visit's page, for a new report. */
  fromPageUrl?: PageUrl;
}

export default class ScheduleVisitAddSalePage extends Page<SaleQuery> {
  private readonly isStored = Boolean(this.query.saleReport);

  private readonly form = new PickerForm<VisitSalesReport>(this, {
    sections: (row, report) => [
      [this.monthRow(row, report)],
      ...(report.replenishtion ?? []).map(({ brandName }, index) => ({
        title: brandName ?? "",
        rows: QUANTITIES.map(([field, label]) =>
          row.number(`replenishtion.${index}.${field}`, label, {
            error: quantityOf(report.replenishtion?.[index]?.[field]) === undefined && "请完整填写数据",
          }),
        ),
      })),
    ],
  });

  private readonly report = loadedRecord(this, {
    load: async () => this.query.saleReport ?? newReport(this.query.recordId, this.query.customerId),
    onLoad: (report) => this.form.assign({ ...report, replenishtion: rowsOf(report.replenishtion) }),
  });

  private monthRow(row: Rows<VisitSalesReport>, report: VisitSalesReport): Row {
    return row.picker("month", "月份", {
      readOnly: this.isStored,
      text: monthOf(report),
      pick: () =>
        pickDate({
          mode: "month",
          title: "月份",
          years: [2018],
          value: `${report.year}-${report.month}-1`,
        }),
      value: (month) => String(Number(month.slice(5))),
      onPick: (month) => Object.assign(report, { year: month.slice(0, 4) }),
    });
  }

  private async save(typed: VisitSalesReport): Promise<void> {
    const replenishtion = rowsOf(typed.replenishtion).map((row) => ({
      ...row,
      ...Object.fromEntries(QUANTITIES.map(([field]) => [field, quantityOf(row[field])])),
    }));
    const report = { ...typed, replenishtion };
    await (this.isStored ? updateReport(report) : createReport(report));
    await this.leave(typed);
  }

  private async leave(report: VisitSalesReport): Promise<unknown> {
    const { fromPageUrl, visitUrl = fromPageUrl, isMySchedule } = this.query;
    const query = listQuery(report, { visitUrl, isMySchedule });
    const { scheduleId, customerId } = query;
    if (samePage(fromPageUrl, "pages/scheduleVisitMessage")) {
      // The visit's day, which decides about signing in, stands in its page's query alone.
      const opening = { ...previousPage()?.query, scheduleId, customerId };
      return goBack({ url: "pages/scheduleVisitMessage", force: true, query: opening });
    }
    if (visitUrl) refreshPage(visitUrl);
    // A new report has no list below it, and a forced back would take the visit page out of the history.
    return this.isStored
      ? goBack({ url: "pages/scheduleSaleList", force: true, query })
      : reloadPage("pages/scheduleSaleList", query);
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.isStored ? "编辑销量上报" : "销量上报" })}
      ${content(this.report.view(({ replenishtion }) => [this.form.view(), replenishtion?.length ? "" : emptytip({ text: "暂无可上报的品牌" })]))}
      ${bottomBar([
        { text: "取消", kind: "plain", onClick: () => leavePage() },
        {
          text: "保存",
          hidden: !this.report.value,
          onClick: () => this.form.save((report) => this.save(report)),
        },
      ])}`;
  }
}
