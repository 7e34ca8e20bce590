/** The work reports that the user may read, and the way to write today's. */
import { html, type TemplateResult } from "lit-html";
import { type DailyReport, dayStart, listReports } from "#areas/reports/report";
import { personMark } from "#areas/reports/reportViews";
import { getSubmitWindow, windowProblem } from "#areas/reports/submitWindow";
import { getAreaUsers } from "#areas/reports/summary";
import { range } from "#blocks/filter/dates";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { type DateInput, MINUTE, toDate } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { datetimefmt } from "#screen/helpers";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar, type RowOptions } from "#screen/views";

const reportFilter: FilterDefinition = {
  items: [
    range({
      startKey: "search_GTE_daytime_date",
      endKey: "search_LT_daytime_date",
      label: "日期",
      format: [dayStart, dayStart],
    }),
  ],
  reopens: "blank",
};

export default class DailyReportController extends Page {
  static override pageName = "DailyReport";
  /** What the last tap on the sort button did; the next one does the opposite. */
  private isDescending = true;
  private readonly filter = listFilter(this, reportFilter, () => this.list.reloadFromTop());

  private readonly list = pagedList<DailyReport>(this, {
    load: () => listReports(this.filter.getFilterData()),
    row: reportRow,
    pull: () => this.filter.set({}),
    onLoad: () => {
      this.isDescending = true;
    },
    empty: { text: "暂无工作日报" },
  });

  /** An open report tells how many comments it has, and the list keeps its filter and place. */
  override refresh(changed?: Pick<DailyReport, "id" | "commentNum">): void {
    if (!changed) return void this.list.refresh();
    const report = this.list.rows.find(({ id }) => id === changed.id);
    if (report) this.list.replace(report, { ...report, ...changed });
  }

  override async pageInit(): Promise<void> {
    if (!(await getAreaUsers())) void toast("取得区域市场信息失败", "error");
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "工作日报" })}
      ${listBar({
        filter: this.filter,
        sort: { text: "日期", isDescending: this.isDescending, onClick: () => this.sort() },
        count: this.list.countText("篇日报"),
      })}
      ${content(this.list.view())}
      ${bottomBar([{ text: "写日报", onClick: () => this.write(() => this.add()) }])}`;
  }

  private sort(): void {
    this.isDescending = !this.isDescending;
    const sign = this.isDescending ? -1 : 1;
    this.list.sortLoaded((a, b) => sign * (timeOf(a.daytime) - timeOf(b.daytime)));
  }

  private async add(): Promise<void> {
    const problem = windowProblem(await getSubmitWindow());
    if (problem) void toast(problem, "tips");
    else await openPage("pages/dailyReportAdd?isNew=true");
  }
}

const timeOf = (time: Maybe<DateInput>): number => toDate(time ?? 0).getTime();

function reportRow({ id, personName, daytime, ts, content, commentNum }: DailyReport): RowOptions {
  const isEdited = ts && daytime && timeOf(ts) - timeOf(daytime) > MINUTE;
  const note = (text: string) => html`<span class="report-note num">${text}</span>`;
  return {
    className: "report-row",
    media: personMark(personName),
    title: personName,
    after: html`<span class="report-note num" aria-label="评论数">${icon("comment")}${commentNum ?? 0}</span>`,
    lines: [content, note(datetimefmt(daytime ?? ts)), isEdited ? note(`更新于 ${datetimefmt(ts)}`) : ""],
    arrow: false,
    onClick: id ? () => openPage("pages/dailyDetail", { id }) : undefined,
  };
}
