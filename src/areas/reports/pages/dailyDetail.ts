/** One work report with its comments. Its author can edit it and, on the day it was written, delete it. */
import { html, nothing, type TemplateResult } from "lit-html";
import { CommentSection } from "#areas/reports/commentSection";
import {
  type DailyReport,
  deleteReport,
  forTemplate,
  getReport,
  isCreatedToday,
  isOwnReport,
  reportTemplate,
  savedStatistics,
} from "#areas/reports/report";
import { personMark, statisticsCard } from "#areas/reports/reportViews";
import { TemplateForm } from "#blocks/form/templateForm";
import { loadedRecord } from "#blocks/loadedRecord";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { ask, toast } from "#screen/dialogs";
import { datetimefmt } from "#screen/helpers";
import { askMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage, previousPage, refreshPage } from "#screen/stack";
import { content, listRow, navbar, type Part, rows, section } from "#screen/views";

const LIST = "pages/dailyReport";

/** `isEdit` is "true" when the report has just been changed, so that the list behind is out of date. */
export default class DailyReportDetailController extends Page<{ id: string; isEdit?: string }> {
  private readonly form = new TemplateForm(this, reportTemplate("mob-detail"));
  private readonly comments = new CommentSection(this, this.query.id);

  private readonly report = loadedRecord(this, {
    // Without an id the service would answer with any report.
    load: async () => (this.query.id ? getReport(this.query.id) : undefined),
    onLoad: (report) => void this.form.show(forTemplate(report)),
    empty: { text: "日报不存在或已被删除" },
    lines: 8,
  });

  override refresh(): void {
    void this.report.load();
    void this.comments.load();
  }

  override backRule(): BackRule {
    const isListStale = this.query.isEdit === "true" || !previousPage();
    return isListStale ? { action: () => goBack({ url: LIST, force: true }) } : {};
  }

  view(): TemplateResult {
    const report = this.report.value;
    const right =
      report && isOwnReport(report)
        ? [{ icon: "more", label: "更多操作", onClick: () => this.showActions(report) }]
        : [];
    return html`
      ${navbar({ title: "日报详情", right })}
      ${content(this.report.view((report) => this.reportView(report)))}
      ${report ? this.comments.formView() : nothing}`;
  }

  private reportView(report: DailyReport): Part {
    const { personName, daytime, attachments } = report;
    const photos = storedPhotos(attachments?.map((attachment) => attachment?.attachmentUrl));
    return [
      section(
        "",
        rows(listRow({ media: personMark(personName), title: personName, lines: [datetimefmt(daytime)] })),
      ),
      statisticsCard(savedStatistics(report)),
      this.form.view(),
      photos.length ? section("图片", photoStrip({ photos })) : nothing,
      this.comments.view(),
    ];
  }

  private async showActions(report: DailyReport): Promise<void> {
    const actions = [
      ["edit", "编辑"],
      ["delete", "删除"],
    ] as const;
    const action = await askMenu(isCreatedToday(report) ? actions : actions.slice(0, 1));
    if (action === "edit")
      await this.report.withLatest((ReportDetail) =>
        openPage("pages/dailyReportAdd?isNew=false", { ReportDetail }),
      );
    if (action === "delete") await this.delete();
  }

  private async delete(): Promise<void> {
    if (!(await ask("确认删除该工作日报吗？", "温馨提示"))) return;
    await this.write(async () => {
      await deleteReport(this.query.id);
      void toast("删除成功", "success");
      refreshPage(LIST);
      await goBack();
    });
  }
}
