/** Day by day: who is due to write a work report, who has and who hasn't. */
import { html, type TemplateResult } from "lit-html";
import { personMark } from "#areas/reports/reportViews";
import {
  CATEGORIES,
  type DailyReportSummaryRow,
  daySummary,
  type SummaryCounts,
} from "#areas/reports/summary";
import { pagedList } from "#blocks/list/pagedList";
import { type DateInput, format, toDate } from "#core/dates";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { pickDate } from "#screen/pickers";
import { content, navbar, tabStrip } from "#screen/views";

/** The counts belong to their day, so that no other day can show them. */
const dayOf = (date: DateInput): { sumDay: string; counts?: SummaryCounts } => ({
  sumDay: format(date, "yyyy-MM-dd"),
});

export default class DaliyReportAnalyzeController extends Page {
  private day = dayOf(Date.now());
  private isShowDisSub = 1;

  private readonly list = pagedList<DailyReportSummaryRow>(this, {
    load: () => {
      const { day, isShowDisSub } = this;
      return daySummary({ sumDay: day.sumDay, isShowDisSub }, (counts) => Object.assign(day, { counts }));
    },
    key: (row) => row,
    row: ({ personName, deptName, daytime }) => ({
      media: personMark(personName),
      title: personName,
      lines: [deptName],
      after: daytime ? html`<span class="num">${format(daytime, "HH:mm:ss")}</span>` : "",
    }),
  });

  view(): TemplateResult {
    const { sumDay, counts } = this.day;
    const tabs = CATEGORIES.map(({ isShowDisSub, name, count }) => ({
      key: isShowDisSub,
      text: counts ? `${name}(${counts[count] ?? 0})` : name,
    }));
    return html`
      ${navbar({ title: "日报统计" })}
      <div class="report-day">
        <button type="button" aria-label="前一天" @click=${() => this.step(-1)}>${icon("back")}</button>
        <button type="button" class="num" @click=${() => this.pickDay()}>${sumDay}${icon("icon-dropdown")}</button>
        <button type="button" aria-label="后一天" @click=${() => this.step(1)}>${icon("forward")}</button>
      </div>
      ${tabStrip<number>(tabs, this.isShowDisSub, (category) => this.showCategory(category))}
      ${content(this.list.view())}`;
  }

  private showCategory(isShowDisSub: number): void {
    this.isShowDisSub = isShowDisSub;
    void this.list.restart();
  }

  private step(days: number): void {
    const date = toDate(this.day.sumDay);
    this.setReportDate(date.setDate(date.getDate() + days));
  }

  private async pickDay(): Promise<void> {
    const day = await pickDate({ value: this.day.sumDay });
    if (day) this.setReportDate(day);
  }

  private setReportDate(date: DateInput): void {
    this.day = dayOf(date);
    void this.list.restart();
  }
}
