/** The closing report of a concluded activity. */
import { html, type TemplateResult } from "lit-html";
import {
  getSummary,
  listSummaryRows,
  qualifiedText,
  type Summary,
  type SummaryRow,
} from "#areas/execution/summary";
import { heading, spent } from "#areas/execution/views";
import { otherName } from "#areas/schedule/bill";
import { pagedList } from "#blocks/list/pagedList";
import { allRows } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { grouped, yuan } from "#screen/helpers/amounts";
import { period } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import {
  content,
  knownFacts,
  listRow,
  navbar,
  type Part,
  type RowOptions,
  rows,
  section,
  tag,
} from "#screen/views";

interface Query {
  activityId?: Maybe<string>;
  activityTypeCode?: Maybe<string>;
}

export default class VHSummaryReportPage extends Page<Query> {
  static override pageName = "VHSummaryReportController";

  private readonly summary = loadedRecord(this, { load: () => getSummary(this.query.activityId), lines: 6 });
  private readonly list = pagedList<SummaryRow>(this, {
    load: () => this.summary.value && listSummaryRows(this.query.activityId, this.summary.value),
    row: (row) => this.row(row),
    pull: false,
  });

  view(): TemplateResult {
    const details = { text: "结案明细", onClick: () => this.write(() => this.openDetails()) };
    return html`
      ${navbar({ title: "结案报告", right: [details] })}
      ${content(this.summary.view((summary) => this.report(summary)))}`;
  }

  private report(summary: Summary): Part {
    const { programContent } = summary;
    const openProgramme = () =>
      programContent ? openPage("pages/vhactivityprotocol", { programContent }) : toast("暂无活动方案");
    return [
      heading(summary.merTopic, summary.billCode),
      section("", rows(listRow({ title: "活动方案", onClick: openProgramme }))),
      section(
        "基本信息",
        knownFacts({
          活动类型: summary.applyTypeName,
          活动时间: period(summary.beginDate, summary.endDate),
          区域: summary.saleMarketName,
          客户: summary.masterCustomerName,
          预计费用: yuan(summary.estimatePrice),
          执行金额: yuan(summary.inspectAmount),
          核销金额: yuan(summary.refundAmount),
        }),
      ),
      section("执行结果", this.list.view()),
    ];
  }

  private row(row: SummaryRow): RowOptions {
    const { channelTypeId, applyBaseId } = this.summary.value ?? {};
    const title = row.applyObject || row.terminalStoreName;
    return {
      title,
      after: { 是: tag("合格", "green"), 否: tag("不合格", "red") }[qualifiedText(row)],
      lines: [
        otherName(title, row),
        `执行金额 ${spent(row.inspectAmount)} · 销量 ${grouped(row.inspectSaleNumber || 0)}`,
      ],
      onClick: () =>
        openPage("pages/vhposactivitysummary", {
          ...{ selectedData: row, summaryId: row.id, channelTypeId, applyBaseId },
          ...{ activityCode: this.query.activityTypeCode, fromPageUrl: this.page.url },
        }),
    };
  }

  private async openDetails(): Promise<void> {
    const { activityId, activityTypeCode: activityCode } = this.query;
    const summaryRows = this.list.hasEnded ? this.list.rows : await this.loadAllRows();
    await openPage("pages/vhactivityposdetail", {
      fromPageType: "activitySummary",
      activityId,
      activityCode,
      summaryRows,
    });
  }

  private async loadAllRows(): Promise<SummaryRow[]> {
    const { activityId } = this.query;
    const summary = this.summary.value ?? (await getSummary(activityId));
    return summary ? allRows(listSummaryRows(activityId, summary)) : [];
  }
}
