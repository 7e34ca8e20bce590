/** Writes today's work report, or changes one of the user's own. */
import { html, type TemplateResult } from "lit-html";
import {
  type DailyReport,
  type DailyReportStatistics,
  forTemplate,
  getStatistics,
  isCreatedToday,
  missingText,
  type ReportDraft,
  reportAttachment,
  reportSubmission,
  reportTemplate,
  updateReport,
} from "#areas/reports/report";
import { statisticsCard } from "#areas/reports/reportViews";
import { TemplateForm } from "#blocks/form/templateForm";
import { rowsOf } from "#blocks/form/values";
import { isPresent } from "#core/nullable";
import { ServiceError } from "#core/service";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { uploadImage } from "#phone/photos/uploadImage";
import { toast } from "#screen/dialogs";
import { leavePage } from "#screen/leave";
import { unchecked } from "#screen/links";
import { type BackRule, Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar, section } from "#screen/views";

const ONCE_A_DAY = "工作日报每日只能提交一次";

interface ReportFormQuery {
  /** Anything but "true" edits `ReportDetail`. */
  isNew?: string;
  isFastAdd?: string;
  ReportDetail?: DailyReport;
  /** Where saving and cancelling return to. */
  fromPageUrl?: string;
  fromPageQuery?: object;
}

export default class DailyReportAddController extends Page<ReportFormQuery> {
  static override pageName = "DailyReportAdd";
  private readonly isNew = this.query.isNew === "true";
  private readonly edited = this.isNew ? undefined : this.query.ReportDetail;
  private readonly form = new TemplateForm(this, reportTemplate("mob-edit"));
  private attachments = (this.edited?.attachments ?? []).filter(isPresent);
  /** Today's figures, fetched by this page. A report of an earlier day keeps its own. */
  private statistics?: DailyReportStatistics;
  private readonly submit = reportSubmission();

  override pageInit(): void {
    const { isNew, edited } = this;
    if (!isNew && !edited) return;
    void this.form.show(edited && forTemplate(edited));
    if (!edited || isCreatedToday(edited)) void this.loadStatistics();
  }

  private async loadStatistics(): Promise<void> {
    this.statistics = await getStatistics().catch(() => undefined);
    if (!this.statistics) void toast("没有获取到统计数据，请联系管理员", "tips");
    this.render();
  }

  override backRule(): BackRule {
    return { button: { ask: true, action: () => this.toReturnPage() ?? goBack() } };
  }

  view(): TemplateResult {
    const title = this.isNew ? "写日报" : "编辑日报";
    if (!this.isNew && !this.edited) return html`${navbar({ title })}${content(emptytip())}`;
    const statistics = this.statistics ?? this.edited?.reportData;
    return html`
      ${navbar({ title, left: { text: "取消", onClick: () => leavePage("button") } })}
      ${content([statisticsCard(statistics?.[0]), this.form.view(), section("图片", this.picturesView())])}
      ${bottomBar([{ text: "提交", onClick: () => this.write(() => this.save()) }])}`;
  }

  private picturesView(): TemplateResult {
    return photoStrip({
      photos: storedPhotos(this.attachments.map(({ attachmentUrl }) => attachmentUrl)),
      add: () => this.addPicture(),
      remove: ({ path }) => this.removePicture(path),
    });
  }

  private async addPicture(): Promise<void> {
    const file = await uploadImage("HTTP_UPLOAD_FILE");
    if (file) this.attachments.push(reportAttachment(file.path, this.edited));
    this.render();
  }

  private removePicture(path: string): void {
    const removed = this.attachments.find(({ attachmentUrl }) => attachmentUrl === path);
    this.attachments = this.attachments.filter((attachment) => attachment !== removed);
    this.render();
  }

  private async save(): Promise<void> {
    const { edited, attachments, statistics } = this;
    // An edit has checks of its own in place of the template's.
    const values = this.form.read({ temporary: edited !== undefined });
    if (!values) return;
    const draft = { texts: rowsOf(values, "cwdaily")[0] ?? {}, attachments, statistics };
    try {
      await (edited ? this.update(edited, draft) : this.create(draft));
    } catch (failure) {
      const hint = hintFor(failure);
      // Today's report was written elsewhere, so the list below lacks it.
      if (hint === ONCE_A_DAY) refreshPage("pages/dailyReport");
      if (!hint) throw failure;
      void toast(hint, "tips");
    }
  }

  private async create(draft: ReportDraft): Promise<void> {
    await this.submit(draft);
    this.form.saved();
    void toast("提交成功", "success");
    await (this.toReturnPage() ?? goBack({ url: "pages/dailyReport", force: true }));
  }

  private async update(edited: DailyReport, draft: ReportDraft): Promise<void> {
    const missing = missingText(draft.texts);
    if (missing) return void toast(missing, "tips");
    const id = (await updateReport(edited, draft)) ?? "";
    this.form.saved();
    void toast("提交成功", "success");
    await goBack({ url: "pages/dailyDetail", force: true, query: { id, isEdit: "true" } });
  }

  /** Undefined if the opener named no page to return to. */
  private toReturnPage(): Promise<boolean> | undefined {
    const { fromPageUrl, fromPageQuery = {} } = this.query;
    return fromPageUrl
      ? goBack({ url: unchecked(fromPageUrl), force: true, query: { ...fromPageQuery } })
      : undefined;
  }
}

/** Empty for the failures that have the usual texts. */
function hintFor(failure: unknown): string {
  if (!(failure instanceof ServiceError)) return "";
  if (failure.kind === "timeout") return "当前网络不给力，请检查网络，稍后重试";
  return failure.text.includes("违反唯一约束") ? ONCE_A_DAY : "";
}
